import type { ChosenRecord } from '@/pages/service/chosenRecords'
import { today } from '@/pages/service/dates'
import { sameId } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import { joinedAmounts, joinedNames } from '../../parts/joined'
import type {
  CommodityLine,
  InvoiceLine,
  PaymentLine,
  Receivable,
  ReceivableLineLists,
  StoredReceivable,
  SupplierBlock,
} from '../types'

export const newPayment = (): PaymentLine => ({ money: '', time: '' })
export const newInvoice = (): InvoiceLine => ({ money: '', time: '', taxed: '' })
export const newCommodity = (): CommodityLine => ({ name: '', price: '' })

export const newReceivable = (): Receivable => ({
  projectId: '',
  projectName: '',
  projectManager: '',
  totalMoney: '',
  payWay: '',
  contractNum: '',
  contractCreTime: today(),
  remark: '',
  url: '',
  receipts: [newPayment()],
  invoices: [newInvoice()],
  suppliers: [],
})

/** The blocks of the chosen suppliers: those that stay keep their lines, new ones follow. */
export function blocksOf(chosen: readonly ChosenRecord[], blocks: readonly SupplierBlock[]): SupplierBlock[] {
  const among = (list: readonly { id: string | number }[], id: string | number) =>
    list.some((other) => sameId(other.id, id))
  const added = chosen.filter(({ id }) => !among(blocks, id))
  return [
    ...blocks.filter(({ id }) => among(chosen, id)),
    ...added.map(({ id, name }) => ({
      id,
      name,
      commodities: [newCommodity()],
      payments: [newPayment()],
      invoices: [newInvoice()],
    })),
  ]
}

type Stored = NonNullable<StoredReceivable['receivableSupplierCommodity']>[number]
const paymentsIn = (stored: Stored['receivableMoneyList']): PaymentLine[] =>
  (stored ?? []).map(({ money, time }) => ({ money: money ?? '', time: written(time) }))
const invoicesIn = (stored: Stored['receivableinvoiceList']): InvoiceLine[] =>
  (stored ?? []).map(({ invoiceMoney, invoiceTime, taxFlag }) => ({
    money: invoiceMoney ?? '',
    time: written(invoiceTime),
    taxed: String(taxFlag) === '0' ? 'true' : 'false',
  }))

/** A record from the server's answer; nothing where that holds none. */
export function readReceivable(answer: StoredReceivable | undefined): Receivable | undefined {
  const [record] = answer?.receivableDetial ?? []
  if (!record) return undefined
  return {
    projectId: record.projectName,
    projectName: written(record.projectNameV),
    projectManager: record.personId ?? '',
    totalMoney: record.totalMoney ?? '',
    payWay: record.payWay ?? '',
    contractNum: record.contractNum ?? '',
    contractCreTime: record.contractCretime ?? '',
    remark: record.remark ?? '',
    url: record.url ?? '',
    receipts: paymentsIn(answer?.receVableMoneyList0),
    invoices: invoicesIn(answer?.recevableinvoice0),
    suppliers: (answer?.receivableSupplierCommodity ?? []).map((supplier) => ({
      id: supplier.receivableSupplierId,
      name: written(supplier.supplierName),
      commodities: (supplier.receSupplierCommodity ?? []).map(({ commodityName, commodityPrivice }) => ({
        name: commodityName ?? '',
        price: commodityPrivice ?? '',
      })),
      payments: paymentsIn(supplier.receivableMoneyList),
      invoices: invoicesIn(supplier.receivableinvoiceList),
    })),
  }
}

// The server expects the prompt where no day was chosen.
const days = (lines: readonly PaymentLine[]) => lines.map(({ time }) => time || '请选择').join()
const moneys = (lines: readonly PaymentLine[]) => joinedAmounts(lines.map(({ money }) => money))
const taxes = (lines: readonly InvoiceLine[]) => lines.map(({ taxed }) => (taxed === 'true' ? 0 : 1)).join()

const answered = (invoices: readonly InvoiceLine[]): InvoiceLine[] =>
  invoices.filter(({ money, time }) => money || time).map((line) => ({ ...line, taxed: line.taxed || 'false' }))
/** The record as it reads once it is stored: an invoice of which nobody has said so doesn't include tax. */
export const asStored = (record: Receivable): Receivable => ({
  ...record,
  invoices: answered(record.invoices),
  suppliers: record.suppliers.map((block) => ({ ...block, invoices: answered(block.invoices) })),
})

/** The record's fields and lines as the server takes them. */
export function lineLists(record: Receivable): Omit<ReceivableLineLists, 'creId' | 'comid'> {
  const { receipts, invoices, suppliers } = record
  const grouped = (text: (block: SupplierBlock) => string | number) => suppliers.map(text).join('|')
  return {
    projectName: record.projectId,
    personId: record.projectManager,
    totalMoney: record.totalMoney,
    payWay: record.payWay,
    contractNum: record.contractNum,
    contractCreTime: record.contractCreTime,
    remark: record.remark,
    url: record.url,
    moneyList: moneys(receipts),
    timeList: days(receipts),
    invoiceMoneyList: moneys(invoices),
    invoiceTimeList: days(invoices),
    invoiceTaxList: taxes(invoices),
    invoiceRemarkList: '',
    payMoneyList: grouped(({ payments }) => moneys(payments)),
    payTimeList: grouped(({ payments }) => days(payments)),
    payinvoiceMoneyList: grouped((block) => moneys(block.invoices)),
    payinvoiceTimeList: grouped((block) => days(block.invoices)),
    payinvoiceTaxList: grouped((block) => taxes(block.invoices)),
    payinvoiceRemarkList: '',
    supplierList: suppliers.map(({ id }) => id).join(),
    supplierCommodityList: grouped(({ commodities }) => joinedNames(commodities.map(({ name }) => name))),
    supplierCommodityMoneyList: grouped(({ commodities }) => joinedAmounts(commodities.map(({ price }) => price))),
    supplierCommodityNumList: grouped(({ commodities }) => commodities.length),
  }
}
