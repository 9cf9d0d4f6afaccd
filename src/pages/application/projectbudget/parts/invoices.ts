import type { InvoiceKind } from '../types'

/** What differs between the invoiced parts of a settlement and the others. */
export interface InvoiceWords {
  flag: InvoiceKind
  title: string
  time: string
  money: string
  prompt: string
}

export const invoiceKinds: readonly InvoiceWords[] = [
  { flag: 0, title: '已开票', time: '开票时间', money: '开票金额', prompt: '请输入开票金额' },
  { flag: 1, title: '未开票', time: '录入时间', money: '金额', prompt: '请输入未开票金额' },
]
