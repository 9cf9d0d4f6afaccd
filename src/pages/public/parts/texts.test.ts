import { expect, it, vi } from 'vitest'
import { dayOf, readTime, shortIntroduction, shortName, shortTitle } from './texts'

it('shortens texts at their limits, and never within an emoji', () => {
  expect(['仓储与物流', '仓储与物流记', '一二三四😀六', undefined].map(shortName)).toEqual([
    '仓储与物流',
    '仓储与物流...',
    '一二三四😀...',
    '',
  ])
  expect(shortTitle('字'.repeat(25))).toBe('字'.repeat(20))
  expect([40, 41].map((length) => shortIntroduction('字'.repeat(length)))).toEqual([
    '字'.repeat(40),
    `${'字'.repeat(40)}...`,
  ])
})

it('reads the local day of every form of time, and its midnight', () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  const early = new Date(2026, 2, 5, 0, 30)
  const times = [early.getTime(), String(early.getTime()), '2026-03-05 00:30:00', early.toISOString(), null, 'bald']
  expect(times.map(dayOf)).toEqual(['2026-03-05', '2026-03-05', '2026-03-05', '2026-03-05', '', ''])
  expect(readTime('2026-03-05')).toEqual(new Date(2026, 2, 5))
})
