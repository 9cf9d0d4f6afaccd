import { formatDate } from '@/pages/service/dates'

/** Every day from one to another, both included, as "2019-03-05". */
export function everyDay(first: string, last: string): string[] {
  const [year = 0, month = 0, day = 0] = first.split('-').map(Number)
  const days: string[] = []
  // Calendar days, not spans of 24 hours: clocks may change in between.
  for (let next = first; next <= last; next = formatDate(new Date(year, month - 1, day + days.length), 'yyyy-MM-dd'))
    days.push(next)
  return days
}

/** The months of these days, with how many of them lie in each. */
export function monthsOf(days: readonly string[]): { month: string; days: number }[] {
  const months = [...new Set(days.map((day) => day.slice(0, 7)))]
  return months.map((month) => ({ month, days: days.filter((day) => day.startsWith(month)).length }))
}
