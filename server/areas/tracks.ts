/*
 * Answers where staff are and were, from days that `dayOf` makes up out of a `Traveller`; no track
 * is stored. `trackingOf` decides by person and today whether there is a working locator, a lost
 * one or none, and `daysOf` gives an empty track wherever it says none. The endpoints build on
 * these two, for one person or for all colleagues. `lastPassed` and `trajectory` take plain
 * tracks, so they also serve tracks that belong to no person.
 */
import type { DaySummary, DayTrajectory, TrajectoryPoint } from '../../src/pages/application/tracks/types.ts'
import {
  colleaguesOf,
  departments,
  endpoint,
  menuEntry,
  ok,
  type Person,
  personOf,
  type Stored,
} from '../core/index.ts'
import { dateText, now, shiftDate } from './attendance/clock.ts'
import { addressOf } from './map.ts'
import { chance, dayOf, figuresOf, lasting, type Passed, type Traveller } from './tracks/days.ts'

/** Where staff are and were. Nobody sends positions to this server: it tells what locators would have reported. */

const store = 5
const office = { lat: 31.2304, lng: 121.4737 }
const sites: Record<number, typeof office> = {
  [store]: { lat: 31.3642, lng: 121.5101 },
  11: { lat: 30.2592, lng: 120.1303 },
}
/**
 * Ids of departments, as are those in the next line, while `lost` holds ids of persons.
 */
const travelling = [2, 3, 6, 7]
const withoutLocator = [4, 12]
/** Whose locators have lost their link. */
const lost = [27, 30, 33, 52]

type Tracking = 'online' | 'lost' | 'none'

/** Locators begin on the day after somebody has joined. */
const reports = ({ since = '' }: Person, date: string) => date > since

/**
 * Looks at today, not at the day asked for: whoever has no locator now has no track for earlier
 * days either. A lost one still has its tracks, as only 'none' empties them.
 */
function trackingOf(person: Stored<Person>): Tracking {
  const { id, deptId, role } = person
  const clerk = deptId === 1 && role === 'staff'
  if (!reports(person, dateText(now()))) return 'none'
  if (!role || !deptId || clerk || withoutLocator.includes(deptId)) return 'none'
  return lost.includes(id) ? 'lost' : 'online'
}

function travellerOf({ id, deptId }: Stored<Person>): Traveller {
  const site = sites[deptId] ?? office
  // Two draws from 0 to 99, the same for a person at every call. They move the home up to 0.056
  // degrees of latitude from the site, some 6 km, and the desk by less than 0.001, some 90 m.
  const [north, east] = [chance(id, 11), chance(id, 12)]
  return {
    id,
    home: { lat: site.lat + (north - 50) / 900, lng: site.lng + (east - 50) / 700 },
    // Everybody has a desk of their own.
    site: { lat: site.lat + (north - 50) / 60_000, lng: site.lng + (east - 50) / 50_000 },
    visits: travelling.includes(deptId) ? 3 + (id % 3) : 0,
    dense: id === 3,
  }
}

const daysOf = (person: Stored<Person>, date: string) =>
  trackingOf(person) === 'none' || !reports(person, date) ? [] : dayOf(travellerOf(person), date)

/** The last point of the newest day that has any. */
export function lastPassed(day: (date: string) => Passed[]): Passed | undefined {
  const today = dateText(now())
  for (let back = 0; back < 14; back++) {
    // Points come in order of time, so the last one is the latest. An empty day leads to the one
    // before; after 14 empty days there is no position.
    const last = day(shiftDate(today, -back)).at(-1)
    if (last) return last
  }
  return undefined
}

function pointsOf(passed: Passed[], date: string): TrajectoryPoint[] {
  // Without a zone the text is read as local time, so `at` counts from the server's own midnight:
  // 485 becomes 08:05.
  const midnight = new Date(`${date}T00:00`).getTime()
  return passed.map(({ lat, lng, at, stay, lost }, index) => ({
    lat: Number(lat.toFixed(6)),
    lng: Number(lng.toFixed(6)),
    // Some locators know no addresses: the phone looks these up.
    position: !stay && !lost && index % 3 ? '' : addressOf({ lat, lng }),
    time: midnight + Math.round(at * 60_000),
    line: lost ? 1 : 0,
    uLtip: lost ? '信号丢失' : '',
    tm: lost ? `离线${lasting(lost)}` : '',
    stoptime: stay ? `停留${lasting(stay)}` : '',
  }))
}

/** The answer to who asks for a day; one without a track says so. */
export function trajectory(passed: Passed[], date: string, name: string, avatar: string) {
  // `ret` stays 0, so an empty day is an answer and not a failure.
  if (!passed.length) {
    const result: DayTrajectory = { warning: null, describe: '', avatar, name, list: [] }
    return { ret: 0, msg: '当天没有轨迹', result }
  }
  const { kilometres, stays, stayed, complete } = figuresOf(passed)
  return ok<DayTrajectory>({
    warning: complete ? '轨迹完整' : '轨迹不全，途中信号丢失',
    describe: `行程${kilometres}，停留${stays}处，共${stayed}`,
    avatar,
    name,
    list: pointsOf(passed, date),
  })
}

endpoint('getUserTrackAll', (call) => {
  const known = colleaguesOf(call.text('comId')).map((person) => {
    const { id: userId, name, avatar, deptId } = person
    const last = lastPassed((date) => daysOf(person, date))
    const place = { lat: last?.lat ?? 0, lng: last?.lng ?? 0, position: last ? addressOf(last) : '' }
    const simplename = departments.get(deptId)?.simplename ?? ''
    // Somebody without any recent point is put with those who have no locator, so each person
    // lands in exactly one of the lists.
    return { tracking: last ? trackingOf(person) : 'none', entry: { userId, name, avatar, simplename, ...place } }
  })
  const listOf = (wanted: Tracking) => known.filter(({ tracking }) => tracking === wanted).map(({ entry }) => entry)
  const list0 = listOf('online').map((entry) => ({ ...entry, mapImage: '' }))
  const [list1, list2] = [listOf('lost'), listOf('none')]
  return ok({ lSzie: list0.length, UlSzie: list1.length, UinSzie: list2.length, list0, list1, list2 })
})

endpoint('getUserTrajectory', (call) => {
  const person = personOf(call.text('userId'))
  const date = call.text('time')
  const passed = daysOf(person, date)
  return trajectory(passed, date, person.name, person.avatar)
})

endpoint('getUserTryUser', (call) => {
  const person = personOf(call.text('userId'))
  const today = dateText(now())
  // Starts with today and goes back 29 days; days without a track are left out, so there can be
  // fewer than 30 rows.
  const allUser = Array.from({ length: 30 }, (_, back) => shiftDate(today, -back)).flatMap((date): DaySummary[] => {
    const passed = daysOf(person, date)
    if (!passed.length) return []
    const { kilometres, stayed, complete } = figuresOf(passed)
    const warning = complete ? '0' : '轨迹不全'
    const { avatar, name } = person
    return [{ avatar, name, tragectoryTime: date, meter: kilometres, stopTime: stayed, warning }]
  })
  const tracking = trackingOf(person)
  // `electricity` lies between 35 and 94 and depends on the person and the day of the month; -1
  // goes with no locator.
  return ok({
    allUser,
    electricity: tracking === 'none' ? -1 : 35 + (chance(person.id, now().getDate()) % 60),
    onlineName: { online: '在线', lost: '失联', none: '' }[tracking],
  })
})

endpoint('getUserTryList', (call) => {
  const date = call.text('time')
  // Flag 0, 1 or 2 picks one of the three states. A 3 lies past the end and gives `undefined`,
  // which lets every row through the filter below.
  const wanted = [['轨迹完整'], ['轨迹不全'], ['无轨迹']][call.number('flag', 3)]
  const rows = colleaguesOf(call.text('comId'))
    .filter((person) => trackingOf(person) !== 'none')
    .map((person) => {
      const { id: userId, name, avatar } = person
      const passed = daysOf(person, date)
      const { kilometres, stays, complete } = figuresOf(passed)
      if (!passed.length) return { userId, name, avatar, describe: '', warning: '无轨迹' }
      const describe = `行程${kilometres}，停留${stays}处`
      return { userId, name, avatar, describe, warning: complete ? '轨迹完整' : '轨迹不全' }
    })
  return ok(rows.filter(({ warning }) => !wanted || wanted.includes(warning)))
})

menuEntry('ownTracks', { name: '员工轨迹', icon: 'route', requestAddr: '/pages/application/user_position' })
menuEntry('livePositions', { name: '实时位置', icon: 'map-pinned', requestAddr: '/pages/application/user_locus' })
menuEntry('positionRecords', {
  name: '轨迹记录',
  icon: 'footprints',
  requestAddr: '/pages/application/user_locus_record',
})
