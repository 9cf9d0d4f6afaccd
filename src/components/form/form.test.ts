import { expect, test } from 'vitest'
import { type DateKind, showDate } from './dateTexts'
import { numberProblem, plainSigns, tidyNumber } from './numbers'
import { nameRegion } from './regions'

test.each([
  ['1,5', undefined, '正确'],
  ['1,280.50', undefined, '正确'],
  ['1.2.3', undefined, '正确'],
  ['12元', undefined, '正确'],
  ['-', { negative: true }, '正确'],
  ['.', undefined, '正确'],
  ['12.345', undefined, '2位小数'],
  ['12.5', { decimals: 0 }, '整数'],
  ['-5', undefined, '负数'],
  ['-5', { negative: true }, ''],
  ['１２。５', undefined, ''],
  ['−1 280', { negative: true }, ''],
  ['', undefined, ''],
])('a number field says of "%s" under the rule %o: "%s"', (typed, rule, told) => {
  const problem = numberProblem(plainSigns(typed), { decimals: 2, ...rule })
  if (told) expect(problem).toContain(told)
  else expect(problem).toBeUndefined()
})

test('a finished number is written as people write it', () => {
  const typed = ['007.', '.5', '0', '0.50', '-0.5', '-007', '-0', '', '暂无']
  expect(typed.map((text) => tidyNumber(text))).toEqual(['7', '0.5', '0', '0.50', '-0.5', '-7', '0', '', '暂无'])
  expect(typed.map((text) => tidyNumber(text, true)).slice(0, 3)).toEqual(['007', '0.5', '0'])
})

test.each<[string | undefined, DateKind, string]>([
  ['2026-03-01 08:30:00', 'date', '2026-03-01'],
  ['2026-3-1', 'date', '2026-03-01'],
  ['20260301', 'date', '2026-03-01'],
  ['2026-03-31', 'month', '2026-03'],
  ['2026年', 'year', '2026'],
  ['2026-03-01 8:05', 'datetime', '2026-03-01 08:05'],
  ['2026-03-01 08:30:00', 'time', '08:30'],
  ['请选择', 'date', ''],
  ['00', 'time', ''],
  [undefined, 'month', ''],
])('the stored date "%s" reads as %s "%s"', (text, kind, shown) => {
  expect(showDate(text, kind)).toBe(shown)
})

test('a region is named as people name it', () => {
  expect(nameRegion('110101', ['北京市', '北京市', '东城区']).names).toEqual(['北京市', '东城区'])
  expect(nameRegion('500229', ['重庆市', '县', '城口县']).names).toEqual(['重庆市', '城口县'])
  expect(nameRegion('500200', ['重庆市', '县']).names.at(-1)).toBe('重庆市')
})
