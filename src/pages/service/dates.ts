import { type ShallowRef, shallowRef, watch } from 'vue'

const parts: [letter: string, read: (date: Date) => number][] = [
  ['M', (date) => date.getMonth() + 1],
  ['d', (date) => date.getDate()],
  ['h', (date) => date.getHours()],
  ['m', (date) => date.getMinutes()],
  ['s', (date) => date.getSeconds()],
]

/**
 * Writes a date by a pattern such as "yyyy-MM-dd hh:mm", in the phone's local time. Only the first run of each
 * letter counts: one letter gives the plain number, more give two digits; "y" gives the year's last digits.
 */
export function formatDate(date: Date, pattern: string): string {
  let text = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
  for (const [letter, read] of parts) {
    text = text.replace(new RegExp(`${letter}+`), (run) => String(read(date)).padStart(run.length > 1 ? 2 : 1, '0'))
  }
  return text
}

/** Changes with each day, so that whatever shows or compares dates follows. */
const day = shallowRef('')

/** Sees a new day begin, also one that has begun while the phone slept. */
export function followDays(): void {
  const look = () => (day.value = new Date().toDateString())
  look()
  setInterval(look, 60_000)
  document.addEventListener('visibilitychange', look)
}

/** The phone's time. What is drawn or computed from it is renewed with each day. */
export function now(): Date {
  void day.value
  return new Date()
}

/** The time of what is of today, the day of anything else. */
export function timeOrDay(time: number): string {
  const date = new Date(time)
  return formatDate(date, date.toDateString() === now().toDateString() ? 'hh:mm' : 'MM月dd日')
}

/** The phone's local date as forms and requests write it. */
export function today(): string {
  return formatDate(now(), 'yyyy-MM-dd')
}

/** The day that a page shows: today, also when that has become another, until its user chooses one. */
export function useDay(opened?: string): ShallowRef<string> {
  const shown = shallowRef(opened || today())
  watch(today, (now, before) => {
    if (shown.value === before) shown.value = now
  })
  return shown
}

/**
 * A form that nobody has begun to fill may stand open for days: the day and the month that it proposes move on. A text
 * that names one, such as a subject, stays.
 */
export function keepFresh(form: object, begun: () => boolean = () => false): void {
  let fresh = JSON.stringify(form)
  watch(today, (now, before) => {
    if (begun() || JSON.stringify(form) !== fresh) return
    const moved = new Map([
      [before, now],
      [before.slice(0, 7), now.slice(0, 7)],
    ])
    Object.assign(
      form,
      JSON.parse(fresh, (_, value) => moved.get(value) ?? value),
    )
    fresh = JSON.stringify(form)
  })
}

/** The day of a stored time; one written as a moment, such as "2026-05-31T16:00:00Z", counts by the phone's clock. */
export const dayOf = (time: string): string =>
  /T.*(Z|[+-]\d\d:?\d\d)$/.test(time) ? formatDate(new Date(time), 'yyyy-MM-dd') : time.slice(0, 10)

/** When something begins or ends: of a stored moment at midnight, only the day is left. */
export const momentOf = (time: string): string => time.replace(/^\d+-\d+-\d+$/, '$& 00:00')

/** The date that lies a number of days before another. */
export function daysBefore(date: string, days: number): string {
  const [year = 0, month = 0, day = 0] = date.split('-').map(Number)
  return formatDate(new Date(year, month - 1, day - days), 'yyyy-MM-dd')
}

/** The local month, such as "2026-03". */
export function thisMonth(): string {
  return formatDate(now(), 'yyyy-MM')
}

/** The last months as "2026-03", this one first, for lists that lead to a month's records. */
export function lastMonths(count = 12): string[] {
  const date = now()
  return Array.from({ length: count }, (_, back) =>
    formatDate(new Date(date.getFullYear(), date.getMonth() - back), 'yyyy-MM'),
  )
}
