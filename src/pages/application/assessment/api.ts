import { currentUser } from '@/pages/service/currentUser'
import { dayOf } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { Change } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal, request } from '@/pages/service/request'
import type { Listed } from '@/pages/service/storeOnce'
import { written } from '@/pages/service/texts'
import { taskText } from './parts/tasks'
import type { AssessmentFormState, AssessmentPeriod } from './types'

const userId = () => currentUser().user_id
const comid = () => currentUser().com_Id

/** The user's own assessments, how many are to be filled in, and how many of others wait for their grade. */
export async function ownAssessments() {
  const answer = await ask('subCheckMonthList', { userId: userId() })
  const all = answer?.checkMonthLsit ?? []
  const open = all.filter(({ state }) => Number(state) === 0)
  return {
    open,
    filled: all.filter(({ state }) => Number(state) === 1),
    toFill: Number(answer?.noSubCheckList ?? open.length),
    toReview: Number(answer?.submitCheckListSize ?? 0),
  }
}

/** An assessment with the tasks and the report of its month, and its reviewers. */
export async function assessment(id: Id) {
  const answer = await ask('monthCheckDetial', { checkmonthcheckId: id })
  const record = answer?.checkmonthList?.[0]
  if (!record) throw new Gone('该考核不存在')
  return {
    ...record,
    tasks: answer.taskList ?? [],
    reviewers: answer.checkMonthLeaderList ?? [],
    report: (answer.dailList || [])[0]?.content,
  }
}

export const gradeScale = async () => (await ask('checkSettingList', { comid: comid() }))?.checkList ?? []

/** A self-assessment as its form holds it, for its owner: nobody else fills it in. */
async function ownInForm(id: Id) {
  const own = await assessment(id)
  if (!sameId(own.userId, userId())) throw new Gone('只能填写自己的考核')
  const tasks = taskText(own.tasks)
  return {
    content: own.content,
    assessmentid: String(id),
    LV: own.source,
    taskmonth: JSON.stringify(tasks),
    alllihuiList: own.tasks.flatMap(({ discussList }) => discussList ?? []),
    needname: written(own.month),
    peoplename: own.reviewers.map(({ userName }) => userName).join(),
    peopleid: own.reviewers.map(({ userId: reviewer }) => reviewer).join(),
    tasks,
    reviewers: own.reviewers,
    /** Who has been graded changes nothing any more. */
    locked: own.reviewers.some(({ state }) => Number(state) === 1),
  }
}
export const ownStore: Change<AssessmentFormState, Awaited<ReturnType<typeof ownInForm>>> = {
  read: ownInForm,
  async change(checkMonthchekId, { content, peopleid: checkUsers, LV: Mysource }) {
    // It would take the place of a grade that was given while the form stood open.
    if ((await ownInForm(checkMonthchekId)).locked) throw new Refusal('审核人已考核，禁止修改提交')
    const sent = { content, checkUsers, Mysource, checkMonthchekId, userId: userId() }
    return ask('userSubCheckMonth', sent, { method: 'FORM' })
  },
}
export const sendGrade = (id: Id, source: string, other: string) =>
  ask('leaderSubSource', { checkmonthcheckId: id, source, leaderUserId: userId(), other })

export const toReview = async () => (await ask('myNoCheckmonthList', { userId: userId() }))?.submitCheckList
export const reviewedIn = async (month: string) =>
  (await ask('myYCheckmonthList', { userId: userId(), month }))?.submitCheckList

const visible = pagedEndpoint('mySeeChecklList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.checkSeeList',
  lastIsCount: true,
})
export const visibleIn = (page: number, month: string, search: string) =>
  visible(page, { userId: userId(), month, comid: comid(), codinUserId: search })

/** Begins a month's assessment for the company; false when that had been done before. */
export async function launch({ month, beginTime, endTime }: AssessmentPeriod): Promise<boolean> {
  const answer = await ask(
    'sendMonthCheck',
    { beginTime, endTime, creTime: month, comid: comid(), userId: userId() },
    { accept: onlyZero, refused: '发布失败，请联系管理员' },
  )
  return Number(answer?.flag) === 1
}
/** Whoever launches a month but needs no assessment sees it by a colleague's. */
export const launched: Listed<AssessmentPeriod, { id: Id }> = {
  async rows({ month }) {
    const own = (await ownAssessments()).open.filter((one) => one.month === month)
    return own.length ? own : (await visibleIn(0, month, '')).rows?.slice(0, 1)
  },
  async shows({ id }) {
    const { month, beginTime, endTime } = await assessment(id)
    return { month, beginTime: dayOf(written(beginTime)), endTime: dayOf(written(endTime)) }
  },
}

/** Who needs no assessment. */
export const exemptMembers = async () =>
  ((await ask('noCheckList', { comid: comid() }))?.submitCheckList ?? []).map(({ userId: id }) => ({ id }))
export const exempt = (members: readonly { id: Id }[]) =>
  request(
    'setNoCheckMonthUser',
    { userIdList: members.map(({ id }) => id).join(), comid: comid() },
    { refused: '设置失败，请联系管理员！' },
  )
