import { expect, it } from 'vitest'
import { agrees, choiceOnto, withOthersChanges } from './changes'

it('keeps what others changed while the form was open, line by line in a list', () => {
  const line = (id: number | string, price = '') => ({ id, price })
  const loaded = { name: '样板间', remark: '', lines: [line(1), line(2), line(3), line(4)] }
  const form = { name: '样板间', remark: '急', lines: [line(1, '30万'), line(3), line(4), line(5)] }
  const now = { name: '样板间二期', remark: '缓', lines: [line(1), line(2), line(3, '8万'), line('6')] }
  expect(withOthersChanges(form, loaded, now)).toEqual({
    name: '样板间二期',
    remark: '急',
    lines: [line(1, '30万'), line(3, '8万'), line('6'), line(5)],
  })
  expect(withOthersChanges(form, loaded, loaded)).toEqual(form)
})

it('keeps what one deletes and the other corrects, and a nothing that became 0', () => {
  const line = (money: string, time = '2026-03-01') => ({ money, time })
  const filled = { total: '', lines: [line('100'), line('200', '2026-03-02'), line('300', '2026-03-03')] }
  const [first, second, third] = filled.lines
  const corrected = { ...second!, money: '250' }
  expect(
    withOthersChanges({ total: '0', lines: [first!, third!] }, filled, { total: '', lines: [first!, corrected] }),
  ).toEqual({
    total: '0',
    lines: [first, corrected],
  })
})

it('takes an option that is called 0 for one', () => {
  const options = (...names: string[]) => ({ options: names.map((name) => ({ name })) })
  const filled = options('1', '2', '3')
  expect(withOthersChanges(options('1', '2'), filled, options('0', '1', '2', '3'))).toEqual(options('0', '1', '2'))
  expect(withOthersChanges(options('0', '1', '2'), filled, options('0', '1', '2', '3'))).toEqual(options('0', '1', '2'))
  // Nor has one arrived that isn't there.
  expect(agrees(options('0', '1'), options('1'))).toBe(false)
})

it('puts a choice of people onto the list as it is by now', () => {
  const people = (...ids: (number | string)[]) => ids.map((id) => ({ id }))
  // 1 was taken out and 4 chosen, while others took out 2 and added 5; 9 never stood in the picker.
  const now = people('1', '3', '5', '9')
  expect(choiceOnto(now, people(1, 2, 3), people(2, 3, 4))).toEqual(people('3', '5', '9', 4))
  expect(choiceOnto(people(2, 3, 4), people(1, 2, 3), people(2, 3, 4))).toEqual(people(2, 3, 4))
})
