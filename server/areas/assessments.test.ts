/*
 * Exercises the monthly assessments through their endpoints: launching, grading, and handing
 * grades over when a reviewer leaves. The records are shared by all three tests, and a company can
 * launch a month only once, so each test works with months of its own.
 */
import { expect, it } from 'vitest'
import { ask, letGo, people } from '../core/index.ts'
import './assessments.ts'

const [chen, zhou, lin, gao, otherAdmin] = [1, 2, 3, 25, 51]
const comid = 100001
const launch = (creTime: string, more = {}) =>
  ask('sendMonthCheck', { creTime, beginTime: `${creTime}-25`, endTime: `${creTime}-28`, userId: chen, ...more })
/**
 * Undefined means that this person was given no assessment for the month.
 */
const own = async (userId: number, month: string): Promise<{ id: number; state: number } | undefined> =>
  (await ask('subCheckMonthList', { userId })).result.checkMonthLsit.find(
    (assessment: { month: string }) => assessment.month === month,
  )

it('launches a month once, for all members but the exempt, and only with the right', async () => {
  await ask('setNoCheckMonthUser', { userIdList: `${gao}`, comid })
  await ask('setNoCheckMonthUser', { userIdList: '', comid: 100002 })
  expect((await ask('noCheckList', { comid })).result.submitCheckList).toEqual([{ userId: gao, userName: '高翔' }])
  expect((await launch('2031-05', { userId: zhou })).ret).toBe(-1)
  // Ends a day before the default beginning on the 25th, so the launch is refused.
  expect((await launch('2031-05', { endTime: '2031-05-24' })).ret).toBe(-1)
  expect((await launch('2031-05')).result.flag).toBe(1)
  expect((await launch('2031-05')).result.flag).not.toBe(1)
  expect(await own(lin, '2031-05')).toMatchObject({ state: 0 })
  expect(await own(gao, '2031-05')).toBeUndefined()
  expect(await own(otherAdmin, '2031-05')).toBeUndefined()
  // The same month is still free for the other company, as only assessments of the launcher's own
  // colleagues count.
  expect((await launch('2031-05', { userId: otherAdmin })).result.flag).toBe(1)

  await ask('setNoCheckMonthUser', { userIdList: '', comid })
  await launch('2031-06')
  expect(await own(gao, '2031-06')).toBeDefined()
})

it('takes one grade from each reviewer, and from nobody else', async () => {
  await launch('2031-07')
  const { id } = (await own(lin, '2031-07'))!
  const send = (userId: number, checkUsers: string) =>
    ask('userSubCheckMonth', { checkMonthchekId: id, userId, checkUsers, Mysource: 'C', content: '' })
  const grade = (leaderUserId: number, source: string) =>
    ask('leaderSubSource', { checkmonthcheckId: id, leaderUserId, source, other: '按时' })
  expect((await send(gao, `${zhou}`)).ret).toBe(-1)
  expect((await send(lin, `${gao}`)).ret).toBe(0)
  // Sending again replaces the reviewers, so gao is out and his grade below is refused.
  expect((await send(lin, `${zhou},${chen}`)).ret).toBe(0)
  expect((await grade(gao, 'A')).ret).toBe(-1)
  expect((await grade(zhou, 'C')).ret).toBe(0)
  // A second grade is refused, and the C given first is what the detail shows at the end.
  expect((await grade(zhou, 'A')).ret).toBe(-1)
  expect((await grade(chen, 'B')).ret).toBe(0)
  const { result } = await ask('monthCheckDetial', { checkmonthcheckId: id })
  expect(result.checkMonthLeaderList).toMatchObject([
    { userName: '周明远', state: 1, source: 'C', other: '按时' },
    { userName: '陈晓岚', state: 1, source: 'B' },
  ])
})

it('passes the grades that somebody who leaves still owes to the successor, never to the owner or twice to one', async () => {
  await launch('2031-08')
  const ids: number[] = []
  // Three cases for zhou as successor: he takes over lin's assessment, already reviews chen's and
  // so must not be added twice, and owns the third, which is left without a reviewer.
  for (const [owner, checkUsers] of [
    [lin, `${gao}`],
    [chen, `${gao},${zhou}`],
    [zhou, `${gao}`],
  ] as const) {
    const { id } = (await own(owner, '2031-08'))!
    await ask('userSubCheckMonth', { checkMonthchekId: id, userId: owner, checkUsers, Mysource: 'B' })
    ids.push(id)
  }
  // Gao stays gone for whatever runs afterwards, so tests that need him belong above.
  letGo(people.get(gao)!, people.get(zhou))
  const after = await Promise.all(ids.map((id) => ask('monthCheckDetial', { checkmonthcheckId: id })))
  const reviewers = after.map(({ result }) =>
    result.checkMonthLeaderList.map(({ userId }: { userId: number }) => userId),
  )
  expect(reviewers).toEqual([[zhou], [zhou], []])
  // Without a reviewer it is the owner's turn again.
  expect(await own(zhou, '2031-08')).toMatchObject({ state: 0 })
})
