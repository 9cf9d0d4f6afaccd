/*
 * Checks who may read whose work reports and how reports are grouped into days, weeks and months.
 * The first tests call the functions directly with people from the store or hand-made reports. The
 * last one goes through the endpoints and adds real reports, so it uses a month in 2031 that
 * starts out empty.
 */
import { expect, it } from 'vitest'
import { ask, people, seesWorkOf } from '../core/index.ts'
import { reports } from '../registers/reports.ts'
import './accounts.ts'
import { daysOf, periodOf, periodsOf } from './reports/periods.ts'
import './reports.ts'

const person = (id: number) => people.get(id)!
const [chen, zhou, lin, wang, gao, jiang, otherAdmin] = [1, 2, 3, 9, 25, 27, 51]

// The right to read is not mutual: 3 may read 25, but 25 may not read 3.
it.each([
  [chen, lin, true],
  [chen, gao, true],
  [zhou, lin, true],
  [lin, zhou, true],
  [lin, gao, true],
  [gao, lin, false],
  [gao, jiang, false],
  [wang, lin, false],
  [lin, lin, true],
  [otherAdmin, lin, false],
])('decides whether %i may read the reports of %i: %s', (reader, author, allowed) => {
  expect(seesWorkOf(person(reader), person(author))).toBe(allowed)
})

it('lets nobody without a department read the whole company', () => {
  // The table above lets 3 read 25, so the department set to 0 is all that turns the answer to
  // false.
  expect(seesWorkOf({ ...person(lin), deptId: 0 }, person(gao))).toBe(false)
})

// Weeks run from Monday to Sunday: 20 December 2026 is a Sunday and closes the third week, and the
// 21st opens the fourth. The week from 28 December to 3 January has four days in December, so 1
// January still counts as the fifth week of December.
it.each([
  [0, '2026-12-23', '2026-12-23'],
  [1, '2026-12-20', '2026年12月第三周'],
  [1, '2026-12-21', '2026年12月第四周'],
  // The week has more days in December, and the next one in January.
  [1, '2026-11-30', '2026年12月第一周'],
  [1, '2027-01-01', '2026年12月第五周'],
  [2, '2026-12', '2026-12'],
  [2, '2026-12-31', '2026-12'],
] as const)('puts a report of kind %i on %s into %s', (type, dailTime, period) => {
  expect(periodOf({ type, dailTime })).toBe(period)
})

it('forms periods with their authors, and heads each month of days with a line', () => {
  const report = (type: 0 | 2, userId: number, dailTime: string) => ({
    type,
    userId,
    dailTime,
    content: '',
    imgContent: '',
    time: '',
  })
  const days = [
    report(0, 3, '2026-11-30'),
    report(0, 3, '2026-12-01'),
    report(0, 3, '2026-12-01'),
    report(0, 2, '2026-12-01'),
    report(0, 2, '2026-12-04'),
  ]
  // `count` is the number of different authors, not of reports: 1 December has three reports by
  // two people and gives 2.
  expect(periodsOf(days).map(({ time, allMoth, count }) => allMoth ?? [time, count])).toEqual([
    '2026年12月',
    ['2026-12-04', 1],
    ['2026-12-01', 2],
    '2026年11月',
    ['2026-11-30', 1],
  ])
  // The two reports of the same day yield one entry, and the November one is left out.
  expect(daysOf(days.slice(0, 3), '2026-12')).toEqual(['2026-12-01'])
  expect(periodsOf([report(2, 3, '2026-12'), report(2, 2, '2026-12-05')])).toMatchObject([
    { time: '2026-12', count: 2 },
  ])
  expect(periodsOf([])).toEqual([])
})

it('counts a new report in its period, its month and the message tab of those who may read it', async () => {
  const reader = { userId: zhou, type: 0 }
  const unseen = async () =>
    (await ask('dailNotSeeCount', reader)).result.list.find((entry: { type: number }) => entry.type === 0).size
  // Opening the list marks what is there as seen, so the count starts from 0.
  await ask('dailWorkUpdate', { ...reader, pageCurrent: 0 })
  const month = async () => (await ask('dailStatistical', { userId: zhou, time: '2031-05' })).result
  expect([await unseen(), (await month()).countDail]).toEqual([0, 0])

  const fields = { type: 0, dailTime: '2031-05-06', content: '拜访客户', imgContent: '' }
  for (const userId of [lin, lin, wang]) await ask('addDailDis', { userId, ...fields })
  // Three reports were added, but the reader may not see the one by `wang`. That leaves two by one
  // author on a single day.
  expect([await unseen(), await month()]).toMatchObject([2, { userCount: 1, countDail: 2, userList: [{ day: 1 }] }])
  const { list } = (await ask('dailShowlistBytime', { ...reader, dailTime: '2031-05-06', currentPage: 0 })).result
  expect(list).toHaveLength(2)

  // Reading, liking and commenting must all be refused for a report outside the reader's reach.
  const foreign = reports.where({ userId: wang }).at(-1)!.id
  for (const [name, values] of [
    ['dailDeil', { userId: zhou }],
    ['dailLike', { userId: zhou, deleted: 0 }],
    ['dailDiscuss', { name: zhou, content: '看到了' }],
  ] as const)
    expect((await ask(name, { dailId: foreign, ...values })).ret).toBe(-1)
})
