import { areaRight } from '@/pages/service/areaRights'

/** To add, change and delete positions. */
export const managePositions = areaRight('pages/application/post/post_home', 'CDBH00025001', '您没有岗位管理权限')
