import type { EngineMessage } from '@/platform/messaging'
import { readStore, removeStored, writeStore } from '@/platform/store'
import { ConversationType } from '../chats'
import { formatDate } from '../dates'
import { type Id, sameId } from '../people'
import { blankMessage, conversationTableName, createTable, pullSQL, saveMySentMsg } from './sqlLitebase'

/** Copies of the latest messages of the older chats, for their list; the messages themselves lie in their tables. */

export interface StoredMessageEnvelope {
  id: string
  type: number
  body: {
    id: string
    time: string
    content: string
    msgtype: number
    sentTime: number
    /** "1" own, "2" received. */
    direction: string
  }
  pushContent: string
  pushData: string
}

/** The last message that the user has written in a chat. */
export const lastOwnKey = (targetId: Id) => `rendered_${targetId}`

/** Copies of the messages that the user hasn't read yet, or of the last own one; the oldest comes first. */
export const readCopies = (key: Id) => readStore<StoredMessageEnvelope[]>(String(key)) ?? []

export const markRead = (targetId: Id) => removeStored(String(targetId))

/** Adds a copy to those under the key, or with another mode puts it in their place. */
export function saveMsg(copy: StoredMessageEnvelope, key: Id, mode: 1 | 2): void {
  writeStore(String(key), mode === 2 ? [...readCopies(key), copy] : [copy])
}

const copyOf = (message: EngineMessage, type: number, id: string, own: boolean): StoredMessageEnvelope => ({
  id: message.targetId,
  type,
  body: {
    id,
    time: formatDate(new Date(), 'MM月dd日hh时mm分'),
    content: message.text ?? '',
    msgtype: message.messageType,
    sentTime: message.sentTime,
    direction: own ? '1' : '2',
  },
  pushContent: '',
  pushData: '',
})

/** Keeps a copy of the last message that the user has sent in a chat. */
export const saveReceiveMsg = (message: EngineMessage, bodyId: string) =>
  saveMsg(copyOf(message, ConversationType[message.type], bodyId, true), lastOwnKey(message.targetId), 1)

/** A message's row as it has arrived. One that the user has written on another phone is their own here too. */
const rowOf = (message: EngineMessage, own: boolean) => ({
  ...blankMessage,
  direction: own ? '0' : '1',
  text: message.text ?? '',
  sentTime: String(message.sentTime),
  messageId: message.messageUId,
  conversationType: String(ConversationType[message.type]),
  messageType: String(message.messageType),
  senderUserId: message.senderUserId,
  receivedTime: String(Date.now()),
  messageUId: uidOf(message),
  targetId: message.targetId,
  remote: message.remote ?? '',
  duration: String(message.duration ?? ''),
})
const uidOf = ({ messageUId }: EngineMessage) => messageUId.replaceAll('-', '')

/** Files messages that have arrived in one chat, the oldest first: in its table, and as so many more that are unread. */
export async function saveSenderMsg(messages: readonly EngineMessage[], userId: Id): Promise<void> {
  const { targetId } = messages[0]!
  const table = conversationTableName(userId, targetId)
  await createTable(table)
  // The app may have closed after the last ones were stored, and before they counted as taken.
  const known = new Set((await pullSQL(table, 'ID', 0)).map(({ messageUId }) => messageUId))
  const fresh = messages.slice(messages.findLastIndex((message) => known.has(uidOf(message))) + 1)
  if (!fresh.length) return
  const isOwn = ({ senderUserId }: EngineMessage) => sameId(senderUserId, userId)
  await saveMySentMsg(table, ...fresh.map((message) => rowOf(message, isOwn(message))))
  for (const message of fresh) {
    if (isOwn(message)) saveReceiveMsg(message, message.messageUId)
    else saveMsg(copyOf(message, message.messageType, `msg${message.messageUId}`, false), targetId, 2)
  }
}
