import type { DateKind } from '@/components/form/dateTexts'
import type { RouteName } from '@/platform/window'
import type { ReportKind } from '../types'

/** What tells the three kinds of reports from one another, in the order of their codes. */
export const kinds = [
  {
    name: '日报',
    form: 'pages/application/work_report/write_daily',
    reports: 'pages/application/work_report/daily_detail',
    date: 'date',
  },
  {
    name: '周报',
    form: 'pages/application/work_report/write_weekly',
    reports: 'pages/application/work_report/weekly_detail',
    date: 'date',
  },
  {
    name: '月报',
    form: 'pages/application/work_report/write_mothly',
    reports: 'pages/application/work_report/mothly_detail',
    date: 'month',
  },
] as const satisfies { name: string; form: RouteName; reports: RouteName; date: DateKind }[]

/** How a day, week or month of reports is called; days go by their date alone. */
export const periodTitle = (kind: ReportKind, time: string) => (kind === 0 ? time : `${kinds[kind].name}(${time})`)

/**
 * What a report is on, such as "日报（2026-03-18）"; empty where its record doesn't tell. A month whose writer left the
 * date as it was comes with a day.
 */
export const periodLabel = (kind: string | null | undefined, time: string | null | undefined) =>
  kind ? `${kind}（${(time ?? '').slice(0, kind === kinds[2].name ? 7 : undefined)}）` : ''

/** Whether the user likes a report, by its `flag`. */
export const isLiked = ({ flag }: { flag: number | string }) => String(flag) === '0'
