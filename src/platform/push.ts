import { Capacitor } from '@capacitor/core'
import type { Attachment } from '@capacitor/local-notifications'
import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from './device'
import { browserStore, readStore, writeStore } from './store'

export interface PushMessage {
  title: string
  content: string
  payload?: PushPayload
}

interface PushPayload {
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

/** Whether the package has a push service: the settings may bring it to iPhones alone. */
const hasPush = settings.phonePush && Capacitor.isPluginAvailable('PushNotifications')

/** By this the phone's push service reaches the app. */
let token = ''
/** What the server was told last. */
let told: string | undefined
/** Lasts until the token of who has signed out is deleted; fails without a network. */
let deletion: Promise<void> = Promise.resolve()
/** The user of an iPhone has forbidden notices: then it hands no messages to the app either. */
let forbidden = false

let registration: Promise<void> | undefined
let tokenListeners: Promise<unknown> | undefined
let answered = () => {}
let regained = () => {}

/** What the server needs to reach this phone; empty texts where no push service answers. */
export async function pushIdentity(): Promise<{ token: string; clientid: string }> {
  if (isNativeApp) {
    await registerPush()
    told = token
    return { token, clientid: token }
  }
  if (!settings.pushUrl) return { token: '', clientid: '' }
  // Names the browser, not its user, so it lies beside what ends with a session.
  const key = 'push-client'
  const clientid = browserStore.read(key) ?? crypto.randomUUID()
  browserStore.write(key, clientid)
  return { token: '', clientid }
}

/** Asks the phone's push service for this phone's token. A sign-in doesn't wait longer for it than three seconds. */
export const registerPush = () => (registration ??= register())

async function register(): Promise<void> {
  if (!hasPush) return
  const { PushNotifications: push } = await plugin()
  const answer = new Promise<void>((resolve) => (answered = resolve))
  await (tokenListeners ??= Promise.all([
    push.addListener('registration', ({ value }) => keepToken(value)),
    push.addListener('registrationError', () => {
      // The next who needs it asks again.
      registration = undefined
      answered()
    }),
  ]))
  // One that is still alive would bring the former user's messages.
  deletion = deletion.catch(deleteToken)
  void Promise.allSettled([deletion]).then(() => push.register())
  await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, 3000))])
}

const deleteToken = async () => (await plugin()).PushNotifications.unregister()

function keepToken(value: string): void {
  token = value
  answered()
  // The server hears of it now, and what came meanwhile was missed.
  if (told !== undefined && told !== token) regained()
}

/** Nobody is signed in any more: messages reach this phone no longer than until it has a network. */
export function endPush(): void {
  if (!hasPush) return
  token = ''
  told = undefined
  registration = undefined
  deletion = deleteToken()
  deletion.catch(() => addEventListener('online', () => registration ?? endPush(), { once: true }))
}

/** Whether messages arrive by themselves at present. */
export function pushArrives(): boolean {
  return isNativeApp ? token !== '' && !forbidden : connection?.readyState === EventSource.OPEN
}

const tappedNotices = 'tappedNotices'

/** Whether a tap is one: Android's list of recent apps starts the app again with the tap that started it before. */
function isFirstTap(notice: string | number): boolean {
  if (!isAndroid) return true
  const known = readStore<string[]>(tappedNotices) ?? []
  const first = !known.includes(String(notice))
  if (first) writeStore(tappedNotices, [...known, String(notice)].slice(-20))
  return first
}

/**
 * Listens for messages, and for taps on notifications: also for the tap that has started the app. `reconnected` hears of
 * the end of each gap in the connection, in which messages may have got lost.
 */
export async function listenToPush(received: Handler, tap: Handler, reconnected: () => void): Promise<void> {
  tapped = tap
  regained = reconnected
  addEventListener('online', reconnected)
  if (!isNativeApp) return listenInBrowser(received, reconnected)
  const { LocalNotifications: local } = await localPlugin()
  await local.addListener('localNotificationActionPerformed', ({ notification }) => {
    if (isFirstTap(notification.id)) tap(notification.extra)
  })
  if (!hasPush) return
  const { PushNotifications: push } = await plugin()
  await push.addListener('pushNotificationReceived', (notification) => received(toMessage(notification)))
  await push.addListener('pushNotificationActionPerformed', ({ notification }) => {
    if (isFirstTap(notification.id)) tap(toMessage(notification))
  })
  if (isAndroid) return void mayNotify()
  const look = async () => void (forbidden = !(await mayNotify()))
  // Its user may change their mind in the system's settings.
  document.addEventListener('visibilitychange', look)
  await look()
}

/** Push services carry what belongs to a message beside it; Android leaves the title out of a tapped one. */
function toMessage(notification: { title?: string; body?: string; data?: Record<string, unknown> }): PushMessage {
  const data = notification.data ?? {}
  const payload = readPayload(data.payload ?? (data.id ? data : undefined))
  return {
    title: notification.title ?? String(data.title ?? ''),
    content: notification.body ?? String(data.content ?? ''),
    ...(payload && { payload }),
  }
}

/** A payload comes as a record or as its text, an id as a text or a number; a damaged payload counts as none. */
export function readPayload(carried: unknown): PushPayload | undefined {
  try {
    const payload = (typeof carried === 'string' ? JSON.parse(carried) : carried) as PushPayload | undefined
    return payload && { ...payload, id: String(payload.id ?? '') }
  } catch {
    return undefined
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
  if (settings.pushUrl && 'Notification' in globalThis && Notification.permission === 'default')
    await Notification.requestPermission()
}

/** The sender's picture as a file. Only an iPhone takes one: Android shows none but those of the package. */
async function pictureFor(address = ''): Promise<Attachment[]> {
  const [ending] = /\.(png|jpe?g|gif)$/i.exec(address) ?? []
  if (isAndroid || !ending) return []
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const file = { path: `notice-${Date.now()}${ending}`, directory: Directory.Cache }
  try {
    await Filesystem.downloadFile({ ...file, url: new URL(address).href, readTimeout: 5000 })
    return [{ id: 'sender', url: (await Filesystem.getUri(file)).uri }]
  } catch {
    return []
  }
}

/** Puts a message among the system's notifications. */
export async function notify(message: PushMessage): Promise<void> {
  const { title, content, payload } = message
  if (isNativeApp) {
    const { LocalNotifications: local } = await localPlugin()
    // Android would ask for the permission now, above whatever app the user is in.
    if ((await local.checkPermissions()).display !== 'granted') return
    // Numbers of notifications have 31 bits. An exact one would open a page of Android's settings.
    const notification = { id: Date.now() % 2 ** 31, title, body: content, extra: message, isExactNotification: false }
    const show = (attachments: Attachment[]) => local.schedule({ notifications: [{ ...notification, attachments }] })
    // What is no picture would cost the whole notice.
    await show(await pictureFor(payload?.avatar)).catch(() => show([]))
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

let asking: Promise<boolean> | undefined

/** Whether the app may post notifications. The system asks the user, once, and refuses who asks meanwhile. */
export function mayNotify(): Promise<boolean> {
  asking ??= localPlugin()
    .then(({ LocalNotifications }) => LocalNotifications.requestPermissions())
    .then(({ display }) => display === 'granted')
    .finally(() => (asking = undefined))
  return asking
}

export async function openNotificationSettings(): Promise<void> {
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.openAndroid({ option: AndroidSettings.AppNotification })
}
