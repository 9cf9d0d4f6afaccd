import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import type { TaxKind, TaxPaymentFields, TaxPayingCompany } from './types'

const changed = { accept: onlyZero, refused: '修改失败' }
const removed = { accept: onlyZero, refused: '删除失败' }

const own = () => ({ comid: currentUser().com_Id })

export const kinds = async () => (await ask('taxKindList', own()))?.taxKindList ?? []
export const addKind = (kind: Omit<TaxKind, 'id'>) => request('saveTaxKind', { ...kind, ...own() })
export const changeKind = ({ id, name, taxKindNum, creTime }: TaxKind, flag: 0 | 1 = 0) =>
  request('taxKindUpdate', { name, creTime, taxKindNum, flag, taxKindId: id }, flag ? removed : changed)

export const companies = async () => (await ask('companyList', own()))?.companyList ?? []
export const addCompany = ({ name, num }: Pick<TaxPayingCompany, 'name' | 'num'>) =>
  request('saveCompany', { name, num, ...own() })
export const changeCompany = ({ id, name, num }: TaxPayingCompany, flag: 0 | 1 = 0) =>
  request('companyUpdate', { name, num, flag, taxCompanyId: id }, flag ? removed : changed)

export function totals(companyIds: readonly Id[], startTime: string, endTime: string) {
  // The server reports its own fault by `status`, whatever the HTTP status is.
  const accept = ({ status }: { status?: unknown }) => Number(status) !== 500
  const refused = '数据错误'
  return ask(
    'taxfoList',
    { comid: companyIds.join(), startTime, endTime },
    { accept, refused, failed: { 500: refused } },
  )
}

export const payments = (taxComid: Id, beginTime: string, endTime: string) =>
  ask('taxInfoForComid', { taxComid, beginTime, endTime })

export async function payment(taxId: Id) {
  const [found] = (await ask('taxInfoFoDetial', { taxId }))?.taxDetial ?? []
  if (!found) throw new Refusal('该纳税记录不存在', 200, {})
  return found
}

/** Adds a payment, or changes the one with this id. */
export function savePayment(taxId: Id | undefined, fields: TaxPaymentFields) {
  const sent = { ...fields, creId: currentUser().user_id }
  return taxId === undefined
    ? request('taxsave', sent, { accept: onlyZero, refused: '添加失败' })
    : request('taxUpdate', { ...sent, flag: 0, taxId }, changed)
}

export const removePayment = (taxId: Id, fields: TaxPaymentFields) =>
  request('taxUpdate', { ...fields, creId: currentUser().user_id, flag: 1, taxId }, removed)
