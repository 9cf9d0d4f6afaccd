import { formatDate } from '../../src/pages/service/dates.ts'

/** The time as records keep it, such as "2026-03-05 09:30:00". */
export const stamp = (time = new Date()): string => formatDate(time, 'yyyy-MM-dd hh:mm:ss')

/** When a seed record was written: at that time, or now where it is still to come. */
export const pastTime = (time: string): string => (time < stamp() ? time : stamp())

/** The date some days before or after today, for seed records that must not age. */
export function dayFromNow(days: number): string {
  const date = new Date()
  date.setDate(date.getDate() + days)
  return formatDate(date, 'yyyy-MM-dd')
}

/** The month some months before or after this one, such as "2026-03". */
export function monthFromNow(months: number): string {
  const now = new Date()
  return formatDate(new Date(now.getFullYear(), now.getMonth() + months), 'yyyy-MM')
}
