import type {
  BudgetItemFields,
  BudgetProjectFields,
  InvoiceFields,
  InvoiceKind,
  SettlementFields,
} from '../../../src/pages/application/projectbudget/types.ts'
import { multiply, round, sum } from '../../../src/pages/service/decimals.ts'
import { gone, records, type Stored, transaction } from '../../core/index.ts'

/** The budget register: projects of its own, their items on any number of levels, what was settled, and the invoices. */
type Project = BudgetProjectFields & { comId: number; creId: number }
type Item = BudgetItemFields & {
  projectId: number
  /** The item above it; 0 right below the project. */
  above: number
  creId: number
  creTime: string
}
type Settlement = SettlementFields & { itemId: number; creTime: string }
type Invoice = InvoiceFields & { settlementId: number; flag: InvoiceKind }

export const projects = records<Project>('budgetProjects')
export const items = records<Item>('budgetItems')
export const settlements = records<Settlement>('budgetSettlements')
export const invoices = records<Invoice>('budgetInvoices')

export const projectOf = (id: string | number): Stored<Project> => projects.get(id) ?? gone('该项目已删除')
export const itemOf = (id: string): Stored<Item> => items.get(id) ?? gone('该预算项已删除')
export const settlementOf = (id: string): Stored<Settlement> => settlements.get(id) ?? gone('该结算记录已删除')

export const itemsBelow = (projectId: number, above = 0) => items.where({ projectId, above })

/** What an item counts with, to the cent: its own total, else quantity by price, else what lies below it. */
export function amountOf(item: Stored<Item>): string {
  const { projectBudgetAll: typed, projectBudgetNum: quantity, projectBudgetPrice: price } = item
  if (typed.trim()) return Number.isNaN(Number(typed)) ? typed : round(typed, 2)
  if (quantity && price) return round(multiply(quantity, price), 2)
  const below = itemsBelow(item.projectId, item.id)
  return below.length ? sum(below.map(amountOf)) : ''
}

/** What was settled for items and all below them. */
export const settledFor = (level: Stored<Item>[]): string =>
  sum(
    level.flatMap((item) => [
      ...settlements.where({ itemId: item.id }).map(({ proectMoney }) => proectMoney),
      settledFor(itemsBelow(item.projectId, item.id)),
    ]),
  )

// With each record goes what hangs under it. What has gone already is no reason to refuse.

export const removeProject = (id: number) =>
  transaction(() => {
    itemsBelow(id).forEach((item) => removeItem(item.id))
    projects.remove(id)
  })

export const removeItem = (id: number): void =>
  transaction(() => {
    items.where({ above: id }).forEach((item) => removeItem(item.id))
    settlements.where({ itemId: id }).forEach((settlement) => removeSettlement(settlement.id))
    items.remove(id)
  })

export const removeSettlement = (id: number) =>
  transaction(() => {
    invoices.removeWhere({ settlementId: id })
    settlements.remove(id)
  })
