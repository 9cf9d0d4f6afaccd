import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import type { Institution, LoanContact, LoanContactForm, WealthProduct, WealthProductFields } from './types'

const comid = () => currentUser().com_Id
const userId = () => currentUser().user_id

const paged = { pages: 'result.page.pages', rows: 'result.supplierClass', lastIsCount: true } as const
const contactPages = pagedEndpoint('BankList', { ...paged, page: 'currentPage' })
const productPages = pagedEndpoint('financeList', { ...paged, page: 'pageCurrent' })

export const contacts = (page: number, addr: string) => contactPages(page, { comid: comid(), flag: 0, addr })
const contactInForm = ({ company, companyName, ...contact }: LoanContact) => ({
  ...contact,
  company: { id: company, name: companyName },
})
const contactSent = ({ company, ...fields }: LoanContactForm) => ({ ...fields, company: company.id, userId: userId() })

/** For a new contact, or the one that is changed: only the list of its city tells of it as it is now. */
export const contactStore = (
  before?: LoanContact,
): RecordStore<LoanContactForm, LoanContact, Partial<LoanContactForm>> => ({
  read: async (id) => {
    const { rows } = before ? await contacts(0, before.addr) : {}
    const found = rows?.find((row) => sameId(row.id, id)) ?? before
    return found && contactInForm(found)
  },
  add: (form) => request('saveBankCompanyUser', contactSent(form)),
  change: (bankId, form) => request('updateBank', { ...contactSent(form), bankId, value: 0 }),
  listed: { rows: (form) => contacts(0, form.addr), shows: contactInForm },
})
export const removeContact = (bankId: Id, form: LoanContactForm) =>
  request('updateBank', { ...contactSent(form), bankId, value: 1 })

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
const productInForm = ({ positon, ...product }: WealthProduct) => ({ ...product, position: positon })
const productSent = (fields: WealthProductFields) =>
  ({ ...fields, detialName: '', comid: comid(), userId: userId() }) as const
const changed = { accept: onlyZero, refused: '修改失败' }

export const productStore: RecordStore<WealthProductFields, WealthProduct> = {
  read: async (id) => productInForm(await product(id)),
  add: (fields) => request('saveFinance', productSent(fields), { accept: onlyZero, refused: '添加失败' }),
  change: async (id, fields) => changeProduct(await product(id), fields, 0),
  listed: { rows: () => products(0), shows: ({ id }) => productStore.read(id) as Promise<WealthProductFields> },
}
const changeProduct = ({ id, financeUserId }: WealthProduct, fields: WealthProductFields, flag: 0 | 1) =>
  request('updateFinance', { ...productSent(fields), financeId: id, flag, financeUserId }, changed)
export const removeProduct = async (id: Id, fields: WealthProductFields) => changeProduct(await product(id), fields, 1)
