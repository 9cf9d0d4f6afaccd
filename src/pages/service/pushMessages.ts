import { isAndroid, isNativeApp } from '@/platform/device'
import { listen, raise } from '@/platform/events'
import {
  askBrowserToNotify,
  listenToPush,
  mayNotify,
  notify,
  openNotificationSettings,
  type PushMessage,
  pushArrives,
  readPayload,
} from '@/platform/push'
import { inForeground, onHide, onShow, openRoute, pageInFront, showAgain } from '@/platform/window'
import { getUserStorageSync } from './currentUser'
import { tellPhone } from './updates'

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
function unpack(message: PushMessage): PushMessage {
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

function receive(arrived: PushMessage): void {
  // Meant for somebody who has signed out.
  if (!getUserStorageSync()) return
  const message = unpack(arrived)
  raise('com.vexo.unreadspot', '1')
  if (message.payload) raise('com.vexo.newChatMsg', message.payload.id ?? '')
  if (!inForeground()) setTimeout(() => void createPushMessage(message), 1000)
}

function catchUp(): void {
  void tellPhone()
  raise('com.vexo.unreadspot', '1')
  raise('com.vexo.reconnected', undefined)
}

/** Shows a received message among the system's notifications. */
export const createPushMessage = (message: PushMessage) => notify(unpack(message))

/** Opens what a tapped notification tells of: its chat, else the message tab. */
function open(tapped: PushMessage): void {
  const { title, payload } = unpack(tapped)
  if (!getUserStorageSync()) return pageInFront()?.unwindTo('pages/login/login')
  if (!payload) return void openRoute('pages/news/home')
  const { id, avatar } = payload
  const shown = chatInFront()
  if (!id) return
  if (id === shown) return showAgain()
  // Another chat gives its place to this one: by evening the way back would lead through dozens.
  const instead = shown !== undefined
  if (id.startsWith('QL')) {
    const group = { chromalltitle: title, targetAvatar: avatar, targetId: id }
    void openRoute('pages/news/chatroomall', group, instead)
  } else {
    const username = { targetName: title, targetId: id, targetAvatar: avatar }
    void openRoute('pages/news/chatroom', { username }, instead)
  }
}

/** With whom the chat in front is, as messages name it; nothing when another page is in front. */
function chatInFront(): string | undefined {
  const page = pageInFront()
  if (page?.route === 'pages/news/chatroom') {
    return String((page.record('username') as { targetId: unknown } | undefined)?.targetId)
  }
  if (page?.route === 'pages/news/chatroomall') return page.values.targetId ?? `QL${page.values.applytypeId}`
  return undefined
}

export const handlePush = () => listenToPush(receive, open, catchUp)

/** Reads what the page shows again and again where no message tells of news, as long as the user looks at it. */
export function readWithoutPush(read: () => unknown): void {
  let timer = 0
  onHide(() => clearInterval(timer))
  onShow(() => {
    clearInterval(timer)
    timer = window.setInterval(() => pushArrives() || read(), 30_000)
  })
}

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
