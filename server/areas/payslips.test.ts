/*
 * Runs the payslip endpoints on the seeded records and checks that only the receiver can open and
 * sign. The steps of the first test build on each other, as opening and signing alter the counts
 * it reads. A separate test checks which total is put above a payslip.
 */
import { expect, it } from 'vitest'
import { headline } from '../../src/pages/application/wages/parts/slip.ts'
import { ask, people } from '../core/index.ts'
import { unreadOf } from '../core/menu.ts'
import './payslips.ts'

const [staff, colleague] = [3, 20]
const newest = async (userId: number) => (await ask('salaryList', { userId })).result.supplierClassList[0]
/**
 * Maps the type of an entry to its size: 7 counts unopened payslips, 8 unsigned ones.
 */
const waiting = (userId: number) => Object.fromEntries(unreadOf(people.get(userId)!).map((one) => [one.type, one.size]))

it('shows and lets sign a payslip to its receiver alone, once', async () => {
  const { messageId } = await newest(staff)
  const slip = { messageId, salaryId: messageId, imgUrl: '/upload/one' }
  expect(await ask('salaryDetial', { ...slip, userId: colleague })).toMatchObject({ ret: -1 })
  expect(await ask('salarySignEnsure', { ...slip, userId: colleague })).toMatchObject({ ret: -1 })
  // The seeds leave the newest payslip unopened and the newest two unsigned, and the two refused
  // calls must not lower that.
  expect(waiting(staff)).toEqual({ 7: 1, 8: 2 })

  expect((await ask('salaryDetial', { ...slip, userId: staff })).result.map2).toEqual({ flag: 0, imgUrl: '' })
  expect(await ask('salarySignEnsure', { ...slip, userId: staff })).toMatchObject({ ret: 0 })
  // Signing again is answered like the first time, yet the detail below must still hold the first
  // picture.
  expect(await ask('salarySignEnsure', { ...slip, userId: staff, imgUrl: '/upload/two' })).toMatchObject({ ret: 0 })
  expect((await ask('salaryDetial', { ...slip, userId: staff })).result.map2).toEqual({
    flag: 1,
    imgUrl: '/upload/one',
  })
  expect(waiting(staff)).toEqual({ 7: 0, 8: 1 })
})

// Of the two totals the later line wins, whichever it is; with neither the result is undefined.
it.each([
  ['实发工资 80', ['工资合计 100', '实发工资 80']],
  ['工资合计 100', ['实发工资 80', '工资合计 100', '其他 5']],
  [undefined, ['其他 5']],
])('puts %s above the payslip %j', (expected, lines) => {
  const messageSend = lines.map((line) => ({ name: line.split(' ')[0]!, excelValue: line }))
  expect(headline({ map2: { flag: 0, imgUrl: '' }, messageSend })).toBe(expected)
})
