import { effectScope, shallowReactive, type ShallowRef, shallowRef, watch } from 'vue'
import { readStore, removeStored, writeStore } from '@/platform/store'
import type { MessageType } from '@/pages/service/chats'
import { currentUser, isSignedIn } from '@/pages/service/currentUser'
import type { ChatMessage, MessageList } from './messages'

/** A message that was sent without an answer: it may have arrived. */
export interface Try {
  time: number
}

export interface SentText extends Try {
  text: string
}

/** A file that the user has sent off: it leaves this list when its message is stored. */
export interface Sending {
  readonly key: number
  readonly file: File
  readonly type: MessageType
  /** Those chosen together have the same. */
  readonly choice: number
  /** What the user reads while it is being stored, and when that fails. */
  readonly words: { storing: string; failed: string }
  /** Once it is stored, it waits for those chosen before it; then its message is sent. */
  step: 'storing' | 'waiting' | 'sending' | 'failed'
  /** Set once the file itself is stored, so that a second try sends only the message. */
  address?: string
  lost?: Try | undefined
  /** Why no other try would help. */
  tooLarge?: string | undefined
  /** Its message, once the history has shown it. A page that opens later may not have read it yet. */
  shown?: ChatMessage
}

/** What isn't sent yet in a chat. Also what fails after the user has left waits there. */
export interface Shelf {
  /** What the user is writing. */
  readonly text: ShallowRef<string>
  /** What is on its way, in its order. */
  readonly texts: SentText[]
  readonly files: Sending[]
  /** Has gone back to where the user writes. */
  lost: SentText | undefined
  /** What earlier texts have become in the chat, so that the same word twice is two messages. */
  readonly arrived: Set<string>
  /** What the pages show on which the chat stands open. */
  readonly lists: Set<MessageList>
}

/** What remains of a shelf when the phone ends the app: its texts, but no files. */
interface Kept {
  text: string
  /** May have arrived. */
  lost: SentText | undefined
  arrived: string[]
}

const shelves = new Map<string, Shelf>()

/** The texts that aren't sent yet, as they stand where the user writes when sending them has failed. */
export const unsentText = ({ texts, text }: Shelf): string =>
  [...texts.map((sent) => sent.text), text.value].filter(Boolean).join('\n')

export function shelfOf(chat: string | undefined): Shelf {
  const known = chat && shelves.get(chat)
  if (known) return known
  const place = `unsent ${chat}`
  const kept = chat ? readStore<Kept>(place) : undefined
  const shelf: Shelf = shallowReactive({
    text: shallowRef(kept?.text ?? ''),
    texts: shallowReactive([]),
    files: shallowReactive([]),
    lost: kept?.lost,
    arrived: new Set(kept?.arrived),
    lists: new Set<MessageList>(),
  })
  if (chat) {
    shelves.set(chat, shelf)
    keep(shelf, place)
  }
  return shelf
}

/**
 * Phones end apps in the background without a word. What is being sent is stored at once; what is being typed waits for
 * a pause, or for its writer to leave the app, because some phones write their whole store each time.
 */
function keep(shelf: Shelf, place: string): void {
  const owner = currentUser().user_id
  let newest: Kept | undefined
  let pause: ReturnType<typeof setTimeout> | undefined

  function store(): void {
    clearTimeout(pause)
    // Another user's sign-in, also in another window, has emptied the store. Until its owner is back, the shelf waits.
    if (newest && String(readStore('lastUser')) === String(owner)) {
      if (newest.text) writeStore(place, newest)
      else removeStored(place)
    }
    newest = undefined
  }
  document.addEventListener('visibilitychange', store)

  const now = (): Kept => ({
    text: unsentText(shelf),
    // Until its answer has come, what is being sent counts as lost.
    lost: shelf.lost ?? shelf.texts.find(({ text }) => text),
    arrived: [...shelf.arrived].slice(-20),
  })

  // Longer than the page that opens the chat first.
  effectScope(true).run(() => {
    watch(now, (kept) => {
      clearTimeout(pause)
      newest = kept
      if (shelf.texts.length) store()
      else pause = setTimeout(store, 500)
    })
    watch(
      () => isSignedIn(owner),
      (back) => {
        // What stands in the store may come from another window, and be newer.
        if (!back || !unsentText(shelf) || readStore(place)) return
        newest = now()
        store()
      },
    )
  })
}
