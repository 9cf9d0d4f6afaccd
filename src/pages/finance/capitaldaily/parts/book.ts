/** The right to write anything in the capital book. */
export const writeBook = 'CDBH00018001'
/** The page that the role menu opens: its entry holds the rights of the area. */
export const entryPage = 'pages/finance/capitaldaily/Capital_daily'

/** What differs between the pages of income and of expenditure. */
export const flowKinds = {
  income: {
    flag: 0,
    noun: '收入',
    list: 'pages/finance/capitaldaily/Capital_income',
    form: 'pages/finance/capitaldaily/Capital_addincome',
  },
  expenditure: {
    flag: 1,
    noun: '支出',
    list: 'pages/finance/capitaldaily/Capital_expenditure',
    form: 'pages/finance/capitaldaily/Capital_addexpenditure',
  },
} as const
export type FlowKind = (typeof flowKinds)[keyof typeof flowKinds]
