// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { type Component, createApp, h, nextTick, shallowRef, withCtx } from 'vue'
import { lastMonths } from '@/pages/service/dates'
import CalendarMons from './CalendarMons.vue'
import DetailRow from './DetailRow.vue'
import ListedRecord from './ListedRecord.vue'
import ListRow from './ListRow.vue'
import RowBlocks from './RowBlocks.vue'

afterEach(() => vi.useRealTimers())

function draw(component: Component, fields: Record<string, unknown> = {}): HTMLElement {
  const root = document.createElement('div')
  createApp(component, fields).mount(root)
  return root
}

it.each([
  [{ variant: 'ListItemNotice', thumb: 'a.png', code: '0', state: 1 }, '已签收', '.dot'],
  [{ variant: 'ListItemNotice', thumb: 'a.png', code: 10, state: 0 }, '', '.thumb'],
  [{ variant: 'ListItemNotice', code: 0, state: 1 }, '', ''],
  [{ variant: 'ListItemNotice', endtext: '重要', hideArrow: true }, '', ''],
  [{ variant: 'ListItemNotice', endtext: '重要' }, '重要', ''],
  [{ variant: 'ListItemNotice', shangri: '10', xiegang: true, rightText: 12 }, '10|12', ''],
  [{ variant: 'TrackRow', title: '周明远', note: '', lastposition: '3 公里' }, '周明远里程长度：3 公里', ''],
  [{ variant: 'CheckGoodsRow', title1: '税务公司' }, '税务公司', '.box'],
  [{ variant: 'PickRow', title: '林小雨', checked: true }, '林小雨', ''],
  [{ variant: 'PickRow', title: '林小雨', showchecked: true }, '林小雨', '.box'],
  [{ title: '版本', rightText: '2.4' }, '版本', ''],
])('a row draws what its variant has: %o', (fields, text, part) => {
  const row = draw(ListRow, fields)
  expect(row.textContent!.replaceAll(/\s+/g, ' ').trim()).toBe(text)
  for (const name of ['.dot', '.box']) expect(Boolean(row.querySelector(name))).toBe(part === name)
})

it('a disabled row takes no tap', () => {
  const tapped = vi.fn()
  for (const disabled of [true, false]) {
    draw(ListRow, { title: '停用', disabled, onClick: tapped }).querySelector<HTMLElement>('.row')!.click()
  }
  expect(tapped).toHaveBeenCalledTimes(1)
})

it.each([
  [{ value: '021-6888', opens: 'phone' }, '021-6888', 'button'],
  [{ value: '暂无', opens: 'phone' }, '暂无', null],
  [{ value: '13800000001,021-6888', opens: 'phone' }, '13800000001,021-6888', 'button'],
  [{ value: 'javascript:alert(1)', opens: 'web' }, 'javascript:alert(1)', null],
  [{ value: '请选择', opens: 'phone' }, '', null],
  [{ value: 0 }, '0', null],
  [{ value: null, tap: () => {} }, '', 'button'],
])('a fact shows what was stored, and opens only what can be opened: %o', (fields, text, role) => {
  const row = draw(DetailRow, { label: '电话', ...fields }).querySelector('.detail-row')!
  expect([row.textContent!.trim(), row.getAttribute('role')]).toEqual([`电话${text}`, role])
})

it('a record that cannot be drawn costs its own row, until it is whole again', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  const records = shallowRef<{ name: string | null }[]>([{ name: '远山 ' }, { name: null }, { name: null }])
  const list = draw(() =>
    records.value.map((record) => h(ListedRecord, { record }, () => h(ListRow, { title: record.name!.trim() }))),
  )
  await nextTick()
  const rows = () => [...list.children].map((row) => row.textContent!.trim())
  expect(rows()).toEqual(['远山', '此条数据无法显示', '此条数据无法显示'])
  expect(told).toHaveBeenCalledTimes(1)
  records.value = [{ name: null }, { name: '青禾' }, { name: '北辰' }]
  await nextTick()
  expect(rows()).toEqual(['此条数据无法显示', '青禾', '北辰'])
  told.mockRestore()
})

it('the first rows of many show at once, the rest soon, and none is drawn again when more come', async () => {
  const rows = shallowRef(Array.from({ length: 90 }, (_, id) => ({ id })))
  const drawn: number[] = []
  const row = ({ row: { id } }: { row: { id: number } }) => (drawn.push(id), [h('i', `${id} `)])
  // The slot of a template stays the same function.
  let slots: Record<string, unknown> | undefined
  const list = draw(() => {
    slots ??= { default: withCtx(row), _: 1 }
    return h(RowBlocks as Component, { rows: rows.value, keyOf: ({ id }: { id: number }) => `${id}` }, slots)
  })
  const shown = () => list.textContent!.trim().split(/\s+/).map(Number)
  expect(shown()).toEqual(rows.value.slice(0, 40).map(({ id }) => id))
  await vi.waitFor(() => expect(shown()).toEqual(rows.value.map(({ id }) => id)))

  rows.value = [...rows.value, ...Array.from({ length: 20 }, (_, at) => ({ id: 90 + at }))]
  await nextTick()
  expect(shown()).toEqual(rows.value.map(({ id }) => id))
  // Those of the last block, which wasn't full.
  expect(drawn.filter((id) => id < 80)).toHaveLength(80)

  rows.value = rows.value.filter(({ id }) => id % 50 === 7)
  await nextTick()
  expect(shown()).toEqual([7, 57, 107])
})

it('the month header reaches the month before the running one, also over the turn of the year', async () => {
  vi.setSystemTime('2025-01-31T12:00:00')
  const switched = vi.fn()
  const header = draw(CalendarMons, { onMonthSwitch: switched })
  const tap = async (label: string) => {
    header.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click()
    await nextTick()
  }
  expect(header.textContent).toContain('2025年1月')
  await tap('上个月')
  expect(header.querySelector('[aria-label="下个月"]')).toBeNull()
  await tap('上个月')
  await tap('下个月')
  expect(header.querySelector('[aria-label="下个月"]')).toBeNull()
  expect(switched.mock.calls.map(([{ year, month }]) => `${year}-${month}`)).toEqual(['2024-12', '2024-11', '2024-12'])
  // On the 31st too, no month is left out.
  expect(lastMonths(3)).toEqual(['2025-01', '2024-12', '2024-11'])
})
