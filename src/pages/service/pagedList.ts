import { type Ref, shallowReactive, shallowRef, watch, type WatchSource } from 'vue'
import { onShow, usePage } from '@/platform/window'
import { Overtaken, showRefusal, useNewest } from './action'
import { Refusal } from './request'

/** One page of a list as an area's `api.ts` hands it over. */
export interface ListPage<Row> {
  rows: readonly Row[] | null | undefined
  /** How many pages there are; without it, a page without rows ends the list. */
  pages?: number | string | null
  /** How many rows there are on all pages, where the server tells. */
  total?: number | string | null
}

export interface PagedListOptions<Row> {
  /** Index of the first page. */
  first?: number
  /** What tells rows apart; their `id` when left out. */
  id?: (row: Row) => unknown
  /** Search text, filters, tab: a change starts the list afresh. */
  watch?: WatchSource | WatchSource[]
  /** Reads the shown rows again each time the page comes back to the front. */
  refreshOnShow?: boolean
  /** Waits for `reload` instead of loading at once. */
  manual?: boolean
}

export interface PagedList<Row> {
  readonly rows: readonly Row[]
  readonly total: number | undefined
  /** `loading` nothing shows yet, `more` there may be more, `fetching` the next page is on its way. */
  readonly state: 'loading' | 'more' | 'fetching' | 'end' | 'failed'
  /** Asks for the next page, or again for the one that failed. */
  more: () => Promise<void>
  /** Starts afresh from the first page. */
  reload: () => Promise<void>
  /** Reads the shown pages again, without a jump. */
  refresh: () => Promise<void>
}

/**
 * A list that grows page by page. One request runs at a time, the newest start wins, a failed page is asked again, no
 * row stands twice, and nothing is asked after the end. Show it with `PagedList`.
 */
export function usePagedList<Row extends object>(
  fetch: (page: number) => Promise<ListPage<Row>>,
  options: PagedListOptions<Row> = {},
): PagedList<Row> {
  const page = usePage()
  const newest = useNewest()
  const first = options.first ?? 0
  const idOf = options.id ?? ((row: Row) => (row as { id?: unknown }).id)
  let next = first

  const list = shallowReactive({
    rows: [] as readonly Row[],
    total: undefined as number | undefined,
    state: 'loading' as PagedList<Row>['state'],
    more,
    reload,
    refresh,
  })

  /** Takes over a page's answer; returns whether there may be more. */
  function add(before: readonly Row[], answer: ListPage<Row>, index: number): boolean {
    const rows = answer.rows ?? []
    list.total = answer.total === undefined || answer.total === null ? undefined : Number(answer.total)
    // Ids come as numbers from one endpoint and as texts from another.
    const known = new Set(before.map((row) => String(idOf(row))))
    const fresh = rows.filter((row) => {
      const id = idOf(row)
      if (id === undefined || !known.has(String(id))) return known.add(String(id))
      return false
    })
    list.rows = fresh.length ? [...before, ...fresh] : before
    return (
      rows.length > 0 &&
      (answer.pages === undefined || answer.pages === null || index + 1 - first < Number(answer.pages))
    )
  }

  async function load(state: 'loading' | 'fetching'): Promise<void> {
    list.state = state
    const index = next
    try {
      const answer = await newest(fetch(index))
      const more = add(index === first ? [] : list.rows, answer, index)
      next = index + 1
      list.state = more ? 'more' : 'end'
    } catch (error) {
      if (error instanceof Overtaken) return
      // Rows of an earlier search would pass for the answer to this one.
      if (index === first) list.rows = []
      list.state = 'failed'
      showRefusal(page, error)
    }
  }

  async function more(): Promise<void> {
    if (list.state === 'more' || (list.state === 'failed' && next > first)) await load('fetching')
    else if (list.state === 'failed') await load('loading')
  }

  async function reload(): Promise<void> {
    next = first
    await load('loading')
  }

  async function refresh(): Promise<void> {
    if (next === first) return reload()
    try {
      const indexes = Array.from({ length: next - first }, (_, offset) => first + offset)
      const answers = await newest(Promise.all(indexes.map(fetch)))
      list.rows = []
      let more = true
      answers.forEach((answer, offset) => (more = add(list.rows, answer, indexes[offset]!)))
      list.state = more ? 'more' : 'end'
    } catch (error) {
      // A refresh that fails leaves what shows; a next page that it overtook is asked again.
      if (list.state === 'fetching') list.state = 'more'
      if (!(error instanceof Overtaken)) showRefusal(page, error)
    }
  }

  if (options.watch) watch(options.watch as WatchSource[], () => void reload())
  if (!options.manual) void reload()
  if (options.refreshOnShow) {
    let shownBefore = false
    onShow(() => {
      if (shownBefore) void refresh()
      shownBefore = true
    })
  }
  return list
}

export interface LoadedRecord<Value> {
  readonly value: Value | undefined
  readonly state: 'loading' | 'ready' | 'failed'
  /** What the user reads when the record can't be loaded. */
  readonly problem: string
  load: () => Promise<void>
}

/**
 * The record of a detail or edit page. Show the page's content within `LoadState`, so that nothing can be saved or
 * deleted before the record has arrived.
 */
export function useRecord<Value>(
  fetch: () => Promise<Value>,
  options: { watch?: WatchSource | WatchSource[]; refreshOnShow?: boolean } = {},
): LoadedRecord<Value> {
  const page = usePage()
  const newest = useNewest()
  const value = shallowRef() as Ref<Value | undefined>
  const record = shallowReactive({
    get value() {
      return value.value
    },
    state: 'loading' as LoadedRecord<Value>['state'],
    problem: '',
    load,
  })

  async function load(): Promise<void> {
    if (record.state === 'failed') record.state = 'loading'
    try {
      value.value = await newest(fetch())
      record.state = 'ready'
    } catch (error) {
      if (error instanceof Overtaken) return
      if (!(error instanceof Refusal)) throw error
      // What already shows stays when only its refreshing fails.
      if (record.state === 'ready') return showRefusal(page, error)
      record.problem = error.message
      record.state = 'failed'
    }
  }

  if (options.watch) watch(options.watch as WatchSource[], () => void load())
  void load()
  if (options.refreshOnShow) {
    let shownBefore = false
    onShow(() => {
      if (shownBefore) void load()
      shownBefore = true
    })
  }
  return record
}
