/** What has been lived, or what is left, in each unit by itself. */
export interface TimeSpan {
  years: number
  months: number
  days: number
  seconds: number
}

const inDays = (milliseconds: number) => Math.round(milliseconds / 86_400_000)
const inSeconds = (milliseconds: number) => Math.round(milliseconds / 1000)

/** Divides a life that lasts `age` years from the birthday ("yyyy-MM-dd") on. */
export function lifeTime(
  birthday: string,
  age: number,
  now: Date,
): { lived: TimeSpan; left: TimeSpan; percent: number } {
  const [year = 0, month = 1, day = 1] = birthday.split('-').map(Number)
  const start = new Date(year, month - 1, day)
  const end = new Date(year + age, month - 1, day)

  // Years and months follow the calendar and don't look at the day.
  function span(from: Date, to: Date): TimeSpan {
    const years = to.getFullYear() - from.getFullYear()
    const time = to.getTime() - from.getTime()
    return {
      years,
      months: 12 * years + to.getMonth() - from.getMonth(),
      days: inDays(time),
      seconds: inSeconds(time),
    }
  }

  const lived = span(start, now)
  return { lived, left: span(now, end), percent: Math.round((lived.years / age) * 100) }
}
