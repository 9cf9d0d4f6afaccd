import { onScopeDispose, shallowReactive, toValue, watch, type WatchSource } from 'vue'
import { onPullDownRefresh, onReturn, usePage } from '@/platform/window'
import { showRefusal } from './action'
import { problemOf } from './record'
import { Refusal } from './request'

/** One page of a list as an area's `api.ts` hands it over. */
export interface ListPage<Row> {
  rows: readonly Row[] | null | undefined
  /** How many pages there are; without it, a page without rows ends the list. */
  pages?: number | string | null
  /** How many rows there are on all pages, where the server tells. */
  total?: number | string | null
}

interface PagedListOptions<Row> {
  /** What tells rows apart; their `id` when left out. */
  id?: (row: Row) => unknown
  /** Search text, filters, tab: a change starts the list afresh. */
  watch?: WatchSource | WatchSource[]
  /** Reads the shown rows again each time the page comes back to the front. */
  refreshOnShow?: boolean
  /** For a list on one of several tabs: whether its tab is in front. Behind the others it asks for nothing. */
  inFront?: () => boolean
  /** Waits for `reload` instead of loading at once. */
  manual?: boolean
}

export interface PagedList<Row, More = unknown> {
  readonly rows: readonly Row[]
  /** `loading` the first page is on its way, `more` there may be more, `fetching` the next page is on its way. */
  readonly state: 'loading' | 'more' | 'fetching' | 'end' | 'failed'
  /** What the user reads when a page can't be loaded. */
  readonly problem: string
  readonly total: number | undefined
  /** How many rows are there by now; missing until that is known. */
  readonly count: number | undefined
  /** The newest page's whole answer, for what the server tells beside the rows. */
  readonly answer: (ListPage<Row> & More) | undefined
  /** Whether a search text or a filter is set, among what the list watches. */
  readonly narrowed: boolean
  /** What tells this row from the others; nothing where the server gives it no id. */
  keyOf: (row: Row) => string | undefined
  /** Asks for the next page, or again for the one that failed. */
  more: () => Promise<void>
  /** Starts afresh from the first page. */
  reload: () => Promise<void>
  /** Reads the shown pages again, without a jump. */
  refresh: () => Promise<void>
  /** The same, without a word when it fails. */
  refreshQuietly: () => Promise<void>
}

/**
 * A list that grows page by page, by one request at a time. The newest start wins, a failed page is asked again, no row
 * stands twice, and nothing is asked after the end. `fetch` gets the page's number, from 0. Show it with
 * `PagedList`.
 */
export function usePagedList<Row extends object, More = unknown>(
  fetch: (page: number) => Promise<ListPage<Row> & More>,
  options: PagedListOptions<Row> = {},
): PagedList<Row, More> {
  const page = usePage()
  const { inFront = () => true } = options
  const idOf = options.id ?? ((row: Row) => (row as { id?: unknown }).id)
  /** What a list behind other tabs has to read once its own comes to the front. */
  let due: (() => Promise<void>) | undefined
  /** The reading that runs. A newer one takes its place, and its answer then counts for nothing. */
  let reading: object | undefined
  let next = 0

  const list = shallowReactive({
    rows: [] as readonly Row[],
    state: 'loading' as PagedList<Row>['state'],
    problem: '',
    total: undefined as number | undefined,
    get count() {
      return list.rows.length || (/more|end/.test(list.state) ? 0 : undefined)
    },
    answer: undefined as (ListPage<Row> & More) | undefined,
    get narrowed() {
      return [options.watch ?? []].flat().some((source) => isSet(toValue(source)))
    },
    // Ids come as numbers from one endpoint and as texts from another.
    keyOf: (row: Row) => String(idOf(row) ?? '') || undefined,
    more,
    reload,
    refresh: () => readAgain(next),
    refreshQuietly: () => readAgain(next, true),
  })

  function join(before: readonly Row[], rows: readonly Row[]): readonly Row[] {
    const known = new Set(before.map(list.keyOf))
    const fresh = rows.filter((row) => {
      if (!row) return false
      const key = list.keyOf(row)
      return key === undefined || (!known.has(key) && known.add(key))
    })
    return fresh.length ? [...before, ...fresh] : before
  }

  /** The rows that have moved to pages read before, since others deleted some above them. */
  async function movedUp(known: readonly Row[], index: number): Promise<readonly Row[]> {
    const rows = index ? rowsOf(await fetch(index - 1)).filter(list.keyOf) : []
    return join(known, rows) === known ? [] : [...(await movedUp(known, index - 1)), ...rows]
  }

  /**
   * Known pages, read four at a time. Where the first or the last of them changes meanwhile, a row may have moved unseen
   * from one page to another: then all are read again, and in the end one by one.
   */
  async function readTogether(count: number, overtaken: () => boolean): Promise<(ListPage<Row> & More)[]> {
    const keysOf = (answers: ListPage<Row>[]) =>
      answers.map((answer) => rowsOf(answer).map(list.keyOf).join()).join('|')
    const readEnds = () => Promise.all([fetch(0), fetch(count - 1)])
    for (let attempt = 0; attempt < 3 && !overtaken(); attempt++) {
      const [first, last] = await readEnds()
      const answers = [first]
      while (answers.length < count - 1 && !overtaken()) {
        const from = answers.length
        const group = Array.from({ length: Math.min(4, count - 1 - from) }, (_, at) => fetch(from + at))
        answers.push(...(await Promise.all(group)))
      }
      if (keysOf(await readEnds()) === keysOf([first, last])) return [...answers, last]
    }
    return []
  }

  /** Reads the pages from one up to another, and shows them once all are there. */
  async function read(from: number, to: number, failed: (error: unknown) => void): Promise<void> {
    const own = (reading = {})
    try {
      let { rows, total } = from ? list : { rows: [], total: undefined }
      let answer: ListPage<Row> & More
      let ended = false
      let index = from
      /** The page before, where it held nothing but known rows. */
      let stale: string | undefined
      // Fewer are there as soon one by one.
      const known = to - from > 3 ? await readTogether(to, () => own !== reading).catch(noneWhereRefused) : []
      if (own !== reading) return
      do {
        answer = known[index] ?? (await fetch(index))
        if (own !== reading) return
        const found = rowsOf(answer)
        const before = rows
        const fewer = (numberOf(answer.total) ?? Infinity) < (total ?? 0)
        if (fewer) rows = join(rows, await movedUp(rows, index))
        if (own !== reading) return
        rows = join(rows, found)
        total = numberOf(answer.total)
        index++
        const pages = numberOf(answer.pages)
        const again = rows === before ? found.map(list.keyOf).join() : undefined
        // Some servers answer the last page again for every later one.
        ended = pages === undefined ? !found.length || (again !== undefined && again === stale) : index >= pages
        stale = again
      } while (!ended && (index < to || stale !== undefined))
      next = index
      Object.assign(list, { rows, answer, total, state: ended ? 'end' : 'more' })
    } catch (error) {
      if (own === reading) failed(error)
    } finally {
      if (own === reading) reading = undefined
    }
  }

  function load(index: number): Promise<void> {
    list.state = index ? 'fetching' : 'loading'
    return read(index, index + 1, (error) => {
      next = index
      // Rows of an earlier search would pass for the answer to this one, and so would their number.
      if (!index) Object.assign(list, { rows: [], total: undefined })
      list.state = 'failed'
      list.problem = problemOf(error)
    })
  }

  async function more(): Promise<void> {
    if (!reading && (list.state === 'more' || list.state === 'failed')) await load(next)
  }

  function reload(): Promise<void> {
    return load(0)
  }

  async function readAgain(pages: number, quiet = false): Promise<void> {
    if (list.state === 'loading' || !next) return reload()
    await read(0, pages, (error) => {
      // What shows stays. A next page that this reading had taken the place of is asked again.
      if (list.state === 'fetching') list.state = 'more'
      if (!quiet) showRefusal(page, error)
    })
  }

  function inTime(read: () => Promise<void>): void {
    if (inFront()) void read()
    else if (due !== reload) due = read
  }

  onScopeDispose(() => (reading = {}))
  if (options.watch) watch(options.watch as WatchSource[], () => inTime(reload))
  if (!options.manual) inTime(reload)
  if (options.refreshOnShow) onReturn(() => inTime(list.refresh))
  watch(inFront, () => {
    if (!due || !inFront()) return
    void due()
    due = undefined
  })
  onPullDownRefresh(() => {
    if (inFront()) void readAgain(1).finally(page.stopPullDownRefresh)
  })
  return list
}

/** A list that the server answers whole; `PagedList` can filter it on the phone. */
export function useWholeList<Row extends object>(
  fetch: () => Promise<readonly Row[] | null | undefined>,
  options?: PagedListOptions<Row>,
): PagedList<Row> {
  return usePagedList<Row>(async () => ({ rows: await fetch(), pages: 1 }), options)
}

/** A page that isn't there any more may be refused; reading one by one ends before it. */
function noneWhereRefused(error: unknown): [] {
  if (error instanceof Refusal && error.answered) return []
  throw error
}

const isSet = (value: unknown): boolean =>
  value instanceof Object ? Object.values(value).some(isSet) : (value ?? '') !== ''

/** Where there is nothing to list, some servers answer a record or a word. */
export const rowsOf = <Row>({ rows }: ListPage<Row>): readonly Row[] => (Array.isArray(rows) ? rows : [])

function numberOf(value: number | string | null | undefined): number | undefined {
  return value === undefined || value === null || Number.isNaN(Number(value)) ? undefined : Number(value)
}
