import type { MessageType } from '@/pages/service/chats'
import type { MessageList } from './messages'

/** What the chat screen needs of a chat; each kind of chat provides it in its own way. */
export interface Chat {
  /** Tells this user's chats apart. */
  readonly key: string
  readonly list: MessageList
  /** Nothing can be written before the chat knows whom it goes to. */
  readonly ready: boolean
  /** Left out by a chat that is only read. */
  readonly send?: {
    text: (text: string) => Promise<void>
    /** Stores a file and returns its address, which `stored` then sends. */
    store: (file: File, type: MessageType) => Promise<string>
    stored: (address: string, type: MessageType) => Promise<void>
  }
}
