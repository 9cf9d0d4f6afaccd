import type { Id } from '@/pages/service/people'

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** The administrator's role passes from `userId` to `getUserId`. */
    coverManager: { sent: { userId: Id; getUserId: Id }; result: object }
    modifypasswordByUserId: { sent: { userId: Id; oldPassword: string; newPassword: string }; result: object }
    /** `phone` is the account's name. */
    appPasswordEnsure: { sent: { phone: string; password: string }; result: object }
    /** `userId` acts, `NuserId` leaves. */
    deleteUser: { sent: { userId: Id; NuserId: Id }; result: object }
    helpOrAnswer: { sent: { helpName: string; helpConcatMethod: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `type` 2 signature, 3 phone number, 4 e-mail address. */
    'pages/personal/writehang': { type: 2 | 3 | 4; value: string; typeflag?: 1 }
  }
}
