import { currentUser } from './currentUser'
import { onlyZero, Refusal, request } from './request'

declare module './endpoints' {
  interface Endpoints {
    /** `phone` is the account's name. */
    appPasswordEnsure: { sent: { phone: string; password: string }; result: object }
  }
}

/** Refuses when this is not the account's password: the user's own unless another is named. */
export const provePassword = (password: string, account = currentUser().user_account) =>
  request('appPasswordEnsure', { phone: account, password }, { accept: onlyZero, refused: '密码验证失败' })

/** Whether this is the account's password. */
export const isPassword = (password: string, account?: string): Promise<boolean> =>
  provePassword(password, account).then(
    () => true,
    (error: unknown) => {
      if (error instanceof Refusal && error.answered) return false
      throw error
    },
  )
