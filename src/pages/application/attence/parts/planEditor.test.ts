// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { drawInPage } from '../../../../../tests/inPage'
import { withOthersChanges } from '@/pages/service/changes'
import PlanTimes from '../new_attence_set.vue'
import WorkDate from '../work_date.vue'
import { datesText, formOf, followDefault, freshDays, planEditor, tickDays, weekTimeOf } from './planEditor'
import type { AttendancePlan, PlanDayRecord, PlanPunchTimes, PunchCount } from '../types'

const times = (start: string): PlanPunchTimes => ({
  gotoworktime: start,
  morcommutetime: '12:00',
  gooffworktime: '13:30',
  aftercommutetime: '17:30',
})
/**
 * A day that isn't ticked holds an empty array instead of times.
 */
const startOf = (day: { timeList: PlanPunchTimes | [] }) =>
  Array.isArray(day.timeList) ? '' : day.timeList.gotoworktime

it('lets days follow the default until they have times of their own', () => {
  const before = { rule: 2, morentime: times('08:30') } as const
  // The default day 8 is ticked from the start; days 1 and 3 newly take its 08:30.
  let days = tickDays(freshDays(2, before.morentime), ['1', '3', '8'], 2, before.morentime)
  days = days.map((day) => (day.value === '3' ? { ...day, timeList: times('10:00') } : day))
  // Day 2 is new and takes the default, while day 3 was ticked before and keeps its 10:00.
  days = tickDays(days, ['1', '2', '3', '8'], 2, before.morentime)
  expect(days.map(startOf)).toEqual(['08:30', '08:30', '10:00', '', '', '', '', '08:30'])
  // The old default is needed to tell who follows it: days 1, 2 and 8 match it in rule and all
  // four times, day 3 doesn't.
  days = followDefault(days, before, 2, times('09:00'))
  expect(days.map(startOf)).toEqual(['09:00', '09:00', '10:00', '', '', '', '', '09:00'])
})

it('sends a saved plan back as it came', () => {
  // Dates as some servers write them.
  const plan = { modifyDate: '2026-10-10 00:00:00,2026-10-11 00:00:00', code: 1 } as AttendancePlan
  // Day 8, the default, comes first as the server sends it; `formOf` turns the order round.
  const records = [8, 7, 6, 5, 4, 3, 2, 1].map((weekDay): PlanDayRecord => {
    const { gooffworktime, ...others } = times(weekDay === 3 ? '10:00' : '08:30')
    // As texts, like some servers.
    const workCount = (weekDay === 6 || weekDay === 7 ? '0' : '2') as unknown as PunchCount
    return { weekDay, workCount, gooffwortime: gooffworktime, ...others }
  })
  const state = formOf(plan, records)
  // "工作日" results from exactly two days having a count of 0.
  expect(state).toMatchObject({ workday: '工作日', code: 1, nodayTime: [] })
  expect(datesText(state.dayTime)).toBe('2026-10-10,2026-10-11')
  // The default goes last with the text '8', built from the state's `rule` and `morentime` rather
  // than from its row.
  expect(
    weekTimeOf(state).map(({ week, attentanceCountVa, gotoworkVa }) => [week, attentanceCountVa, gotoworkVa]),
  ).toEqual([
    [1, 2, '08:30'],
    [2, 2, '08:30'],
    [3, 2, '10:00'],
    [4, 2, '08:30'],
    [5, 2, '08:30'],
    [6, 0, undefined],
    [7, 0, undefined],
    ['8', 2, '08:30'],
  ])
  // The default record alone is enough to fill `rule` and `morentime`.
  expect(formOf(plan, records.slice(0, 1))).toMatchObject({ rule: 2, morentime: times('08:30') })
})

it('keeps what two people change in one plan', () => {
  const days = [8, 7, 6, 5, 4, 3, 2, 1].map((weekDay): PlanDayRecord => {
    const { gooffworktime, ...others } = times('08:30')
    return { weekDay, workCount: 2, gooffwortime: gooffworktime, ...others }
  })
  // Builds the plan with one day's start replaced. Day 0 matches no record, so `filled` below
  // keeps 08:30 throughout.
  const plan = (modifyDate: string, day: number, start: string) =>
    formOf(
      { modifyDate } as AttendancePlan,
      days.map((record) => (record.weekDay === day ? { ...record, gotoworktime: start } : record)),
    )
  const filled = plan('2026-10-10,2026-10-11', 0, '')
  // The first and third plans each depart from `filled`: one drops the 10th and moves day 3, the
  // other adds the 12th and moves day 5.
  const both = withOthersChanges(
    plan('2026-10-11', 3, '10:00'),
    filled,
    plan('2026-10-10,2026-10-11,2026-10-12', 5, '07:00'),
  )
  expect(
    weekTimeOf(both)
      .map(({ gotoworkVa }) => gotoworkVa?.slice(0, 2))
      .join(),
  ).toBe('08,08,10,08,07,08,08,08')
  expect(datesText(both.dayTime)).toBe('2026-10-11,2026-10-12')
})

it('drops rows without a date', () => {
  // The prompt "请输入" and the empty text must both vanish before joining, or stray commas would be
  // sent.
  const dates = ['2026-10-10', '请输入', '', '2026-10-11'].map((date, id) => ({ id, date }))
  expect(datesText(dates)).toBe('2026-10-10,2026-10-11')
})

it('keeps what was just set when the user comes back from another app, and offers every weekday', async () => {
  const [, , , , , , , standard] = freshDays(2, times('08:30'))
  // Only the default day is parked, yet the page must still offer all eight rows.
  planEditor.write({ rule: 2, morentime: times('08:30'), dayList: [standard!] })
  const days = drawInPage(WorkDate, () => ({}))
  const set = drawInPage(PlanTimes, () => ({}))
  days.root.querySelectorAll<HTMLElement>('[role=checkbox]')[2]!.click()
  // At rule 2 the page offers two punches a day, so rule 2 stands for four.
  await set.tap('切换到一天两次打卡')
  for (const { page } of [days, set]) {
    page.mounted = true
    // Hiding and showing again must not bring back the parked state over what was just set.
    for (const shown of [true, false, true]) page.setShown(shown)
  }
  // Vue redraws asynchronously, so the page is read only after the next tick.
  await nextTick()
  expect(days.root.querySelectorAll('[role=checkbox]')).toHaveLength(8)
  // The default day and the one just clicked.
  expect(days.root.querySelectorAll('[aria-checked=true]')).toHaveLength(2)
  // The button names the other choice, so offering four punches proves that two are set.
  expect(set.root.textContent).toContain('切换到一天四次打卡')
})
