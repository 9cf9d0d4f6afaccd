import type { Id } from '@/pages/service/people'

/** Somebody outside the company who offers a service. */
export interface ServiceProvider {
  id: Id
  /** The provider's name; the contact's is `userName`. */
  name: string
  userName: string
  companyAddr: string
  icon: string | undefined
  /** Joined by "|". */
  tag: string | undefined
  /** 0 to 5 stars. */
  strat: number | string | undefined
  /** The lowest price, in yuan. */
  money: number | string | undefined
  iPhone: string | undefined
  /** A picture of the offer. */
  imgUrl: string | undefined
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `pid` is the category, `addr` the city. */
    serverMenueList: { sent: { pid: Id; addr: string }; result: { serverMenueDetial: ServiceProvider[] | undefined } }
    /** `flag` is 0 until the provider is the user's friend. */
    serverMenueDetial: {
      sent: { id: Id; userId: Id }
      result: { flag: number | string | undefined; serverMenueDetial: ServiceProvider[] | undefined }
    }
    companysearch: { sent: { condition: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/pay/pay_list': { titlename: string; payid: Id }
    /** `payname` is the category, `payid` the provider. */
    'pages/application/pay/pay_detail': { payname: string; payid: Id }
    'pages/application/pay/ground_producthome': { name: string }
  }
}
