import { currentUser } from '@/pages/service/currentUser'
import { allRows, findRow, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, request } from '@/pages/service/request'
import type { Institution, LoanContact, LoanContactForm, WealthProduct, WealthProductFields } from './types'

const comid = () => currentUser().com_Id
const userId = () => currentUser().user_id

const paged = { pages: 'result.page.pages', rows: 'result.supplierClass', lastIsCount: true } as const
const contactPages = pagedEndpoint('BankList', { ...paged, page: 'currentPage' })
const productPages = pagedEndpoint('financeList', { ...paged, page: 'pageCurrent' })

export const contacts = (page: number, addr: string) => contactPages(page, { comid: comid(), flag: 0, addr })

const inForm = ({ company, companyName, phone, post, avatar, ...contact }: LoanContact): LoanContactForm => ({
  ...contact,
  company: { id: company, name: companyName },
  phone: phone ?? '',
  post: post ?? '',
  avatar: avatar ?? '',
})
const inRecord = ({ name, sex, addr, phone, company, post, flag, avatar }: LoanContactForm) =>
  ({ name, sex, addr, phone, company: company.id, post, flag, avatar, userId: userId() }) as const

/** Only the list of a city tells of a contact. */
export const contact = ({ id, addr }: Pick<LoanContact, 'id' | 'addr'>) =>
  findRow(
    (page) => contacts(page, addr),
    (row) => sameId(row.id, id),
  )
/** A contact who has left the city is known as the page below shows them. */
export const contactStore = (shown?: LoanContact): RecordStore<LoanContactForm, LoanContact> => ({
  read: async (id) => inForm((await contact({ ...shown!, id })) ?? shown!),
  add: (form) => request('saveBankCompanyUser', inRecord(form)),
  change: (bankId, form) => request('updateBank', { ...inRecord(form), bankId, value: 0 }),
  listed: { rows: ({ addr }) => allRows((page) => contacts(page, addr)), shows: inForm },
})
export const removeContact = (bankId: Id, form: LoanContactForm) =>
  request('updateBank', { ...inRecord(form), bankId, value: 1 })

export const institutions = async () => (await ask('BankCompanyList', { comid: comid() }))?.supplierClass
export const addInstitution = (name: string) => request('saveBankCompany', { name, comid: comid(), num: '' })
export const changeInstitution = ({ id, name, num = '' }: Institution, flag: 0 | 1 = 0) =>
  request('updateBankCompany', { name, comid: comid(), num, flag, blankCompanyId: id })

export const products = (page: number) => productPages(page, { comid: comid() })
export async function product(id: Id): Promise<WealthProduct> {
  const [found] = (await ask('financeDetial', { id }))?.supplierClass ?? []
  if (!found) throw new Gone('该理财产品不存在')
  return found
}

const asForm = (found: WealthProduct): WealthProductFields => ({ ...found, position: found.positon })
const asSent = (fields: WealthProductFields) =>
  ({ ...fields, detialName: '', comid: comid(), userId: userId() }) as const
async function change(financeId: Id, fields: WealthProductFields, flag: 0 | 1): Promise<unknown> {
  // It goes back as it came.
  const { financeUserId } = await product(financeId)
  const sent = { ...asSent(fields), financeId, flag, financeUserId }
  return request('updateFinance', sent, { accept: onlyZero, refused: '修改失败' })
}
export const productStore: RecordStore<WealthProductFields, WealthProduct> = {
  read: async (id) => asForm(await product(id)),
  add: (fields) => request('saveFinance', asSent(fields), { accept: onlyZero, refused: '添加失败' }),
  change: (id, fields) => change(id, fields, 0),
  listed: { rows: () => allRows(products), shows: async ({ id }) => asForm(await product(id)) },
}
export const removeProduct = (id: Id, fields: WealthProductFields) => change(id, fields, 1)
