import { settings } from '@/app/settings'
import { sendRequest } from './http'
import { liveConnection } from './push'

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
}

export interface EngineMessage extends Conversation, MessageContent {
  messageUId: string
  senderUserId: string
  /** Milliseconds since 1970; no two messages have the same. */
  sentTime: number
}

/** The instant-messaging engine, for the chats that the admin server doesn't keep. */
export interface MessagingEngine {
  /** Fails when the message hasn't been sent. */
  send(to: Conversation, content: MessageContent): Promise<EngineMessage>
  /** The newest messages, or those before a time; the newest comes first. */
  history(of: Conversation, before?: number, count?: number): Promise<EngineMessage[]>
  disconnect(): void
}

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
  const hear = (event: MessageEvent<string>) => receive(JSON.parse(event.data) as EngineMessage)
  connection.addEventListener('chat', hear)

  async function call<Answer>(operation: string, values: object): Promise<Answer> {
    const { status, body } = await sendRequest(`${settings.pushUrl}chat/${operation}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ userId, ...values }),
    })
    if (status !== 200 || typeof body !== 'object') throw new Error(`the messaging engine answers ${status}`)
    return body as Answer
  }

  return {
    send: (to, content) => call('send', { ...to, ...content }),
    history: (of, before, count = 20) => call('history', { ...of, before, count }),
    disconnect: () => connection.removeEventListener('chat', hear),
  }
}
