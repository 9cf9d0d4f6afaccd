import type { ServerUserRecord } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'

/** An account that a phone number has in one company. */
export interface PhoneAccountEntry {
  id: Id
  account: string
  companyName: string
}

/** An account to which the user's WeChat leads. */
export type BoundAccount = Pick<ServerUserRecord, 'id' | 'avatar' | 'account' | 'companyname' | 'wxid'>

type SignedIn = { data: ServerUserRecord | undefined }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    userForPhoen: { sent: { phone: string }; body: PhoneAccountEntry[] }
    /** `phone` may also be an account's name. */
    loginapi: { sent: { phone: string; password: string; token: string; clientid: string }; result: SignedIn }
    /** With an account, only that one signs in. */
    wxLogin: { sent: { wxId: string; account: string }; result: SignedIn }
    wxLoginList: { sent: { wxId: string }; result: { userList: BoundAccount[] | undefined } }
    insertUserWxTemp: { sent: { wxid: string; userId: Id; comid: Id }; result: object }
    randomCreate: { sent: { phone: string }; result: object }
    /** `ret` 1: the code has expired, 2: it is wrong, 3: nobody has this phone number. */
    updatePassword: { sent: { phone: string; randowm: string; newPassword: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `wagesflag` 1: opened by the salary slips, to which it returns. */
    'pages/login/pwd': { wagesflag?: 1 }
    /** What was handed in: 1 a company, 2 and 3 a request to join one. */
    'pages/login/tijiaochenggong': { type: 1 | 2 | 3 }
  }
}
