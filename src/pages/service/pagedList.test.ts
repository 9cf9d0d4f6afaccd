// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { inPage } from '../../../tests/inPage'
import { type ListPage, usePagedList, useRecord } from './pagedList'
import { Refusal } from './request'

type Row = { id: number | string }
const rows = (...ids: (number | string)[]): Row[] => ids.map((id) => ({ id }))
const settled = () => new Promise((resolve) => setTimeout(resolve))
const ids = (list: { rows: readonly Row[] }) => list.rows.map((row) => row.id).join()

it('grows page by page, shows no row twice and asks nothing after the end', async () => {
  const pages = [rows(1, 2), rows('2', 3), rows(4)]
  const fetch = vi.fn(async (page: number): Promise<ListPage<Row>> => ({ rows: pages[page], pages: '3' }))
  const { result: list } = inPage(() => usePagedList(fetch))
  expect(list.state).toBe('loading')
  await settled()
  await Promise.all([list.more(), list.more()])
  expect(ids(list)).toBe('1,2,3')
  await list.more()
  expect([ids(list), list.state]).toEqual(['1,2,3,4', 'end'])
  await list.more()
  expect(fetch).toHaveBeenCalledTimes(3)
})

it('asks a failed page again, and ends without a page count at an empty page', async () => {
  const answers = [{ rows: rows(1) }, new Refusal('网络错误'), { rows: rows(2) }, { rows: [] }]
  const asked: number[] = []
  const { result: list } = inPage(() =>
    usePagedList(async (page: number): Promise<ListPage<Row>> => {
      asked.push(page)
      const answer = answers.shift()!
      if (answer instanceof Error) throw answer
      return answer
    }),
  )
  await settled()
  await list.more()
  expect([ids(list), list.state]).toEqual(['1', 'failed'])
  await list.more()
  await list.more()
  expect([ids(list), list.state]).toEqual(['1,2', 'end'])
  expect(asked).toEqual([0, 1, 1, 2])
})

it('ends with the rows of the last search, however late the answers come', async () => {
  const search = ref('')
  const waiting = new Map<string, (answer: ListPage<Row>) => void>()
  const { result: list } = inPage(() =>
    usePagedList<Row>(() => new Promise((resolve) => waiting.set(search.value, resolve)), { watch: search }),
  )
  for (const text of ['a', 'ab']) {
    search.value = text
    await nextTick()
  }
  waiting.get('ab')!({ rows: rows('ab'), pages: 1 })
  await settled()
  waiting.get('a')!({ rows: rows('a'), pages: 1 })
  waiting.get('')!({ rows: rows('old'), pages: 1 })
  await settled()
  expect([ids(list), list.state]).toEqual(['ab', 'end'])
})

it('reads all shown pages again when the page comes back to the front', async () => {
  let last = 4
  const fetch = async (page: number) => ({ rows: page ? rows(3, last) : rows(1, 2), pages: 2 })
  const { result: list, page } = inPage(() => usePagedList<Row>(fetch, { refreshOnShow: true }))
  await settled()
  await list.more()
  last = 5
  page.setShown(false)
  page.setShown(true)
  await settled()
  expect(ids(list)).toBe('1,2,3,5')
})

it('offers a record only once it has arrived, and keeps it when its refreshing fails', async () => {
  const answers: (string | Refusal)[] = [new Refusal('没有权限'), '合同', new Refusal('网络错误')]
  const { result: record } = inPage(() =>
    useRecord(async () => {
      const answer = answers.shift()!
      if (answer instanceof Refusal) throw answer
      return answer
    }),
  )
  await settled()
  expect([record.state, record.problem, record.value]).toEqual(['failed', '没有权限', undefined])
  await record.load()
  expect([record.state, record.value]).toEqual(['ready', '合同'])
  await record.load()
  expect([record.state, record.value]).toEqual(['ready', '合同'])
})
