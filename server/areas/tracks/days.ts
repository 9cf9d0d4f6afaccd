import type { Point } from '../../../src/platform/points.ts'
import { distanceBetween } from '../../core/distance.ts'
import { dateText, now, shiftDate, weekdayOf } from '../attendance/clock.ts'
import { places } from '../map.ts'

/**
 * What locators would have reported. Days aren't stored but told afresh, always the same for the same day: so there are
 * tracks for today and the weeks before it, however old the data folder is.
 */
export interface Traveller {
  /** Tells one story from another. */
  id: number
  /** Where the day begins and ends. */
  home: Point
  site: Point
  /** How many places besides the own site are visited. */
  visits: number
  /** The locator reports so often that one day has 2,000 points. */
  dense?: boolean
}

export interface Passed extends Point {
  /** Minutes of the day. */
  at: number
  /** Minutes spent here. */
  stay?: number
  /** Minutes without a signal from here on. */
  lost?: number
}

const weeksBack = 42
const metresAMinute = 420

/** The same "chance" from 0 to 99 for the same things. */
export const chance = (...things: number[]) => {
  const mixed = things.reduce((sum, thing) => Math.imul(sum ^ thing, 2654435761) ^ (sum >>> 13), 97)
  return (mixed >>> 8) % 100
}
const dayNumber = (date: string) => Math.round(new Date(`${date}T12:00Z`).getTime() / 86_400_000)
const near = ({ lat, lng }: Point, luck: number, width: number): Point => ({
  lat: lat + ((luck % 10) - 4.5) * width,
  lng: lng + (Math.floor(luck / 10) - 4.5) * width,
})

/** From one place to another along the blocks of a city whose streets lie a little askew. */
function streets(from: Point, to: Point): Point[] {
  const [north, east] = [to.lat - from.lat, to.lng - from.lng]
  const skew = 0.18
  const along = (up: number, aside: number) => ({
    lat: from.lat + north * up + skew * east * (aside - up) * 0.6,
    lng: from.lng + east * aside - skew * north * (up - aside) * 0.6,
  })
  return [from, along(0.35, 0), along(0.35, 0.4), along(0.7, 0.4), along(0.7, 1), to]
}

/** When the day's places are left: the site, the visits with a meal at noon between them, the site again or home. */
function planOf(traveller: Traveller, day: number): { place: Point; until: number }[] {
  const shops = places.filter((place) => {
    const distance = distanceBetween(place, traveller.site)
    return distance > 1000 && distance < 12_000
  })
  const visit = (index: number) => shops[(chance(traveller.id, day) + index * 3) % shops.length]!
  const visits = Array.from({ length: traveller.visits }, (_, index) => visit(index))
  const morning = visits.slice(0, Math.ceil(visits.length / 2))
  const afternoon = visits.slice(morning.length)
  const late = chance(traveller.id, day, 1) % 20
  const share = (from: number, to: number, stops: Point[]) =>
    stops.map((place, index) => ({ place, until: from + ((to - from) * (index + 1)) / stops.length }))
  return [
    { place: traveller.site, until: 570 + late },
    ...share(570 + late, 705, morning),
    { place: near(morning.at(-1) ?? traveller.site, chance(traveller.id, day, 2), 0.0007), until: 765 + late },
    ...share(765 + late, 990, afternoon),
    { place: chance(traveller.id, 6) < 60 ? traveller.home : traveller.site, until: 1090 + late },
  ]
}

/** Points at equal distances on a way, without its ends. */
function cut(corners: Point[], count: number): Point[] {
  const lengths = corners.slice(1).map((corner, index) => distanceBetween(corners[index]!, corner))
  const whole = lengths.reduce((sum, length) => sum + length, 0)
  return Array.from({ length: count }, (_, index) => {
    let left = (whole * (index + 1)) / (count + 1)
    const leg = Math.max(
      0,
      lengths.findIndex((length) => (left -= length) < 0),
    )
    const part = 1 + left / lengths[leg]!
    const [from, to] = [corners[leg]!, corners[leg + 1]!]
    return { lat: from.lat + (to.lat - from.lat) * part, lng: from.lng + (to.lng - from.lng) * part }
  })
}

/** What is known of a day; nothing for days of rest, the future and what lies too far back. */
export function dayOf(traveller: Traveller, date: string): Passed[] {
  const time = now()
  const today = dateText(time)
  const minute = time.getHours() * 60 + time.getMinutes()
  const day = dayNumber(date)
  if (date > today || date < shiftDate(today, -weeksBack)) return []
  if (date !== today && (weekdayOf(date) > 5 || chance(traveller.id, day, 3) < 5)) return []

  const isDense = traveller.dense && date === lastWorkday(today)
  const stays = planOf(traveller, day)
  const ways = stays.map(({ place }, index) => streets(stays[index - 1]?.place ?? traveller.home, place))
  const lengths = ways.map((way) =>
    way.slice(1).reduce((sum, corner, index) => sum + distanceBetween(way[index]!, corner), 0),
  )
  const moving = lengths.reduce((sum, length) => sum + length, 0)
  const points = isDense ? 1999 - stays.length : Math.round(moving / metresAMinute / 2)

  let left = 485
  const passed: Passed[] = [{ ...traveller.home, at: left }]
  let given = 0
  let driven = 0
  stays.forEach(({ place, until }, index) => {
    driven += lengths[index]!
    const count = Math.round((points * driven) / moving) - given
    given += count
    const minutes = lengths[index]! / metresAMinute
    cut(ways[index]!, count).forEach((point, at) =>
      passed.push({ ...point, at: left + (minutes * (at + 1)) / (count + 1) }),
    )
    const arrived = left + minutes
    left = Math.max(until, arrived + 10)
    passed.push({ ...place, at: arrived, stay: left - arrived })
  })
  if (!isDense && chance(traveller.id, day, 4) < 25) loseSignal(passed, chance(traveller.id, day, 5))
  if (date !== today) return passed

  // Who looks at the map early in the morning finds an early shift.
  const earlier = Math.max(0, Math.min(485, 485 - (minute - 150)))
  return passed
    .map((one) => ({ ...one, at: Math.max(0, one.at - earlier) }))
    .filter(({ at }) => at <= minute)
    .map((one) => (one.stay ? { ...one, stay: Math.min(one.stay, minute - one.at) } : one))
}

function lastWorkday(today: string): string {
  let date = shiftDate(today, -1)
  while (weekdayOf(date) > 5) date = shiftDate(date, -1)
  return date
}

/** Takes the points of some minutes out, somewhere on the way. */
function loseSignal(passed: Passed[], luck: number): void {
  const from = Math.round(passed.length * (0.3 + luck / 250))
  const at = passed.findIndex((one, index) => index >= from && !one.stay && !passed[index + 1]?.stay)
  const last = passed[at]
  if (!last) return
  const next = passed.findIndex((one, index) => index > at + 1 && (one.at > last.at + 6 || Boolean(one.stay)))
  if (next < 0) return
  last.lost = passed[next]!.at - last.at
  passed.splice(at + 1, next - at - 1)
}

interface DayFigures {
  kilometres: string
  stays: number
  stayed: string
  complete: boolean
}

export const lasting = (minutes: number) => {
  const [hours, rest] = [Math.floor(Math.round(minutes) / 60), Math.round(minutes) % 60]
  return [hours && `${hours}小时`, (rest || !hours) && `${rest}分钟`].filter(Boolean).join('')
}

export function figuresOf(passed: Passed[]): DayFigures {
  const metres = passed.slice(1).reduce((sum, point, index) => sum + distanceBetween(passed[index]!, point), 0)
  const stays = passed.filter(({ stay }) => stay)
  return {
    kilometres: `${(metres / 1000).toFixed(1)}公里`,
    stays: stays.length,
    stayed: lasting(stays.reduce((sum, { stay }) => sum + stay!, 0)),
    complete: passed.every(({ lost }) => !lost),
  }
}
