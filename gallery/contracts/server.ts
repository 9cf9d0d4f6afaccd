/*
 * Answers list, detail, save and remove from an array in memory, each after a 200 ms pause that
 * lets pages show their waiting state. Saving and removing put a new array into `records`, which
 * the next call reads.
 */
import { Refusal } from '@/pages/service/request'
import type { Parameters } from '@/pages/service/request'
import { type Id, sameId } from '@/pages/service/people'
import { customers } from '../customers'
import type { Contract, ContractFields } from './types'

/** Plays the admin server of the contracts, whose records last until the gallery is loaded again. */
let records: Contract[] = customers.slice(0, 45).map(({ id, name }) => ({
  id,
  name: `${name}${['年度采购框架合同', '包装设计服务合同', '销售合同'][id % 3]}`,
  kind: [0, 2, 1][id % 3]!,
  signed: `2026-0${(id % 9) + 1}-1${id % 10}`,
  leader: { id: 3, name: '林小雨' },
  phone: '021-6888 0000',
  customers: [{ id, name }],
  payments: [{ amount: `${(id + 1) * 1500}.5`, date: '2026-03-01' }],
  imgUrl: '',
  remark: '',
}))

const wait = () => new Promise((resolve) => setTimeout(resolve, 200))

export async function list({ pageCurrent, condition = '', month = '', kind = '', userId = '' }: Parameters) {
  await wait()
  // An empty filter lets everything through. `kind` is compared with '' itself, because kind 0 is
  // a real choice.
  const found = records.filter(
    (one) =>
      one.name.includes(String(condition)) &&
      one.signed.startsWith(String(month)) &&
      (kind === '' || one.kind === kind) &&
      (userId === '' || sameId(one.leader?.id ?? '', userId as Id)),
  )
  // Pages count from 0: without filters, 45 contracts make 3 pages, and page 2 holds the last 5.
  const start = Number(pageCurrent) * 20
  return { result: { contractList: found.slice(start, start + 20), page: { pages: Math.ceil(found.length / 20) } } }
}

export async function mayManage(): Promise<boolean> {
  await wait()
  return true
}

export async function detail(id: Id | undefined): Promise<Contract> {
  await wait()
  const found = records.find((one) => sameId(one.id, id ?? ''))
  if (!found) throw new Refusal('该合同已删除', 200)
  // A copy, so that a form can change it without touching the record before saving.
  return structuredClone(found)
}

export async function save(id: Id | undefined, fields: ContractFields): Promise<void> {
  await wait()
  // The JSON round trip parts the record from the form's objects and drops undefined fields, such
  // as a missing leader.
  const contract = { ...(JSON.parse(JSON.stringify(fields)) as ContractFields), id: id ?? Date.now() }
  records = id ? records.map((one) => (sameId(one.id, id) ? contract : one)) : [contract, ...records]
}

export async function remove(id: Id | undefined): Promise<void> {
  await wait()
  records = records.filter((one) => !sameId(one.id, id ?? ''))
}
