import { settings } from '@/app/settings'
import { raise } from './events'
import { sendRequest } from './http'
import { liveConnection, pushIdentity } from './push'
import { browserStore } from './store'

declare module './events' {
  interface AppEvents {
    /** A private conversation has a new message. Carries the partner's id. */
    'com.vexo.public': string
  }
}

/** Whom a chat is with: a person or an official account, or a group. */
export interface Conversation {
  type: 'private' | 'group'
  targetId: string
}

export interface MessageContent {
  /** 2 text, 3 voice, 4 picture, 5 document. */
  messageType: number
  text?: string
  /** Address of the stored picture, recording or document. */
  remote?: string
  /** Length of a recording in seconds. */
  duration?: number
  /** The sender's own time: by it they know a text again whose answer got lost. */
  saidAt?: number
  /** What a message of another kind carries, such as the card of an article. */
  content?: Record<string, unknown>
}

export interface EngineMessage extends Conversation, MessageContent {
  messageUId: string
  senderUserId: string
  /** Milliseconds since 1970; no two messages have the same. */
  sentTime: number
}

/** Why a message hasn't been sent. */
export class EngineFailure extends Error {
  constructor(
    /** -1 when the engine doesn't know the user (any more), -2 when it can't be reached; else the answer's status. */
    readonly code: number,
  ) {
    super(`the messaging engine answers ${code}`)
  }
}

/** The instant-messaging engine, for the chats that the admin server doesn't keep. */
export interface MessagingEngine {
  /** Fails with an `EngineFailure` when the message hasn't been sent. */
  send(to: Conversation, content: MessageContent): Promise<EngineMessage>
  /** The newest messages, or those before a time; the newest comes first. */
  history(of: Conversation, before?: number, count?: number): Promise<EngineMessage[]>
  /**
   * Hands over all messages that this phone hasn't taken yet, the oldest first and some at a time, for a store of its
   * own. They are taken once `keep` has ended; what fails there comes again the next time.
   */
  take(keep: (messages: EngineMessage[]) => Promise<void>): Promise<void>
  disconnect(): void
}

/** Belongs to the browser as the taken messages do, and stays when its user changes. */
const takenKey = (userId: string | number) => `messages-taken-${userId}`

/** The messages that a user has taken are gone from here: they come again, should the user return. */
export const forgetTaken = (userId: string | number): void => browserStore.remove(takenKey(userId))

/**
 * Connects the user and calls `receive` with each message that arrives. Undefined where there is no engine: on phones,
 * until one is installed, a page says that the chat isn't available.
 */
export async function connectMessaging(
  userId: string,
  receive: (message: EngineMessage) => void,
): Promise<MessagingEngine | undefined> {
  const connection = await liveConnection()
  if (!connection) return undefined
  const { clientid } = await pushIdentity()
  const hear = (event: MessageEvent<string>) => {
    const message = JSON.parse(event.data) as EngineMessage
    receive(message)
    if (message.type === 'private') raise('com.vexo.public', message.targetId)
  }
  connection.addEventListener('chat', hear)

  async function call<Answer>(operation: string, values: object): Promise<Answer> {
    const sent = sendRequest(`${settings.pushUrl}chat/${operation}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ userId, clientid, ...values }),
    })
    const { status, body } = await sent.catch(() => ({ status: -2, body: undefined }))
    const refused = Number((Object(body) as { ret?: unknown }).ret) === -1
    if (status !== 200 || typeof body !== 'object' || refused) throw new EngineFailure(status === 401 ? -1 : status)
    return body as Answer
  }

  const taken = takenKey(userId)

  return {
    send: (to, content) => call('send', { ...to, ...content }),
    history: (of, before, count = 20) => call('history', { ...of, before, count }),
    // All windows of the browser have one store: each message goes to one of them.
    take: (keep) =>
      navigator.locks.request(taken, async () => {
        for (;;) {
          const messages = await call<EngineMessage[]>('missed', { after: Number(browserStore.read(taken) ?? 0) })
          if (!messages.length) return
          await keep(messages)
          browserStore.write(taken, String(messages.at(-1)!.sentTime))
        }
      }),
    disconnect: () => connection.removeEventListener('chat', hear),
  }
}
