/*
 * Runs the monthly staff assessment: an admin launches a month, each owner grades themselves and
 * picks reviewers, and each reviewer gives one grade. No status is stored. An empty submitTime
 * means it is the owner's turn, and an empty source on a reviewer means that grade is still
 * awaited; lists, counters and the handover on leaving all read these two. Changes to either field
 * therefore move an assessment between people's lists.
 */
import {
  colleaguesOf,
  endpoint,
  gone,
  hasRight,
  leaderOf,
  menuEntry,
  menuId,
  ok,
  onLeaving,
  pageOf,
  people,
  personOf,
  push,
  records,
  refuse,
  seesWorkOf,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { reportOnMonth } from '../registers/reports.ts'
import { taskPlans, tasksOfMonth } from '../registers/tasks.ts'
import { type Assessment, assessments } from './assessments/store.ts'
import './assessments/seeds.ts'

const launchRight = 'CDBH00016001'
const entryPage = '/pages/application/assessment/user_assessment'
// The key 'assessments' is used again in menuId for the unread entries, so the two must stay the
// same.
menuEntry('assessments', {
  name: '员工考核',
  icon: 'clipboard-check',
  requestAddr: entryPage,
  rights: { [launchRight]: ['admin'] },
})

/** Who needs no assessment, by their own id. */
const exemptions = records<object>('assessmentExemptions')

const nameOf = (userId: number) => people.get(userId)?.name ?? ''
const avatarOf = (userId: number) => people.get(userId)?.avatar ?? ''
const entryOf = (userId: number) => ({ userId, userName: nameOf(userId), avatar: avatarOf(userId) })
const assessmentOf = (id: number | string) => assessments.get(id) ?? gone('该考核不存在')
/**
 * Newest first holds as long as where returns records in the order they were added; callers that
 * take the first one depend on it.
 */
const newestFirst = (match: (assessment: Stored<Assessment>) => boolean) => assessments.where(match).toReversed()

// Launching

endpoint('sendMonthCheck', (call) => {
  const launcher = personOf(call.text('userId'))
  if (!hasRight(launcher, launchRight)) refuse('您没有发起考核的权限')
  const [month, beginTime, endTime] = [call.text('creTime'), call.text('beginTime'), call.text('endTime')]
  // Dates are compared as text, which works for year-month-day: an end of 2031-05-24 is refused
  // for a beginning of 2031-05-25, the same day is accepted, and an empty end sorts first and is
  // refused too.
  if (!month || !beginTime || endTime < beginTime) refuse('考核日期有误')
  const colleagues = colleaguesOf(launcher.comId)
  const members = new Set(colleagues.map(({ id }) => id))
  // One colleague's assessment is enough to count the month as launched. This is answered with
  // flag 0 and is no refusal, and nothing is added for colleagues who lack one.
  if (assessments.find((assessment) => assessment.month === month && members.has(assessment.userId)))
    return ok({ flag: 0 })
  const assessed = colleagues.filter(({ id }) => !exemptions.get(id))
  transaction(() => {
    for (const { id: userId } of assessed)
      assessments.add({ userId, month, beginTime, endTime, content: '', source: '', submitTime: '', reviewers: [] })
  })
  // Stands after the transaction, so a launch that throws while adding records notifies nobody.
  for (const { id } of assessed) push(id, { title: '员工考核', content: `请在${endTime}前填写${month}月考核` })
  return ok({ flag: 1 })
})

endpoint('noCheckList', (call) => {
  const exempt = colleaguesOf(call.text('comid')).filter(({ id }) => exemptions.get(id))
  return ok({ submitCheckList: exempt.map(({ id, name }) => ({ userId: id, userName: name })) })
})

endpoint('setNoCheckMonthUser', (call) => {
  const chosen = new Set(call.list('userIdList').map(Number))
  transaction(() => {
    // The list replaces the company's earlier one. Only its own colleagues are walked through, so
    // chosen ids from another company have no effect.
    for (const { id } of colleaguesOf(call.text('comid'))) {
      exemptions.remove(id)
      if (chosen.has(id)) exemptions.add({ id })
    }
  })
  return 'SUCCESS'
})

// The owner's side

endpoint('subCheckMonthList', (call) => {
  const { id } = personOf(call.text('userId'))
  const own = newestFirst(({ userId }) => userId === id)
  // The two counts look at different roles: submitCheckListSize is other people's assessments
  // awaiting this person's grade, noSubCheckList is their own not yet sent.
  return ok({
    checkMonthLsit: own.map(({ id: assessment, month, submitTime }) => ({
      id: assessment,
      month,
      state: submitTime ? 1 : 0,
      userName: nameOf(id),
    })),
    submitCheckListSize: waitingFor(id).length,
    noSubCheckList: own.filter(({ submitTime }) => !submitTime).length,
  })
})

// A becomes name 'A' with meter '120%'. The letters must match those that leaderSubSource accepts,
// so a new grade has to be added in both places.
endpoint('checkSettingList', () =>
  ok({
    checkList: Object.entries({ A: 120, B: 110, C: 100, D: 70, E: 30 }).map(([name, share]) => ({
      name,
      meter: `${share}%`,
    })),
  }),
)

endpoint('monthCheckDetial', (call) => {
  const { id, userId, month, submitTime, reviewers, ...fields } = assessmentOf(call.text('checkmonthcheckId'))
  const report = reportOnMonth(userId, month)
  // The rest in fields carries the owner's content and self-grade and the two dates. When the
  // month has no report, dailList is the empty result itself and not a list.
  return ok({
    checkmonthList: [{ ...fields, ...entryOf(userId), id, month, state: submitTime ? 1 : 0, SubmitTime: submitTime }],
    taskList: tasksOfMonth(userId, month).map((task) => ({
      content: task.content,
      discussList: taskPlans.comments(task.id).map(({ name, avatar, content, time }) => ({
        userName: name,
        avatar,
        content,
        creTime: time.slice(0, 16),
      })),
    })),
    checkMonthLeaderList: reviewers.map(({ userId: reviewer, source, reason }) => ({
      ...entryOf(reviewer),
      state: source ? 1 : 0,
      source,
      other: reason,
    })),
    dailList: report && [{ content: report.content }],
  })
})

function askForGrade(reviewer: number, owner: number, month: string): void {
  push(reviewer, { title: '员工考核', content: `${nameOf(owner)}的${month}月考核等待您评分` })
}

endpoint('userSubCheckMonth', (call) => {
  const assessment = assessmentOf(call.text('checkMonthchekId'))
  if (assessment.userId !== call.number('userId')) refuse('只能填写自己的考核')
  // personOf looks up each chosen id before anything is stored, and every reviewer starts with an
  // empty source, which is what makes the grade count as awaited.
  const reviewers = call.list('checkUsers').map((id) => ({ userId: personOf(id).id, source: '', reason: '' }))
  if (!reviewers.length) refuse('请选择审核人')
  if (!call.has('Mysource')) refuse('请填写个人自评')
  const change = { content: call.text('content'), source: call.text('Mysource'), submitTime: stamp().slice(0, 16) }
  // The reviewers begin anew, also those who have graded: the app itself must not let it come to that.
  assessments.patch(assessment.id, { ...change, reviewers })
  // Compares with the reviewers read before the patch, so this needs patch to leave that object
  // unchanged. Somebody chosen again gets no second notice.
  for (const { userId } of reviewers)
    if (!assessment.reviewers.some((before) => before.userId === userId))
      askForGrade(userId, assessment.userId, assessment.month)
  return ok()
})

// The reviewers' side

/** The assessments whose grade by this person is awaited, or given. */
const reviewedBy = (reviewer: number, graded: boolean) =>
  newestFirst(({ reviewers }) =>
    reviewers.some(({ userId, source }) => userId === reviewer && Boolean(source) === graded),
  )
/**
 * Launching leaves the reviewers empty, so an assessment turns up here only after its owner has
 * sent it.
 */
const waitingFor = (reviewer: number) => reviewedBy(reviewer, false)

const toReview = ({ id, userId, month }: Stored<Assessment>) => ({ ...entryOf(userId), checkId: id, month })

endpoint('myNoCheckmonthList', (call) => ok({ submitCheckList: waitingFor(call.number('userId')).map(toReview) }))
endpoint('myYCheckmonthList', (call) => {
  const graded = reviewedBy(call.number('userId'), true).filter(({ month }) => month === call.text('month'))
  return ok({ submitCheckList: graded.map(toReview) })
})

endpoint('leaderSubSource', (call) => {
  const { id, reviewers } = assessmentOf(call.text('checkmonthcheckId'))
  // This is the object inside reviewers, not a copy. Changing it below changes the list, which is
  // then stored whole, with the other reviewers' grades as they were.
  const own = reviewers.find(({ userId }) => userId === call.number('leaderUserId'))
  if (!own) refuse('您不是该考核的审核人')
  if (own.source) refuse('您已评分')
  // Exactly one capital letter from A to E: 'a', 'AB' and an empty grade are refused.
  if (!/^[A-E]$/.test(call.text('source'))) refuse('请选择考核等级')
  Object.assign(own, { source: call.text('source'), reason: call.text('other') })
  assessments.patch(id, { reviewers })
  return ok()
})

// No grade is awaited from somebody who has left: the successor gives it, else the leader. Where neither can, the owner
// sends the assessment to others.
onLeaving((person, successor = leaderOf(person)) => {
  // The list is built before the loop starts, so the patches inside don't disturb it. Grades the
  // person has already given are not in it and stay as they are.
  for (const { id, userId, month, reviewers } of waitingFor(person.id)) {
    const others = reviewers.filter((reviewer) => reviewer.userId !== person.id)
    // The successor must be none of these: not the leaver, not the owner, who would grade
    // themselves, and not a reviewer already there. With gao and zhou as reviewers and zhou
    // succeeding gao, only zhou remains, once.
    const concerned = [person.id, userId, ...others.map((reviewer) => reviewer.userId)]
    if (successor && !concerned.includes(successor.id)) {
      others.push({ userId: successor.id, source: '', reason: '' })
      askForGrade(successor.id, userId, month)
    }
    assessments.patch(id, { reviewers: others })
    if (others.length) continue
    // Clearing submitTime puts the assessment back among the owner's open ones; the text and
    // self-grade already written are kept.
    assessments.patch(id, { submitTime: '' })
    push(userId, { title: '员工考核', content: `${month}月考核的审核人已离职，请重新选择审核人` })
  }
})

endpoint('mySeeChecklList', (call) => {
  const reader = personOf(call.text('userId'))
  const [month, search] = [call.text('month'), call.text('codinUserId').trim()]
  // An empty search matches every name. An owner who is no longer found among the people drops
  // out, since there is no name to match.
  const seen = newestFirst((assessment) => {
    const owner = people.get(assessment.userId)
    return Boolean(assessment.month === month && owner?.name.includes(search) && seesWorkOf(reader, owner))
  })
  const { rows, pages } = pageOf(seen, call.number('pageNum'))
  return ok({
    page: { pages },
    checkSeeList: rows.map(({ id, userId, source, reviewers }) => {
      // Shows the first reviewer who has graded, else the first chosen. With zhou still waiting
      // and chen's B given, the row shows chen and B; without reviewers both columns are blank.
      const reviewer = reviewers.find((one) => one.source) ?? reviewers[0]
      return {
        id,
        userAvatat: avatarOf(userId),
        userName: nameOf(userId),
        source,
        leaderName: reviewer ? nameOf(reviewer.userId) : '',
        leaderSource: reviewer?.source ?? '',
        month,
      }
    }),
  })
})

unreadCounter(({ id }) => {
  const own = newestFirst(({ userId, submitTime }) => userId === id && !submitTime)
  const waiting = waitingFor(id)
  // One entry stands for all open assessments of its kind: size counts them, while text and time
  // come from the newest. Replacing the space by T gives the ISO form, so '2031-05-25 09:30' is
  // read as local time.
  const entry = (type: number, title: string, open: Stored<Assessment>[], content: string, time: string) => ({
    type,
    size: open.length,
    title,
    content,
    img: '/menu/tile/clipboard-check.png',
    time: '',
    timeLone: new Date(time.replace(' ', 'T')).getTime(),
    idValue: menuId('assessments'),
  })
  // slice yields one item or none, so a person with nothing open gets no entry of that kind.
  return [
    ...own.slice(0, 1).map(({ month, beginTime }) => entry(4, '员工考核', own, `请填写${month}月考核`, beginTime)),
    ...waiting
      .slice(0, 1)
      .map(({ userId, month, submitTime }) =>
        entry(5, '需要我考核', waiting, `${nameOf(userId)}的${month}月考核等待您评分`, submitTime),
      ),
  ]
})
