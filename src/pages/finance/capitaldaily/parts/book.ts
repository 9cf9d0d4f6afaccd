import { areaRight } from '@/pages/service/areaRights'

/** To write anything in the capital book. */
export const writeBook = areaRight(
  'pages/finance/capitaldaily/Capital_daily',
  'CDBH00018001',
  '您没有填写资金日报的权限',
)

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
