export const isWebAddress = (address: string) => /^https?:\/\//i.test(address)

/** Opens a web page in the system's browser; other addresses open nothing. */
export function openInBrowser(address: string): void {
  if (isWebAddress(address)) window.open(address, '_blank', 'noopener')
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
