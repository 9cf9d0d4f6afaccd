// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { clearStore, readStore, writeStore } from '@/platform/store'
import type { MessageCategoryEntry } from '@/pages/service/unread'
import { mergeCategories, officialAccountsNew, openCategory, removeCategory } from './categories'
import { chatTime } from './chatRows'

beforeEach(() => {
  clearStore()
  writeStore('userInfo', [{ user_id: 3 }])
})

const time = new Date(2026, 2, 3, 9, 7).getTime()
const entry = (
  type: number,
  size: number | string,
  more: Partial<MessageCategoryEntry> = {},
): MessageCategoryEntry => ({
  type,
  size,
  title: '',
  content: '',
  img: '',
  time: '',
  timeLone: time - type,
  idValue: 100 + type,
  ...more,
})
const types = (...entries: MessageCategoryEntry[]) => mergeCategories(entries).map(({ body }) => body.type)

it('a category that was removed comes back with the next thing unread', () => {
  expect(types(entry(1, 0), entry(2, '3'), entry(6, 0))).toEqual([1, 2, 6])
  expect(readStore('thisusMsg')).toBe(3)
  removeCategory(mergeCategories([entry(1, 0), entry(2, 3), entry(6, 0)])[2]!)
  expect(types(entry(1, 0), entry(2, 0), entry(6, 0))).toEqual([1, 2])
  expect(types(entry(1, 0), entry(2, 0), entry(6, 1))).toEqual([1, 2, 6])
  expect(types(entry(1, 0), entry(2, 0), entry(6, 0), entry(12, 0))).toEqual([1, 2, 6, 12])
})

it('orders categories by their latest item; one without a time counts as new', () => {
  expect(types(entry(1, 1, { timeLone: '0' }), entry(2, 1), entry(3, 1, { timeLone: 0 }))).toEqual([3, 2, 1])
  expect(mergeCategories([entry(0, 1)])[0]!.time).toBe('03月03日')
})

it('marks official accounts until they have been opened', () => {
  const merge = (latest: number) => officialAccountsNew(mergeCategories([entry(12, 0, { idValue: latest })]))
  expect(merge(time)).toBe(true)
  const opened: unknown[] = []
  openCategory({ navigateTo: (...target: unknown[]) => void opened.push(target[0]) }, entry(12, 0))
  expect(opened).toEqual(['pages/public/public_newsList'])
  expect(merge(time)).toBe(false)
  expect(merge(Date.now() + 1000)).toBe(true)
})

it.each([
  ['2026-12-20T08:05', '08:05'],
  ['2026-12-03T08:05', '3日'],
  ['2026-11-20T08:05', '11月'],
  ['2026-11-03T08:05', '11月3日'],
  ['2025-12-20T08:05', '2025年'],
  ['2025-06-01T08:05', '2025年6月1日'],
])('a chat of %s shows %s', (date, label) => {
  expect(chatTime(String(new Date(date).getTime()), new Date('2026-12-20T12:00'))).toBe(label)
})
