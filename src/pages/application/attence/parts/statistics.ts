import type { DayPunchRecord, SlotNumber, StatusCounts } from '../types'
import { factsOf, slots } from './slots'

/** The statuses that are counted, in the order of the tiles; `title` heads the list behind a count. */
export const statuses: { code: number; name: string; field: keyof StatusCounts; title: string }[] = [
  { code: 0, name: '正常考勤', field: 'normalAttendanceCount', title: '正常考勤' },
  { code: 1, name: '迟到', field: 'lateAttendanceCount', title: '上班迟到' },
  { code: 2, name: '早退', field: 'leaveAttendaceCount', title: '上班早退' },
  { code: 4, name: '未签到', field: 'notSignInCount', title: '上班未签到' },
  { code: 3, name: '未签退', field: 'notSignOutCount', title: '下班未签退' },
  { code: 5, name: '范围外', field: 'rangesCount', title: '范围外打卡' },
]

export interface DayRow {
  slot: SlotNumber
  name: string
  time: string
  state: string
  /** How the state shows: a grey tag for a missing punch, a note where a reason can be read. */
  form: 'missing' | 'note' | 'plain'
  reason: string
}

/** When the punches of a day without records would have been due. */
const usualTimes = ['08:00', '12:00', '14:00', '18:00']

/** The four rows of a past or present day. */
export function dayRows(records: readonly DayPunchRecord[]): DayRow[] {
  const places = placeRecords(records)
  return slots.map(({ slot, name }, index) => {
    const record = places.get(slot)
    if (record) return { slot, name, time: record.time, ...stateOf(slot, record) }
    // A day without any record counts as missed; a row that the day's plan doesn't have was never due.
    if (records.length) return { slot, name, time: '', state: '无考勤', form: 'plain', reason: '' }
    return { slot, name, time: usualTimes[index]!, state: missing(slot), form: 'missing', reason: '' }
  })
}

/** When each punch is usually due. */
const windows: Record<SlotNumber, [from: string, until: string]> = {
  1: ['07:30', '08:30'],
  2: ['11:30', '12:30'],
  3: ['13:30', '15:00'],
  4: ['17:30', '19:00'],
}

/** Which rows each record of a whole day may take, by how many there are; sign-ins and sign-outs take turns. */
const choices: Record<number, SlotNumber[][]> = {
  2: [
    [1, 3],
    [4, 2],
  ],
  4: [[1], [2], [3], [4]],
}

/** Records don't say which of the day's punches they are, and may come in any order: their times tell. */
function placeRecords(records: readonly DayPunchRecord[]): Map<SlotNumber, DayPunchRecord> {
  const places = new Map<SlotNumber, DayPunchRecord>()
  const inOrder = records.every(({ time }) => time)
    ? records.toSorted((one, other) => one.time.localeCompare(other.time, 'en', { numeric: true }))
    : records
  inOrder.forEach((record, index) => {
    const free = (choices[records.length]?.[index] ?? [1, 2, 3, 4]).filter((slot) => !places.has(slot))
    const usual = free.find((slot) => record.time >= windows[slot][0] && record.time <= windows[slot][1])
    const slot = usual ?? free[0]
    if (slot) places.set(slot, record)
  })
  return places
}

const missing = (slot: SlotNumber) => (factsOf(slot).signIn ? '未签到' : '未签退')

function stateOf(slot: SlotNumber, record: DayPunchRecord): Pick<DayRow, 'state' | 'form' | 'reason'> {
  const { signIn } = factsOf(slot)
  const [action, off] = signIn ? ['签到', '迟到'] : ['签退', '早退']
  const made = String(signIn ? record.signin : record.signback)
  const outside = String(record.ranges) === '0'
  if (made !== '1' && made !== '2') return { state: missing(slot), form: 'missing', reason: '' }
  const words = made === '1' ? (outside ? `范围外${action}` : `已${action}`) : outside ? `${off}且范围外${action}` : off
  const plain = made === '1' && !outside
  return {
    state: `${words} ${record.hour}`,
    form: plain ? 'plain' : 'note',
    reason: plain ? '' : (record.describe ?? ''),
  }
}

/** A month as the month header reports it, in the form of requests. */
export const monthText = ({ year, month }: { year: number; month: number }) =>
  `${year}-${String(month).padStart(2, '0')}`
