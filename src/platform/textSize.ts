import { systemName } from './device'

/** The size of an iPhone's body text while the user hasn't changed it. */
const usual = 17
const largest = 1.3

/**
 * Texts follow the size that the user has set. Browsers and Android's web view bring it along as the size of the root;
 * an iPhone tells it only by the font that it gives to texts of the system.
 */
export function followTextSize(): void {
  if (systemName !== 'iOS' || !CSS.supports('font', '-apple-system-body')) return
  const probe = document.createElement('div')
  probe.style.font = '-apple-system-body'
  probe.hidden = true
  document.body.append(probe)
  const measure = () => {
    const factor = parseFloat(getComputedStyle(probe).fontSize) / usual
    document.documentElement.style.fontSize = `${16 * Math.min(largest, factor)}px`
  }
  measure()
  // The setting is changed outside of the app.
  document.addEventListener('visibilitychange', measure)
}

/** How much larger than usual texts are, for what is measured in code. */
export const textScale = () => parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1
