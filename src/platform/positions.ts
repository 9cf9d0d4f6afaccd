import { isAndroid } from './device'
import type { Point } from './points'

/** Why there is no position: not allowed, switched off or unknown, or no answer in time. */
type PositionFailure = 'denied' | 'off' | 'silent'

export class NoPosition extends Error {
  constructor(readonly reason: PositionFailure) {
    super(`no position: ${reason}`)
  }
}

/** A place with the metres by which it may be wrong. */
export interface Position extends Point {
  accuracy: number
}

const denied = ['1', 'OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']
const tooLate = ['3', 'OS-PLUG-GLOC-0010']

/** Where the phone is now. Asks for the permission when it is needed; fails with `NoPosition`. */
export async function currentPosition(): Promise<Position> {
  try {
    return await ask({ timeout: 15_000 })
  } catch (error) {
    // While the system still waits for the user's permission, Android would refuse a second question at once.
    if (!(error instanceof NoPosition) || error.reason !== 'silent' || !(await positionsAllowed())) throw error
    const again = isAndroid ? askWebView() : ask({ timeout: 2_000, maximumAge: 60_000 })
    return await again.catch(() => {
      throw error
    })
  }
}

/**
 * Without Google's services the plugin asks an older Android for satellites alone, which don't reach into houses. The
 * web view takes what the phone knows by its networks.
 */
function askWebView(): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude, accuracy: coords.accuracy }),
      reject,
      { enableHighAccuracy: false, timeout: 10_000, maximumAge: 60_000 },
    )
  })
}

async function ask(options: { timeout: number; maximumAge?: number }): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation')
  let timer: ReturnType<typeof setTimeout> | undefined
  // A permission that is never answered would else be waited for without end.
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new NoPosition('silent')), options.timeout + 5_000)
  })
  try {
    const fix = Geolocation.getCurrentPosition({ enableHighAccuracy: true, ...options })
    const { coords } = await Promise.race([fix, silence])
    return { lat: coords.latitude, lng: coords.longitude, accuracy: coords.accuracy }
  } catch (error) {
    if (error instanceof NoPosition) throw error
    const code = String((error as { code?: unknown }).code)
    throw new NoPosition(denied.includes(code) ? 'denied' : tooLate.includes(code) ? 'silent' : 'off')
  } finally {
    clearTimeout(timer)
  }
}

/** Whether the phone's position service is switched on. */
export async function positionsOn(): Promise<boolean> {
  const { Geolocation } = await import('@capacitor/geolocation')
  // The plugin fails this question when the whole service is off.
  return Geolocation.checkPermissions().then(
    () => true,
    () => false,
  )
}

/** Whether the app may know positions, at least roughly, without asking for it. */
export async function positionsAllowed(): Promise<boolean> {
  const { Geolocation } = await import('@capacitor/geolocation')
  return Geolocation.checkPermissions().then(
    ({ location, coarseLocation }) => [location, coarseLocation].includes('granted'),
    () => false,
  )
}

export async function openPositionSettings(): Promise<void> {
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.openAndroid({ option: AndroidSettings.Location })
}
