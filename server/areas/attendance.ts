/*
 * Serves the check-in page, the review of punches made out of range, the plans, the special days
 * and the statistics. dayOf and monthOf work out what was due and done, and the handlers here
 * check the call and reshape the result. An out-of-range punch takes three calls in order:
 * checkworkStorage stores it, saveRangeUser files its explanation and tells the leader, and
 * updateleaderContent decides it once and notifies the member. Plans change by versions, so that
 * past days can keep their times.
 */
import { serveStatic } from '@hono/node-server/serve-static'
import type {
  AttendancePlan,
  CheckInRule,
  DayPunchRecord,
  PunchReviewItem,
  PunchSlot,
  StatusRecord,
  TeamMonthCount,
} from '../../src/pages/application/attence/types.ts'
import {
  colleaguesOf,
  endpoint,
  gone,
  hasRight,
  leaderOf,
  menuEntry,
  menuId,
  ok,
  people,
  type Person,
  personOf,
  push,
  refuse,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { departments } from '../core/company.ts'
import { deskAction } from '../core/desk.ts'
import { web } from '../core/http.ts'
import { dateText, now, setClock } from './attendance/clock.ts'
import {
  managerOf,
  type Plan,
  planOf,
  plans,
  readPlan,
  specialDays,
  withoutMembers,
  withVersion,
} from './attendance/plans.ts'
import {
  codesOf,
  type DaySlot,
  dayOf,
  fileReview,
  monthOf,
  punches,
  type Review,
  reviews,
  storePunch,
} from './attendance/punches.ts'
import { slots } from './attendance/slots.ts'
import './attendance/seeds.ts'
import { addressOf } from './map.ts'
import { sendNotice } from './systemNotices.ts'

// The pictures of the check-in page lie in the bucket of every installation, those of the seed records beside them.
web.use(
  '/bucket/attendance/*',
  serveStatic({ root: 'server/static', rewriteRequestPath: (path) => path.slice('/bucket'.length) }),
)

// The check-in day

function punchSlot(slot: DaySlot): PunchSlot {
  // The state goes into signin for an arrival and into signback for a departure, and the other one
  // stays empty. rangCount is 1 only while a review is undecided; a decided one gives 0, like none
  // at all.
  const { punch, review } = slot
  return {
    dayLogo: String(slot.slot),
    id: slot.id,
    time: slot.time,
    hour: punch?.hour ?? '',
    signin: slots[slot.slot].signIn ? slot.state : '',
    signback: slots[slot.slot].signIn ? '' : slot.state,
    ranges: slot.outside ? '0' : '1',
    rangCount: review?.state === 0 ? 1 : 0,
    describestr: punch?.describe ?? '',
    imgurl: punch?.imgurl ?? '',
    rangContent: review?.content ?? '',
    rangImgUrl: review?.imgUrl ?? '',
    leaderContent: review?.answer,
  }
}

endpoint('getCheckWorkList', (call) => {
  const person = personOf(call.text('userId'))
  // An empty time means today by the area's own clock, which the desk action below can move.
  const date = call.text('time') || dateText(now())
  const plan = planOf(person, date)
  // Without a plan for that date there is no rule to send, but the day's slots are still answered.
  const rule: CheckInRule | undefined = plan && {
    meter: plan.meter,
    postionlng: plan.lng,
    positionlat: plan.lat,
    flag: 1,
  }
  return ok({ userRule: rule && [rule], data: dayOf(person, date).map(punchSlot) })
})

endpoint('checkworkStorage', (call) => {
  const person = personOf(call.text('userId'))
  // Checked before the numbers are read, so that a call without a position is refused and never
  // judged as a place.
  if (!call.has('lat') || !call.has('lng')) refuse('没有定位信息')
  const place = { lat: call.number('lat'), lng: call.number('lng') }
  storePunch(person, call.number('id'), place, { describe: call.text('describe'), imgurl: call.text('imgurl') })
  return ok()
})

// Reviews of out-of-range punches

endpoint('saveRangeUser', (call) => {
  const person = personOf(call.text('userId'))
  fileReview(person, call.number('attendanceId'), call.text('content'), call.text('imgUrl'))
  const leader = leaderOf(person)
  // Comes after fileReview, so a refused explanation disturbs nobody. For a member without a
  // leader the review is filed without a push.
  if (leader) push(leader.id, { title: '范围外考勤审核', content: `${person.name}的范围外打卡等待您审核` })
  return ok()
})

/**
 * The leader is looked up at each call and not stored with the review, so open reviews move along
 * when a member gets another leader.
 */
const waitingFor = (leader: Stored<Person>) =>
  reviews.where(({ state, userId }) => {
    const person = people.get(userId)
    return state === 0 && person !== undefined && person.state !== 4 && leaderOf(person)?.id === leader.id
  })

function reviewItem(review: Stored<Review>): PunchReviewItem {
  const person = personOf(review.userId)
  // Relies on the punch still being stored; removing one but not its review would break the
  // leader's whole list.
  const punch = punches.get(review.punchId)!
  return {
    id: review.id,
    attentanceId: review.punchId,
    userAvatar: person.avatar,
    userUserName: person.name,
    creTime: `${punch.date} ${punch.hour}`,
    address: addressOf(punch),
    userContent: review.content,
    userImgUrl: review.imgUrl,
  }
}

endpoint('getUserCheckList', (call) => ok({ checkList: waitingFor(personOf(call.text('userId'))).map(reviewItem) }))

endpoint('updateleaderContent', (call) => {
  const review = reviews.get(call.text('id'))
  const state = call.number('state')
  // Both ids must belong together. An unknown review gives undefined here, which equals no number,
  // so it is refused by the same comparison.
  if (review?.punchId !== call.number('attentanceId') || (state !== 1 && state !== 2)) refuse('审核记录不存在')
  // A decision is final; a second one would contradict the notice already sent.
  if (review.state !== 0) refuse('该打卡已审核')
  if (state === 2 && !call.has('contentValue')) refuse('请填写拒绝理由')
  const answer = call.text('contentValue')
  const { date, slot, hour } = punches.get(review.punchId)!
  reviews.patch(review.id, { state, answer })
  // The member may read it days later, when the check-in page shows another day.
  const subject = `${date} ${hour} ${slots[slot].name}`
  sendNotice(
    review.userId,
    `范围外打卡${state === 1 ? '已通过' : '未通过'}`,
    answer ? `${subject}：${answer}` : subject,
  )
  return ok()
})

unreadCounter((person) => {
  const waiting = waitingFor(person)
  const entry = { img: '/menu/tile/map-pin-check.png', time: '', idValue: menuId('attendance') }
  const checkIn = { ...entry, type: 3, size: 0, title: '考勤', content: '上下班定位打卡', timeLone: 0 }
  // Somebody who isn't a leader gets the review entry only while reviews wait for them; a leader
  // keeps it even with a size of 0.
  if (!waiting.length && person.role !== 'leader') return [checkIn]
  const content = waiting.length ? `${waiting.length}条范围外打卡等待审核` : '暂无待审核的打卡'
  const last = punches.get(waiting.at(-1)?.punchId)
  // The moment of the last waiting punch in milliseconds, read as local time, or 0 when nothing
  // waits.
  const timeLone = last ? new Date(`${last.date}T${last.hour}`).getTime() : 0
  return [checkIn, { ...entry, type: 16, size: waiting.length, title: '范围外考勤审核', content, timeLone }]
})

// Plans

const visiblePlans = (comId: number) => plans.where((plan) => plan.comId === comId && !plan.deleted)

function planRecord(plan: Stored<Plan>): AttendancePlan {
  const latest = plan.versions.at(-1)!
  // Going through the colleagues drops members who are no longer among them and gives the three
  // joined lists below the same order, so that the first id, name and avatar belong to one person.
  const members = colleaguesOf(plan.comId).filter(({ id }) => latest.members.includes(id))
  return {
    id: plan.id,
    name: latest.name,
    lat: latest.lat,
    lng: latest.lng,
    meter: latest.meter,
    userIdList: members.map(({ id }) => id).join(','),
    userNameList: members.map(({ name }) => name).join(','),
    userAvatarList: members.map(({ avatar }) => avatar).join(','),
    modifyDate: latest.punchDates.join(','),
    nomodifyDate: latest.restDates.join(','),
    code: latest.holidays ? 1 : 0,
  }
}

endpoint('attentanceList', (call) => ok({ attentanceList: visiblePlans(call.number('comId')).map(planRecord) }))

endpoint('attentanceDetialByPlanId', (call) => {
  const plan = visiblePlans(call.number('comId')).find(({ id }) => id === call.number('planId'))
  if (!plan) gone('考勤方案不存在')
  // toReversed makes a copy, so the stored days keep their order while the answer runs from week 8
  // down to 1.
  return ok({ attentanceList: [planRecord(plan)], dakList: plan.versions.at(-1)!.days.toReversed() })
})

endpoint('saveaAppAttentance', (call) => {
  // managerOf comes first and refuses those without the right before the plan is read. The company
  // is the manager's own, not one named in the call.
  plans.add({ comId: managerOf(call).comId, deleted: false, versions: [readPlan(call)] })
  return ok()
})

endpoint('updateAppAttentance', (call) => {
  const plan = visiblePlans(managerOf(call).comId).find(({ id }) => id === call.number('planId'))
  if (!plan) gone('考勤方案不存在')
  const last = plan.versions.at(-1)!
  const deleted = call.number('flag') === 1
  // Deleting also goes through a version, one without members, and the record itself stays with a
  // deleted mark. Removing it would take away the times that earlier days were judged by.
  const version = deleted ? withoutMembers(last) : readPlan(call, last)
  plans.patch(plan.id, { deleted, versions: withVersion(plan.versions, version) })
  return ok()
})

// Special days

endpoint('specialDayList', (call) =>
  specialDays.where(({ date }) => date.startsWith(`${call.text('time')}-`)).map(({ date, info }) => ({ date, info })),
)

endpoint('addDateRest', (call) => {
  // Months count from 0 in Date, so a 3 for March becomes 2. A day past the month's end rolls
  // over: 31 April turns into 1 May.
  const date = dateText(new Date(call.number('year'), call.number('month') - 1, call.number('day')))
  // The flag runs against its name: 0 makes a work day, other numbers a day off.
  const work = call.number('work') === 0
  // The old entry is replaced so that a date has at most one, and the transaction keeps both steps
  // together.
  transaction(() => {
    specialDays.removeWhere({ date })
    specialDays.add({ date, work, info: work ? '班' : '休' })
  })
  return ok()
})

// Statistics

endpoint('dayCountByUser', (call) => {
  const day = dayOf(personOf(call.text('userId')), call.text('time'))
  // Goes through punchSlot, so that the statistics and the check-in page show the same states.
  const detail = day.map((slot): DayPunchRecord => {
    const { time, signin, signback, ranges, hour, describestr } = punchSlot(slot)
    return { time, signin, signback, ranges: String(ranges), hour, describe: describestr ?? '' }
  })
  return ok({ detail })
})

endpoint('monthCountByUser', (call) => {
  const month = monthOf(personOf(call.text('userId')), call.text('time'))
  const counts = { normalCount: month.attended, dayCount: month.due, ...month.counts }
  // With nothing due the field is undefined and drops out of the JSON, leaving an empty result.
  return ok({ selectTrajectoryMonth: month.due ? counts : undefined })
})

/** Administrators see the company, leaders their department with those below it, everybody else themselves. */
function seenBy(person: Stored<Person>): Stored<Person>[] {
  const colleagues = colleaguesOf(person.comId)
  // The right is tested before the role, so a leader who holds it sees the whole company too.
  if (hasRight(person, 'CDBH00001001')) return colleagues
  if (person.role !== 'leader') return [person]
  return colleagues.filter(({ deptId }) => isBelow(deptId, person.deptId))
}

/**
 * Climbs from a department through its parents until it meets top or runs out of them. With 7
 * under 3 under 1, 7 is below 3, but 3 is not below 7. The parents must not form a circle, or the
 * climb would not end.
 */
function isBelow(deptId: number | undefined, top: number): boolean {
  return deptId === top || (Boolean(deptId) && isBelow(departments.get(deptId)?.pid, top))
}

endpoint('monthCountByTeam', (call) => {
  const newList = seenBy(personOf(call.text('userId'))).flatMap((person): TeamMonthCount[] => {
    const month = monthOf(person, call.text('time'))
    // Members with nothing due that month are left out instead of shown with zeros.
    return month.due ? [{ name: person.name, userId: person.id, ...month.counts }] : []
  })
  return ok({ newList })
})

endpoint('listDel', (call) => {
  const person = personOf(call.text('userid'))
  const code = call.text('code')
  // Codes 0 to 4 are taken as sent, and anything else, even an empty one, asks for 5. A slot can
  // have several codes and then appears in more than one list.
  return monthOf(person, call.text('beginTime'))
    .slots.filter((slot) => codesOf(slot).some((own) => String(own) === (/^[0-4]$/.test(code) ? code : '5')))
    .map((slot): StatusRecord => ({
      id: slot.id,
      name: person.name,
      avatar: person.avatar,
      date: slot.date,
      slot: slots[slot.slot].name,
      time: slot.time,
      hour: slot.punch?.hour ?? '',
      describe: slot.punch?.describe ?? '',
    }))
    .toReversed()
})

deskAction('attendanceClock', {
  title: '考勤时钟（留空恢复真实时间）',
  fields: { time: '时间，如 2026-03-04 08:55' },
  // An empty time is passed on as well, since it is how the real time is restored.
  run: ({ time = '' }) => setClock(time),
})

// Declares the right that seenBy asks for, given to administrators; the two codes must stay the
// same.
menuEntry('attendance', {
  name: '考勤',
  icon: 'map-pin-check',
  requestAddr: '/pages/application/user_attence',
  rights: { CDBH00001001: ['admin'] },
})
menuEntry('attendanceStatistics', {
  name: '打卡统计',
  icon: 'chart-column',
  requestAddr: '/pages/application/attence/attence_check',
})
menuEntry('attendanceMonths', {
  name: '月度出勤',
  icon: 'calendar-check',
  requestAddr: '/pages/application/attence/month_plan',
})
menuEntry('attendanceDates', {
  name: '日期管理',
  icon: 'calendar-cog',
  requestAddr: '/pages/application/attence/attence_dateset',
  roles: ['admin'],
})
