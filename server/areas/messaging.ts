import type { Conversation, EngineMessage, MessageContent } from '../../src/platform/messaging.ts'
import { web } from '../core/http.ts'
import { signal } from '../core/push.ts'
import { records } from '../core/records.ts'

/** The messaging engine's service: keeps the chats that the admin server doesn't know, and delivers their messages. */
interface Kept extends Omit<EngineMessage, 'messageUId'> {
  /** Names the conversation, whoever of the two asks. */
  conversation: string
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

web.post('/push/chat/send', async (context) => {
  const { userId, ...sent } = await context.req.json<{ userId: string } & Conversation & MessageContent>()
  const conversation = nameOf(userId, sent)
  const sentTime = Math.max(Date.now(), (messages.where({}).at(-1)?.sentTime ?? 0) + 1)
  const message = messages.add({ ...sent, conversation, senderUserId: userId, sentTime })
  // A group's members are those who have written in it.
  const others =
    sent.type === 'private' ? [sent.targetId] : messages.where({ conversation }).map((one) => one.senderUserId)
  for (const other of new Set(others)) if (other !== userId) signal(Number(other), 'chat', seenBy(other, message))
  return context.json(seenBy(userId, message))
})

web.post('/push/chat/history', async (context) => {
  const { userId, before = Infinity, count, ...of } = await context.req.json()
  const older = messages.where({ conversation: nameOf(userId, of) }).filter(({ sentTime }) => sentTime < before)
  return context.json(
    older
      .slice(-count)
      .toReversed()
      .map((message) => seenBy(userId, message)),
  )
})
