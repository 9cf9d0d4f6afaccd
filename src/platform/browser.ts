import { isNativeApp } from './device'

export const isWebAddress = (address: string) => /^https?:\/\//i.test(address)

/**
 * Whether a link that somebody has written leads to the web, and not into the app. On an Android phone the app has a web
 * address too, and so have the documents that were opened: shown as a page, one of them could do whatever the app may.
 */
export const leadsOutside = (address: string) =>
  isWebAddress(address) && URL.canParse(address) && !(isNativeApp && new URL(address).hostname === location.hostname)

/** Opens a web page in the system's browser; other addresses open nothing. */
export function openInBrowser(address: string): void {
  if (leadsOutside(address)) window.open(address, '_blank', 'noopener')
}

/**
 * Shows a web page above the app, in the phone's own browser, which gives it no way to the app. Ends when the user has
 * closed it; fails where the phone has no browser.
 */
export async function visit(address: string): Promise<void> {
  const { Browser } = await import('@capacitor/browser')
  let close = () => {}
  const closed = new Promise<void>((resolve) => (close = resolve))
  const listener = await Browser.addListener('browserFinished', close)
  try {
    // An iPhone takes no address with blanks or Chinese letters.
    await Browser.open({ url: new URL(address).href })
    await closed
  } finally {
    void listener.remove()
  }
}

/**
 * What a web page in a frame may do. None may lead the app away from itself, and one from the app's own address, as on
 * the development server, counts as a stranger too, so that it can't reach the app.
 */
export function frameRules(address: string): string {
  const stranger = new URL(address).origin !== location.origin
  const allowed = 'allow-scripts allow-forms allow-downloads allow-popups allow-popups-to-escape-sandbox'
  return stranger ? `${allowed} allow-same-origin` : allowed
}
