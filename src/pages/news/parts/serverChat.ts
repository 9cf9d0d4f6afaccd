import { reactive } from 'vue'
import { listen } from '@/platform/events'
import { onHide, onShow, onUnload, usePage } from '@/platform/window'
import type { Chat } from '@/components/chat/chat'
import { type ChatMessage, useMessages } from '@/components/chat/messages'
import { chatMessagesSrc, type ConversationKind, MESSAGE_TYPE, type MessageType } from '@/pages/service/chats'
import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { pictureAddress } from '@/pages/service/pictures'
import { readWithoutPush } from '@/pages/service/pushMessages'
import { objectName, storeInBucket } from '@/pages/service/upload'
import * as api from '../api'
import { type ChatPageContext, imsUpdateChatList, listSent, messageFrom, sendImgMsg, sendMsg } from './chatroomMy'
import type { ServerChatMessage } from '../types'

/** What differs between the chats that the admin server keeps. */
interface ServerChatKind {
  type: ConversationKind
  isOwn: (message: ServerChatMessage) => boolean
  /** Whose name and picture stand beside a message of somebody else. */
  author: (message: ServerChatMessage) => { name: string; avatar: string }
  /** Whether a new message of the chat with this id concerns this one. */
  hears: (id: string) => boolean
  /** Whether the user doesn't belong to the chat any more, and so will never read what waits there. */
  hasLeft?: (id: Id) => Promise<boolean>
}

export interface ChatTarget {
  id: Id
  name: string
  /** Address of the partner's picture; of a group its members' paths, joined by commas. */
  avatar: string
}

/** A chat that the admin server keeps: its history, sending, new messages and the mark that it was read. */
export function useServerChat(kind: ServerChatKind): Chat & { open: (target: ChatTarget) => Promise<void> } {
  const page = usePage()
  const user = currentUser()
  const face = user.useravatar ? pictureAddress(user.useravatar) : ''
  const context: ChatPageContext = {
    heid: '',
    hename: '',
    heface: '',
    user_id: user.user_id,
    user_name: user.user_name,
    myface: face,
    gethistorygetMsgList: (record) => list.add(toMessage(record)),
    async isNewest({ messageUId, sendTime }) {
      // Nobody answers sooner. A page that has closed hears of no news.
      if (Date.now() - Number(sendTime) > 2000) await list.refreshQuietly()
      return list.rows.at(-1)?.id === String(messageUId)
    },
  }

  function toMessage(message: ServerChatMessage): ChatMessage {
    const own = kind.isOwn(message)
    const { name, avatar } = own ? { name: user.user_name, avatar: face } : kind.author(message)
    return {
      id: String(message.messageUId),
      time: Number(message.sendTime),
      type: Number(message.msgtype),
      text: message.text,
      remote: message.remote,
      duration: message.duration,
      own,
      name,
      avatar,
    }
  }

  const list = useMessages(async (index) => (await api.history(context.heid, index)).map(toMessage))
  /** Undefined until the page first comes to the front, which reads the chat. */
  let shown: boolean | undefined

  const markRead = () => imsUpdateChatList(user.user_id, context.heid, 0, '', '', '', '')

  async function refresh(): Promise<void> {
    // What arrives while the chat lies below another page waits to be seen.
    const done = (await list.refresh()) ? shown && list.rows.length > 0 : await hasLeft()
    if (done) await markRead()
  }

  /** Another refusal may pass, and what waits is unread then as before. */
  const hasLeft = async () => list.refused && (await kind.hasLeft?.(context.heid).catch(() => false))

  async function lookForNews(): Promise<void> {
    const newest = () => list.rows.at(-1)?.id
    const known = newest()
    await list.refreshQuietly()
    if (newest() !== known && shown) await markRead()
  }

  onShow(() => {
    shown = true
    if (chat.ready) void refresh()
  })
  onHide(() => (shown = false))
  onUnload(
    listen('com.vexo.newChatMsg', (id) => {
      if (chat.ready && kind.hears(id)) page.later(refresh, 2000)
    }),
  )
  onUnload(listen('com.vexo.reconnected', () => chat.ready && void refresh()))
  readWithoutPush(() => chat.ready && void lookForNews())

  const chat = reactive({
    key: '',
    list,
    ready: false,
    async open({ id, name, avatar }: ChatTarget): Promise<void> {
      Object.assign(context, { heid: id, hename: name, heface: avatar })
      chat.key = `${user.user_id} ${id}`
      chat.ready = true
      // Also when the user has gone back already: what waits in a group that they have left must be marked as read.
      if (shown !== undefined) await refresh()
    },
    send: {
      text: (text: string, time: number) => sendMsg(text, kind.type, MESSAGE_TYPE.TEXT, context, time),
      file: {
        store(file: File, type: MessageType, signal: AbortSignal) {
          const name = objectName(file.name, type === MESSAGE_TYPE.FILE ? 'chatDocument' : 'chatMedia')
          return storeInBucket(file, chatMessagesSrc + name, signal)
        },
        message: (address: string, type: MessageType) => sendImgMsg(address, kind.type, type, context),
      },
      found({ id, text, remote, type, time }: ChatMessage) {
        const said = { text, remote, conversationType: kind.type, msgtype: type, sendTime: time }
        void listSent({ ...messageFrom(context, said), messageUId: id }, kind.type, context)
      },
    },
  })
  return chat
}
