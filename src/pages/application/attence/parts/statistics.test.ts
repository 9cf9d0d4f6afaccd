import { expect, it } from 'vitest'
import { dayRows } from './statistics'
import type { DayPunchRecord } from '../types'

const record = (time: string, state: number, more: Partial<DayPunchRecord> = {}): DayPunchRecord => ({
  time,
  signin: state,
  signback: state,
  ranges: 1,
  hour: '08:01',
  describe: '堵车',
  ...more,
})
const read = (records: DayPunchRecord[]) => dayRows(records).map(({ time, state }) => `${time} ${state}`)

it('shows a day without records as missed', () => {
  expect(read([])).toEqual(['08:00 未签到', '12:00 未签退', '14:00 未签到', '18:00 未签退'])
})

it.each([
  ['08:30 12:00 15:00 19:00', '08:30 12:00 15:00 19:00'],
  ['09:00 12:00 13:00 17:00', '09:00 12:00 13:00 17:00'],
  // A short lunch: both of its punches are due when the morning usually ends.
  ['08:30 11:30 12:30 17:30', '08:30 11:30 12:30 17:30'],
  ['09:00 18:30', '09:00 - - 18:30'],
  ['08:30 12:00', '08:30 12:00 - -'],
  ['11:30 20:00', '11:30 - - 20:00'],
  ['17:30', '- - - 17:30'],
  ['17:30 13:30 12:00 08:30', '08:30 12:00 13:30 17:30'],
  ['17:30 13:30 12:00 8:30', '8:30 12:00 13:30 17:30'],
])('finds the rows of the punches due at %s', (times, rows) => {
  const records = times.split(' ').map((time) => record(time, 0))
  const states = ['未签到', '未签退', '未签到', '未签退']
  expect(read(records)).toEqual(
    rows.split(' ').map((time, index) => (time === '-' ? ' 无考勤' : `${time} ${states[index]}`)),
  )
})

it('names what became of a punch, with its reason where there is one to read', () => {
  const rows = dayRows([
    record('08:00', 1),
    record('12:00', 1, { ranges: 0 }),
    record('14:00', 2),
    record('18:00', 2, { ranges: '0' }),
  ])
  expect(rows.map(({ state }) => state)).toEqual([
    '已签到 08:01',
    '范围外签退 08:01',
    '迟到 08:01',
    '早退且范围外签退 08:01',
  ])
  expect(rows.map(({ form, reason }) => form + reason)).toEqual(['plain', 'note堵车', 'note堵车', 'note堵车'])
})
