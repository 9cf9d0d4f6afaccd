import type { ChosenPerson, Id } from '@/pages/service/people'

export type { Id }

/** A project of the budget register as its form fills it in. */
export interface BudgetProjectFields {
  projectName: string
  /** The managers' names, and their ids in the same order, joined by ",". */
  projectManage: string
  projectManageId: string
  creTime: string
  content: string
  /** Addresses of pictures, joined by ",". */
  imgUrl: string
}
export type BudgetProject = BudgetProjectFields & { id: Id }
/** The same with its managers as people. */
export type BudgetProjectForm = Omit<BudgetProjectFields, 'projectManage' | 'projectManageId'> & {
  managers: ChosenPerson[]
}

/** An item of a budget as its form fills it in. */
export interface BudgetItemFields {
  projectBudgetName: string
  /** The unit of measure. */
  projectBudgetAddr: string
  projectBudgetNum: string
  projectBudgetPrice: string
  /** The total as typed. Without one, the server adds up what lies below, or multiplies. */
  projectBudgetAll: string
  projectBudgetRemark: string
}
export type BudgetItem = BudgetItemFields & {
  id: Id
  /** The item above it; empty right below the project. */
  projectPid: Id
}

/** What was settled for an item. The three amounts stand as typed: they need not add up. */
export interface SettlementFields {
  projectName: string
  proectMoney: string
  payMoney: string
  noPayMoney: string
}
export type Settlement = SettlementFields & { id: Id }

/** 0 invoiced, 1 not yet invoiced. */
export type InvoiceKind = 0 | 1

/** A part of a settlement, invoiced or not. */
export interface InvoiceFields {
  money: string
  /** The invoice's date. The server dates what isn't invoiced yet. */
  creTime: string
}
export type Invoice = InvoiceFields & { id: Id }

type ItemSent = BudgetItemFields & {
  projectPid: Id
  creId: Id
  /** The budget project, not an item. */
  projectbudgetId: Id
  /** 1 without a total. */
  flag: 0 | 1 | ''
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    projectBudgetList: {
      sent: { comid: Id; condition: string; pageCurrent: number }
      result: { page: { pages: number } | undefined; budgetList: BudgetProject[] | undefined }
    }
    projectBudgetAdd: { sent: BudgetProjectFields & { creId: Id; comid: Id }; result: object }
    /** `flag` 1 deletes. */
    projectBudgetUpdate: { sent: BudgetProjectFields & { id: Id; flag: 0 | 1 }; result: object }

    /** A project with its items (`flag` 0), or an item with those below it (1). */
    projectCreateBudgetDetial: {
      sent: { id: Id; projectPid: Id; flag: 0 | 1 }
      result: {
        projectDetial:
          | {
              projectBugeDetial: BudgetProject[] | BudgetItem[] | undefined
              projectBudgetList: BudgetItem[] | undefined
              /** The budget of this level, and what was settled on it and below. */
              mongeyValue: string | number | null | undefined
              sum: string | number | null | undefined
            }
          | undefined
      }
    }
    projectBudgetMoneyAdd: { sent: ItemSent; result: object }
    /** `deletd` 1 deletes, whatever the other fields hold. */
    projectBudgetFutureUpdate: { sent: ItemSent & { id: Id; deletd: 0 | 1 }; result: object }

    projectRealllist: {
      sent: { id: Id }
      result: {
        projectDetial:
          | {
              projecRealList: Settlement[] | undefined
              payMoneyAll: string | number | undefined
              noPayMoneyAll: string | number | undefined
            }
          | undefined
      }
    }
    projectBudgetReallAdd: { sent: SettlementFields & { projectbudgetId: Id }; result: object }
    projectBudgetReallUpdate: { sent: SettlementFields & { id: Id; deletd: 0 | 1 }; result: object }

    projectKaiPiaoList: {
      sent: { projectfutureId: Id; pageCurrent: number; flag: InvoiceKind }
      result: {
        kaiPiaoList: { page: { pages: number } | undefined; projectKaiPiaoList: Invoice[] | undefined } | undefined
      }
    }
    /** `futureId` is the settlement. */
    projectKaiPiaoAdd: { sent: InvoiceFields & { flag: InvoiceKind; futureId: Id }; result: object }
    /** `futureId` is the invoice here; `code` 1 deletes it. */
    projectKaiPiaoUpadate: { sent: InvoiceFields & { flag: InvoiceKind; futureId: Id; code: 0 | 1 }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/projectbudget/project_budget_addpro': { needupdate?: 1; prodelvalue?: BudgetProject }
    'pages/application/projectbudget/project_budget_prodel': { projectid: Id }
    'pages/application/projectbudget/project_budget_buddel': { projectid: Id; projectbudgetId: Id; budname: string }
    'pages/application/projectbudget/project_budget_budadd': {
      projectid: Id
      /** The item above a new one; empty for one right below the project. */
      projectbudgetId?: Id
      budname: string
      needupdate?: 1
      prodelvalue?: BudgetItem
    }
    'pages/application/projectbudget/project_budget_money': { projectbudgetId: Id }
    'pages/application/projectbudget/project_budget_moneyadd': {
      projectbudgetId: Id
      showupdate?: 1
      moneyvalue?: Settlement
    }
    'pages/application/projectbudget/project_budget_moneydel': { moneyid: Id; projectbudgetId: Id }
  }
}
