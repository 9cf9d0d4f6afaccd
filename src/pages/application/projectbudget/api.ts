import { currentUser } from '@/pages/service/currentUser'
import { findRow, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero } from '@/pages/service/request'
import { joinManagers, managersOf } from './parts/managers'
import type {
  BudgetItem,
  BudgetItemFields,
  BudgetProject,
  BudgetProjectFields,
  BudgetProjectForm,
  Id,
  Invoice,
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

function addProject(fields: BudgetProjectFields) {
  const { user_id: creId, com_Id: comid } = currentUser()
  return ask('projectBudgetAdd', { ...fields, creId, comid }, { accept: onlyZero, refused: '项目添加失败' })
}
const changeProject = (id: Id, fields: BudgetProjectFields, flag: 0 | 1) =>
  ask('projectBudgetUpdate', { ...fields, id, flag })
export const removeProject = (id: Id, form: BudgetProjectForm) => changeProject(id, inRecord(form), 1)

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
  if (!head) throw new Gone(flag ? '该预算项已删除' : '该项目已删除')
  return {
    head: head as Head,
    items: answer?.projectBudgetList ?? [],
    budget: answer?.mongeyValue ?? 0,
    settled: answer?.sum ?? 0,
  }
}
export const project = (projectid: Id) => level<BudgetProject>(projectid, '', 0)
export const item = (projectid: Id, id: Id) => level<BudgetItem>(projectid, id, 1)

const inForm = (record: BudgetProject) => ({ ...record, managers: managersOf(record) })
const inRecord = ({ managers, ...fields }: BudgetProjectForm) => ({ ...fields, ...joinManagers(managers) })
export const projectStore: RecordStore<BudgetProjectForm, BudgetProject> = {
  read: async (id) => inForm((await project(id)).head),
  add: (form) => addProject(inRecord(form)),
  change: (id, form) => changeProject(id, inRecord(form), 0),
  listed: { rows: ({ projectName }) => projects(projectName, 0), shows: inForm },
}

const itemSent = (fields: BudgetItemFields, projectbudgetId: Id, projectPid: Id) => ({
  ...fields,
  projectPid,
  projectbudgetId,
  creId: currentUser().user_id,
  // A total of 0 is one, too, also where the server answers numbers.
  flag: String(fields.projectBudgetAll) ? (0 as const) : (1 as const),
})
/** The items below one; without an item above them, those right below the project. */
export const itemStore = (projectid: Id, above: Id): RecordStore<BudgetItemFields, BudgetItem> => ({
  read: async (id) => (await item(projectid, id)).head,
  add: (fields) =>
    ask('projectBudgetMoneyAdd', itemSent(fields, projectid, above), { accept: onlyZero, refused: '添加失败' }),
  change: (id, fields) => ask('projectBudgetFutureUpdate', { ...itemSent(fields, projectid, above), id, deletd: 0 }),
  listed: {
    rows: async () => (await (above ? item(projectid, above) : project(projectid))).items,
    // The list shows a computed total where none was typed.
    shows: (row) => ({ ...row, projectBudgetAll: undefined }),
  },
})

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
export const settlementStore = (projectbudgetId: Id): RecordStore<SettlementFields, Settlement> => ({
  read: async (id) => {
    const found = (await settlements(projectbudgetId)).rows.find((row) => sameId(row.id, id))
    if (!found) throw new Gone('该结算记录已删除')
    return found
  },
  add: (fields) =>
    ask('projectBudgetReallAdd', { ...fields, projectbudgetId }, { accept: onlyZero, refused: '立项失败' }),
  change: (id, fields) => ask('projectBudgetReallUpdate', { ...fields, id, deletd: 0 }),
  listed: { rows: async () => (await settlements(projectbudgetId)).rows, shows: (row) => row },
})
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
export const invoice = (settlement: Id, flag: InvoiceKind, id: Id) =>
  findRow(
    (page) => invoices(settlement, flag, page),
    (row) => sameId(row.id, id),
  )
/** The server dates what isn't invoiced yet. */
const invoiceSent = ({ money, creTime }: InvoiceFields, flag: InvoiceKind) => ({
  money,
  creTime: flag ? '' : creTime,
  flag,
})
export const invoiceStore = (settlement: Id, flag: InvoiceKind): RecordStore<InvoiceFields, Invoice> => ({
  read: (id) => invoice(settlement, flag, id),
  add: (fields) => ask('projectKaiPiaoAdd', { ...invoiceSent(fields, flag), futureId: settlement }),
  change: (id, fields) => ask('projectKaiPiaoUpadate', { ...invoiceSent(fields, flag), futureId: id, code: 0 }),
  listed: {
    rows: () => invoices(settlement, flag, 0),
    shows: ({ money, creTime }) => (flag ? { money } : { money, creTime }),
  },
})
/** Only the id counts. */
export const removeInvoice = ({ id, money, creTime = '' }: Invoice) =>
  ask('projectKaiPiaoUpadate', { money, creTime, flag: 0, futureId: id, code: 1 })
