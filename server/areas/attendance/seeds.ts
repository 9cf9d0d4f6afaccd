import type { PlanDayRecord } from '../../../src/pages/application/attence/types.ts'
import type { Point } from '../../../src/platform/points.ts'
import { colleaguesOf, seedOnce } from '../../core/index.ts'
import { dateText, datesOf, now, shiftDate } from './clock.ts'
import { planOf, plans, slotsOn, specialDays } from './plans.ts'
import { slots } from './slots.ts'
import { punches, reviews, slotId } from './punches.ts'

const lunar = new Intl.DateTimeFormat('en-u-ca-chinese', { month: 'numeric', day: 'numeric' })
const solarHolidays: Record<string, string> = {
  '01-01': '元旦',
  '04-05': '清明节',
  '05-01': '劳动节',
  '10-01': '国庆节',
}
const lunarHolidays: Record<string, string> = { '1/1': '春节', '5/5': '端午节', '8/15': '中秋节' }
const furtherDays: Record<string, number> = { 春节: 6, 劳动节: 4, 国庆节: 6 }

/** Statutory holidays of a year, without the exchanged weekends that are announced year by year. */
function seedHolidays(year: number): void {
  const dates = Array.from({ length: 12 }, (_, month) => datesOf(`${year}-${month + 1}`)).flat()
  for (const date of dates) {
    const name = solarHolidays[date.slice(5)] ?? lunarHolidays[lunar.format(new Date(`${date}T12:00`))]
    if (!name) continue
    for (let day = 0; day <= (furtherDays[name] ?? 0); day++)
      specialDays.add({ date: shiftDate(date, day), work: false, info: day ? '休' : name })
  }
}

const week = (lastWorkDay: number, workCount: 1 | 2, times: [string, string, string, string]): PlanDayRecord[] =>
  [1, 2, 3, 4, 5, 6, 7, 8].map((weekDay) => {
    const [gotoworktime, morcommutetime, gooffwortime, aftercommutetime] = times
    const works = weekDay <= lastWorkDay || weekDay === 8
    return { weekDay, workCount: works ? workCount : 0, gotoworktime, morcommutetime, gooffwortime, aftercommutetime }
  })

function seedPlan(comId: number, name: string, place: Point, meter: number, members: number[], days: PlanDayRecord[]) {
  const today = dateText(now())
  const joined = Object.fromEntries(members.map((id) => [id, 0]))
  // Who tries the app on a weekend can check in, too, on both of its days.
  const punchDates = [0, 1, 2].map((later) => shiftDate(today, later))
  const dates = { from: shiftDate(today, -90), punchDates, restDates: [], holidays: true, days }
  const version = { ...place, name, meter, members, joined, ...dates }
  plans.add({ comId, deleted: false, versions: [version] })
}

const addMinutes = (time: string, minutes: number) => {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  const sum = hour * 60 + minute + minutes
  return `${String(Math.floor(sum / 60)).padStart(2, '0')}:${String(sum % 60).padStart(2, '0')}`
}

/** The same "chance" from 0 to 99 for the same slot, so that every fresh server tells the same story. */
const chance = (id: number) => (Math.imul(id, 2654435761) >>> 8) % 100

/** Some weeks of ordinary life: mostly in time, now and then late, early, forgotten or at a customer's. */
function seedPunches(comId: number, date: string): void {
  for (const person of colleaguesOf(comId)) {
    const plan = planOf(person, date)
    if (!plan) continue
    for (const due of slotsOn(plan, date)) {
      const id = slotId(person.id, date, due.slot)
      const luck = chance(id)
      if (luck < 4) continue
      const offTime = luck < 9
      const outside = luck === 9 || luck === 10
      const late = slots[due.slot].signIn === offTime
      const hour = addMinutes(due.time, (late ? 1 : -1) * (1 + (luck % 14)))
      const describe = outside ? '上午拜访客户，直接从客户公司打卡' : offTime ? '路上堵车' : ''
      const place = { lat: plan.lat + (outside ? 0.03 : 0.0004), lng: plan.lng + (outside ? 0.02 : 0.0003) }
      punches.add({ id, userId: person.id, date, ...due, hour, offTime, outside, ...place, describe, imgurl: '' })
      if (!outside) continue
      const state = luck === 9 ? 1 : 2
      const answer = state === 1 ? '' : '请提前报备外出'
      reviews.add({ punchId: id, userId: person.id, content: describe, imgUrl: '', state, answer })
    }
  }
}

/** Out-of-range punches that wait for the leader of the sales department. */
function seedWaiting(visits: [userId: number, reason: string][]): void {
  for (const [userId, content] of visits) {
    const punch = punches.where({ userId }).findLast(({ slot }) => slot === 1)
    if (!punch) continue
    const imgUrl = '/static/attendance/visit.svg'
    punches.patch(punch.id, { outside: true, lat: 31.1957, lng: 121.4363, describe: content, imgurl: imgUrl })
    reviews.removeWhere({ punchId: punch.id })
    reviews.add({ punchId: punch.id, userId, content, imgUrl, state: 0, answer: '' })
  }
}

seedOnce('attendance', () => {
  const year = now().getFullYear()
  for (const near of [year - 1, year, year + 1]) seedHolidays(near)

  const [yuanshan, qinghe] = [100001, 100002]
  const staff = colleaguesOf(yuanshan).filter(({ role }) => role)
  const ids = (inStore: boolean) => staff.filter(({ deptId }) => (deptId === 5) === inStore).map(({ id }) => id)
  const office = { lat: 31.2304, lng: 121.4737 }
  const store = { lat: 31.3642, lng: 121.5101 }
  const studio = { lat: 30.2592, lng: 120.1303 }
  const designers = colleaguesOf(qinghe).map(({ id }) => id)
  seedPlan(yuanshan, '总部考勤', office, 500, ids(false), week(5, 2, ['08:30', '12:00', '13:30', '17:30']))
  seedPlan(yuanshan, '仓库考勤', store, 300, ids(true), week(6, 1, ['08:00', '12:00', '13:30', '18:00']))
  seedPlan(qinghe, '工作室考勤', studio, 500, designers, week(5, 1, ['09:00', '12:00', '13:30', '18:00']))

  const today = dateText(now())
  for (let days = 60; days > 0; days--) {
    seedPunches(yuanshan, shiftDate(today, -days))
    seedPunches(qinghe, shiftDate(today, -days))
  }
  seedWaiting([
    [22, '早上先去徐汇的客户那里送样品'],
    [38, '参加展会布展'],
  ])
})
