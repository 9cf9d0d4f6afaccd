import type { Id } from '@/pages/service/people'

/** An amount as typed, or as a record holds it. */
type Money = string | number

/** What a customer has paid, or what has been paid to a supplier. */
export interface PaymentLine {
  money: Money
  time: string
}
export interface InvoiceLine extends PaymentLine {
  /** Whether the amount includes tax; empty while nobody has said so. */
  taxed: 'true' | 'false' | ''
}
export interface CommodityLine {
  name: string
  price: Money
}

/** What is owed to one supplier. */
export interface SupplierBlock {
  id: Id
  name: string
  commodities: CommodityLine[]
  payments: PaymentLine[]
  invoices: InvoiceLine[]
}

/** A project's receivables and payables, as their form and their page show them. */
export interface Receivable {
  projectId: Id
  projectName: string
  projectManager: string
  totalMoney: Money
  payWay: string
  contractNum: string
  contractCreTime: string
  remark: string
  /** Paths of pictures, joined by commas. */
  url: string
  receipts: PaymentLine[]
  invoices: InvoiceLine[]
  suppliers: SupplierBlock[]
}

export interface ReceivableRow {
  id: Id
  projectNameVal: string
  /** What the customer still owes. */
  totalSubMoney: Money
  /** What is still owed to suppliers. */
  receivableMoney: Money
}

interface StoredPayment {
  money: Money | null
  time: string | null
}
interface StoredInvoice {
  invoiceMoney: Money | null
  invoiceTime: string | null
  /** 0 when the amount includes tax. */
  taxFlag: string | number | null
}

/** A record as the server answers it. */
export interface StoredReceivable {
  receivableDetial:
    | {
        projectNameV: string
        /** The project's id. */
        projectName: Id
        /** The project's managers, as a text. */
        personId: string
        totalMoney: Money
        payWay: string
        contractNum: string
        contractCretime: string
        remark: string
        /** Paths of the pictures, joined by commas. */
        url: string
      }[]
    | undefined
  receVableMoneyList0: StoredPayment[] | undefined
  recevableinvoice0: StoredInvoice[] | undefined
  receivableSupplierCommodity:
    | {
        supplierName: string
        receivableSupplierId: Id
        receSupplierCommodity: { commodityName: string; commodityPrivice: Money }[] | undefined
        receivableMoneyList: StoredPayment[] | undefined
        receivableinvoiceList: StoredInvoice[] | undefined
      }[]
    | undefined
}

/**
 * A record as it is sent: lines joined by ",", those of each supplier by "|". `projectName` is the project's id,
 * `personId` the text that names its managers.
 */
export interface ReceivableLineLists {
  projectName: Id
  totalMoney: Money
  payWay: string
  contractNum: string
  contractCreTime: string
  remark: string
  creId: Id
  personId: string
  url: string
  moneyList: string
  timeList: string
  comid: Id
  invoiceMoneyList: string
  invoiceTimeList: string
  invoiceTaxList: string
  invoiceRemarkList: ''
  payMoneyList: string
  payTimeList: string
  payinvoiceMoneyList: string
  payinvoiceTimeList: string
  payinvoiceTaxList: string
  payinvoiceRemarkList: ''
  supplierList: string
  supplierCommodityList: string
  supplierCommodityMoneyList: string
  supplierCommodityNumList: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    receivableList: {
      sent: { comid: Id; userId: Id; pageNum: number; condition: string }
      result: {
        receiveList: ReceivableRow[] | undefined
        /** What all customers of the company still owe, and what it owes its suppliers. */
        totalNoMoney: Money
        receivableMoney: Money
        page: { pages: number }
      }
    }
    receivableDetial: { sent: { receivableId: Id }; result: StoredReceivable }
    receivableSave: { sent: ReceivableLineLists; result: object }
    /** `updateFlag` 0 changes, 1 deletes. */
    receivableUpdate: { sent: ReceivableLineLists & { receivableId: Id; updateFlag: 0 | 1 }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/finance/CollectionPay/CollectionPayHome': { id?: string | undefined }
    'pages/finance/CollectionPay/CollectionDetail': { id: Id }
    /** With `changCollect` the form changes the record with this id. */
    'pages/finance/CollectionPay/AddNewCollection': { changCollect?: 1; id?: Id }
  }
}
