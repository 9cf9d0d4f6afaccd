/*
 * Checks how a day's punches become rows and how a new punch is judged by time and distance. The
 * first tests give `rowsOf` an hour and read back the states. The later ones take rows from it and
 * pass them to `judgePunch`, as the page's data would flow.
 */
import { describe, expect, it } from 'vitest'
import { judgePunch, mayBeInside, rowsOf } from './checkIn'
import type { PunchSlot } from '../types'

/**
 * Odd slots keep their mark in `signin`, even ones in `signback`. The other field stays empty, so
 * reading the wrong one would show "无考勤".
 */
const punch = (slot: number, more: Partial<PunchSlot> = {}): PunchSlot => ({
  dayLogo: String(slot),
  id: slot,
  time: ['', '08:30', '12:00', '13:30', '17:30'][slot]!,
  hour: '08:21',
  signin: slot % 2 ? '0' : '',
  signback: slot % 2 ? '' : '0',
  ranges: '1',
  rangCount: 0,
  describestr: '',
  imgurl: '',
  rangContent: '',
  rangImgUrl: '',
  ...more,
})
const day = [1, 2, 3, 4].map((slot) => punch(slot))

// Opening hours belong to the slot, not to the punch's own time. The end hour is excluded, and
// neighbours may overlap: at 10 the first two are both open.
it('offers each punch in its hours', () => {
  const states = (hour: number) => rowsOf(day, hour).map(({ state, ready }) => (ready ? '打卡' : state))
  expect(states(9)).toEqual(['打卡', '未开始', '未开始', '未开始'])
  expect(states(10)).toEqual(['打卡', '打卡', '未开始', '未开始'])
  expect(states(13)).toEqual(['已过期', '打卡', '打卡', '未开始'])
  expect(states(16)).toEqual(['已过期', '已过期', '已过期', '打卡'])
})

it('shows what became of a punch', () => {
  // Builds all four punches, because a shorter day would show only slots 1 and 4.
  const row = (slot: number, more: Partial<PunchSlot>) =>
    rowsOf(
      [1, 2, 3, 4].map((other) => punch(other, other === slot ? more : {})),
      9,
    )[slot - 1]!
  expect(row(1, { signin: '1' }).state).toBe('已签到:08:21')
  expect(row(1, { signin: '2' }).state).toBe('迟到:08:21')
  expect(row(4, { signback: '2' }).state).toBe('早退:08:21')
  // Out of range wins over the mark "1", and in the next case a running review wins over both.
  expect(row(2, { signback: '1', ranges: '0' }).state).toBe('范围外签退:08:21')
  expect(row(1, { signin: '1', ranges: '0', rangCount: 1 }).state).toBe('审核中: 08:21')
  expect(row(3, { signin: '1', ranges: '0', rangCount: 1 })).toMatchObject({ state: '审核中', icon: 'shangban' })
  // Only the text "0" means out of range.
  expect(row(1, { signin: '1', ranges: 0 }).state).toBe('已签到:08:21')
})

it('shows two rows on a day of two punches and on a day of none', () => {
  expect(rowsOf([punch(1), punch(4)], 9).map(({ name }) => name)).toEqual(['上午上班', '下午下班'])
  // Without punches the times are the rows' own, 09:00 and 17:00.
  expect(rowsOf([], 9).map(({ time, state }) => `${time} ${state}`)).toEqual(['09:00 无考勤', '17:00 无考勤'])
})

describe('a punch', () => {
  const rule = { meter: '500', positionlat: 31.2304, postionlng: 121.4737, flag: 1 }
  // The first and last rows, due at 08:30 and 17:30.
  const [start, , , end] = rowsOf(day, 9)
  const here = { lat: 31.2304, lng: 121.4737 }
  // One degree of latitude measures 111319.49 m on this sphere.
  const north = (metres: number) => ({ ...here, lat: here.lat + metres / 111319.4907932736 })

  it('is in time in the very minute, late or early beside it', () => {
    expect(judgePunch(start!, rule, here, '08:30')).toBe('inTime')
    expect(judgePunch(start!, rule, here, '08:31')).toBe('offTime')
    expect(judgePunch(end!, rule, here, '17:30')).toBe('inTime')
    expect(judgePunch(end!, rule, here, '17:29')).toBe('offTime')
  })

  it('lies inside only strictly below the radius, measured in centimetres', () => {
    expect(judgePunch(start!, rule, north(499.98), '08:00')).toBe('inTime')
    // 499.996 rounds to 500.00, which is no longer below the radius of 500.
    expect(judgePunch(start!, rule, north(499.996), '08:00')).toBe('outside')
    expect(judgePunch(start!, undefined, here, '08:00')).toBe('outside')
  })

  it('may lie inside when the position is more vague than far away', () => {
    const vague = (metres: number, accuracy: number, meter = 500) =>
      mayBeInside({ ...rule, meter }, { ...north(metres), accuracy })
    // 700 less 201 is 499, within 500, but 700 less 199 is 501. At 400 the phone is inside
    // already, so nothing is in doubt. With radius 0 the remaining distance stops at 0; a negative
    // one would wrongly pass.
    expect([vague(700, 201), vague(700, 199), vague(400, 900), vague(0, 50, 0)]).toEqual([true, false, false, false])
  })
})
