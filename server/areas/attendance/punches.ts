import type { SlotNumber } from '../../../src/pages/application/attence/types.ts'
import type { Point } from '../../../src/platform/points.ts'
import { distanceBetween } from '../../core/distance.ts'
import { type Person, records, refuse, type Stored } from '../../core/index.ts'
import { dateText, datesOf, now, timeText } from './clock.ts'
import { type DueSlot, planOf, slotsOn } from './plans.ts'
import { slots } from './slots.ts'

/** A punch that was made; its id is that of its slot. */
interface Punch extends Point {
  userId: number
  date: string
  slot: SlotNumber
  /** When it was due, and when it was made: "hh:mm". */
  time: string
  hour: string
  /** Late for a sign-in, early for a sign-out. */
  offTime: boolean
  outside: boolean
  describe: string
  imgurl: string
}

/** An out-of-range punch before its leader. */
export interface Review {
  punchId: number
  userId: number
  content: string
  imgUrl: string
  /** 0 waiting, 1 agreed, 2 refused. */
  state: 0 | 1 | 2
  answer: string
}

export const punches = records<Punch>('punches')
export const reviews = records<Review>('punchReviews')

/** A slot needs no record before it is punched: its id says whose it is, of which day and which of the four. */
export const slotId = (userId: number, date: string, slot: SlotNumber) =>
  Number(`${userId}${date.slice(2).replaceAll('-', '')}${slot}`)

/** Judges and stores a punch of today. */
export function storePunch(
  person: Stored<Person>,
  id: number,
  place: Point,
  reason: Pick<Punch, 'describe' | 'imgurl'>,
): Stored<Punch> {
  const date = dateText(now())
  const hour = timeText(now())
  const plan = planOf(person, date)
  const due = slotsOn(plan, date).find(({ slot }) => slotId(person.id, date, slot) === id)
  if (!plan || !due) refuse('该时段不是您今天的考勤，请刷新后重试')
  if (punches.get(id)) refuse('该时段已打卡，请勿重复操作')
  const offTime = slots[due.slot].signIn ? hour > due.time : hour < due.time
  const outside = distanceBetween(place, plan) >= plan.meter
  return punches.add({ id, userId: person.id, date, ...due, hour, offTime, outside, ...place, ...reason })
}

/** Sends an out-of-range punch to the leader. */
export function fileReview(person: Stored<Person>, punchId: number, content: string, imgUrl: string): Stored<Review> {
  const punch = punches.get(punchId)
  if (punch?.userId !== person.id || !punch.outside) refuse('没有需要审核的范围外打卡')
  if (reviews.find({ punchId })) refuse('该打卡已提交审核')
  return reviews.add({ punchId, userId: person.id, content, imgUrl, state: 0, answer: '' })
}

/** A slot of a day with the punch that was made in it. */
export interface DaySlot extends DueSlot {
  id: number
  date: string
  /** "0" not made, "1" in time, "2" late or early. */
  state: '0' | '1' | '2'
  outside: boolean
  missing: boolean
  punch: Stored<Punch> | undefined
  review: Stored<Review> | undefined
}

/** The day of a person, slot by slot. A punch that the leader agreed to reads as any other. */
export function dayOf(person: Stored<Person>, date: string): DaySlot[] {
  const today = dateText(now())
  return slotsOn(planOf(person, date), date).map((due) => {
    const id = slotId(person.id, date, due.slot)
    const punch = punches.get(id)
    const review = punch?.outside ? reviews.find({ punchId: id }) : undefined
    const agreed = review?.state === 1
    const over = date < today || (date === today && now().getHours() >= slots[due.slot].closes)
    return {
      ...due,
      id,
      date,
      state: !punch ? '0' : punch.offTime && !agreed ? '2' : '1',
      outside: Boolean(punch?.outside) && !agreed,
      missing: !punch && over,
      punch,
      review,
    }
  })
}

/** 0 normal, 1 late, 2 early, 3 no sign-out, 4 no sign-in, 5 out of range. */
type StatusCode = 0 | 1 | 2 | 3 | 4 | 5

/** What a slot counts as. A late punch outside the radius is both; one that can still be made is nothing yet. */
export function codesOf(slot: DaySlot): StatusCode[] {
  const { signIn } = slots[slot.slot]
  if (slot.state === '0') return slot.missing ? [signIn ? 4 : 3] : []
  const codes: StatusCode[] = []
  if (slot.state === '2') codes.push(signIn ? 1 : 2)
  if (slot.outside) codes.push(5)
  return codes.length ? codes : [0]
}

/** A person's month: its slots, how many days were due and attended, and how often each status occurs. */
export function monthOf(person: Stored<Person>, month: string) {
  const days = datesOf(month)
    .map((date) => dayOf(person, date))
    .filter((day) => day.length)
  const codes = days.flat().flatMap(codesOf)
  const count = (code: StatusCode) => codes.filter((other) => other === code).length
  return {
    slots: days.flat(),
    due: days.length,
    attended: days.filter((day) => day.some((slot) => slot.punch)).length,
    counts: {
      normalAttendanceCount: count(0),
      lateAttendanceCount: count(1),
      leaveAttendaceCount: count(2),
      notSignOutCount: count(3),
      notSignInCount: count(4),
      rangesCount: count(5),
    },
  }
}
