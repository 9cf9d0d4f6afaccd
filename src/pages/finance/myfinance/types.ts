import type { Id } from '@/pages/service/people'

/** Somebody at a financial institution who handles loans. */
export interface LoanContact {
  id: Id
  name: string
  /** 0 a man, 1 a woman. */
  sex: number | string
  /** The name of the city, by which the directory finds the contact. */
  addr: string
  phone: string | undefined
  /** Id of the institution. */
  company: Id
  companyName: string
  post: string | undefined
  /** The business that the contact handles: 0 loans, the only one so far. */
  flag: number | string
  flagName: string
  avatar: string | undefined
}
export type LoanContactFields = Omit<LoanContact, 'id' | 'companyName' | 'flagName' | 'phone' | 'post' | 'avatar'> & {
  phone: string
  post: string
  avatar: string
}

/** A contact as its form fills it in. */
export type LoanContactForm = Omit<LoanContactFields, 'company'> & { company: { id: Id; name: string } }

export interface Institution {
  id: Id
  name: string
  /** A number that the server keeps with it. */
  num: string | number
}
/** What the page of the institutions answers to the form that opened it. */
export interface ChosenInstitution {
  depid: Id
  depname: string
}

/** A wealth product as its form fills it in. */
export interface WealthProductFields {
  name: string
  kind: string
  /** Its features. */
  assessName: string
  /** Growth in a year, in percent. */
  assessFrank: string
  /** The period of its assessment. */
  assessWeek: string
  /** Its manager, with phone, post and introduction. */
  userName: string
  phone: string
  position: string
  introduce: string
  /** The introduction of the product. */
  content: string
  avatar: string
}
/** Answers spell the post `positon`. */
export type WealthProduct = Omit<WealthProductFields, 'position'> & { id: Id; positon: string; financeUserId: Id }

type Acting = { comid: Id; userId: Id }
type Paged<Row> = { supplierClass: Row[] | undefined; page: { pages: number | string } | undefined }
type ProductSent = WealthProductFields & Acting & { detialName: '' }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `flag` is the business, `addr` the city. */
    BankList: { sent: { comid: Id; currentPage: number; flag: 0; addr: string }; result: Paged<LoanContact> }
    saveBankCompanyUser: { sent: LoanContactFields & { userId: Id }; result: object }
    /** `value` 0 changes, 1 deletes. */
    updateBank: { sent: LoanContactFields & { userId: Id; bankId: Id; value: 0 | 1 }; result: object }

    BankCompanyList: { sent: { comid: Id }; result: { supplierClass: Institution[] | undefined } }
    saveBankCompany: { sent: { name: string; comid: Id; num: '' }; result: object }
    /** `flag` 0 renames, 1 deletes. */
    updateBankCompany: {
      sent: Omit<Institution, 'id'> & { comid: Id; flag: 0 | 1; blankCompanyId: Id }
      result: object
    }

    financeList: { sent: { comid: Id; pageCurrent: number }; result: Paged<WealthProduct> }
    financeDetial: { sent: { id: Id }; result: { supplierClass: WealthProduct[] | undefined } }
    saveFinance: { sent: ProductSent; result: object }
    /** `flag` 0 changes, 1 deletes. */
    updateFinance: { sent: ProductSent & { financeId: Id; flag: 0 | 1; financeUserId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/finance/myfinance/myfinance_detail': { value: LoanContact }
    /** With a `value` the form changes that contact. */
    'pages/finance/myfinance/myfinance_addnew': { value?: LoanContact }
    'pages/finance/myfinance/myfinance_conduct': { licaiid: Id }
    /** With a `licaiid` the form changes that product. */
    'pages/finance/myfinance/myfinance_addlicai': { licaiid?: Id }
  }
  interface PageAnswers {
    'pages/finance/myfinance/myfinance_adddep': ChosenInstitution
  }
}
