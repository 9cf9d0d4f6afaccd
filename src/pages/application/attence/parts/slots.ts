import type { PlanDayRecord, PlanPunchTimes, PunchCount, SlotNumber } from '../types'

/** One of the four punches that a day can have. */
export interface SlotFacts {
  slot: SlotNumber
  name: string
  /** A sign-in can be late, a sign-out early. */
  signIn: boolean
  /** Where a plan keeps the time at which it is due. */
  field: keyof PlanPunchTimes
  /** Hours in which it can be made: from the first up to, but not in, the second. */
  open: readonly [from: number, until: number]
}

export const slots: readonly SlotFacts[] = [
  { slot: 1, name: '上午上班', signIn: true, field: 'gotoworktime', open: [0, 11] },
  { slot: 2, name: '上午下班', signIn: false, field: 'morcommutetime', open: [10, 14] },
  { slot: 3, name: '下午上班', signIn: true, field: 'gooffworktime', open: [13, 16] },
  { slot: 4, name: '下午下班', signIn: false, field: 'aftercommutetime', open: [16, 24] },
]

export const factsOf = (slot: SlotNumber) => slots[slot - 1]!

/** The punches of a day by their count: two are the first and the last. */
export const slotsOf = (count: PunchCount | string) =>
  slots.filter(({ slot }) => Number(count) === 2 || (Number(count) === 1 && (slot === 1 || slot === 4)))

/** The times of a saved plan's day; the server writes one of their names in its own way. */
export const timesOf = ({ gooffwortime, ...day }: PlanDayRecord): PlanPunchTimes => ({
  gotoworktime: day.gotoworktime,
  morcommutetime: day.morcommutetime,
  gooffworktime: gooffwortime,
  aftercommutetime: day.aftercommutetime,
})
