import { settings } from '@/app/settings'
import { sendRequest } from '@/platform/http'
import { authoriseWeChat } from '@/platform/outsideSignIn'
import { pushIdentity } from '@/platform/push'
import type { ServerUserRecord } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, judge, onlyZero, Refusal, request } from '@/pages/service/request'
import type { BoundAccount } from './types'

const noNetwork = '无网络或服务器错误！请稍后再试'

export const accountsOfPhone = (phone: string) => request('userForPhoen', { phone }, { offline: noNetwork })

export async function signIn(account: string, password: string): Promise<ServerUserRecord | undefined> {
  const answer = await ask(
    'loginapi',
    { phone: account, password, ...(await pushIdentity()) },
    { offline: noNetwork, failed: { 500: '人员信息错误，请联系管理员' } },
  )
  return answer?.data
}

/** Signs in the user who is bound to a WeChat or Apple id; with an account, only if it is that one. */
export async function signInByOpenId(openId: string, account = ''): Promise<ServerUserRecord | undefined> {
  const unknown = account ? '人员信息错误，请联系管理员' : '用户未绑定登录账号，请用账号密码登录！'
  const answer = await ask('wxLogin', { wxId: openId, account }, { failed: { 500: unknown } })
  return answer?.data
}

/** The open id of the user's WeChat; undefined when WeChat doesn't authorise. Without an id it refuses. */
export async function askWeChat(): Promise<string | undefined> {
  const code = await authoriseWeChat().catch(() => undefined)
  if (!code) return undefined
  const openId = await openIdOf(code).catch(() => undefined)
  // An empty id might sign in whoever has none.
  if (!openId) throw new Refusal('微信授权失败')
  return openId
}

async function openIdOf(code: string): Promise<string | undefined> {
  const query = new URLSearchParams({ appid: settings.weChatAppId, code, grant_type: 'authorization_code' })
  if (settings.weChatSecret) query.set('secret', settings.weChatSecret)
  const answer = await sendRequest(`${settings.weChatTokenUrl}?${query}`)
  judge(answer.status, answer.body)
  return (answer.body as { openid?: string }).openid
}

export async function accountsOfWeChat(wxId: string): Promise<BoundAccount[]> {
  return (await ask('wxLoginList', { wxId }))?.userList ?? []
}

export const bindWeChat = (wxid: string, userId: Id, comid: Id) =>
  request('insertUserWxTemp', { wxid, userId, comid }, { accept: onlyZero })

/** Sends an SMS code for a new password. */
export const sendResetCode = (phone: string) => request('randomCreate', { phone })

/** What `updatePassword` answers where it doesn't change the password. */
const resetProblems: Record<number, string> = {
  1: '验证码失效，请重新获取！',
  2: '验证码错误，请重新输入！',
  3: '手机号码不存在!',
}

export async function resetPassword(phone: string, randowm: string, newPassword: string): Promise<void> {
  const answer = await request('updatePassword', { phone, randowm, newPassword })
  if (!onlyZero(answer)) throw new Refusal(resetProblems[answer.ret] ?? '修改失败')
}
