import { formatDate } from '@/pages/service/dates'

/** What a chooser of dates and times gives, as forms and requests write it. */
export type DateKind = 'year' | 'month' | 'date' | 'time' | 'datetime'

const patterns: Record<DateKind, string> = {
  year: 'yyyy',
  month: 'yyyy-MM',
  date: 'yyyy-MM-dd',
  time: 'hh:mm',
  datetime: 'yyyy-MM-dd hh:mm',
}

/** Reads a date or time in any of the forms in which records hold them; undefined for a prompt or an empty text. */
export function readDate(text: string | undefined, kind: DateKind): Date | undefined {
  const time = /(\d{1,2}):(\d{2})/.exec(text ?? '')
  const day = /(\d{4})(?:\D*(\d{1,2}))?(?:\D*(\d{1,2}))?/.exec(text ?? '')
  if (!(kind === 'time' ? time : day)) return undefined
  const now = new Date()
  const [year, month, date] = day ? [1, 2, 3].map((part) => Number(day[part] ?? 1)) : []
  return new Date(
    year ?? now.getFullYear(),
    (month ?? now.getMonth() + 1) - 1,
    date ?? now.getDate(),
    Number(time?.[1] ?? 0),
    Number(time?.[2] ?? 0),
  )
}

/** The text of a stored date or time as a row shows it; empty where there is none. */
export function showDate(text: string | undefined, kind: DateKind): string {
  const date = readDate(text, kind)
  return date ? formatDate(date, patterns[kind]) : ''
}
