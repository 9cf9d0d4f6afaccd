import { settings } from '@/app/settings'
import { sendRequest } from '@/platform/http'
import { pushIdentity } from '@/platform/push'
import type { ServerUserRecord } from '@/pages/service/currentUser'
import { ask, judge, request } from '@/pages/service/request'

/** An account that a phone number has in one company. */
export interface PhoneAccountEntry {
  id: number | string
  account: string
  companyName: string
}

const noNetwork = '无网络或服务器错误！请稍后再试'

export const accountsOfPhone = (phone: string) =>
  request<PhoneAccountEntry[]>('userForPhoen', { phone }, { offline: noNetwork })

export async function signIn(account: string, password: string): Promise<ServerUserRecord | undefined> {
  const answer = await ask<{ data?: ServerUserRecord }>(
    'loginapi',
    { phone: account, password, ...(await pushIdentity()) },
    { offline: noNetwork, failed: { 500: '人员信息错误，请联系管理员' } },
  )
  return answer?.data
}

/** Signs in the user who is bound to a WeChat or Apple id. */
export async function signInByOpenId(openId: string, account = ''): Promise<ServerUserRecord | undefined> {
  const answer = await ask<{ data?: ServerUserRecord }>(
    'wxLogin',
    { wxId: openId, account },
    { failed: { 500: '用户未绑定登录账号，请用账号密码登录！' } },
  )
  return answer?.data
}

/** The open id behind an authorisation code; a bad code has none. */
export async function weChatOpenId(code: string): Promise<string | undefined> {
  const query = new URLSearchParams({ appid: settings.weChatAppId, code, grant_type: 'authorization_code' })
  if (settings.weChatSecret) query.set('secret', settings.weChatSecret)
  const answer = await sendRequest(`${settings.weChatTokenUrl}?${query}`)
  judge(answer.status, answer.body)
  return (answer.body as { openid?: string }).openid || undefined
}
