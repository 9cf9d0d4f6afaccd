import { shallowReactive, type ShallowRef, shallowRef, watch } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import type { MessageType } from '@/pages/service/chats'
import { Refusal } from '@/pages/service/request'
import type { Chat } from './chat'

/** A file that the user has sent off: it leaves this list when its message is stored. */
export interface Sending {
  readonly key: number
  readonly file: File
  readonly type: MessageType
  /** Set once the file itself is stored, so that a second try sends only the message. */
  address?: string
  /** What the user reads while it is on its way. */
  state: string
  failed: boolean
}

interface Shelf {
  text: ShallowRef<string>
  files: Sending[]
  /** A text that was sent without an answer: it may have arrived. */
  lost?: { text: string; time: number }
}

/** What isn't sent yet, by chat: also what fails after the user has left waits there, as long as the app runs. */
const shelves = new Map<string, Shelf>()
let lastKey = 0

/** The server itself has refused the message. Whatever else goes wrong, the message may have arrived. */
const isRefused = (error: unknown) => error instanceof Refusal && error.answered

/** Sends texts and files to a chat. What can't be sent stays, ready to be sent again. */
export function useOutbox(chat: Chat) {
  const page = usePage()
  const shelf: Shelf = shelves.get(chat.key) ?? { text: shallowRef(''), files: shallowReactive([]) }
  shelves.set(chat.key, shelf)
  const { text, files } = shelf

  function drop(item: Sending): void {
    if (files.includes(item)) files.splice(files.indexOf(item), 1)
  }

  /** Takes off the shelf what the history shows to have arrived, so that nobody sends it twice. */
  function clear(): void {
    if (!shelf.lost && !files.length) return
    for (const message of chat.list.rows.filter(({ own }) => own)) {
      const { lost } = shelf
      // Some servers keep the time without its thousandths.
      if (lost && message.text === lost.text && Math.abs(message.time - lost.time) < 1000) {
        shelf.lost = undefined
        if (text.value.startsWith(lost.text)) text.value = text.value.slice(lost.text.length)
        chat.send?.found?.(message)
      }
      const item = files.find(({ address }) => address && address === message.remote)
      if (item) {
        drop(item)
        chat.send?.found?.(message)
      }
    }
  }
  watch(() => chat.list.rows, clear)

  /**
   * Asks for the history, which also tells when the chat is closed to the user by now. One that takes long clears the
   * shelf when it comes.
   */
  async function lookForLost(): Promise<void> {
    await Promise.race([chat.list.refresh(), new Promise((resolve) => setTimeout(resolve, 8000))])
    clear()
  }

  const sendText = useAction(
    async () => {
      if (shelf.lost) await lookForLost()
      const sent = { text: text.value, time: Date.now() }
      if (!sent.text) return
      text.value = ''
      try {
        await chat.send?.text(sent.text, sent.time)
        shelf.lost = undefined
      } catch (error) {
        shelf.lost = isRefused(error) ? undefined : sent
        await lookForLost()
        if (!shelf.lost && !isRefused(error)) return
        // Given back before whatever has been typed since.
        text.value = sent.text + text.value
        throw error
      }
    },
    { mask: '发送中...' },
  )

  async function send(item: Sending, problem: string): Promise<void> {
    item.failed = false
    try {
      if (item.address) await lookForLost()
      if (!files.includes(item)) return
      item.address ??= await chat.send!.file!.store(item.file, item.type)
      await chat.send!.file!.message(item.address, item.type, item.file)
      drop(item)
    } catch (error) {
      if (item.address) await lookForLost()
      if (!files.includes(item)) return
      item.failed = true
      page.toast('none', error instanceof Refusal && !error.offline ? error.message : problem)
    }
  }

  return {
    text,
    sendText,
    files,
    drop,
    add(file: File, type: MessageType, state: string, problem: string): void {
      const item = shallowReactive<Sending>({ key: ++lastKey, file, type, state, failed: false })
      files.push(item)
      void send(item, problem)
    },
    again(item: Sending): void {
      if (!item.failed) return
      item.state = '发送中...'
      void send(item, '网络错误')
    },
  }
}

export type Outbox = ReturnType<typeof useOutbox>
