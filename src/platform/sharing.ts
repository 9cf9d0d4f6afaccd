import { settings } from '@/app/settings'
import { isNativeApp } from './device'
import { hasWeChat, NotOpened, withWeChat } from './weChat'
import { pageInFront } from './window'

/** A web page to share, as WeChat shows it. */
export interface SharedPage {
  link: string
  title: string
  summary: string
  /** Full address of a small picture; may be empty. */
  picture?: string
}

/** How a share ended; "unavailable" where this installation has no WeChat. */
type ShareOutcome = 'shared' | 'failed' | 'unavailable'

/** Hands a web page to WeChat, for a chat or for the user's moments. */
export async function shareToWeChat(to: 'chat' | 'moments', page: SharedPage): Promise<ShareOutcome> {
  if (!isNativeApp) return standIn()
  if (!hasWeChat) return 'unavailable'
  const { title, summary, link, picture = '' } = page
  const share = (thumbUrl?: string) =>
    withWeChat((weChat) =>
      weChat.share({ scene: to === 'chat' ? 0 : 1, type: 'link', title, description: summary, link, thumbUrl }),
    )
  const address = URL.canParse(picture) ? new URL(picture).href : undefined
  try {
    await share(address).catch((error) => {
      // A picture that can't be fetched, or is too large for WeChat, shall not cost the link.
      if (!address || !(error instanceof NotOpened)) throw error
      return share()
    })
    return 'shared'
  } catch {
    return 'failed'
  }
}

async function standIn(): Promise<ShareOutcome> {
  if (!settings.standIns) return 'unavailable'
  const choice = await pageInFront()?.pick(['分享', '分享失败'], '开发演示：微信分享')
  return choice === 0 ? 'shared' : 'failed'
}
