import { settings } from '@/app/settings'
import { isNativeApp } from './device'

export interface PushMessage {
  title: string
  content: string
  payload?: PushPayload
}

export interface PushPayload {
  /** The user who sent the message, or the group chat when it begins with "QL". */
  id?: string
  /** Address of the sender's or the group's picture. */
  avatar?: string
}

type Handler = (message: PushMessage) => void
let tapped: Handler = () => {}

// The plugins themselves never leave a promise: they take "then" for one of their operations.
const plugin = () => import('@capacitor/push-notifications')
const localPlugin = () => import('@capacitor/local-notifications')

/** What the server needs to reach this phone; empty texts where no push service answers. */
export async function pushIdentity(): Promise<{ token: string; clientid: string }> {
  if (isNativeApp) {
    const token = await (registration ??= register())
    return { token, clientid: token }
  }
  if (!settings.pushUrl) return { token: '', clientid: '' }
  // Names the browser, not its user, so it lies beside what ends with a session.
  const key = 'push-client'
  const clientid = localStorage.getItem(key) ?? crypto.randomUUID()
  localStorage.setItem(key, clientid)
  return { token: '', clientid }
}

let registration: Promise<string> | undefined

/** Asks the phone's push service for this phone's token. */
async function register(): Promise<string> {
  // Without the service's configuration in the package, its plugin would end the app.
  if (!settings.phonePush) return ''
  const { PushNotifications: push } = await plugin()
  const token = new Promise<string>((resolve) => {
    void push.addListener('registration', ({ value }) => resolve(value))
    void push.addListener('registrationError', () => resolve(''))
    // A sign-in must not wait for a service that doesn't answer.
    setTimeout(() => resolve(''), 3000)
  })
  await push.register()
  return token
}

/**
 * Listens for messages, and for taps on notifications: also for the tap that has started the app. `reconnected` hears of
 * the end of each gap in the connection, in which messages may have got lost.
 */
export async function listenToPush(received: Handler, tap: Handler, reconnected: () => void): Promise<void> {
  tapped = tap
  addEventListener('online', reconnected)
  if (!isNativeApp) return listenInBrowser(received, reconnected)
  const { LocalNotifications: local } = await localPlugin()
  await local.addListener('localNotificationActionPerformed', ({ notification }) => tap(notification.extra))
  if (!settings.phonePush) return
  const { PushNotifications: push } = await plugin()
  await push.requestPermissions()
  await push.addListener('pushNotificationReceived', (notification) => received(toMessage(notification)))
  await push.addListener('pushNotificationActionPerformed', ({ notification }) => tap(toMessage(notification)))
}

/** Push services carry what belongs to a message as flat texts. */
function toMessage(notification: { title?: string; body?: string; data?: Record<string, string> }): PushMessage {
  const data = notification.data ?? {}
  const payload = data.payload ? (JSON.parse(data.payload) as PushPayload) : data.id ? data : undefined
  return {
    title: notification.title ?? data.title ?? '',
    content: notification.body ?? data.content ?? '',
    ...(payload && { payload }),
  }
}

let connection: EventSource | undefined

/** A browser's live connection to the development server, for push messages and chats; nothing where there is none. */
export async function liveConnection(): Promise<EventSource | undefined> {
  const { clientid } = isNativeApp ? { clientid: '' } : await pushIdentity()
  if (clientid) connection ??= new EventSource(settings.pushUrl + clientid)
  return connection
}

async function listenInBrowser(received: Handler, reconnected: () => void): Promise<void> {
  const source = await liveConnection()
  let broken = false
  source?.addEventListener('error', () => (broken = true))
  source?.addEventListener('open', () => {
    if (broken) reconnected()
    broken = false
  })
  source?.addEventListener('message', (event) => received(JSON.parse(event.data as string) as PushMessage))
}

export async function askBrowserToNotify(): Promise<void> {
  if ('Notification' in globalThis && Notification.permission === 'default') await Notification.requestPermission()
}

/** Puts a message among the system's notifications. */
export async function notify(message: PushMessage): Promise<void> {
  const { title, content, payload } = message
  if (isNativeApp) {
    const { LocalNotifications: local } = await localPlugin()
    // Numbers of notifications have 31 bits.
    await local.schedule({ notifications: [{ id: Date.now() % 2 ** 31, title, body: content, extra: message }] })
  } else if ('Notification' in globalThis && Notification.permission === 'granted') {
    const shown = new Notification(title, { body: content, icon: payload?.avatar })
    shown.addEventListener('click', () => {
      shown.close()
      focus()
      tapped(message)
    })
  }
}

/** Takes all the app's messages from among the system's notifications, once the user sees them in the app itself. */
export async function clearNotifications(): Promise<void> {
  if (isNativeApp && !document.hidden) await (await localPlugin()).LocalNotifications.removeAllDeliveredNotifications()
}

/** Whether the app may post notifications; new versions of Android ask the user here, once. */
export async function mayNotify(): Promise<boolean> {
  return (await (await localPlugin()).LocalNotifications.requestPermissions()).display === 'granted'
}

export async function openNotificationSettings(): Promise<void> {
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.openAndroid({ option: AndroidSettings.AppNotification })
}
