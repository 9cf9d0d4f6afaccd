import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from './device'
import { hasWeChat, withWeChat } from './weChat'
import { pageInFront } from './window'

/** Whether WeChat can say here who its user is. */
export const hasWeChatUser = hasWeChat || (!isNativeApp && settings.standIns)

/** Whether WeChat can sign somebody in here; a QR code leads through the company's web site. */
export const signsInByWeChat = hasWeChatUser || settings.weChatQrScript !== ''

/** Apple wants its own sign-in on iPhones wherever WeChat's stands; alone it would find no account. */
export const signsInByApple = signsInByWeChat && !isAndroid && (isNativeApp || settings.standIns)

/** Asks WeChat for an authorisation code. Undefined when the user refuses or WeChat can't authorise. */
export async function authoriseWeChat(): Promise<string | undefined> {
  if (!isNativeApp)
    return standIn('微信', ['同意（已绑定账号的微信）', '同意（未绑定账号的微信）'], ['demo-bound', 'demo-new'])
  if (!hasWeChat) return undefined
  const answer = await withWeChat((weChat) => weChat.auth({ scope: 'snsapi_userinfo', state: crypto.randomUUID() }))
  return answer.code
}

/** The open id of the user's Apple account. Undefined when the user refuses or Apple can't sign in. */
export async function signInWithApple(): Promise<string | undefined> {
  if (!isNativeApp) return standIn('Apple', ['同意'], ['apple-demo'])
  const { SignInWithApple } = await import('@capacitor-community/apple-sign-in')
  const answer = await SignInWithApple.authorize({ clientId: settings.applicationId, redirectURI: '', scopes: 'name' })
  return answer.response.user ?? undefined
}

async function standIn(service: string, texts: string[], results: string[]): Promise<string | undefined> {
  if (!settings.standIns) return undefined
  const choice = await pageInFront()?.pick([...texts, '拒绝'], `开发演示：${service}授权`)
  return choice === undefined ? undefined : results[choice]
}
