import type { Point } from './points'

/** Why there is no position: not allowed, switched off or unknown, or no answer in time. */
export type PositionFailure = 'denied' | 'off' | 'silent'

export class NoPosition extends Error {
  constructor(readonly reason: PositionFailure) {
    super(`no position: ${reason}`)
  }
}

/** The whole question may take this long, the one for the user's permission included. */
const patience = 20_000

const denied = ['1', 'OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']
const tooLate = ['3', 'OS-PLUG-GLOC-0010']

/** Where the phone is now. Asks for the permission when it is needed; fails with `NoPosition`. */
export async function currentPosition(): Promise<Point> {
  const { Geolocation } = await import('@capacitor/geolocation')
  let timer: ReturnType<typeof setTimeout> | undefined
  // A permission that is never answered would else be waited for without end.
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new NoPosition('silent')), patience)
  })
  try {
    const fix = Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 15_000 })
    const { coords } = await Promise.race([fix, silence])
    return { lat: coords.latitude, lng: coords.longitude }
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

export async function openPositionSettings(): Promise<void> {
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.openAndroid({ option: AndroidSettings.Location })
}
