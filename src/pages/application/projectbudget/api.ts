import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { sameId } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import type {
  BudgetItem,
  BudgetItemFields,
  BudgetProject,
  BudgetProjectFields,
  Id,
  InvoiceFields,
  InvoiceKind,
  Settlement,
  SettlementFields,
} from './types'

// Projects

const found = pagedEndpoint('projectBudgetList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.budgetList',
})
export const projects = (condition: string, page: number) => found(page, { comid: currentUser().com_Id, condition })

export function addProject(fields: BudgetProjectFields) {
  const { user_id: creId, com_Id: comid } = currentUser()
  return ask('projectBudgetAdd', { ...fields, creId, comid }, { accept: onlyZero, refused: '项目添加失败' })
}
export const changeProject = (id: Id, fields: BudgetProjectFields, flag: 0 | 1) =>
  ask('projectBudgetUpdate', { ...fields, id, flag })

// Items, on any number of levels

/** A project or an item, what lies right below it, and its totals. */
export interface Level<Head> {
  head: Head
  items: BudgetItem[]
  budget: string | number
  settled: string | number
}

async function level<Head>(id: Id, projectPid: Id, flag: 0 | 1): Promise<Level<Head>> {
  const answer = (await ask('projectCreateBudgetDetial', { id, projectPid, flag }))?.projectDetial
  const [head] = answer?.projectBugeDetial ?? []
  if (!head) throw new Refusal(flag ? '该预算项已删除' : '该项目已删除', 200, {})
  return {
    head: head as Head,
    items: answer?.projectBudgetList ?? [],
    budget: answer?.mongeyValue ?? 0,
    settled: answer?.sum ?? 0,
  }
}
export const project = (projectid: Id) => level<BudgetProject>(projectid, '', 0)
export const item = (projectid: Id, id: Id) => level<BudgetItem>(projectid, id, 1)

const itemSent = (fields: BudgetItemFields, projectbudgetId: Id, projectPid: Id) => ({
  ...fields,
  projectPid,
  projectbudgetId,
  creId: currentUser().user_id,
  flag: fields.projectBudgetAll ? (0 as const) : (1 as const),
})
/** Without an item above it, it lies right below the project. */
export const addItem = (fields: BudgetItemFields, projectid: Id, above: Id) =>
  ask('projectBudgetMoneyAdd', itemSent(fields, projectid, above), { accept: onlyZero, refused: '添加失败' })
export const changeItem = ({ id, projectPid }: BudgetItem, fields: BudgetItemFields, projectid: Id) =>
  ask('projectBudgetFutureUpdate', { ...itemSent(fields, projectid, projectPid), id, deletd: 0 })

const noItem = {
  projectBudgetName: '',
  projectBudgetAddr: '',
  projectBudgetNum: '',
  projectBudgetPrice: '',
  projectBudgetAll: '',
  projectBudgetRemark: '',
}
export const removeItem = (id: Id) =>
  ask('projectBudgetFutureUpdate', {
    ...noItem,
    projectPid: '',
    creId: '',
    projectbudgetId: '',
    flag: '',
    id,
    deletd: 1,
  })

// Settlements of an item

export async function settlements(id: Id) {
  const { projecRealList, payMoneyAll, noPayMoneyAll } = (await ask('projectRealllist', { id }))?.projectDetial ?? {}
  return { rows: projecRealList ?? [], paid: payMoneyAll, unpaid: noPayMoneyAll }
}
export async function settlement(item: Id, id: Id): Promise<Settlement> {
  const found = (await settlements(item)).rows.find((row) => sameId(row.id, id))
  if (!found) throw new Refusal('该结算记录已删除')
  return found
}
export const addSettlement = (projectbudgetId: Id, fields: SettlementFields) =>
  ask('projectBudgetReallAdd', { ...fields, projectbudgetId }, { accept: onlyZero, refused: '立项失败' })
export const changeSettlement = (id: Id, fields: SettlementFields) =>
  ask('projectBudgetReallUpdate', { ...fields, id, deletd: 0 })
export const removeSettlement = (id: Id) =>
  ask('projectBudgetReallUpdate', { projectName: '', proectMoney: '', payMoney: '', noPayMoney: '', id, deletd: 1 })

// Invoices of a settlement

const invoicePage = pagedEndpoint('projectKaiPiaoList', {
  page: 'pageCurrent',
  pages: 'result.kaiPiaoList.page.pages',
  rows: 'result.kaiPiaoList.projectKaiPiaoList',
  lastIsCount: true,
})
export const invoices = (projectfutureId: Id, flag: InvoiceKind, page: number) =>
  invoicePage(page, { projectfutureId, flag })
export const addInvoice = (settlement: Id, flag: InvoiceKind, fields: InvoiceFields) =>
  ask('projectKaiPiaoAdd', { ...fields, flag, futureId: settlement })
export const changeInvoice = (id: Id, flag: InvoiceKind, fields: InvoiceFields) =>
  ask('projectKaiPiaoUpadate', { ...fields, flag, futureId: id, code: 0 })
/** Only the id counts. */
export const removeInvoice = (id: Id, fields: InvoiceFields) =>
  ask('projectKaiPiaoUpadate', { ...fields, flag: 0, futureId: id, code: 1 })
