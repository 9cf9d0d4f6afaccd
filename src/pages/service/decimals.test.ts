import { expect, test } from 'vitest'
import { multiply, round, sum } from './decimals'

test('sums and products are exact', () => {
  expect(sum(['0.1', 0.2])).toBe('0.3')
  expect(sum(['10.5', '20.5', '-0.05'])).toBe('30.95')
  expect(sum(['9007199254740993.01', '0.99'])).toBe('9007199254740994')
  expect(sum([])).toBe('0')
  expect(multiply('19.99', 3)).toBe('59.97')
  expect(multiply('-0.5', '.5')).toBe('-0.25')
})

test('what is no number counts as nothing', () => {
  expect(sum(['请选择', '', undefined, null, '-', '12.', '100'])).toBe('112')
})

test.each([
  ['1.005', 2, '1.01'],
  ['-1.005', 2, '-1'],
  ['2.5', 0, '3'],
  ['-2.5', 0, '-2'],
  ['0.004', 2, '0'],
  ['-0.004', 2, '0'],
  ['100', 2, '100'],
  ['99.995', 2, '100'],
])('%s rounded to %i places is %s', (amount, places, rounded) => {
  expect(round(amount, places)).toBe(rounded)
})
