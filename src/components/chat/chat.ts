import type { MessageType } from '@/pages/service/chats'
import type { ChatIconName } from './ChatIcon.vue'
import type { ChatMessage, MessageList } from './messages'

/** What the chat screen needs of a chat; each kind of chat provides it in its own way. */
export interface Chat {
  /** Tells this user's chats apart, for what isn't sent yet. Left out by a chat of which nothing is kept. */
  readonly key?: string
  readonly list: MessageList
  /** Nothing can be written before the chat knows whom it goes to. */
  readonly ready: boolean
  /** Left out by a chat that is only read. */
  readonly send?: {
    /** `time` goes with the message, so that one whose answer got lost is known again in the history. */
    text: (text: string, time: number) => Promise<void>
    /** Left out by a chat that takes text alone; its tools then say so. */
    file?: {
      /** Stores a file and returns its address, so that a second try sends only the message. The signal takes it back. */
      store: (file: File, type: MessageType, signal: AbortSignal) => Promise<string>
      message: (address: string, type: MessageType, file: File) => Promise<void>
    }
    /** Does what else belongs to a sending, once a message without an answer has been found in the history. */
    found?: (message: ChatMessage) => void
  }
}

/** What a chat offers to send besides text: recordings beside the text box, the others behind the "+". */
export type ChatToolName = 'voice' | 'album' | 'camera' | 'document' | 'video'

/** A tile of a chat's own behind the "+". */
export interface ChatTool {
  name: string
  icon: ChatIconName
  act: () => unknown
}

/** An entry of the menu that a chat's partner offers, with what opens above it. */
export interface ChatMenuEntry {
  name: string
  options: readonly { name: string; act: () => unknown }[]
}
