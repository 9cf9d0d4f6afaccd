import { formatDate } from '../../../src/pages/service/dates.ts'
import type { ReportPeriod } from '../../../src/pages/application/work_report/types.ts'
import type { Report } from '../../registers/reports.ts'

const numerals = ['一', '二', '三', '四', '五']
const dateOf = (day: string) => new Date(`${day}T00:00:00`)

/** Weeks begin on Mondays and belong to the month of their Thursday, which has more of their days. */
function weekOf(day: string): string {
  const thursday = dateOf(day)
  thursday.setDate(thursday.getDate() + 4 - (thursday.getDay() || 7))
  return `${formatDate(thursday, 'yyyy年M月')}第${numerals[Math.ceil(thursday.getDate() / 7) - 1]}周`
}

/** The period that a report belongs to, by the key with which the app asks for it. */
export function periodOf({ type, dailTime }: Pick<Report, 'type' | 'dailTime'>): string {
  if (type === 0) return dailTime
  return type === 1 ? weekOf(dailTime) : dailTime.slice(0, 7)
}

/** The periods of reports of one kind, the newest first, each with its number of authors. A line heads each month's days. */
export function periodsOf(reports: readonly Report[]): ReportPeriod[] {
  const authors = new Map<string, Set<number>>()
  for (const report of reports.toSorted((one, other) => other.dailTime.localeCompare(one.dailTime))) {
    const key = periodOf(report)
    authors.set(key, (authors.get(key) ?? new Set()).add(report.userId))
  }
  const periods = [...authors].map(([key, { size }]) => ({ time: key, dailTime: key, count: size }))
  if (reports[0]?.type !== 0) return periods
  return periods.flatMap((day, index) => {
    const month = day.dailTime.slice(0, 7)
    const line = { time: month, dailTime: month, count: 0, allMoth: formatDate(dateOf(`${month}-01`), 'yyyy年M月') }
    return periods[index - 1]?.dailTime.startsWith(month) ? [day] : [line, day]
  })
}

/** On which days of a month, such as "2026-03", somebody wrote daily reports. */
export const daysOf = (reports: readonly Report[], month: string): string[] => [
  ...new Set(
    reports
      .filter(({ type, dailTime }) => type === 0 && dailTime.startsWith(month))
      .map(({ dailTime }) => dailTime)
      .toSorted(),
  ),
]
