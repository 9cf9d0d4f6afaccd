import { showDate } from '@/components/form/dateTexts'
import { parkedForm } from '@/pages/service/parkedForm'
import { type ChosenPerson, joinedPeople } from '@/pages/service/people'
import { entriesIn, written } from '@/pages/service/texts'
import type {
  AttendancePlan,
  PlanDayEntry,
  PlanDayRecord,
  PlanEditorState,
  PlanForm,
  PlanPunchTimes,
  PlanSpecialDate,
  PlanWeekTimeEntry,
  PunchCount,
} from '../types'
import { slots, slotsOf, timesOf } from './slots'

/** A time that was never chosen. */
export const noTime = '00'
export const noTimes: PlanPunchTimes = {
  gotoworktime: noTime,
  morcommutetime: noTime,
  gooffworktime: noTime,
  aftercommutetime: noTime,
}

/** Whether a day has punches without a time. */
export const lacksTime = (rule: PunchCount, times: PlanPunchTimes | []) =>
  slotsOf(rule).some(({ field }) => Array.isArray(times) || !/^\d{2}:\d{2}$/.test(times[field] ?? ''))

/** Whether the times have been set up, for every punch. Where no days were chosen, the server takes the usual ones. */
export const hasTimes = ({ dayList, rule = 2, morentime = noTimes }: PlanEditorState) =>
  !!dayList && !lacksTime(rule, morentime) && !dayList.some((day) => lacksTime(day.rule, day.timeList))

/** The times and dates of the plan being edited, for the pages that set them. */
export const planEditor = parkedForm<PlanEditorState>('attencedayList', 'plain')
export const readEditor = () => planEditor.read() ?? {}
export const changeEditor = (change: PlanEditorState) =>
  planEditor.read() ? planEditor.merge(change) : planEditor.write(change)

/** The rows of a new plan's work days, none of them chosen, and the default day. */
export function freshDays(rule: PunchCount, times: PlanPunchTimes): PlanDayEntry[] {
  const days = [...'一二三四五六日'].map((name, index): PlanDayEntry => ({
    id: index + 1,
    value: String(index + 1),
    rule: 0,
    name: `每周${name}`,
    checked: false,
    timeList: [],
  }))
  return [...days, { id: 8, value: '8', rule, name: '默认日期', checked: true, timeList: times }]
}

/** Ticks exactly these days. A newly ticked one takes the default; the others keep what they have. */
export function tickDays(
  days: readonly PlanDayEntry[],
  ticked: readonly string[],
  rule: PunchCount,
  times: PlanPunchTimes,
): PlanDayEntry[] {
  return days.map((day) => {
    if (!ticked.includes(String(day.value))) return { ...day, checked: false, rule: 0, timeList: [] }
    return day.checked ? day : { ...day, checked: true, rule, timeList: times }
  })
}

/** Gives a changed default to the days that follow it; days with times of their own keep them. */
export function followDefault(
  days: readonly PlanDayEntry[],
  last: Pick<PlanEditorState, 'rule' | 'morentime'>,
  rule: PunchCount,
  times: PlanPunchTimes,
): PlanDayEntry[] {
  const follows = (day: PlanDayEntry) =>
    day.checked &&
    day.rule === last.rule &&
    !Array.isArray(day.timeList) &&
    slots.every(({ field }) => (day.timeList as PlanPunchTimes)[field] === last.morentime?.[field])
  return days.map((day) => (follows(day) ? { ...day, rule, timeList: times } : day))
}

export function workdayText(days: readonly PlanDayEntry[]): string {
  const ticked = days.filter(({ checked }) => checked).map(({ value }) => value)
  return { '123458': '工作日', '12345678': '每天' }[ticked.join('')] ?? '自定义工作日'
}

/**
 * What a form and its stored plan both tell: a stored one calls its days and people otherwise, and has days where none
 * were chosen.
 */
export const withoutNames = ({ members, dayList, ...plan }: PlanForm): PlanForm => ({
  ...plan,
  workday: undefined,
  members: members?.map(({ id }) => ({ id, name: '' })),
  dayList: dayList?.length ? dayList.map((day) => ({ ...day, name: '' })) : undefined,
})

/** The days as the save sends them, the default last. */
export function weekTimeOf(state: PlanEditorState): PlanWeekTimeEntry[] {
  if (!state.dayList) return []
  const { rule = 2, morentime = noTimes } = state
  const entry = (week: string | number, count: PunchCount, times: PlanPunchTimes | []): PlanWeekTimeEntry =>
    Array.isArray(times)
      ? { week, attentanceCountVa: count }
      : {
          week,
          attentanceCountVa: count,
          gotoworkVa: times.gotoworktime,
          morcommuteVa: times.morcommutetime,
          gooffworVa: times.gooffworktime,
          aftercommuVa: times.aftercommutetime,
        }
  return [
    ...state.dayList.slice(0, -1).map((day) => entry(day.value, day.rule, day.timeList)),
    entry('8', rule, morentime),
  ]
}

/** The chosen dates joined; rows without a date are none. */
export const datesText = (dates: readonly PlanSpecialDate[] = []) =>
  dates
    .map(({ date }) => written(date))
    .filter(Boolean)
    .join(',')

export const specialDate = (date: string): PlanSpecialDate => ({ id: Number(date.replaceAll('-', '')), date })
/** The dates of a saved plan: their text joins them as its server writes them, with or without hours. */
export const datesIn = (text: unknown): string[] => entriesIn(text).map((date) => showDate(date, 'date') || date)
const datesOf = (text: string | null): PlanSpecialDate[] => datesIn(text).map(specialDate)

/** The members of a saved plan. */
export const membersOf = ({ userIdList, userNameList, userAvatarList }: AttendancePlan): ChosenPerson[] =>
  joinedPeople(userIdList, userNameList, userAvatarList)

export const newPlan: PlanForm = {
  name: '',
  members: undefined,
  meter: '',
  place: null,
  rule: 2,
  morentime: noTimes,
  workday: '',
  code: 0,
  dayList: undefined,
  dayTime: undefined,
  nodayTime: undefined,
}

/** A saved plan in the editor's form. The server sends its days with the default first. */
export function formOf(plan: AttendancePlan, records: readonly PlanDayRecord[]): Required<PlanForm> {
  // Some servers send numbers as texts, of which "0" would count as a rule.
  const days = records.toReversed().map((day) => ({ ...day, workCount: Number(day.workCount) as PunchCount }))
  const standard = days.find(({ weekDay }) => Number(weekDay) === 8)
  return {
    name: plan.name,
    members: membersOf(plan),
    meter: String(plan.meter),
    place: { lat: Number(plan.lat), lng: Number(plan.lng) },
    dayTime: datesOf(plan.modifyDate),
    nodayTime: datesOf(plan.nomodifyDate),
    dayList: days.map((day) => ({
      id: day.weekDay,
      value: day.weekDay,
      rule: day.workCount,
      name: Number(day.weekDay) === 8 && day.workCount > 0 ? '默认时间' : `每周${day.weekDay}`,
      checked: day.workCount !== 0,
      timeList: day.workCount ? timesOf(day) : [],
    })),
    workday: days.filter((day) => day.workCount === 0).length === 2 ? '工作日' : '自定义工作日',
    rule: standard?.workCount ?? 2,
    morentime: standard ? timesOf(standard) : noTimes,
    code: Number(plan.code) === 1 ? 1 : 0,
  }
}
