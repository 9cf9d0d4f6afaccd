export interface NewCompany {
  name: string
  /** Name of the administrator. */
  account: string
  phone: string
  code: string
  password: string
}

/** Somebody who asks to join a company, as the first form hands them to the page of the code. */
export interface Joiner {
  name: string
  phone: string
  /** The SMS code. */
  yanzhenma: string
  password: string
  /** Who joins with WeChat. */
  weixinid?: string | undefined
}

interface JoinRequest {
  name: string
  phone: string
  company_account: string
  /** Missing where the company sends an account with a password of its own. */
  code?: string
  password?: string
}

/** `type` 1 joins with WeChat. */
type Way = { type?: string | number; weixinid?: string | undefined }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `code` 200: the SMS is on its way. */
    getRandomNum: { sent: { phone: string }; body: { code: number | string; message: string } }
    companycreate: { sent: NewCompany & { smstoken: '' }; result: object }
    /** `result` 0: the company exists. */
    getcheckCompany: {
      sent: { comId: string }
      result: { data: { result: number | string | undefined; name: string } | undefined }
    }
    getjoinCompany: { sent: JoinRequest; result: object }
    getjoinCompanyWx: { sent: JoinRequest & { wxToken: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/reg/register': Way
    'pages/reg/add_company': Way & { name: string; phone: string; yanzhenma: string }
    'pages/reg/add_company_commit': { add_company_num: string; add_company_name: string }
  }
}
