import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from './device'

/** Whether this installation has WeChat. Without a universal link its plugin would end the app on an iPhone. */
export const hasWeChat = isNativeApp && settings.weChatAppId !== '' && (isAndroid || settings.universalLink !== '')

const patience = 3000

/** WeChat was never in front: it or its plugin takes something of the request for wrong. */
export class NotOpened extends Error {}

/** The user came back without WeChat's answer: what was asked may have been done. */
export class Unanswered extends Error {}

/** Lets WeChat do something; call it only where there is WeChat. Fails when the user comes back without its answer. */
export async function withWeChat<Result>(
  work: (weChat: typeof import('@capgo/capacitor-wechat').CapacitorWechat) => Promise<Result>,
): Promise<Result> {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  const { weChatAppId: appId, universalLink } = settings
  await CapacitorWechat.initialize({ appId, universalLink })
  let opened = false
  const answered = new AbortController()
  const unanswered = new Promise<never>((_, fail) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const follow = () => {
      clearTimeout(timer)
      // The answer comes with the user, or not at all: the phone's back key and its list of apps bring none. But at the
      // first contact an iPhone's WeChat sends the user back without one, and then opens again.
      if (document.hidden) opened = true
      else timer = setTimeout(fail, patience, new Unanswered())
    }
    document.addEventListener('visibilitychange', follow, { signal: answered.signal })
  })
  try {
    return await Promise.race([work(CapacitorWechat), unanswered])
  } catch (error) {
    throw opened ? error : new NotOpened()
  } finally {
    answered.abort()
  }
}
