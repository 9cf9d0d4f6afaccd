import type { PageHandle } from '@/platform/window'
import { ConversationType, MESSAGE_TYPE } from '@/pages/service/chats'
import { formatDate } from '@/pages/service/dates'
import type { ChatListRecord } from '../types'

const labels: Record<number, string> = {
  [MESSAGE_TYPE.VOICE]: '[语音]',
  [MESSAGE_TYPE.IMAGE]: '[图片]',
  [MESSAGE_TYPE.FILE]: '[文件]',
}

/** The last message of a chat in one line. */
export const lastMessage = ({ msgtype, content }: ChatListRecord) =>
  Number(msgtype) === MESSAGE_TYPE.TEXT ? content : (labels[Number(msgtype)] ?? '')

export const shortName = (name: string | null | undefined) =>
  name && name.length > 20 ? `${name.slice(0, 15)}...` : name || '未命名'

/** Names only what differs from today: the year, the month, the day; of today, the time. */
export function chatTime(time: number | string, today = new Date()): string {
  const date = new Date(Number(time))
  if (!date.getTime()) return ''
  const year = date.getFullYear() === today.getFullYear() ? '' : `${date.getFullYear()}年`
  const month = date.getMonth() === today.getMonth() ? '' : `${date.getMonth() + 1}月`
  const day = date.getDate() === today.getDate() ? '' : `${date.getDate()}日`
  return year + month + day || formatDate(date, 'hh:mm')
}

/** Opens the page for this kind of chat. */
export function openChat(page: Pick<PageHandle<object>, 'navigateTo'>, chat: ChatListRecord): void {
  const { id, username, avatar } = chat
  if (Number(chat.type) === ConversationType.private) {
    page.navigateTo('pages/news/chatroom', { username: { targetName: username, targetId: id, targetAvatar: avatar } })
    return
  }
  const group = { chromalltitle: username, targetAvatar: avatar, targetId: id }
  page.navigateTo(String(id).startsWith('QZ') ? 'pages/news/group_chatall_old' : 'pages/news/chatroomall', group)
}
