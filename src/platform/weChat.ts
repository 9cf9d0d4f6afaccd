import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from './device'

/** Whether this installation has WeChat. Without a universal link its plugin would end the app on an iPhone. */
export const hasWeChat = isNativeApp && settings.weChatAppId !== '' && (isAndroid || settings.universalLink !== '')

/** Lets WeChat do something; call it only where there is WeChat. */
export async function withWeChat<Result>(
  work: (weChat: typeof import('@capgo/capacitor-wechat').CapacitorWechat) => Promise<Result>,
): Promise<Result> {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  const { weChatAppId: appId, universalLink } = settings
  await CapacitorWechat.initialize({ appId, universalLink })
  return work(CapacitorWechat)
}
