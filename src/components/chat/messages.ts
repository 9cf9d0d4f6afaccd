import { shallowReactive } from 'vue'
import { usePage } from '@/platform/window'
import { showRefusal } from '@/pages/service/action'
import { problemOf } from '@/pages/service/record'
import { Refusal } from '@/pages/service/request'

/** A message as the chat screen shows it, whatever kind of chat it comes from. */
export interface ChatMessage {
  id: string
  /** Milliseconds since 1970. */
  time: number
  /** A `MESSAGE_TYPE`; others show nothing. */
  type: number
  text: string
  /** Address of the picture, recording or document. */
  remote: string
  /** Length of a recording, where it is known. */
  duration: string
  own: boolean
  /** Who wrote it. */
  name: string
  avatar: string
  /** Stands in place of a text: something that a tap opens, such as an article. */
  card?: ChatCard | undefined
}

export interface ChatCard {
  title: string
  text: string
  /** Facts in one line, such as how many have read it. */
  note: string
  picture: string
  open: () => unknown
}

export interface MessageList {
  /** Oldest first. */
  readonly rows: readonly ChatMessage[]
  /** `loading` nothing shows yet, `more` there may be older ones, `fetching` they are on their way. */
  readonly state: 'loading' | 'more' | 'fetching' | 'end' | 'failed'
  /** Why the last pages couldn't be read. */
  readonly problem: string
  /** Why the server keeps the chat from the user, such as somebody who was taken out of its group. */
  readonly refused: string
  /** Brings older messages, or asks again after a failure. */
  older: () => Promise<void>
  /** Looks for new messages, however many have come since the given time; true once they have been read. */
  refresh: (since?: number) => Promise<boolean>
  /** Adds a message that has just been stored. */
  add: (message: ChatMessage) => void
}

/**
 * The messages of one chat. `fetch` brings a page of its history, page 0 the newest. The pages move on with every new
 * message, so they are joined by the messages' ids: none is doubled, none is missing. Where pages have a fixed size, a
 * shorter one is the oldest; else an empty one ends the history.
 */
export function useMessages(
  fetch: (page: number) => Promise<ChatMessage[]>,
  { pageSize = 1 }: { pageSize?: number } = {},
): MessageList & {
  /** The same as `refresh`, without a word when there is no network. */
  refreshQuietly: () => Promise<boolean>
} {
  const page = usePage()
  const list = shallowReactive({
    rows: [] as readonly ChatMessage[],
    state: 'loading' as MessageList['state'],
    problem: '',
    refused: '',
    older,
    refresh: (since?: number) => refresh(false, since),
    refreshQuietly: () => refresh(true),
    add,
  })
  /** The next older page; none before the newest has come. */
  let next: number | undefined
  /** Messages whose place among the others only the server knows. */
  const justSent = new Set<string>()
  let turn: Promise<unknown> = Promise.resolve()
  let waiting: Promise<boolean> | undefined

  /** One request after the other: an answer that overtakes another would put messages out of order. */
  function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const result = turn.then(work)
    turn = result.catch(() => undefined)
    return result
  }

  function add(message: ChatMessage): void {
    if (list.rows.some(({ id }) => id === message.id)) return
    justSent.add(message.id)
    list.rows = [...list.rows, message]
  }

  async function refresh(quiet: boolean, since = Infinity): Promise<boolean> {
    // One that hasn't begun yet will see what this one would.
    waiting ??= inTurn(() => {
      waiting = undefined
      return joinNewest(quiet)
    })
    let read = await waiting
    while (read && list.state !== 'end' && list.rows[0]!.time > since) read = await inTurn(() => joinOlder(next!))
    return read
  }

  async function joinNewest(quiet: boolean): Promise<boolean> {
    const before = new Set(list.rows.map(({ id }) => id))
    try {
      const newest = await fetch(0)
      list.refused = ''
      const fresh = new Set(newest.map(({ id }) => id))
      const others = list.rows.filter(({ id }) => !fresh.has(id))
      const sentMeanwhile = others.filter(({ id }) => !before.has(id))
      // After a long absence messages lie between: then the list begins anew, rather than with a gap.
      const earlier = others.filter(({ id }) => before.has(id))
      const joined =
        next !== undefined &&
        newest.some(({ id }) => before.has(id) && !justSent.has(id)) &&
        !earlier.some(({ id }) => justSent.has(id))
      for (const id of [...fresh, ...before]) justSent.delete(id)
      if (newest.length) list.rows = [...(joined ? earlier : []), ...newest, ...sentMeanwhile]
      if (!joined && (newest.length || next === undefined)) {
        next = 1
        list.state = newest.length < pageSize ? 'end' : 'more'
      }
      return true
    } catch (error) {
      // A request that never left the phone is no refusal.
      const refused = error instanceof Refusal && !error.unsure && !error.offline
      if (refused) list.refused = error.message
      if (next === undefined) Object.assign(list, { state: 'failed', problem: problemOf(error) })
      else if (!refused && !quiet) showRefusal(page, error)
      return false
    }
  }

  async function older(): Promise<void> {
    if (list.state !== 'more' && list.state !== 'failed') return
    list.state = next === undefined ? 'loading' : 'fetching'
    if (next === undefined) await refresh(false)
    else await inTurn(() => joinOlder(next!))
  }

  async function joinOlder(from: number): Promise<boolean> {
    let last: string | undefined
    let repeated = 0
    try {
      for (let index = from; ; index++) {
        const found = await fetch(index)
        // Some servers answer the last page again for every later one. Once, new messages may have moved it there.
        repeated = found[0]?.id === last ? repeated + 1 : 0
        if (!found.length || repeated > 1) break
        last = found[0]!.id
        next = index + 1
        const known = new Set(list.rows.map(({ id }) => id))
        const fresh = found.filter(({ id }) => !known.has(id))
        if (!fresh.length) continue
        list.rows = [...fresh, ...list.rows]
        list.state = found.length < pageSize ? 'end' : 'more'
        return true
      }
      list.state = 'end'
      return true
    } catch (error) {
      Object.assign(list, { state: 'failed', problem: problemOf(error) })
      return false
    }
  }

  return list
}
