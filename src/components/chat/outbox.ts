import { shallowReactive, type ShallowRef, shallowRef, watch } from 'vue'
import { usePage } from '@/platform/window'
import { showRefusal } from '@/pages/service/action'
import type { MessageType } from '@/pages/service/chats'
import { Refusal } from '@/pages/service/request'
import type { Chat } from './chat'
import type { ChatMessage } from './messages'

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

interface SentText {
  text: string
  time: number
}

interface Shelf {
  /** What the user is writing. */
  text: ShallowRef<string>
  /** What is on its way, in its order. */
  texts: SentText[]
  files: Sending[]
  /** A text that was sent without an answer: it may have arrived. */
  lost?: SentText
}

/** What isn't sent yet, by chat: also what fails after the user has left waits there, as long as the app runs. */
const shelves = new Map<string, Shelf>()
/** The newest try of each file; the one before it no longer counts. */
const tries = new WeakMap<Sending, AbortController>()
let lastKey = 0

/** The message hasn't arrived. Whatever else goes wrong, it may have. */
const isRefused = (error: unknown) => error instanceof Refusal && !error.unsure

/** Whether the history holds the text. Some servers keep its time without the thousandths. */
const arrivedIn = (rows: readonly ChatMessage[], sent: SentText) =>
  rows.find(({ own, text, time }) => own && text === sent.text && Math.abs(time - sent.time) < 1000)

/** Sends texts and files to a chat. What can't be sent stays, ready to be sent again. */
export function useOutbox(chat: Chat) {
  const page = usePage()
  const shelf: Shelf = shelves.get(chat.key) ?? {
    text: shallowRef(''),
    texts: shallowReactive([]),
    files: shallowReactive([]),
  }
  shelves.set(chat.key, shelf)
  const { text, texts, files } = shelf

  function drop(item: Sending): void {
    tries.get(item)?.abort()
    if (files.includes(item)) files.splice(files.indexOf(item), 1)
  }

  /** Takes off the shelf what the history shows to have arrived, so that nobody sends it twice. */
  function clear(): void {
    const { lost } = shelf
    const found = lost && arrivedIn(chat.list.rows, lost)
    if (found) {
      shelf.lost = undefined
      // What the user has changed since is a text of its own.
      const without = (value: string) => {
        if (value === lost.text) return ''
        return value.startsWith(`${lost.text}\n`) ? value.slice(lost.text.length + 1) : value
      }
      text.value = without(text.value)
      if (texts[0]) texts[0] = { ...texts[0], text: without(texts[0].text) }
      chat.send?.found?.(found)
    }
    for (const item of files.filter(({ address }) => address)) {
      const message = chat.list.rows.find(({ own, remote }) => own && remote === item.address)
      if (!message) continue
      drop(item)
      chat.send?.found?.(message)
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

  function sendText(): void {
    if (text.value) texts.push({ text: text.value, time: Date.now() })
    text.value = ''
    if (texts.length === 1) void page.act(deliver)
  }

  /** One text after the other. The chat itself shows which have arrived: nobody who has left needs to hear of it. */
  async function deliver(): Promise<false> {
    try {
      if (shelf.lost) await lookForLost()
      for (let [sent] = texts; sent; [sent] = texts) {
        if (sent.text) await chat.send?.text(sent.text, sent.time)
        texts.shift()
      }
    } catch (error) {
      shelf.lost = isRefused(error) ? undefined : texts[0]
      await lookForLost()
      if (!shelf.lost && !isRefused(error)) {
        texts.shift()
        return deliver()
      }
      // Given back before whatever has been typed since.
      text.value = [...texts.splice(0).map((sent) => sent.text), text.value].filter(Boolean).join('\n')
      showRefusal(page, error)
    }
    return false
  }

  async function sendFile(item: Sending, problem: string): Promise<false> {
    tries.get(item)?.abort()
    const { signal } = tries.set(item, new AbortController()).get(item)!
    item.failed = false
    try {
      if (item.address) await lookForLost()
      const address = item.address ?? (await chat.send!.file!.store(item.file, item.type, signal))
      if (signal.aborted) return false
      item.address = address
      await chat.send!.file!.message(item.address, item.type, item.file)
      drop(item)
    } catch (error) {
      if (signal.aborted) return false
      if (item.address) await lookForLost()
      if (!files.includes(item)) return false
      item.failed = true
      page.toast('none', error instanceof Refusal && !error.offline ? error.message : problem)
    }
    return false
  }

  return {
    text,
    sendText,
    /** Texts on their way that the history doesn't hold yet. */
    get texts() {
      return texts.filter((sent) => sent.text && !arrivedIn(chat.list.rows, sent))
    },
    files,
    drop,
    add(file: File, type: MessageType, state: string, problem: string): void {
      const item = shallowReactive<Sending>({ key: ++lastKey, file, type, state, failed: false })
      files.push(item)
      void page.act(() => sendFile(item, problem))
    },
    /** At any time, but while the message itself is on its way: it would arrive twice. */
    again(item: Sending): void {
      if (item.address && !item.failed) return
      item.state = '发送中...'
      void page.act(() => sendFile(item, '网络错误'))
    },
  }
}

export type Outbox = ReturnType<typeof useOutbox>
