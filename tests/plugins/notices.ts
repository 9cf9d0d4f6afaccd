import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { PluginError } from './answers'
import { pathOf } from './files'

export interface Notice {
  id: number
  title: string
  body: string
  extra?: unknown
  isExactNotification?: boolean
  attachments?: { id: string; url: string }[]
}

const questions = new WeakSet<StandInPhone>()

/** Android shows one question at a time, and refuses whoever asks meanwhile. */
async function ask(phone: StandInPhone): Promise<'granted' | 'denied'> {
  if (phone.system === 'android' && questions.has(phone)) return 'denied'
  questions.add(phone)
  await new Promise((resolve) => setTimeout(resolve, 100))
  questions.delete(phone)
  return phone.permissions.display ?? 'granted'
}

export const LocalNotifications: Plugin = {
  checkPermissions: (_, phone) => ({ display: phone.permissions.display ?? 'granted' }),
  requestPermissions: async (_, phone) => ({ display: await ask(phone) }),
  schedule: ({ notifications }: { notifications: Notice[] }, phone) => {
    if (phone.system === 'android') {
      if (phone.permissions.display === 'denied') throw new Error('Android asks for the permission')
      if (notifications.some(({ isExactNotification = true }) => isExactNotification)) {
        throw new Error('Android shows its settings for exact alarms')
      }
    }
    for (const { url } of notifications.flatMap(({ attachments = [] }) => attachments)) {
      if (phone.system === 'ios' && !phone.files.has(pathOf(url))) {
        throw new PluginError('Unable to build the notification content.', 'OS-PLUG-LNOT-0003')
      }
    }
    phone.notices.push(...notifications)
    return { notifications: notifications.map(({ id }) => ({ id })) }
  },
  removeAllDeliveredNotifications: (_, phone) => void phone.notices.splice(0),
}

/** How many tokens each phone has lost. */
const lost = new WeakMap<StandInPhone, number>()
/** Phones whose token lives. */
const reached = new WeakSet<StandInPhone>()

export const PushNotifications: Plugin = {
  requestPermissions: async (_, phone) => ({ receive: await ask(phone) }),
  /** The token comes as an event, and on Android waits for whoever listens. */
  register: (_, phone) => {
    reached.add(phone)
    const value = `token-${lost.get(phone) ?? 0}`
    void phone.raise('PushNotifications.registration', { value }, { keep: phone.system === 'android' })
  },
  /** Android deletes the token, which takes a while; an iPhone has the same one again later. */
  unregister: async (_, phone) => {
    if (phone.system === 'ios' || !reached.has(phone)) return
    await new Promise((resolve) => setTimeout(resolve, 1000))
    reached.delete(phone)
    lost.set(phone, (lost.get(phone) ?? 0) + 1)
  },
}
