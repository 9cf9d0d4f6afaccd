import type { Id } from '@/pages/service/people'

type Money = string | number

/** An account of the book: 1 cash, any other value a bank card. */
interface Kind {
  flag: number | string
}
interface StoredAccount extends Kind {
  id: Id
  name: string
}
/** What an account held on a day, in yuan. */
interface StoredBalance extends Kind {
  dailForMoneyId: Id
  bankName: string
  bankMoney: Money
}

export interface CapitalAccount {
  id: Id
  name: string
  cash: boolean
}
/** The `id` is the filed balance's, not the account's. */
export interface DayBalance extends CapitalAccount {
  money: string
}

/** What the accounts hold on a day, as its form has it. */
export interface DayBalances {
  time: string
  rows: DayBalance[]
}

/** 0 income, 1 expenditure. */
export type FlowFlag = 0 | 1
/** What came in or went out on a day, in yuan. */
export interface CapitalFlowItem {
  id: Id
  name: string
  money: Money
}

/** A day's figures, in 10,000 yuan. */
export interface DailySummary {
  todayIn: Money
  todayout: Money
  /** At the end of the day. */
  todayMoney: Money
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    blankDailAllList: {
      sent: { time: string; comid: Id }
      result: { dailMoneyAll: [DailySummary, { beforToday: Money }] | undefined }
    }
    blankList: { sent: { comid: Id }; result: { dailBankList: StoredAccount[] | undefined } }
    saveBlank: { sent: { name: string; userId: Id; comid: Id; flag: 0 | 1 }; result: object }
    /** `deleted` 0 renames, 1 deletes. */
    updateBlank: { sent: { name: string; creId: Id; dailBankid: Id; deleted: 0 | 1 }; result: object }
    /** The balances of a day, and those of the day before. */
    blankListForDay: {
      sent: { time: string; comid: Id }
      result: { bankList: StoredBalance[] | undefined; bankBeforeList: StoredBalance[] | undefined }
    }
    /** Ids of accounts and their balances, both joined by ",". */
    addTodayBalance: {
      sent: { time: string; bankIds: string; moneyIds: string; userId: Id; comid: Id }
      result: object
    }
    updateTodayBalance: {
      sent: { time: string; moneyIds: string; dailForMoneyId: string; userId: Id }
      result: object
    }
    InoutProjectList: {
      sent: { time: string; comid: Id; flag: FlowFlag }
      result: { inOutProjectList: CapitalFlowItem[] | undefined }
    }
    /** Names and amounts, both joined by ",". */
    addTodayInProject: {
      sent: {
        todayTime: string
        projectList: string
        moneyList: string
        deleted: 0
        flag: FlowFlag
        userId: Id
        comid: Id
      }
      result: object
    }
    /** The same with the items' ids; `moneyIds` holds amounts. `deleted` 0 changes, 1 deletes. */
    updateInOutMoney: {
      sent: {
        outInProjectId: string
        time: string
        names: string
        moneyIds: string
        deleted: 0 | 1
        flag: FlowFlag
        userId: Id
      }
      result: object
    }
  }
}

/** `time` is the day that shows first. */
type InBook = { time?: string }

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/finance/capitaldaily/Capital_daily': { id?: string | undefined }
    'pages/finance/capitaldaily/Capital_details': InBook & { name: '期初余额' | '期末余额' }
    /** With `updateflag` the form changes the balances that are filed for the day. */
    'pages/finance/capitaldaily/Capital_addbalance': InBook & { updateflag?: true }
    'pages/finance/capitaldaily/Capital_income': InBook
    'pages/finance/capitaldaily/Capital_expenditure': InBook
    /** With `updateCapital` the form changes the day's items. */
    'pages/finance/capitaldaily/Capital_addincome': InBook & { updateCapital?: true }
    'pages/finance/capitaldaily/Capital_addexpenditure': InBook & { updateCapital?: true }
  }
}
