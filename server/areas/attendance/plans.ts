import type { PlanDayRecord, PlanWeekTimeEntry, SlotNumber } from '../../../src/pages/application/attence/types.ts'
import type { Point } from '../../../src/platform/points.ts'
import { type Call, hasRight, people, type Person, personOf, records, refuse, type Stored } from '../../core/index.ts'
import { dateText, now, shiftDate, weekdayOf } from './clock.ts'
import { slots, slotsByCount } from './slots.ts'

/** What a plan says from one day on. */
interface PlanVersion extends Point {
  from: string
  name: string
  meter: number
  members: number[]
  /** When each of them came into the plan, in milliseconds. */
  joined: Record<number, number>
  /** Statutory holidays are days off. */
  holidays: boolean
  punchDates: string[]
  restDates: string[]
  /** Monday to Sunday, then the default. */
  days: PlanDayRecord[]
}

export interface Plan {
  comId: number
  deleted: boolean
  /** Oldest first. A change counts from the next day on, so the past keeps the plan that it had. */
  versions: PlanVersion[]
}

export const plans = records<Plan>('attendancePlans')

/** Days that the whole country works or rests on against the order of the week. */
export const specialDays = records<{ date: string; work: boolean; info: string }>('specialDays')

export interface DueSlot {
  slot: SlotNumber
  time: string
}

/** The plan that a person punches by on a day: the one that took the person in last, where several name them. */
export function planOf(person: Stored<Person>, date: string): PlanVersion | undefined {
  return plans
    .where({ comId: person.comId })
    .flatMap((plan) => plan.versions.findLast((version) => version.from <= date) ?? [])
    .filter((version) => version.members.includes(person.id))
    .toSorted((one, other) => other.joined[person.id]! - one.joined[person.id]!)[0]
}

/** The punches that a plan asks for on a day. */
export function slotsOn(plan: PlanVersion | undefined, date: string): DueSlot[] {
  const day = plan && dayOf(plan, date)
  return day ? slotsByCount[day.workCount].map((slot) => ({ slot, time: day[slots[slot].due] })) : []
}

function dayOf(plan: PlanVersion, date: string): PlanDayRecord | undefined {
  const ordinary = plan.days[weekdayOf(date) - 1]
  const asWorkDay = ordinary?.workCount ? ordinary : plan.days[7]
  if (plan.restDates.includes(date)) return undefined
  if (plan.punchDates.includes(date)) return asWorkDay
  const special = plan.holidays && specialDays.find({ date })
  if (special) return special.work ? asWorkDay : undefined
  return ordinary
}

/** Who acts, when they may keep plans. */
export function managerOf(call: Call): Stored<Person> {
  const person = personOf(call.text('userId'))
  if (!hasRight(person, 'CDBH00001001')) refuse('您没有考勤管理权限')
  return person
}

/**
 * Reads a plan as the editor sends it, in force from tomorrow on; refuses what can't be a plan. `last` is what it
 * changes: who was in it already isn't taken out of another plan.
 */
export function readPlan(call: Call, last?: PlanVersion): PlanVersion {
  const { comId } = managerOf(call)
  const meter = call.number('meter')
  if (!call.text('plannameId').trim()) refuse('请输入流程名称')
  if (!(meter > 0 && meter <= 3000)) refuse('请输入小于3000米的考勤范围')
  if (!call.has('lonlat') || !call.has('lonlng')) refuse('请选择考勤位置')
  const members = call.list('userIdList').map(Number)
  if (!members.length) refuse('请选择考勤成员')
  if (members.some((id) => people.get(id)?.comId !== comId)) refuse('考勤成员不属于本企业')
  return {
    from: shiftDate(dateText(now()), 1),
    name: call.text('plannameId').trim(),
    lat: call.number('lonlat'),
    lng: call.number('lonlng'),
    meter,
    members,
    joined: Object.fromEntries(members.map((id) => [id, last?.joined[id] ?? now().getTime()])),
    holidays: call.number('code') === 1,
    punchDates: datesOf(call.list('dayTime')),
    restDates: datesOf(call.list('noDayTime')),
    days: readWeek(JSON.parse(call.text('weekTime') || '[]') as PlanWeekTimeEntry[]),
  }
}

const datesOf = (texts: string[]) => [...new Set(texts.filter((text) => /^\d{4}-\d{2}-\d{2}$/.test(text)))]

function readWeek(entries: PlanWeekTimeEntry[]): PlanDayRecord[] {
  const standard = entries.find((entry) => Number(entry.week) === 8)
  if (!standard) refuse('请输入考勤时间')
  return Array.from({ length: 8 }, (_, index) => {
    const weekDay = index + 1
    const own = entries.find((entry) => Number(entry.week) === weekDay)
    // A plan whose days were never chosen works from Monday to Friday.
    const entry = own ?? (entries.length === 1 && weekDay < 6 ? standard : undefined)
    return readDay(weekDay, entry)
  })
}

function readDay(weekDay: number, entry: PlanWeekTimeEntry | undefined): PlanDayRecord {
  const workCount = Number(entry?.attentanceCountVa ?? 0) as PlanDayRecord['workCount']
  const times = [entry?.gotoworkVa, entry?.morcommuteVa, entry?.gooffworVa, entry?.aftercommuVa]
  const asked = workCount === 2 ? times : workCount === 1 ? [times[0], times[3]] : []
  if (asked.some((time) => !/^\d{2}:\d{2}$/.test(time ?? ''))) refuse('请输入考勤时间')
  const [gotoworktime = '', morcommutetime = '', gooffwortime = '', aftercommutetime = ''] = times
  return { weekDay, workCount, gotoworktime, morcommutetime, gooffwortime, aftercommutetime }
}

/** Puts a version in force from its day on; a second change on the same day replaces the first. */
export function withVersion(versions: PlanVersion[], version: PlanVersion): PlanVersion[] {
  return [...versions.filter((other) => other.from < version.from), version]
}

/** A deleted plan binds nobody from tomorrow on. */
export const withoutMembers = (plan: PlanVersion): PlanVersion => ({
  ...plan,
  from: shiftDate(dateText(now()), 1),
  members: [],
})
