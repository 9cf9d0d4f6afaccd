import { Capacitor } from '@capacitor/core'

/** The operating system as the admin server knows it. A browser counts as the phone it shows. */
export const systemName: 'Android' | 'iOS' =
  Capacitor.getPlatform() === 'ios' || (Capacitor.getPlatform() === 'web' && /iPhone|iPad/.test(navigator.userAgent))
    ? 'iOS'
    : 'Android'

export const isNativeApp = Capacitor.isNativePlatform()
export const isAndroid = systemName === 'Android'

/**
 * Keeps the screen upright, or on its side. A browser can't turn the screen: there the app's window lies down instead,
 * as it would on a phone that is held upright.
 */
export async function turnScreen(to: 'portrait' | 'landscape'): Promise<void> {
  if (!isNativeApp) return void document.documentElement.classList.toggle('on-its-side', to === 'landscape')
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  // Foldables and split screens may refuse; the app works there too.
  await ScreenOrientation.lock({ orientation: `${to}-primary` }).catch(() => {})
}

/** Starts the app anew on its first page. Nothing that runs goes on. */
export function restart(): void {
  history.replaceState(history.state, '', '#/')
  location.reload()
}

/** Hands over each press of a phone's back key; without a listener the key would only move the web view's history. */
export async function onBackKey(press: () => void): Promise<void> {
  if (!isNativeApp || !isAndroid) return
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', press)
}

/** Leaves the app as the home key does: it goes on in the background. */
export async function putAppAway(): Promise<void> {
  const { App } = await import('@capacitor/app')
  await App.minimizeApp()
}

/** Shows the bar with "完成" above an iPhone's keyboard, which its plugin hides: the keys for numbers have no other way out. */
export async function showKeyboardBar(): Promise<void> {
  if (!isNativeApp || isAndroid) return
  const { Keyboard } = await import('@capacitor/keyboard')
  await Keyboard.setAccessoryBarVisible({ isVisible: true })
}
