import { expect, test } from 'vitest'
import { type DateKind, showDate } from './dateTexts'
import { keepNumber, tidyNumber } from './numbers'
import { nameRegion } from './regions'

test.each([
  ['12.345', 2, '12.34'],
  ['1.2.3', 2, '1.23'],
  ['１２。５元', 2, '12.5'],
  ['1,280.50', 2, '1280.50'],
  ['12.5', 0, '12'],
  ['-3', 2, '3'],
  ['.', 2, '.'],
])('of "%s" a field with %i places keeps "%s"', (typed, decimals, kept) => {
  expect(keepNumber(typed, decimals)).toBe(kept)
})

test('a finished number is written as people write it', () => {
  expect(['007.', '.5', '0', '0.50', '.', '', 12].map(tidyNumber)).toEqual(['7', '0.5', '0', '0.50', '', '', '12'])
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
