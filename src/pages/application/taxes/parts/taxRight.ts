import { areaRight } from '@/pages/service/areaRights'

/** To write payments and to keep the lists of kinds and companies. */
export const manageTaxes = areaRight('pages/application/taxes/taxes_home', 'CDBH00024001', '您没有纳税管理权限')
