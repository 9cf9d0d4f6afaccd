import { currentUser } from '@/pages/service/currentUser'
import { ask, request } from '@/pages/service/request'
import { today } from '@/pages/service/dates'
import type { Point } from '@/platform/points'
import type {
  AttendancePlan,
  CheckInRule,
  DayPunchRecord,
  MonthAttendanceCount,
  PlanDayRecord,
  PunchReviewItem,
  PunchSlot,
  SpecialDayMark,
  StatusRecord,
  TeamMonthCount,
} from './types'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

// The check-in day

export const fetchToday = () =>
  ask<{ userRule?: CheckInRule[]; data: PunchSlot[] }>(
    'getCheckWorkList',
    { time: today(), userId: me() },
    { failed: '服务器错误！', offline: '网络错误请重试' },
  )

export interface Explanation {
  reason: string
  /** Addresses of the pictures. */
  pictures: readonly string[]
}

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

export const fetchReviews = async () =>
  (await ask<{ checkList?: PunchReviewItem[] }>('getUserCheckList', { userId: me() }))?.checkList ?? []

export const decideReview = (item: PunchReviewItem, state: 1 | 2, reason: string) =>
  ask('updateleaderContent', { state, contentValue: reason, id: item.id, attentanceId: item.attentanceId })

// Plans

export const fetchPlans = async () =>
  (await ask<{ attentanceList?: AttendancePlan[] }>('attentanceList', { comId: company() }))?.attentanceList ?? []

/** The plan, and its days with the default first. */
export const fetchPlan = (planId: string) =>
  ask<{ attentanceList: AttendancePlan[]; dakList: PlanDayRecord[] }>('attentanceDetialByPlanId', {
    comId: company(),
    planId,
  })

export interface PlanForm {
  name: string
  point: Point
  meter: string
  /** The days of the week as JSON. */
  weekTime: string
  dayTime: string
  noDayTime: string
  userIdList: string
  code: 0 | 1
}

export const savePlan = (plan: PlanForm, planId?: string) =>
  ask(
    planId ? 'updateAppAttentance' : 'saveaAppAttentance',
    {
      lonlng: plan.point.lng,
      lonlat: plan.point.lat,
      weekTime: plan.weekTime,
      userId: me(),
      plannameId: plan.name,
      dayTime: plan.dayTime,
      noDayTime: plan.noDayTime,
      meter: plan.meter,
      userIdList: plan.userIdList,
      comid: company(),
      code: plan.code,
      ...(planId ? { planId, flag: 0 } : {}),
    },
    { method: 'FORM' },
  )

// Special days

export const fetchSpecialDays = async (month: string) => {
  const marks = await request<SpecialDayMark[]>('specialDayList', { time: month })
  return Array.isArray(marks) ? marks : []
}

/** `work` 0 makes the date a work day, 1 a day of rest. */
export const setSpecialDay = (date: string, work: 0 | 1) => {
  const [year = '', month = '', day = ''] = date.split('-')
  return request('addDateRest', { year, month: String(Number(month)), day, work })
}

// Statistics

export const fetchDay = async (date: string) =>
  (await ask<{ detail?: DayPunchRecord[] }>('dayCountByUser', { userId: me(), time: date }))?.detail

export const fetchTeamMonth = async (month: string) => {
  const answer = await ask<{ newList?: (TeamMonthCount | null)[] }>('monthCountByTeam', { userId: me(), time: month })
  return (answer?.newList ?? []).filter(
    (member) => member !== null && Object.keys(member).length > 0,
  ) as TeamMonthCount[]
}

/** Nothing for a month without statistics. */
export const fetchMyMonth = async (month: string) => {
  const answer = await ask<{ selectTrajectoryMonth?: MonthAttendanceCount | 'null' }>('monthCountByUser', {
    userId: me(),
    time: month,
  })
  const counts = answer?.selectTrajectoryMonth
  return counts === 'null' ? undefined : counts
}

export const fetchStatusRecords = (code: string, month: string, userId: string | number = me()) =>
  request<StatusRecord[]>('listDel', { code, beginTime: month, endTime: '', userid: userId, departId: '' })
