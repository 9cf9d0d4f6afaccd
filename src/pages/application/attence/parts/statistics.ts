import type { DayPunchRecord, SlotNumber, StatusCounts } from '../types'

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

const setups: { slot: SlotNumber; name: string; time: string; from: string; until: string; gap?: string }[] = [
  { slot: 1, name: '上午上班', time: '08:00', from: '07:30', until: '08:30' },
  { slot: 2, name: '上午下班', time: '12:00', from: '11:30', until: '12:30' },
  { slot: 3, name: '下午上班', time: '14:00', from: '13:30', until: '15:00', gap: '14:30' },
  { slot: 4, name: '下午下班', time: '18:00', from: '17:30', until: '19:00', gap: '18:30' },
]

/** The four rows of a past or present day. */
export function dayRows(records: readonly DayPunchRecord[]): DayRow[] {
  const places = placeRecords(records)
  return setups.map(({ slot, name, time }) => {
    const record = places.get(slot)
    if (record) return { slot, name, time: record.time, ...stateOf(slot, record) }
    // A day without any record counts as missed; a row that the day's plan doesn't have was never due.
    if (records.length) return { slot, name, time: '', state: '无考勤', form: 'plain', reason: '' }
    return { slot, name, time, state: missing(slot), form: 'missing', reason: '' }
  })
}

/** Records say when a punch was due, but not which of the four it was. */
function placeRecords(records: readonly DayPunchRecord[]): Map<SlotNumber, DayPunchRecord> {
  const places = new Map<SlotNumber, DayPunchRecord>()
  const others: [DayPunchRecord, number][] = []
  records.forEach((record, index) => {
    const row = setups.find(
      ({ from, until, gap }) => record.time >= from && record.time <= until && record.time !== gap,
    )
    if (row) places.set(row.slot, record)
    else others.push([record, index])
  })
  // Other times take the row of their order in the day, or the next that is free.
  const order: SlotNumber[] = records.length === 2 ? [1, 4] : [1, 2, 3, 4]
  for (const [record, index] of others) {
    const row = [...order.slice(index), ...order].find((slot) => !places.has(slot))
    if (row) places.set(row, record)
  }
  return places
}

const isSignIn = (slot: SlotNumber) => slot === 1 || slot === 3
const missing = (slot: SlotNumber) => (isSignIn(slot) ? '未签到' : '未签退')

function stateOf(slot: SlotNumber, record: DayPunchRecord): Pick<DayRow, 'state' | 'form' | 'reason'> {
  const [action, off] = isSignIn(slot) ? ['签到', '迟到'] : ['签退', '早退']
  const made = String(isSignIn(slot) ? record.signin : record.signback)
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
