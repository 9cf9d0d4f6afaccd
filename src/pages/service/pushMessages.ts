import { isAndroid, isNativeApp } from '@/platform/device'
import { listen, raise } from '@/platform/events'
import {
  askBrowserToNotify,
  listenToPush,
  mayNotify,
  notify,
  openNotificationSettings,
  type PushMessage,
  type PushPayload,
} from '@/platform/push'
import { inForeground, openRoute, pageInFront } from '@/platform/window'
import { getUserStorageSync } from './currentUser'

declare module '@/platform/events' {
  interface AppEvents {
    /** A message has arrived, so unread counts have changed. Carries "1". */
    'com.vexo.unreadspot': string
    /** A message of a chat has arrived. Carries the sender's id, or the group's when it begins with "QL". */
    'com.vexo.newChatMsg': string
    /** The phone is reachable again; what came meanwhile was missed. */
    'com.vexo.reconnected': undefined
  }
}

const start = '{title:'
const middle = ',content:'
const end = ',payload:'

/**
 * Some messages come under the product's name, with their own title, content and payload packed into the content.
 * Nothing is escaped there, so only the last mark of the payload counts: an earlier one was typed by the sender.
 */
export function unpack(message: PushMessage): PushMessage {
  const { title, content } = message
  const from = content.indexOf(start) + start.length
  const between = content.indexOf(middle, from)
  const last = content.lastIndexOf(end)
  if (title !== 'Wenvora' || from < start.length || between < 0 || last < between) return message
  return {
    title: content.slice(from, between),
    content: content.slice(between + middle.length, last),
    payload: readPayload(content.slice(last + end.length, -1)) ?? message.payload,
  }
}

function readPayload(text: string): PushPayload | undefined {
  try {
    return JSON.parse(text) as PushPayload
  } catch {
    return undefined
  }
}

function receive(arrived: PushMessage): void {
  const message = unpack(arrived)
  raise('com.vexo.unreadspot', '1')
  if (message.payload) raise('com.vexo.newChatMsg', message.payload.id ?? '')
  if (!inForeground()) setTimeout(() => void createPushMessage(message), 1000)
}

function catchUp(): void {
  raise('com.vexo.unreadspot', '1')
  raise('com.vexo.reconnected', undefined)
}

/** Shows a received message among the system's notifications. */
export const createPushMessage = (message: PushMessage) => notify(unpack(message))

/** Opens what a tapped notification tells of: its chat, else the message tab. */
function open(tapped: PushMessage): void {
  const { title, payload } = unpack(tapped)
  if (!getUserStorageSync()) pageInFront()?.unwindTo('pages/login/login')
  else if (!payload) void openRoute('pages/news/home')
  else if (payload.id?.startsWith('QL')) {
    const values = { chromalltitle: title, targetAvatar: payload.avatar, targetId: payload.id }
    void openRoute('pages/news/chatroomall', values)
  } else if (payload.id) {
    const username = { targetName: title, targetId: payload.id, targetAvatar: payload.avatar }
    void openRoute('pages/news/chatroom', { username })
  }
}

export const handlePush = () => listenToPush(receive, open, catchUp)

/** Shows who calls, over whatever page the user is on. */
async function listenForCalls(): Promise<void> {
  const { callService } = await import('@/platform/calls')
  if (!(await callService())) return
  listen('OnCallReceived', ({ userId, mediaType }) => {
    void openRoute('pages/news/invite', { userid: userId, mediaType })
  })
}

let listening = false

/** Listens from the first moment with a signed-in user on, for the life of the app. */
export function listenForMessages(): void {
  if (!listening) {
    void handlePush()
    // Nobody waits for it at the start.
    setTimeout(() => void listenForCalls(), 2000)
  }
  listening = true
}

/** Tells an Android user who has forbidden notifications where to allow them; a browser asks by itself. */
export async function getPlusPermission(): Promise<void> {
  if (!isNativeApp) return askBrowserToNotify()
  if (!isAndroid || (await mayNotify())) return
  const go = await pageInFront()?.confirm({ title: '权限提示', message: '请前往 通知管理 开启权限' })
  if (go) await openNotificationSettings()
}
