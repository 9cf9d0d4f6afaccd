import { areaRight } from '@/pages/service/areaRights'

/** To keep the attendance plans. */
export const managePlans = areaRight('pages/application/user_attence', 'CDBH00001001', '您没有考勤管理权限')
