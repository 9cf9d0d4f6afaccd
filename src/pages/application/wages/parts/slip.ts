import type { SalarySlip } from '../types'

/** The captions whose amount stands above a payslip. */
const totals = ['实发工资', '工资合计']

/** Of several totals the last one counts. */
export const headline = ({ messageSend }: SalarySlip): string | undefined =>
  messageSend?.findLast(({ name }) => totals.includes(name))?.excelValue

export const isSigned = ({ map2 }: SalarySlip): boolean => String(map2?.flag ?? 0) !== '0'
