import { formatDate } from '../../../src/pages/service/dates.ts'

let moment: Date | undefined

export const now = () => moment ?? new Date()

/** The time as records keep it, such as "2026-03-05 09:30:00". */
export const stamp = () => formatDate(now(), 'yyyy-MM-dd hh:mm:ss')

/** Does something as if it were that time: seed records have a past. */
export function atTime<T>(time: Date, work: () => T): T {
  moment = time
  try {
    return work()
  } finally {
    moment = undefined
  }
}
