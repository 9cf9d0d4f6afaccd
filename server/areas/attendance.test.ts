/*
 * Runs the attendance endpoints through ask against one shared store and a faked clock. The tests
 * build on each other: the first two use up Wednesday's four punches between them, and the last
 * one counts the results over the month. Plans and special days set in between go into the same
 * store, so the order matters, and a new test should choose dates and members the others don't
 * count on.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest'
import type { PunchSlot } from '../../src/pages/application/attence/types.ts'
import { ask, colleaguesOf } from '../core/index.ts'
import './attendance.ts'

// The seed records end with February, so that March holds only what the tests do.
vi.hoisted(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-03-01T00:00') }))

const [admin, leader, staff, stranger] = [1, 2, 3, 51]
const office = { lat: 31.2304, lng: 121.4737 }
/**
 * About 5 km from the office, beyond the largest radius of 3000 that a plan accepts.
 */
const faraway = { lat: 31.1957, lng: 121.4363 }
const wednesday = '2030-03-06'

/**
 * Without a zone the text is read as local time, so the dates hold wherever the tests run.
 */
const at = (time: string, date = wednesday) => vi.setSystemTime(new Date(`${date}T${time}`))
const day = async (userId = staff, date = wednesday): Promise<PunchSlot[]> =>
  (await ask('getCheckWorkList', { userId, time: date })).result.data
/**
 * The extra fields come last, so a test can replace the user or, with faraway, the office
 * coordinates.
 */
const punch = (slot: PunchSlot | undefined, more = {}) =>
  ask('checkworkStorage', { userId: staff, id: slot?.id, ...office, describe: '', ...more })

afterAll(() => void vi.useRealTimers())
beforeEach(() => at('08:20'))

it('judges punches itself, once each, and nobody else’s', async () => {
  const slots = await day()
  expect(slots.map(({ dayLogo, time }) => `${dayLogo} ${time}`)).toEqual(['1 08:30', '2 12:00', '3 13:30', '4 17:30'])
  expect(await punch(slots[0], { userId: leader })).toMatchObject({ ret: -1 })
  expect(await punch(slots[0])).toMatchObject({ ret: 0 })
  expect(await punch(slots[0])).toMatchObject({ ret: -1, msg: '该时段已打卡，请勿重复操作' })
  // One minute before 12:00, so this punch counts as leaving early, signback '2' below.
  at('11:59')
  await punch(slots[1], { describe: '体检' })
  expect(await day()).toMatchObject([
    { signin: '1', hour: '08:20', ranges: '1' },
    { signback: '2', hour: '11:59', describestr: '体检' },
    { signin: '0' },
    { signback: '0' },
  ])
  // A day later Wednesday's 13:30 slot can no longer be punched, though it is still empty.
  at('08:20', '2030-03-07')
  expect(await punch(slots[2])).toMatchObject({ ret: -1 })
})

it('lets the leader decide on punches out of range, and the member see it', async () => {
  at('13:20')
  const [, , third, fourth] = await day()
  const file = (slot: PunchSlot) => ask('saveRangeUser', { userId: staff, attendanceId: slot.id, content: '拜访客户' })
  // The slot has no punch yet, so there is nothing to explain.
  expect(await file(third!)).toMatchObject({ ret: -1 })
  await punch(third, faraway)
  await file(third!)
  at('17:00')
  await punch(fourth, faraway)
  await file(fourth!)
  expect((await day()).slice(2)).toMatchObject([{ rangCount: 1 }, { rangCount: 1 }])

  const waiting = async (userId: number) => (await ask('getUserCheckList', { userId })).result.checkList
  const mine = (await waiting(leader)).filter((item: { userUserName: string }) => item.userUserName === '林小雨')
  // Reviews wait for the member's own leader; being an administrator brings none.
  expect(await waiting(admin)).toEqual([])
  const decide = (item: { id: number; attentanceId: number }, state: number, contentValue = '') =>
    ask('updateleaderContent', { ...item, state, contentValue })
  // State 2 rejects and needs a reason, while state 1 below passes without one.
  expect(await decide(mine[0], 2)).toMatchObject({ ret: -1 })
  await decide(mine[0], 2, '没有报备')
  await decide(mine[1], 1)
  expect(await decide(mine[1], 2, '改主意')).toMatchObject({ ret: -1, msg: '该打卡已审核' })
  // The rejected punch stays out of range. The approved one counts as in range and as normal,
  // although 17:00 is before 17:30.
  expect((await day()).slice(2)).toMatchObject([
    { ranges: '0', rangCount: 0 },
    { ranges: '1', rangCount: 0, signback: '1' },
  ])
})

/**
 * A valid plan for staff alone, from which each test changes what it needs. Wednesday has two
 * shifts and so four punches, the weekend none. dayTime turns a Saturday into a work day with the
 * hours of week 8, and noDayTime frees a Thursday.
 */
const plan = (more = {}) => ({
  userId: admin,
  plannameId: '弹性班',
  meter: '3000',
  lonlat: office.lat,
  lonlng: office.lng,
  userIdList: String(staff),
  code: 0,
  weekTime: JSON.stringify([
    ...['1', '2', '4', '5'].map((week) => ({ week, attentanceCountVa: 1, gotoworkVa: '10:00', aftercommuVa: '19:00' })),
    {
      week: '3',
      attentanceCountVa: 2,
      gotoworkVa: '09:00',
      morcommuteVa: '12:00',
      gooffworVa: '13:00',
      aftercommuVa: '16:00',
    },
    { week: '6', attentanceCountVa: 0 },
    { week: '7', attentanceCountVa: 0 },
    { week: '8', attentanceCountVa: 1, gotoworkVa: '10:00', aftercommuVa: '19:00' },
  ]),
  dayTime: '2030-03-09',
  noDayTime: '2030-03-14',
  ...more,
})
const times = async (date: string) => (await day(staff, date)).map(({ time }) => time)

it('keeps a plan from the day after its change on, with its own days and dates', async () => {
  expect(await ask('saveaAppAttentance', plan({ userId: staff }))).toMatchObject({ msg: '您没有考勤管理权限' })
  // The 3000 of the plan above is accepted; one more, a negative, zero and an empty value are not.
  for (const meter of ['3001', '-5', '0', '']) {
    expect(await ask('saveaAppAttentance', plan({ meter })), meter).toMatchObject({ ret: -1 })
  }
  expect(await ask('saveaAppAttentance', plan())).toMatchObject({ ret: 0 })
  expect(await times(wednesday)).toHaveLength(4)
  expect(await times('2030-03-07')).toEqual(['10:00', '19:00'])
  expect(await times('2030-03-13')).toEqual(['09:00', '12:00', '13:00', '16:00'])
  expect(await times('2030-03-09')).toEqual(['10:00', '19:00'])
  expect(await times('2030-03-10')).toEqual([])
  expect(await times('2030-03-14')).toEqual([])

  const saved = (await ask('attentanceList', { comId: 100001 })).result.attentanceList.at(-1)
  const detail = await ask('attentanceDetialByPlanId', { comId: 100001, planId: saved.id })
  expect(detail.result.dakList.map(({ weekDay }: { weekDay: number }) => weekDay)).toEqual([8, 7, 6, 5, 4, 3, 2, 1])
  expect(await ask('attentanceDetialByPlanId', { comId: 100002, planId: saved.id })).toMatchObject({ ret: -1 })
  // flag 1 deletes the plan, and the usual four times are back from the next day. The holiday test
  // below relies on them for the same member.
  await ask('updateAppAttentance', { ...plan(), planId: saved.id, flag: 1 })
  expect(await times('2030-03-07')).toHaveLength(4)
})

it('leaves a member in the plan that took them in last when another of theirs changes', async () => {
  const member = 22
  const save = async (plannameId: string, gotoworkVa: string, userIdList: string, planId?: number) => {
    // Week 8 is the only entry, yet the Wednesday checked below takes its hours from it.
    const weekTime = JSON.stringify([{ week: 8, attentanceCountVa: 1, gotoworkVa, aftercommuVa: '19:00' }])
    const sent = plan({ plannameId, userIdList, weekTime, planId })
    await ask(planId ? 'updateAppAttentance' : 'saveaAppAttentance', sent)
    return (await ask('attentanceList', { comId: 100001 })).result.attentanceList.at(-1).id
  }
  const first = await save('一班', '07:00', `${member},${leader}`)
  // A minute apart, so that it is clear which plan took the member in last.
  at('08:21')
  await save('二班', '10:00', String(member))
  at('08:20', '2030-03-07')
  // This older plan still lists the member, but changing its hours must not win them back from the
  // second one.
  await save('早班', '07:00', `${member},${leader}`, first)
  expect((await day(member, '2030-03-13'))[0]).toMatchObject({ time: '10:00' })
  expect((await day(leader, '2030-03-13'))[0]).toMatchObject({ time: '07:00' })
})

it('rests on holidays, and works on days that were made work days', async () => {
  // work 1 frees a Wednesday, and work 0 makes a Saturday a work day.
  await ask('addDateRest', { year: '2030', month: '3', day: '20', work: 1 })
  await ask('addDateRest', { year: '2030', month: '3', day: '23', work: 0 })
  expect(await times('2030-03-20')).toEqual([])
  expect(await times('2030-03-23')).toHaveLength(4)
  expect(await ask('specialDayList', { time: '2030-03' })).toEqual([
    { date: '2030-03-20', info: '休' },
    { date: '2030-03-23', info: '班' },
  ])
})

it('counts what the lists behind the numbers show', async () => {
  at('23:59', '2030-03-31')
  const month = '2030-03'
  const counts = (await ask('monthCountByUser', { userId: staff, time: month })).result.selectTrajectoryMonth
  const fields = [
    'normalAttendanceCount',
    'lateAttendanceCount',
    'leaveAttendaceCount',
    'notSignOutCount',
    'notSignInCount',
    'rangesCount',
  ]
  // The position in fields is the code sent, so the names must keep the order of the codes: 3 asks
  // for notSignOutCount.
  for (const [code, field] of fields.entries()) {
    const list = await ask('listDel', { userid: staff, code, beginTime: month })
    expect(list, field).toHaveLength(counts[field])
  }
  // All from Wednesday the 6th: 08:20 and the approved 17:00 are normal, 11:59 is the early one,
  // and the rejected 13:20 is out of range.
  expect(counts).toMatchObject({ normalAttendanceCount: 2, leaveAttendaceCount: 1, rangesCount: 1, normalCount: 1 })
  const team = async (userId: number) => (await ask('monthCountByTeam', { userId, time: month })).result.newList
  expect((await team(staff)).map(({ name }: { name: string }) => name)).toEqual(['林小雨'])
  expect((await team(leader)).length).toBeGreaterThan(3)
  expect(await team(admin)).toHaveLength(colleaguesOf(100001).filter(({ role }) => role).length)
  expect(await team(stranger)).not.toContainEqual(expect.objectContaining({ name: '林小雨' }))
  // A month with nothing due gives an empty result, not counts of zero.
  expect(await ask('monthCountByUser', { userId: staff, time: '2020-01' })).toEqual({ ret: 0, msg: '', result: {} })
})
