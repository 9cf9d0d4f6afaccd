// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { inPage } from '../../../tests/inPage'
import { allRows, pagedAnswers } from './pagedEndpoint'
import { type ListPage, usePagedList } from './pagedList'
import { type Parameters, Refusal } from './request'

/**
 * The list compares ids as text, so 2 and '2' are one row. A null id gives no key, and such a row
 * is never taken for a double.
 */
type Row = { id: number | string | null; name?: string }
const rows = (...ids: Row['id'][]): Row[] => ids.map((id) => ({ id }))
/**
 * A timer fires only after the pending promise callbacks have run, so a fetch that answers at once
 * is worked into the list by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))
/**
 * `join` writes null as nothing, so a row without an id shows as an empty place between commas.
 */
const ids = (list: { rows: readonly Row[] }) => list.rows.map((row) => row.id).join()

it('grows page by page, shows no row twice and asks nothing after the end', async () => {
  const pages = [rows(1, 2, null), rows('2', 3, null), rows(4)]
  const fetch = vi.fn(async (page: number): Promise<ListPage<Row>> => ({ rows: pages[page], pages: '3' }))
  const { result: list } = inPage(() => usePagedList(fetch))
  expect(list.state).toBe('loading')
  await settled()
  // The first call marks its reading before it waits for anything, so the second finds one running
  // and returns. Page 1 is asked once, and its '2' is dropped as known.
  await Promise.all([list.more(), list.more()])
  // Rows without an id all count.
  expect(ids(list)).toBe('1,2,,3,')
  await list.more()
  expect([ids(list), list.state]).toEqual(['1,2,,3,,4', 'end'])
  await list.more()
  expect(fetch).toHaveBeenCalledTimes(3)
})

it('asks a failed page again, and ends without a page count at an empty page', async () => {
  const answers = [
    new Refusal('网络错误', 0),
    { rows: rows(1) },
    new Refusal('网络错误', 0),
    { rows: rows(2) },
    { rows: [] },
  ]
  const asked: number[] = []
  const { result: list } = inPage(() =>
    usePagedList(async (page: number): Promise<ListPage<Row>> => {
      // Noted before the throw, so that failed requests are counted too.
      asked.push(page)
      const answer = answers.shift()!
      if (answer instanceof Error) throw answer
      return answer
    }),
  )
  await settled()
  expect([ids(list), list.state, list.problem]).toEqual(['', 'failed', '网络错误'])
  await list.more()
  await list.more()
  expect([ids(list), list.state]).toEqual(['1', 'failed'])
  await list.more()
  await list.more()
  expect([ids(list), list.state]).toEqual(['1,2', 'end'])
  // Pages 0 and 1 stand twice because a failure leaves `next` on the page that failed.
  expect(asked).toEqual([0, 0, 1, 1, 2])
})

it('goes on past a page that new rows have pushed down, and ends where the server repeats its last one', async () => {
  // After the first page, others have written two rows.
  const pages = [rows(5, 4), rows(5, 4), rows(3, 2), rows(1)]
  const fetch = vi.fn(async (page: number): Promise<ListPage<Row>> => ({ rows: pages[Math.min(page, 3)] }))
  const { result: list } = inPage(() => usePagedList(fetch))
  await settled()
  // Page 1 brings only the known 5 and 4, so this one call goes on to page 2 and adds 3 and 2.
  await list.more()
  expect(ids(list)).toBe('5,4,3,2')
  await list.more()
  await list.more()
  expect([ids(list), list.state]).toEqual(['5,4,3,2,1', 'end'])
  // Page 0, then 1 and 2, then 3, then 4 and 5. Page 4 repeats row 1, which could also be a page
  // pushed down; only the same keys again on page 5 end the list.
  expect(fetch).toHaveBeenCalledTimes(6)
})

it('misses no row that moved up because others deleted some', async () => {
  let server = [1, 2, 3, 4, 5, 6, 7, 8]
  const fetch = async (page: number): Promise<ListPage<Row>> => ({
    rows: rows(...server.slice(page * 2, page * 2 + 2)),
    pages: Math.ceil(server.length / 2),
    total: server.length,
  })
  const { result: list } = inPage(() => usePagedList(fetch))
  await settled()
  await list.more()
  // Page 2 now holds only 8, while 5, 6 and 7 have moved to pages 0 and 1. The total falls from 8
  // to 5, which makes the list read page 1 and then page 0 again and add what is new there before
  // the 8.
  server = [4, 5, 6, 7, 8]
  await list.more()
  expect([ids(list), list.state]).toEqual(['1,2,3,4,5,6,7,8', 'end'])
})

it('takes whatever is no list for an empty one', async () => {
  const { result: list } = inPage(() => usePagedList(async () => ({ rows: { code: 0 } as never })))
  await settled()
  expect([list.rows, list.state, list.count]).toEqual([[], 'end', 0])
})

it('ends with the rows of the last search, however late the answers come', async () => {
  const search = ref('')
  const waiting = new Map<string, (answer: ListPage<Row>) => void>()
  const { result: list } = inPage(() =>
    usePagedList<Row>(() => new Promise((resolve) => waiting.set(search.value, resolve)), { watch: search }),
  )
  for (const text of ['a', 'ab']) {
    search.value = text
    // The watcher runs once per tick. Without this wait both changes would make one reload, and no
    // request for 'a' would be there to answer late.
    await nextTick()
  }
  expect(list.count).toBeUndefined()
  waiting.get('ab')!({ rows: rows('ab'), pages: 1 })
  await settled()
  // Each reload has replaced the running reading, so these two find that they are no longer the
  // current one and leave the rows alone.
  waiting.get('a')!({ rows: rows('a'), pages: 1 })
  waiting.get('')!({ rows: rows('old'), pages: 1 })
  await settled()
  expect([ids(list), list.state]).toEqual(['ab', 'end'])
})

it.each([
  ['stands still', (server: number[]) => server],
  ['loses a row', (server: number[]) => server.toSpliced(5, 1)],
  ['gets a new one', (server: number[]) => [0, ...server]],
  ['moves one to the top', (server: number[]) => [9, ...server.toSpliced(8, 1)]],
])(
  'reads many known pages again four at a time, and none is doubled or missed where the list %s',
  async (_, change) => {
    let server = Array.from({ length: 30 }, (_, index) => index + 1)
    // From -100 the twelve first loads can't reach 6. Set to 0 before the refresh, the count
    // reaches 6 among pages 1 to 4, after both end pages were read.
    let [running, most, asked] = [0, 0, -100]
    const fetch = async (page: number): Promise<ListPage<Row>> => {
      most = Math.max(most, ++running)
      // What is asked together is answered in any order.
      if (page % 2) await settled()
      // This falls on page 3, when page 2 has been read. If row 6 goes now, row 7 moves to page 2
      // and page 3 starts with 8, so 7 would be missed; the changed end pages make the list read
      // all again.
      if (++asked === 6) server = change(server)
      const answer = rows(...server.slice(page * 2, page * 2 + 2))
      await settled()
      running--
      return { rows: answer }
    }
    const { result: list } = inPage(() => usePagedList(fetch))
    await vi.waitFor(() => expect(list.state).toBe('more'))
    for (let page = 1; page < 12; page++) await list.more()
    asked = 0
    const reading = list.refresh()
    // A refresh swaps the rows only when all pages are there, so the old 24 still show.
    expect(list.rows).toHaveLength(24)
    await reading
    expect([ids(list), most]).toEqual([server.slice(0, 24).join(), 4])
  },
)

it('reads the shown pages again on return: to their new end, undisturbed by scrolling', async () => {
  let server = [rows(1), rows(2), rows(3), rows(4)]
  const fetch = async (page: number) => {
    await settled()
    if (!server[page]) throw new Refusal('没有数据', 200, { ret: -1 })
    return { rows: server[page], pages: server.length }
  }
  const { result: list, page } = inPage(() => usePagedList<Row>(fetch, { refreshOnShow: true }))
  await vi.waitFor(() => expect(list.state).toBe('more'))
  await list.more()
  await list.more()
  server = [rows(1), rows(5)]
  page.setShown(false)
  page.setShown(true)
  // The reading begun by the return is still running, so this asks nothing and can't add a page
  // from the old numbering.
  await list.more()
  await vi.waitFor(() => expect([ids(list), list.state]).toEqual(['1,5', 'end']))

  server = [rows(6), rows(7)]
  page.state.refreshing = true
  // Pulling down reads page 0 alone, however many pages were shown. One of two pages is then read,
  // hence `more`.
  page.raise('pullDown')
  await vi.waitFor(() => expect(page.state.refreshing).toBe(false))
  expect([ids(list), list.state]).toEqual(['6', 'more'])
})

it('asks for nothing while its tab lies behind another, and catches up once the tab comes to the front', async () => {
  const tab = ref(0)
  const search = ref('')
  const asked: string[] = []
  const { page } = inPage(() =>
    [0, 1].map((own) =>
      usePagedList<Row>(
        async (index) => {
          // An entry is the tab's number and the search text at that moment: '1a' is tab 1 asking
          // for 'a'.
          asked.push(`${own}${search.value}`)
          return { rows: rows(own * 10 + index), pages: 1 }
        },
        { inFront: () => tab.value === own, watch: search, refreshOnShow: true },
      ),
    ),
  )
  const since = async (change: () => void) => {
    asked.length = 0
    change()
    await settled()
    return asked.join()
  }
  expect(await since(() => (tab.value = 1))).toBe('1')
  expect(await since(() => (search.value = 'a'))).toBe('1a')
  expect(await since(() => page.raise('pullDown'))).toBe('1a')
  // The search changed while tab 0 lay behind, so its reload was only noted and runs now.
  expect(await since(() => (tab.value = 0))).toBe('0a')
  // What was due is forgotten once it has run, so changing tabs alone asks for nothing.
  expect(await since(() => (tab.value = 1))).toBe('')
  await since(() => [false, true].forEach((shown) => page.setShown(shown)))
  // The page's return refreshed tab 1 at once and left a refresh due for tab 0.
  expect(await since(() => (tab.value = 0))).toBe('0a')
})

it('keeps the rows when reading them again fails', async () => {
  const answers: (ListPage<Row> | undefined)[] = [{ rows: rows(1), pages: 1 }]
  const { result: list } = inPage(() =>
    usePagedList<Row>(async () => {
      // The second reading finds the array empty, gets undefined and is refused.
      const answer = answers.shift()
      if (!answer) throw new Refusal('网络错误', 0)
      return answer
    }),
  )
  await settled()
  await list.refresh()
  expect([ids(list), list.state]).toEqual(['1', 'end'])
})

// The server always counts 2 pages. `lastIsCount` makes that 3, so `pageNum` runs up to 2; `first:
// 1` sends the list's pages 0 and 1 as 1 and 2.
it.each([
  { first: 0, lastIsCount: false, asked: [0, 1] },
  { first: 0, lastIsCount: true, asked: [0, 1, 2] },
  { first: 1, lastIsCount: false, asked: [1, 2] },
])('asks an endpoint by its own names and end test: %o', async ({ asked, ...words }) => {
  const sent: Parameters[] = []
  const answer = { result: { list: rows(1), page: { pages: 2 }, sum: '30' } }
  const tasks = pagedAnswers<Row, typeof answer>(
    async (parameters) => {
      sent.push(parameters)
      return answer
    },
    { page: 'pageNum', pages: 'result.page.pages', rows: 'result.list', total: 'result.sum', ...words },
  )
  const { result: list } = inPage(() => usePagedList((page) => tasks(page, { userId: 7 })))
  await settled()
  for (let page = 0; page < 4; page++) await list.more()
  expect(sent).toEqual(asked.map((pageNum) => ({ userId: 7, pageNum })))
  // The list turns the total into a number, while `whole` keeps the server's text '30'.
  expect([ids(list), list.state, list.total, list.answer?.whole.result.sum]).toEqual(['1', 'end', 30, '30'])
})

it('gathers all pages up to an empty one, in whose list some servers write a word', async () => {
  // The word in place of the last list counts as no rows, and without a page count that is what
  // stops the loop.
  const pages = [rows(1, 2), rows(3), '暂无数据' as never]
  expect(await allRows(async (page: number): Promise<ListPage<Row>> => ({ rows: pages[page] }))).toEqual(rows(1, 2, 3))
})
