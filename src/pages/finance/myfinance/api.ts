import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import type { Institution, LoanContactFields, WealthProduct, WealthProductFields } from './types'

const comid = () => currentUser().com_Id
const userId = () => currentUser().user_id

const paged = { pages: 'result.page.pages', rows: 'result.supplierClass', lastIsCount: true } as const
const contactPages = pagedEndpoint('BankList', { ...paged, page: 'currentPage' })
const productPages = pagedEndpoint('financeList', { ...paged, page: 'pageCurrent' })

export const contacts = (page: number, addr: string) => contactPages(page, { comid: comid(), flag: 0, addr })
export const addContact = (fields: LoanContactFields) => request('saveBankCompanyUser', { ...fields, userId: userId() })
/** Changes the contact, or deletes it with `value` 1. */
export const changeContact = (bankId: Id, fields: LoanContactFields, value: 0 | 1 = 0) =>
  request('updateBank', { ...fields, userId: userId(), bankId, value })

export const institutions = async () => (await ask('BankCompanyList', { comid: comid() }))?.supplierClass
export const addInstitution = (name: string) => request('saveBankCompany', { name, comid: comid(), num: '' })
export const changeInstitution = ({ id, name, num }: Institution, flag: 0 | 1 = 0) =>
  request('updateBankCompany', { name, comid: comid(), num, flag, blankCompanyId: id })

export const products = (page: number) => productPages(page, { comid: comid() })
export async function product(id: Id): Promise<WealthProduct> {
  const [found] = (await ask('financeDetial', { id }))?.supplierClass ?? []
  if (!found) throw new Refusal('该理财产品不存在', 200, {})
  return found
}
const written = (fields: WealthProductFields) =>
  ({ ...fields, detialName: '', comid: comid(), userId: userId() }) as const
const changed = { accept: onlyZero, refused: '修改失败' }
export const addProduct = (fields: WealthProductFields) =>
  request('saveFinance', written(fields), { accept: onlyZero, refused: '添加失败' })
/** Changes the product, or deletes it with `flag` 1. */
export const changeProduct = ({ id, financeUserId }: WealthProduct, fields: WealthProductFields, flag: 0 | 1 = 0) =>
  request('updateFinance', { ...written(fields), financeId: id, flag, financeUserId }, changed)
