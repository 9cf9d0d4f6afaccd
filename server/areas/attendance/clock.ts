import { formatDate } from '../../../src/pages/service/dates.ts'
import { refuse } from '../../core/index.ts'

/** How far the attendance clock runs ahead of the machine's, for trying out other hours and days. */
let ahead = 0

export const now = () => new Date(Date.now() + ahead)

/** Sets the clock to a local time such as "2026-03-04 08:55"; an empty text brings back the real time. */
export function setClock(text: string): string {
  const time = text ? new Date(text.replace(' ', 'T')) : new Date()
  if (Number.isNaN(time.getTime())) refuse('时间格式：2026-03-04 08:55')
  ahead = text ? time.getTime() - Date.now() : 0
  return formatDate(now(), 'yyyy-MM-dd hh:mm')
}

export const dateText = (date: Date) => formatDate(date, 'yyyy-MM-dd')
export const timeText = (date: Date) => formatDate(date, 'hh:mm')

/** The date some days later or earlier. */
export function shiftDate(date: string, days: number): string {
  const [year = 0, month = 1, day = 1] = date.split('-').map(Number)
  return dateText(new Date(year, month - 1, day + days))
}

/** All dates of a month such as "2026-03". */
export function datesOf(month: string): string[] {
  const [year = 0, number = 0] = month.split('-').map(Number)
  if (!/^\d{4}-\d{1,2}$/.test(month) || number < 1 || number > 12) return []
  const length = new Date(year, number, 0).getDate()
  return Array.from({ length }, (_, index) => dateText(new Date(year, number - 1, index + 1)))
}

/** 1 Monday to 7 Sunday. */
export const weekdayOf = (date: string) => new Date(`${date}T12:00`).getDay() || 7
