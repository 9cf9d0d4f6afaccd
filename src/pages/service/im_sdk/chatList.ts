import { removeStored } from '@/platform/store'
import { MESSAGE_TYPE } from '../chats'
import type { Id } from '../people'
import { _getHistoryMessages } from './engineChat'
import { lastOwnKey, markRead, readCopies } from './msgstorage'
import { type ChatMemberEntry, readPartners, removePartner } from './partners'
import { conversationTableName, createTable, dropTable } from './sqlLitebase'

/** An older chat with its last message, as the lists show it. */
export interface LocalChatRow {
  id: Id
  type: number
  username: string
  /** Path of the picture on the admin server; of a group those of its members, joined by commas. */
  avatar: string
  applyTyppeId: string
  useridlist: NonNullable<ChatMemberEntry['useridlist']>
  content: string
  msgtype: number
  /** Of the last message; 0 without one. */
  sentTime: number
  unReadCount: number
}

export const newestFirst = <Row extends { sentTime: number }>(rows: readonly Row[]): Row[] =>
  rows.toSorted((one, other) => other.sentTime - one.sentTime)

/** All older chats of the user; the one with the latest message comes first. */
export async function localChats(userId: Id): Promise<LocalChatRow[]> {
  const rows = readPartners(userId).map(async (entry): Promise<LocalChatRow> => {
    const unread = readCopies(entry.userId)
    return {
      id: entry.userId,
      type: Number(entry.type),
      username: entry.userName,
      avatar: entry.avatar ?? '',
      applyTyppeId: entry.applyTyppeId ?? '',
      useridlist: entry.useridlist ?? [],
      ...(await lastMessage(userId, entry.userId)),
      unReadCount: unread.length,
    }
  })
  return newestFirst(await Promise.all(rows))
}

/** From the copies, or once all has been read from the chat itself. */
async function lastMessage(userId: Id, targetId: Id): Promise<Pick<LocalChatRow, 'content' | 'msgtype' | 'sentTime'>> {
  const copies = [...readCopies(targetId).slice(-1), ...readCopies(lastOwnKey(targetId))].map(({ body }) => body)
  const copy = newestFirst(copies)[0]
  if (copy) return { content: copy.content, msgtype: copy.msgtype, sentTime: Number(copy.sentTime) }
  const [newest] = await _getHistoryMessages(userId, targetId).catch(() => [])
  if (!newest) return { content: '', msgtype: MESSAGE_TYPE.TEXT, sentTime: 0 }
  return { content: newest.text, msgtype: Number(newest.messageType), sentTime: Number(newest.sentTime) }
}

/** Takes a chat off the phone with all its messages. */
export async function deleteChat(userId: Id, targetId: Id): Promise<void> {
  removePartner(userId, targetId)
  markRead(targetId)
  removeStored(lastOwnKey(targetId))
  const table = conversationTableName(userId, targetId)
  // A chat without a message has no table yet.
  await createTable(table)
  await dropTable(table)
}
