/*
 * Talks to the server about attendance: a day's punches and their reviews, plans, special days and
 * statistics. `savePunch` sends a punch and `fileReview` asks for a review of one; `isPunched` and
 * `isInReview` fetch the day again to see whether that arrived. `planStore` reads plans through
 * `formOf` and writes them through `planSent`, so its users handle one form shape.
 */
import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, request } from '@/pages/service/request'
import { today } from '@/pages/service/dates'
import type { Point } from '@/platform/points'
import { madeOf } from './parts/checkIn'
import { datesText, formOf, weekTimeOf, withoutNames } from './parts/planEditor'
import type { PlanForm, PunchReviewItem, PunchSlot, TeamMonthCount } from './types'

/**
 * Functions rather than values, so that the user is looked up at each call.
 */
const me = () => currentUser().user_id
const company = () => currentUser().com_Id

// The check-in day

export const fetchToday = () =>
  ask('getCheckWorkList', { time: today(), userId: me() }, { failed: '服务器错误！', offline: '网络错误请重试' })

export interface Explanation {
  reason: string
  /** Addresses of the pictures. */
  pictures: readonly string[]
}

/** A punch as the server has it by now, to look for one whose answer got lost. */
const punchNow = async ({ id }: PunchSlot) => (await fetchToday())?.data?.find((slot) => sameId(slot.id, id))
/**
 * An out-of-range punch counts as made whatever its mark says. A slot that today's list lacks
 * counts as not made.
 */
export async function isPunched(punch: PunchSlot): Promise<boolean> {
  const slot = await punchNow(punch)
  return !!slot && (madeOf(slot) !== '0' || slot.ranges === '0')
}
/**
 * Without a slot the count becomes NaN, which compares as false.
 */
export const isInReview = async (punch: PunchSlot) => Number((await punchNow(punch))?.rangCount) >= 1

/**
 * `time` is the slot's planned time, not the moment of the punch. `status` follows the parity of
 * `dayLogo`: slot "3" sends 0 for arriving, slot "4" sends 1 for leaving.
 */
export const savePunch = (slot: PunchSlot, place: Point, { reason, pictures }: Explanation) =>
  ask('checkworkStorage', {
    userId: me(),
    time: slot.time,
    id: slot.id,
    lng: place.lng,
    lat: place.lat,
    address: '',
    status: Number(slot.dayLogo) % 2 ? 0 : 1,
    imgurl: pictures,
    describe: reason,
  })

export const fileReview = (slot: PunchSlot, { reason, pictures }: Explanation) =>
  ask(
    'saveRangeUser',
    { content: reason, imgUrl: pictures, attendanceId: slot.id, userId: me() },
    { offline: '网络错误，审核未提交' },
  )

export const fetchReviews = async () => (await ask('getUserCheckList', { userId: me() }))?.checkList ?? []

export const decideReview = (item: PunchReviewItem, state: 1 | 2, reason: string) =>
  ask('updateleaderContent', { state, contentValue: reason, id: item.id, attentanceId: item.attentanceId })

// Plans

export const fetchPlans = async () => (await ask('attentanceList', { comId: company() }))?.attentanceList ?? []

/** The plan, and its days with the default first. */
export async function fetchPlan(planId: Id) {
  // The answer wraps the one plan in a list. An empty list means that the plan is gone, while
  // missing days just give an empty array.
  const answer = await ask('attentanceDetialByPlanId', { comId: company(), planId })
  const plan = answer?.attentanceList?.[0]
  if (!plan) throw new Gone('考勤方案不存在')
  return { plan, days: answer.dakList ?? [] }
}

async function readPlan(id: Id): Promise<PlanForm> {
  const { plan, days } = await fetchPlan(id)
  return formOf(plan, days)
}

/**
 * A place must have been chosen: the null of a new plan throws here. Missing members are sent as
 * an empty text, and missing days as "[]".
 */
const planSent = ({ name, members = [], meter, place, code = 0, ...times }: PlanForm) => ({
  plannameId: name,
  lonlng: place!.lng,
  lonlat: place!.lat,
  meter,
  weekTime: JSON.stringify(weekTimeOf(times)),
  dayTime: datesText(times.dayTime),
  noDayTime: datesText(times.nodayTime),
  userIdList: members.map(({ id }) => id).join(),
  code,
  userId: me(),
  comid: company(),
})

export const planStore: RecordStore<PlanForm, { id: Id }> = {
  read: readPlan,
  add: (plan) => ask('saveaAppAttentance', planSent(plan), { method: 'FORM' }),
  change: (planId, plan) => ask('updateAppAttentance', { ...planSent(plan), planId, flag: 0 }, { method: 'FORM' }),
  listed: {
    rows: fetchPlans,
    // Names are dropped here and in `each` alike, since a stored plan calls a day "每周1" where a
    // new form says "每周一".
    shows: async ({ id }) => withoutNames(await readPlan(id)),
    each: (plan) => [withoutNames(plan)],
  },
}

// Special days

export const fetchSpecialDays = async (month: string) => {
  // An answer that isn't a list counts as a month without special days.
  const marks = await request('specialDayList', { time: month })
  return Array.isArray(marks) ? marks : []
}

/** `work` 0 makes the date a work day, 1 a day of rest. */
export const setSpecialDay = (date: string, work: 0 | 1) => {
  // Only the month loses its leading zero: "2026-03-05" is sent as "2026", "3" and "05".
  const [year = '', month = '', day = ''] = date.split('-')
  return request('addDateRest', { year, month: String(Number(month)), day, work })
}

// Statistics

export const fetchDay = async (date: string) => (await ask('dayCountByUser', { userId: me(), time: date }))?.detail

export const fetchTeamMonth = async (month: string) => {
  const answer = await ask('monthCountByTeam', { userId: me(), time: month })
  // Drops null members and those without a single field, so callers can rely on real counts.
  return (answer?.newList ?? []).filter((member): member is TeamMonthCount => Object.keys(member ?? {}).length > 0)
}

/** Nothing for a month without statistics. */
export const fetchMyMonth = async (month: string) =>
  (await ask('monthCountByUser', { userId: me(), time: month })).selectTrajectoryMonth

export const fetchStatusRecords = (code: string, month: string, userId: Id = me()) =>
  request('listDel', { code, beginTime: month, endTime: '', userid: userId, departId: '' })
