import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, request } from '@/pages/service/request'
import type { TaxKind, TaxPayment, TaxPaymentFields, TaxPayingCompany } from './types'

const changed = { accept: onlyZero, refused: '修改失败' }
const removed = { accept: onlyZero, refused: '删除失败' }

export const kinds = async () => (await ask('taxKindList'))?.taxKindList ?? []
export const addKind = (kind: Omit<TaxKind, 'id'>) => request('saveTaxKind', kind)
export const changeKind = ({ id, name, taxKindNum = '', creTime = '' }: TaxKind, flag: 0 | 1 = 0) =>
  request('taxKindUpdate', { name, creTime, taxKindNum, flag, taxKindId: id }, flag ? removed : changed)

export const companies = async () => (await ask('companyList'))?.companyList ?? []
export const addCompany = ({ name, num }: Pick<TaxPayingCompany, 'name' | 'num'>) =>
  request('saveCompany', { name, num })
export const changeCompany = ({ id, name, num = '' }: TaxPayingCompany, flag: 0 | 1 = 0) =>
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
  if (!found) throw new Gone('该纳税记录不存在')
  return found
}

const sent = (fields: TaxPaymentFields) => ({ ...fields, creId: currentUser().user_id })

export const paymentStore: RecordStore<TaxPaymentFields, TaxPayment, TaxPayment> = {
  read: payment,
  add: (fields) => request('taxsave', sent(fields), { accept: onlyZero, refused: '添加失败' }),
  change: (taxId, fields) => request('taxUpdate', { ...sent(fields), flag: 0, taxId }, changed),
  listed: {
    rows: async ({ taxComid, taxTime }) => (await payments(taxComid, taxTime, taxTime))?.taxList,
    shows: ({ id }) => payment(id),
  },
}
export const removePayment = (taxId: Id, fields: TaxPaymentFields) =>
  request('taxUpdate', { ...sent(fields), flag: 1, taxId }, removed)
