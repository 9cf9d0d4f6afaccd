/*
 * Prepares the name and time label of a chat list row and opens the chat's page, chosen by its
 * type and, for groups, by the id's prefix.
 */
import type { PageHandle } from '@/platform/window'
import { ConversationType } from '@/pages/service/chats'
import { formatDate, now } from '@/pages/service/dates'
import { shortened } from '@/pages/service/texts'
import type { ChatListRecord } from '../types'

export const shortName = (name: string | null | undefined) => shortened(name, 15, 20) || '未命名'

/** Names only what differs from today: the year, the month, the day; of today, the time. */
export function chatTime(time: number | string, today = now()): string {
  const date = new Date(Number(time))
  // Zero, an empty text and an unreadable time give no label: getTime() is then 0 or NaN.
  if (!date.getTime()) return ''
  const year = date.getFullYear() === today.getFullYear() ? '' : `${date.getFullYear()}年`
  const month = date.getMonth() === today.getMonth() ? '' : `${date.getMonth() + 1}月`
  const day = date.getDate() === today.getDate() ? '' : `${date.getDate()}日`
  // With 15 March 2025 as today, 31 December 2024 gives 2024年12月31日 and 14 March 2025 gives 14日;
  // the time shows only when all three parts are empty.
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
