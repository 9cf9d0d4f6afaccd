import { areaRight, Right } from '@/pages/service/areaRights'
import { isColleague } from '../api'

const refusal = '您没有成员管理权限'
/** To manage the company's members; the right stands under a menu entry of its own. */
export const manageMembers = areaRight('pages/book/home', 'CDBH000360', refusal, 'CDBH00036')

/** Whether the member whom a page shows is of this company: a typed address could name somebody else. */
export const ofThisCompany = new Right(refusal, ({ values }) => isColleague(values.id ?? values.userId ?? ''))
export const manageThisMember = new Right(
  refusal,
  async (page) => (await manageMembers.ask(page)) && ofThisCompany.ask(page),
)
