import { forgetTaken } from '@/platform/messaging'
import { removeStored } from '@/platform/store'
import { MESSAGE_TYPE } from '../chats'
import type { Id } from '../people'
import { _getHistoryMessages } from './engineChat'
import { lastOwnKey, markRead, readCopies } from './msgstorage'
import { type ChatMemberEntry, readPartners, removePartner } from './partners'
import { chatTables, conversationTableName, createTable, dropTable, isOpen, openSqlite, pullSQL } from './sqlLitebase'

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

/** The newest of what the chat itself holds and of the copies, which outlast neither a reading nor a change of user. */
async function lastMessage(userId: Id, targetId: Id): Promise<Pick<LocalChatRow, 'content' | 'msgtype' | 'sentTime'>> {
  const stored = (await _getHistoryMessages(userId, targetId).catch(() => [])).slice(0, 1)
  const copies = [...readCopies(targetId).slice(-1), ...readCopies(lastOwnKey(targetId))]
  const last = newestFirst([
    ...stored.map((row) => ({ content: row.text, msgtype: Number(row.messageType), sentTime: Number(row.sentTime) })),
    ...copies.map(({ body }) => ({ content: body.content, msgtype: body.msgtype, sentTime: Number(body.sentTime) })),
  ])
  return last[0] ?? { content: '', msgtype: MESSAGE_TYPE.TEXT, sentTime: 0 }
}

/** Takes all chats of a user off the phone, and what tells that their messages have been taken already. */
export async function deleteAllChats(userId: Id): Promise<void> {
  if (!isOpen()) await openSqlite()
  for (const table of await chatTables()) {
    const [message] = await pullSQL(table, 'ID', 0)
    // Nobody can tell from a table's name whose it is, but for those who know its chat.
    if (message && table === conversationTableName(userId, message.targetId)) await dropTable(table)
  }
  forgetTaken(userId)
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
