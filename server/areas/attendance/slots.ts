import type { PlanDayRecord, PunchCount, SlotNumber } from '../../../src/pages/application/attence/types.ts'

/** What the server judges punches by. It has rules of its own, so that a mistake of the app's shows. */
interface Slot {
  name: string
  /** A sign-in can be late, a sign-out early. */
  signIn: boolean
  /** Where a plan's day keeps the time at which it is due. */
  due: Exclude<keyof PlanDayRecord, 'weekDay' | 'workCount'>
  /** The hour from which on it counts as missed. */
  closes: number
}

export const slots: Record<SlotNumber, Slot> = {
  1: { name: '上午上班', signIn: true, due: 'gotoworktime', closes: 11 },
  2: { name: '上午下班', signIn: false, due: 'morcommutetime', closes: 14 },
  3: { name: '下午上班', signIn: true, due: 'gooffwortime', closes: 16 },
  4: { name: '下午下班', signIn: false, due: 'aftercommutetime', closes: 24 },
}

/** The punches of a day that begins and ends once, or twice. */
export const slotsByCount: Record<PunchCount, SlotNumber[]> = { 0: [], 1: [1, 4], 2: [1, 2, 3, 4] }
