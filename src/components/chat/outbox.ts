import { onScopeDispose, shallowReactive, watch } from 'vue'
import { usePage } from '@/platform/window'
import { showRefusal } from '@/pages/service/action'
import type { MessageType } from '@/pages/service/chats'
import { Refusal } from '@/pages/service/request'
import { TooLarge } from '@/pages/service/upload'
import type { Chat } from './chat'
import type { ChatMessage } from './messages'
import { type Sending, type SentText, shelfOf, type Try, unsentText } from './shelf'

/** The newest try to store each file; the one before it no longer counts. */
const tries = new WeakMap<Sending, AbortController>()
let lastKey = 0

/** By how much the clocks of those who write in a chat may differ, in milliseconds. */
const clocksDiffer = 10 * 60_000

/** The message hasn't arrived. Whatever else goes wrong, it may have. */
const isRefused = (error: unknown) => error instanceof Refusal && !error.unsure

/** Sends texts and files to a chat. What can't be sent stays, ready to be sent again. */
export function useOutbox(chat: Chat) {
  const page = usePage()
  const shelf = shelfOf(chat.key)
  const { text, texts, files, lists } = shelf
  lists.add(chat.list)
  onScopeDispose(() => lists.delete(chat.list))

  /** The chat as its open pages have read it, and the one that sends, which may have closed. */
  const rows = () => [chat.list, ...lists].flatMap((list) => list.rows)

  /** The message that a text has become, once the chat holds it. Some servers keep its time without the thousandths. */
  const messageOf = ({ text, time }: SentText): ChatMessage | undefined =>
    rows().find((row) => row.own && row.text === text && Math.abs(row.time - time) < 1000 && !shelf.arrived.has(row.id))

  const messageWith = ({ address }: Sending): ChatMessage | undefined =>
    rows().find(({ own, remote }) => own && remote === address)

  /**
   * Shows a sent message on the chat's other open pages: its writer may have left this one and opened the chat anew.
   * A page that shows only newer messages gets it with its history.
   */
  function tellOthers(message: ChatMessage): void {
    for (const list of lists) {
      const oldest = list.rows[0]?.time ?? 0
      if (list !== chat.list && message.time > oldest - clocksDiffer) list.add(message)
    }
  }

  /** Takes off the shelf what the history shows to have arrived, so that nobody sends it twice. */
  function clear(): void {
    const { lost } = shelf
    const found = lost && messageOf(lost)
    if (found) {
      shelf.lost = undefined
      shelf.arrived.add(found.id)
      // What the user has changed since is a text of its own.
      const without = (value: string) => {
        if (value === lost.text) return ''
        return value.startsWith(`${lost.text}\n`) ? value.slice(lost.text.length + 1) : value
      }
      if (texts[0]) texts[0] = { ...texts[0], text: without(texts[0].text) }
      else text.value = without(text.value)
      tellOthers(found)
      chat.send?.found?.(found)
    }
    for (const item of files.filter(({ address }) => address)) {
      const message = messageWith(item)
      if (!message) continue
      item.shown = message
      drop(item)
      tellOthers(message)
      if (item.lost) chat.send?.found?.(message)
    }
  }
  watch(() => chat.list.rows, clear)
  // Where the app has ended meanwhile, it may stand further up than the newest messages.
  if (shelf.lost) void chat.list.refresh(shelf.lost.time - clocksDiffer)

  /** Looks for what got no answer. Until the history could be read, nobody knows whether it has arrived. */
  async function lookForLost(holder: { lost?: Try | undefined }): Promise<void> {
    const { lost } = holder
    const read = await chat.list.refresh(lost && lost.time - clocksDiffer)
    clear()
    if (read && holder.lost === lost) holder.lost = undefined
  }

  function sendText(): void {
    if (!text.value) return
    texts.push({ text: text.value, time: Date.now() })
    text.value = ''
    if (texts.length === 1) void page.act(deliver)
  }

  /** One text after the other. The chat itself shows which have arrived: nobody who has left needs to hear of it. */
  async function deliver(): Promise<false> {
    try {
      if (shelf.lost) await lookForLost(shelf)
      if (shelf.lost) throw new Refusal('网络错误', 0)
      for (let [sent] = texts; sent; [sent] = texts) {
        if (sent.text) await say(sent)
        else texts.shift()
      }
    } catch (error) {
      // Given back before whatever has been typed since.
      text.value = unsentText(shelf)
      texts.splice(0)
      showRefusal(page, error)
    }
    return false
  }

  async function say(sent: SentText): Promise<void> {
    try {
      await chat.send?.text(sent.text, sent.time)
      const message = messageOf(sent)
      if (message) {
        shelf.arrived.add(message.id)
        tellOthers(message)
      }
      texts.shift()
    } catch (error) {
      if (!isRefused(error)) shelf.lost = sent
      // Tells also when the chat is closed to the user by now.
      await lookForLost(shelf)
      if (texts[0]!.text) throw error
    }
  }

  function start(item: Sending): void {
    item.step = item.address ? 'waiting' : 'storing'
    if (item.address) goOn(item)
    else void page.act(() => store(item))
  }

  async function store(item: Sending): Promise<false> {
    tries.get(item)?.abort()
    const { signal } = tries.set(item, new AbortController()).get(item)!
    try {
      const address = await chat.send!.file!.store(item.file, item.type, signal)
      if (signal.aborted) return false
      Object.assign(item, { address, step: 'waiting' })
      goOn(item)
    } catch (error) {
      if (!signal.aborted) fail(item, error)
    }
    return false
  }

  /** Files chosen together arrive in their order: the message of each waits until those before it have left the list. */
  function goOn({ choice }: Sending): void {
    const next = files.find((item) => item.choice === choice)
    if (next?.step === 'waiting') void page.act(() => sendMessage(next))
  }

  async function sendMessage(item: Sending): Promise<false> {
    item.step = 'sending'
    if (item.lost) await lookForLost(item)
    if (!files.includes(item)) return false
    const time = Date.now()
    try {
      if (item.lost) throw new Refusal('网络错误', 0)
      await chat.send!.file!.message(item.address!, item.type, item.file)
      clear()
      drop(item)
    } catch (error) {
      // The history may have shown it before its answer got lost.
      const shown = item.shown ?? (files.includes(item) ? undefined : messageWith(item))
      if (shown) chat.send?.found?.(shown)
      if (!item.lost && !isRefused(error)) {
        item.lost = { time }
        await lookForLost(item)
      }
      if (files.includes(item)) fail(item, error)
    }
    return false
  }

  function fail(item: Sending, error: unknown): void {
    item.step = 'failed'
    item.tooLarge = error instanceof TooLarge ? error.message : undefined
    page.toast('none', error instanceof Refusal && !error.offline ? error.message : item.words.failed)
  }

  function drop(item: Sending): void {
    tries.get(item)?.abort()
    if (!files.includes(item)) return
    files.splice(files.indexOf(item), 1)
    goOn(item)
  }

  return {
    text,
    sendText,
    /** Texts on their way that the history doesn't hold yet. */
    get texts() {
      return texts.filter((sent, index) => sent.text && (index || !messageOf(sent)))
    },
    files,
    /** At any time. A message that is on its way may have arrived all the same, and shows then. */
    giveUp(item: Sending): void {
      drop(item)
      if (item.step === 'sending') void chat.list.refresh()
    },
    add(chosen: readonly File[], type: MessageType, words: Sending['words']): void {
      const choice = ++lastKey
      const items = chosen.map((file) =>
        shallowReactive<Sending>({ key: ++lastKey, file, type, choice, words, step: 'storing' }),
      )
      files.push(...items)
      items.forEach(start)
    },
    /** Sends a file again that has failed or hangs, and those that it waits for. */
    again(item: Sending): void {
      const before = files.slice(0, files.indexOf(item))
      for (const other of before) if (other.choice === item.choice && other.step === 'failed') start(other)
      if (item.step === 'failed' || item.step === 'storing') start(item)
    },
  }
}

export type Outbox = ReturnType<typeof useOutbox>
