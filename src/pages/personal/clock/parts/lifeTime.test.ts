import { expect, test } from 'vitest'
import { lifeTime } from './lifeTime'

test.each([
  ['1990-06-15', 75, '2024-06-15', { livedYears: 34, livedMonths: 408, leftYears: 41, leftMonths: 492, percent: 45 }],
  ['2014-01-01', 80, '2024-01-01', { livedYears: 10, livedMonths: 120, leftYears: 70, leftMonths: 840, percent: 13 }],
  // The 29th of February of a year without one is the 1st of March.
  ['2000-02-29', 75, '2024-02-10', { livedYears: 24, livedMonths: 288, leftYears: 51, leftMonths: 613, percent: 32 }],
  [
    '1930-12-31',
    75,
    '2024-01-01',
    { livedYears: 94, livedMonths: 1117, leftYears: -19, leftMonths: -217, percent: 125 },
  ],
])('a life from %s for %i years on %s', (birthday, age, day, expected) => {
  const { lived, left, percent } = lifeTime(birthday, age, new Date(`${day}T00:00:00`))
  expect({
    livedYears: lived.years,
    livedMonths: lived.months,
    leftYears: left.years,
    leftMonths: left.months,
    percent,
  }).toEqual(expected)
})

test('days and seconds are rounded', () => {
  const { lived, left } = lifeTime('2024-03-01', 1, new Date('2024-03-02T13:00:00.600'))
  expect(lived).toMatchObject({ days: 2, seconds: 133_201 })
  expect(left).toMatchObject({ days: 363, seconds: 365 * 86_400 - 133_201 })
})
