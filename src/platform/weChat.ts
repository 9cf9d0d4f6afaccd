import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from './device'

/** Whether this installation has WeChat. Without a universal link its plugin would end the app on an iPhone. */
export const hasWeChat = isNativeApp && settings.weChatAppId !== '' && (isAndroid || settings.universalLink !== '')

const patience = 3000

/** Lets WeChat do something; call it only where there is WeChat. Fails when the user comes back without its answer. */
export async function withWeChat<Result>(
  work: (weChat: typeof import('@capgo/capacitor-wechat').CapacitorWechat) => Promise<Result>,
): Promise<Result> {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  const { weChatAppId: appId, universalLink } = settings
  await CapacitorWechat.initialize({ appId, universalLink })
  const answered = new AbortController()
  const unanswered = new Promise<never>((_, fail) => {
    const comeBack = () => {
      // The answer comes with the user, or not at all: the phone's back key and its list of apps bring none.
      if (!document.hidden) setTimeout(fail, patience, new Error('WeChat has not answered'))
    }
    document.addEventListener('visibilitychange', comeBack, { signal: answered.signal })
  })
  return Promise.race([work(CapacitorWechat), unanswered]).finally(() => answered.abort())
}
