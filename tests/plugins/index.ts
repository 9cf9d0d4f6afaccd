import type { StandInPhone } from '../standInPhone'
import { Browser } from './browser'
import { Camera, FilePicker } from './choosers'
import { FileOpener, Filesystem } from './files'
import { Geolocation } from './positions'
import { CapacitorHttp } from './requests'
import { CapacitorAudioRecorder } from './recorder'
import { Preferences, SecureStorage } from './stores'
import { App, Clipboard, NativeSettings, ScreenOrientation } from './system'
import { CapacitorWechat } from './weChat'

/** A plugin's methods, each with what it answers; one that isn't here doesn't exist on the phone. */
export type Plugin = Record<string, (options: never, phone: StandInPhone) => unknown>

/** Every plugin that the app calls. They answer as their Java, Kotlin and Swift sources do. */
export const plugins: Record<string, Plugin> = {
  App,
  Browser,
  Camera,
  CapacitorAudioRecorder,
  CapacitorHttp,
  CapacitorWechat,
  CapacitorUpdater: { notifyAppReady: () => ({}) },
  Clipboard,
  FileOpener,
  FilePicker,
  Filesystem,
  Geolocation,
  Keyboard: { setAccessoryBarVisible: () => {} },
  LocalNotifications: {
    checkPermissions: (_, phone) => ({ display: phone.permissions.display ?? 'granted' }),
    requestPermissions: (_, phone) => ({ display: phone.permissions.display ?? 'granted' }),
    schedule: ({ notifications }: { notifications: { id: number }[] }) => ({
      notifications: notifications.map(({ id }) => ({ id })),
    }),
    removeAllDeliveredNotifications: () => {},
  },
  NativeSettings,
  Preferences,
  ScreenOrientation,
  SecureStorage,
}
