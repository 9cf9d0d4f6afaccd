import { areaRight } from '@/pages/service/areaRights'

/** To add and change assets; everybody sees them. */
export const changeAssets = areaRight('pages/application/assets/assets_home', 'CDBH00008001', '您没有资产管理权限')
