import type { CheckInRule, PunchSlot, SlotNumber } from '../types'
import { distanceBetween, type Point } from '@/platform/points'

/** A row of the check-in page as it stands before any plan has answered. */
interface RowSetup {
  slot: SlotNumber
  name: string
  action: '签到' | '签退'
  time: string
  icon: string
  /** Hours in which the row can be punched: from the first up to, but not in, the second. */
  open: [from: number, until: number]
}

const setups: RowSetup[] = [
  { slot: 1, name: '上午上班', action: '签到', time: '09:00', icon: 'shangban', open: [0, 11] },
  { slot: 2, name: '上午下班', action: '签退', time: '12:00', icon: 'shangxiaban', open: [10, 14] },
  { slot: 3, name: '下午上班', action: '签到', time: '15:00', icon: 'shangxiaban', open: [13, 16] },
  { slot: 4, name: '下午下班', action: '签退', time: '17:00', icon: 'xiaban', open: [16, 24] },
]

export interface CheckInRow extends RowSetup {
  /** The day's record behind the row; none on a day without this punch. */
  punch?: PunchSlot
  state: string
  /** The row can be punched now. */
  ready: boolean
  hasRemark: boolean
}

/** The rows of a day, as they stand at an hour from 0 to 23. */
export function rowsOf(punches: readonly PunchSlot[], hour: number): CheckInRow[] {
  return setups
    .filter(({ slot }) => punches.length === 4 || slot === 1 || slot === 4)
    .map((setup) => {
      const punch = punches.find(({ dayLogo }) => Number(dayLogo) === setup.slot)
      if (!punch) return { ...setup, state: '无考勤', ready: false, hasRemark: false }
      const shown = { ...setup, punch, time: punch.time, hasRemark: punch.describestr !== '' }
      return { ...shown, ...stateOf(setup, punch, hour) }
    })
}

function stateOf(setup: RowSetup, punch: PunchSlot, hour: number): Pick<CheckInRow, 'state' | 'ready' | 'icon'> {
  const { slot, action, icon } = setup
  const closed = (state: string) => ({ state, ready: false, icon })
  if (Number(punch.rangCount) >= 1) {
    return { ...closed(slot === 1 ? `审核中: ${punch.hour}` : '审核中'), icon: slot === 4 ? 'xiaban' : 'shangban' }
  }
  if (punch.ranges === '0') return closed(`范围外${action}:${punch.hour}`)
  switch (madeOf(punch)) {
    case '1':
      return closed(`已${action}:${punch.hour}`)
    case '2':
      return closed(`${action === '签到' ? '迟到' : '早退'}:${punch.hour}`)
    case '0':
      if (hour < setup.open[0]) return closed('未开始')
      if (hour >= setup.open[1]) return closed('已过期')
      return { state: '', ready: true, icon: `${icon}-lan` }
    default:
      return closed('无考勤')
  }
}

/** "0" not made, "1" in time, "2" late or early. */
const madeOf = (punch: PunchSlot) => String(Number(punch.dayLogo) % 2 ? punch.signin : punch.signback)

export const isMade = (punch: PunchSlot) => madeOf(punch) !== '0'

/** What a punch needs before it can be sent. */
export type PunchKind = 'inTime' | 'offTime' | 'outside'

/** Judges a punch at a place and a time "hh:mm". Outside the radius the time doesn't matter. */
export function judgePunch(row: CheckInRow, rule: CheckInRule | undefined, place: Point, time: string): PunchKind {
  const centre = { lat: Number(rule?.positionlat), lng: Number(rule?.postionlng) }
  if (!rule || !(distanceBetween(place, centre) < Number(rule.meter))) return 'outside'
  return (row.action === '签到' ? row.time < time : row.time > time) ? 'offTime' : 'inTime'
}
