import type { Id } from '@/pages/service/people'

export interface TaxKind {
  id: Id
  name: string
  /** Its place in the list, as typed. */
  taxKindNum: string
  /** The day that the user has chosen. */
  creTime: string
}

export interface TaxPayingCompany {
  id: Id
  name: string
  /** Its place in the list, as typed. */
  num: string
  creTime: string
}

/** What a tax-paying company has paid in a period. */
export interface TaxCompanyTotal {
  taxComid: Id
  companyName: string
  simTotal: string
}

/** A payment as its form fills it in; amounts are texts as typed. */
export interface TaxPaymentFields {
  taxTime: string
  taxMoney: string
  taxComid: Id
  taxKind: Id
  sumMoney: string
  compensation: string
  otherMoney: string
  /** Paths of the pictures, joined by commas. */
  taxImg: string
  remarks: string
}

export interface TaxPayment extends TaxPaymentFields {
  id: Id
  companyName: string
  /** Of the tax kind. */
  name: string
}

type Written = TaxPaymentFields & { creId: Id }
/** `flag` 0 changes, 1 deletes. */
type Change = { flag: 0 | 1 }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    taxKindList: { sent: object; result: { taxKindList: TaxKind[] | undefined } }
    saveTaxKind: { sent: Omit<TaxKind, 'id'>; result: object }
    taxKindUpdate: { sent: Omit<TaxKind, 'id'> & Change & { taxKindId: Id }; result: object }
    companyList: { sent: object; result: { companyList: TaxPayingCompany[] | undefined } }
    saveCompany: { sent: { name: string; num: string }; result: object }
    companyUpdate: { sent: { name: string; num: string; taxCompanyId: Id } & Change; result: object }

    /** `comid`: the ids of tax-paying companies, joined by commas. */
    taxfoList: {
      sent: { comid: string; startTime: string; endTime: string }
      result: { taxList: TaxCompanyTotal[] | undefined; totalVal: string }
    }
    taxInfoForComid: {
      sent: { taxComid: Id; beginTime: string; endTime: string }
      result: { taxList: TaxPayment[] | undefined; totalVal: string }
    }
    taxInfoFoDetial: { sent: { taxId: Id }; result: { taxDetial: TaxPayment[] | undefined } }
    taxsave: { sent: Written; result: object }
    taxUpdate: { sent: Written & Change & { taxId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/taxes/taxes_home': { id?: string }
    /** `name` is the company's. */
    'pages/application/taxes/taxes_list': { startTime: string; endTime: string; name: string; taxComid: Id }
    'pages/application/taxes/taxes_detail': { id: Id }
    /** With an `id` the form changes that payment. */
    'pages/application/taxes/taxes_addnew': { id?: Id }
  }
}
