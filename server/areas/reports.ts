/*
 * Registers the endpoints through which work reports are written, changed, listed, read, discussed
 * and counted, and feeds the unread counter. The reading endpoints first resolve the person, then
 * let reportsFor or reportFor decide what that person may see, and shape the result with shown or
 * listRow. Views, likes and comments live in stores of their own, keyed by the report's id, so
 * removing a report has to clear them too. The two general lists move the person's mark in daily,
 * and the unread counter measures against that same mark.
 */
import {
  departments,
  endpoint,
  gone,
  menuEntry,
  menuId,
  ok,
  pageOf,
  people,
  type Person,
  personOf,
  refuse,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { lastSeen } from '../core/lastSeen.ts'
import { stamp } from '../core/times.ts'
import { type Report, reports } from '../registers/reports.ts'
import { daysOf, periodOf, periodsOf } from './reports/periods.ts'
import { reportFor, reportsFor, said, views } from './reports/readers.ts'
import './reports/seeds.ts'

menuEntry('reports', { name: '工作汇报', icon: 'notebook-pen', requestAddr: '/pages/application/work_report/work' })

/**
 * A report's numeric type is the index here: 0 daily, 1 weekly, 2 monthly. Reordering the names
 * would relabel stored reports.
 */
const kinds = ['日报', '周报', '月报'] as const
/**
 * The seeds set their marks under this same name, so renaming it here alone would detach them from
 * the counter.
 */
const daily = lastSeen('dailyReports')

/** The fields that lists and a report's own page share. */
function shown({ id, userId, type, dailTime, content, time }: Stored<Report>, reader: Stored<Person>) {
  // The flag runs the other way round from what one expects: 0 once this reader has liked the
  // report, 1 while they haven't.
  const flag = said.likedBy(id, reader.id) ? 0 : 1
  return {
    id,
    userId,
    avatar: people.get(userId)?.avatar ?? '',
    type,
    dailTime,
    content,
    time: time.slice(0, 16),
    flag,
  }
}

const listRow = (report: Stored<Report>, reader: Stored<Person>) => ({
  ...shown(report, reader),
  userName: people.get(report.userId)?.name ?? '',
  typeName: kinds[report.type],
  seeCount: views.count({ report: report.id }),
  likeCount: said.likes(report.id).length,
})

/**
 * Cuts the page first and builds rows afterwards, so the lookups of people, views and likes run
 * for one page and not for the whole list.
 */
function listPage(list: Stored<Report>[], reader: Stored<Person>, index: number) {
  const { rows, pages } = pageOf(list, index)
  return { rows: rows.map((report) => listRow(report, reader)), pages }
}

/** Who looks at a list has been told of the daily reports in it. */
const look = (reader: Stored<Person>) => daily.look(reader.id, reports.where({ type: 0 }).at(-1)?.id)

endpoint('addDailDis', (call) => {
  const { id: userId } = personOf(call.text('userId'))
  const [content, dailTime] = [call.text('content'), call.text('dailTime')]
  const type = call.number('type') as Report['type']
  if (!content) refuse('请先填写内容')
  // A monthly report needs only a date that begins like 2026-03, because periodOf cuts it to seven
  // characters. Daily and weekly ones need the full day: weekOf builds a Date from it and daysOf
  // returns it as it stands.
  if (!(type === 2 ? /^\d{4}-\d\d/ : /^\d{4}-\d\d-\d\d$/).test(dailTime)) refuse('请选择日期')
  // dailTime is the period reported on, while time is the moment of writing, by which reportsFor
  // sorts.
  reports.add({ userId, type, dailTime, content, imgContent: call.text('imgContent'), time: stamp() })
  return ok()
})

// It names no acting user: the pages offer it to the author alone.
endpoint('dailUpdate', (call) => {
  const report = reports.get(call.text('dailId'))
  if (!report) gone('该汇报已删除')
  // The report goes together with its reactions and views or not at all, so no leftovers stay
  // behind under its id.
  if (call.number('deleted') === 1)
    transaction(() => {
      reports.remove(report.id)
      said.forget(report.id)
      views.removeWhere({ report: report.id })
    })
  else {
    if (!call.has('dailContent')) refuse('请先填写内容')
    reports.patch(report.id, { content: call.text('dailContent'), ...call.sent('imgContent', 'dailTime') })
  }
  return ok()
})

endpoint('dailDisList', (call) => {
  const reader = personOf(call.text('userId'))
  look(reader)
  const { rows, pages } = listPage(reportsFor(reader), reader, call.number('currentPage'))
  // Unlike dailWorkUpdate, this list blanks userId and type, and it answers under rows instead of
  // result.
  return { ret: 0, msg: '', pages, rows: rows.map((row) => ({ ...row, userId: undefined, type: undefined })) }
})

endpoint('dailWorkUpdate', (call) => {
  const reader = personOf(call.text('userId'))
  // The mark moves to the newest daily report whichever type was asked for.
  look(reader)
  const { rows, pages } = listPage(reportsFor(reader, call.number('type')), reader, call.number('pageCurrent'))
  return { ret: 0, msg: '', pages, result: rows }
})

endpoint('dailShowList', (call) => {
  const reader = personOf(call.text('userId'))
  return ok({ list: periodsOf(reportsFor(reader, call.number('type'))) })
})

endpoint('dailShowlistBytime', (call) => {
  const reader = personOf(call.text('userId'))
  // The text must equal a key that periodOf makes. A weekly report dated 2026-03-30 counts by its
  // Thursday, 2 April, and so is found under 2026年4月第一周. Filtering before paging keeps the page
  // count to this period.
  const inPeriod = reportsFor(reader, call.number('type')).filter(
    (report) => periodOf(report) === call.text('dailTime'),
  )
  const { rows, pages } = listPage(inPeriod, reader, call.number('currentPage'))
  return ok({ list: rows, page: { pages } })
})

endpoint('dailDeil', (call) => {
  const reader = personOf(call.text('userId'))
  const report = reportFor(reader, call.text('dailId'))
  const view = { report: report.id, userId: reader.id }
  // Stored once per reader, and not for authors opening their own report. It comes before the
  // readers are collected, so a first-time reader already appears in this answer.
  if (reader.id !== report.userId && !views.find(view)) views.add(view)
  // Viewers without a person record drop out here, so the count below matches the list of names
  // beside it.
  const readers = views.where({ report: report.id }).flatMap(({ userId }) => people.get(userId) ?? [])
  return ok({
    dailDetail: [
      { ...shown(report, reader), name: people.get(report.userId)?.name ?? '', imgContent: report.imgContent },
    ],
    dailSeeCount: readers.length,
    dailSeeCountList: readers.map(({ name, avatar }) => ({ name, avatar })),
    dailDiscussDetail: said
      .comments(report.id)
      .map(({ name, avatar, content, time }) => ({ name, avatar, content, time: time.slice(0, 16) })),
  })
})

endpoint('dailDiscuss', (call) => {
  // The commenting person's id arrives in the field called name.
  const reader = personOf(call.text('name'))
  said.comment(reportFor(reader, call.text('dailId')).id, reader.id, call.text('content'))
  return ok()
})

endpoint('dailLike', (call) => {
  const reader = personOf(call.text('userId'))
  // A deleted of 0 sets the like; another number passes false.
  said.like(reportFor(reader, call.text('dailId')).id, reader.id, call.number('deleted') === 0)
  return ok()
})

endpoint('dailStatistical', (call) => {
  const reader = personOf(call.text('userId'))
  const month = call.text('time')
  // Two daily reports by one person for 2026-03-02 add 2 to countDail but 1 to that person's day,
  // since daysOf keeps distinct days.
  const written = reportsFor(reader, 0).filter(({ dailTime }) => dailTime.startsWith(month))
  // Starts from the reports, so people who wrote nothing that month are missing from the list and
  // from userCount. Equal day counts keep the order of reportsFor, the latest writer first.
  const userList = [...new Set(written.map(({ userId }) => userId))]
    .map((usrId) => {
      const { name = '', avatar = '' } = people.get(usrId) ?? {}
      const own = written.filter(({ userId }) => userId === usrId)
      return { usrId, name, avatar, day: daysOf(own, month).length }
    })
    .toSorted((one, other) => other.day - one.day)
  return ok({ time: month, userCount: userList.length, countDail: written.length, userList })
})

endpoint('dailStatisticalByName', (call) => {
  const { name = '', avatar = '', deptId = 0 } = people.get(call.text('userId')) ?? {}
  // Reports of other kinds may go in, as daysOf itself keeps the daily ones and sorts the days
  // ascending.
  const days = daysOf(reports.where({ userId: call.number('userId') }), call.text('monthTime'))
  return ok({
    deilListCount: days.length,
    deilList: days.map((dailTime) => ({ dailTime })),
    userMap: { name, avatar, fullname: departments.get(deptId)?.fullname ?? '' },
  })
})

unreadCounter((person) => {
  const fresh = reportsFor(person, 0).filter((report) => report.userId !== person.id)
  // reportsFor puts the newest first, so the first element is the latest report by somebody else.
  const [last] = fresh
  if (!last) return []
  // The entry stays when everything has been seen, then with size 0; it disappears only when
  // others have no readable daily reports.
  return [
    {
      type: 0,
      size: fresh.filter((report) => daily.isNew(person.id, report)).length,
      title: '工作汇报',
      content: `${people.get(last.userId)?.name}的日报：${last.content}`,
      img: '/menu/tile/notebook-pen.png',
      time: '',
      timeLone: new Date(last.time.replace(' ', 'T')).getTime(),
      idValue: menuId('reports'),
    },
  ]
})
