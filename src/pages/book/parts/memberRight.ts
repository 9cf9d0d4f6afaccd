import { areaRight } from '@/pages/service/areaRights'

/** To manage the company's members; the right stands under a menu entry of its own. */
export const manageMembers = areaRight('pages/book/home', 'CDBH000360', '您没有成员管理权限', 'CDBH00036')
