import type { Conversation, EngineMessage, MessageContent } from '../../src/platform/messaging.ts'
import { deskAction } from '../core/desk.ts'
import { web } from '../core/http.ts'
import { people, refuse, seedOnce } from '../core/index.ts'
import { signal } from '../core/push.ts'
import { records } from '../core/records.ts'
import { groups } from './messages/chats.ts'
import { olderGroups } from './messages/olderGroups.ts'

/** The messaging engine's service: keeps the chats that the admin server doesn't know, and delivers their messages. */
interface Kept extends Omit<EngineMessage, 'messageUId'> {
  /** Names the conversation, whoever of the two asks. */
  conversation: string
  /** The phone or browser that has sent it. */
  clientid?: string
}
const messages = records<Kept>('engineMessages')

const nameOf = (userId: string, { type, targetId }: Conversation) =>
  type === 'group' ? targetId : [userId, targetId].sort().join(' ')

/** A message as this user has it: a private chat is with the other one. */
function seenBy(userId: string, message: Kept & { id: number }): EngineMessage {
  const received = message.type === 'private' && message.senderUserId !== userId
  const targetId = received ? message.senderUserId : message.targetId
  return { ...message, messageUId: String(message.id), targetId }
}

/** Whom a message reaches; the members of a group that nobody has listed are those who have written in it. */
function readersOf({ type, targetId, senderUserId }: Kept): string[] {
  if (type === 'private') return [senderUserId, targetId]
  const members = groups.find({ groupId: targetId })?.members
  return members?.map(String) ?? messages.where({ conversation: targetId }).map((message) => message.senderUserId)
}

type Sent = { userId: string; clientid?: string } & Conversation & MessageContent

/** Partners that are no people, such as official accounts, with what each does when somebody writes to it. */
const automatic = new Map<string, (message: EngineMessage) => void>()
export function answerFor(id: string, hear: (message: EngineMessage) => void): void {
  automatic.set(id, hear)
}

export const saidIn = (userId: string, chat: Conversation) => messages.where({ conversation: nameOf(userId, chat) })

/** Delivers a message to all whom it reaches. */
export function say({ userId, ...sent }: Sent, time = Date.now()): EngineMessage {
  const sentTime = Math.max(time, (messages.where({}).at(-1)?.sentTime ?? 0) + 1)
  const message = messages.add({ ...sent, conversation: nameOf(userId, sent), senderUserId: userId, sentTime })
  for (const reader of new Set(readersOf(message))) {
    if (reader !== userId) signal(Number(reader), 'chat', seenBy(reader, message))
  }
  return seenBy(userId, message)
}

web.post('/push/chat/send', async (context) => {
  const message = say(await context.req.json<Sent>())
  automatic.get(message.targetId)?.(message)
  return context.json(message)
})

web.post('/push/chat/history', async (context) => {
  const { userId, before = Infinity, count, ...of } = await context.req.json()
  const older = saidIn(userId, of).filter(({ sentTime }) => sentTime < before)
  return context.json(
    older
      .slice(-count)
      .toReversed()
      .map((message) => seenBy(userId, message)),
  )
})

/** What a phone lacks of its user's chats: all that it hasn't sent itself. Those with automatic partners stay here. */
web.post('/push/chat/missed', async (context) => {
  const { userId, clientid, after } = await context.req.json()
  const missed = messages.where(
    (message) =>
      message.sentTime > after &&
      ![message.senderUserId, message.targetId].some((id) => automatic.has(id)) &&
      (message.senderUserId !== userId || message.clientid !== clientid) &&
      readersOf(message).includes(userId),
  )
  return context.json(missed.slice(0, 100).map((message) => seenBy(userId, message)))
})

seedOnce('olderGroups', () => {
  const said = olderGroups.flatMap(({ groupId, name, members, talk }) => {
    groups.add({ groupId, name, members, applytypeId: '' })
    return talk.map((message) => ({ ...message, targetId: groupId }))
  })
  for (const { at, from, ...message } of said.toSorted((one, other) => one.at - other.at)) {
    say({ userId: String(from), type: 'group', ...message }, at)
  }
})

deskAction('olderGroup', {
  title: '在旧版群聊中发言',
  fields: {
    phone: '发言人',
    group: { label: '群聊', choices: Object.fromEntries(olderGroups.map(({ groupId, name }) => [groupId, name])) },
    text: '内容',
  },
  run({ phone, group, text }) {
    const person = people.find({ phone: phone! }) ?? refuse('没有这个人')
    say({ userId: String(person.id), type: 'group', targetId: group!, messageType: 2, text: text! })
  },
})
