import type { CheckInRule, PunchSlot } from '../types'
import { distanceBetween, type Point } from '@/platform/points'
import type { Position } from '@/platform/positions'
import { type SlotFacts, slots } from './slots'

/** A row of the check-in page as it stands on a day without this punch. */
interface RowSetup extends SlotFacts {
  action: '签到' | '签退'
  time: string
  icon: string
}

const looks = [
  { time: '09:00', icon: 'shangban' },
  { time: '12:00', icon: 'shangxiaban' },
  { time: '15:00', icon: 'shangxiaban' },
  { time: '17:00', icon: 'xiaban' },
]
const setups = slots.map((facts, index): RowSetup => {
  return { ...facts, ...looks[index]!, action: facts.signIn ? '签到' : '签退' }
})

export interface CheckInRow extends RowSetup {
  /** The day's record behind the row; none on a day without this punch. */
  punch?: PunchSlot
  state: string
  /** The row can be punched now. */
  ready: boolean
  hasRemark: boolean
  /** What the leader's review of an out-of-range punch lacks. */
  review?: 'owed' | 'refused'
}

/** The rows of a day, as they stand at an hour from 0 to 23. `reviews`: leaders decide on out-of-range punches. */
export function rowsOf(punches: readonly PunchSlot[], hour: number, reviews = false): CheckInRow[] {
  return setups
    .filter(({ slot }) => punches.length === 4 || slot === 1 || slot === 4)
    .map((setup) => {
      const punch = punches.find(({ dayLogo }) => Number(dayLogo) === setup.slot)
      if (!punch) return { ...setup, state: '无考勤', ready: false, hasRemark: false }
      const shown = { ...setup, punch, time: punch.time, hasRemark: punch.describestr !== null }
      return { ...shown, ...stateOf(setup, punch, hour, reviews) }
    })
}

function stateOf(
  setup: RowSetup,
  punch: PunchSlot,
  hour: number,
  reviews: boolean,
): Pick<CheckInRow, 'state' | 'ready' | 'icon' | 'review'> {
  const { slot, action, icon } = setup
  const closed = (state: string) => ({ state, ready: false, icon })
  if (Number(punch.rangCount) >= 1) {
    return { ...closed(slot === 1 ? `审核中: ${punch.hour}` : '审核中'), icon: slot === 4 ? 'xiaban' : 'shangban' }
  }
  if (punch.ranges === '0') {
    // Not every server tells the leader's word; then nothing is known of a review that has ended.
    const review = punch.leaderContent ? 'refused' : reviews && !punch.rangContent ? 'owed' : undefined
    return { ...closed(`范围外${action}:${punch.hour}`), review }
  }
  switch (madeOf(punch)) {
    case '1':
      return closed(`已${action}:${punch.hour}`)
    case '2':
      return closed(`${setup.signIn ? '迟到' : '早退'}:${punch.hour}`)
    case '0':
      if (hour < setup.open[0]) return closed('未开始')
      if (hour >= setup.open[1]) return closed('已过期')
      return { state: '', ready: true, icon: `${icon}-lan` }
    default:
      return closed('无考勤')
  }
}

/** "0" not made, "1" in time, "2" late or early. */
export const madeOf = (punch: PunchSlot) => String(Number(punch.dayLogo) % 2 ? punch.signin : punch.signback)

/** What a punch needs before it can be sent. */
export type PunchKind = 'inTime' | 'offTime' | 'outside'

/** Judges a punch at a place and a time "hh:mm". Outside the radius the time doesn't matter. */
export function judgePunch(row: CheckInRow, rule: CheckInRule | undefined, place: Point, time: string): PunchKind {
  if (!rule || !(distanceTo(rule, place) < Number(rule.meter))) return 'outside'
  return (row.signIn ? row.time < time : row.time > time) ? 'offTime' : 'inTime'
}

/** Whether a position outside the radius is so vague that the phone may be within. */
export function mayBeInside(rule: CheckInRule | undefined, place: Position): boolean {
  if (!rule) return false
  const [distance, radius] = [distanceTo(rule, place), Number(rule.meter)]
  return distance >= radius && Math.max(0, distance - place.accuracy) < radius
}

const distanceTo = (rule: CheckInRule, place: Point) =>
  distanceBetween(place, { lat: Number(rule.positionlat), lng: Number(rule.postionlng) })
