import type { StandInPhone } from '../standInPhone'
import { Browser } from './browser'
import { Camera, FilePicker } from './choosers'
import { FileOpener, Filesystem } from './files'
import { Geolocation } from './positions'
import { LocalNotifications, PushNotifications } from './notices'
import { CapacitorHttp } from './requests'
import { CapacitorAudioRecorder } from './recorder'
import { Preferences, SecureStorage } from './stores'
import { App, Clipboard, NativeSettings, ScreenOrientation } from './system'
import { CapacitorWechat } from './weChat'
import { CapacitorUpdater } from './updater'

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
  CapacitorUpdater,
  Clipboard,
  FileOpener,
  FilePicker,
  Filesystem,
  Geolocation,
  Keyboard: { setAccessoryBarVisible: () => {} },
  LocalNotifications,
  NativeSettings,
  Preferences,
  PushNotifications,
  ScreenOrientation,
  SecureStorage,
}

/** What the packages of each system are made without. */
export const missing = { android: ['CapacitorUpdater', 'Keyboard'], ios: ['NativeSettings'] }
