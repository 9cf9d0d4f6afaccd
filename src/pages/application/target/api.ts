import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import { written } from '@/pages/service/texts'
import { priorities } from '../task/types'
import { codeOf, kinds } from './parts/codes'
import type { TargetFormState, TargetKind, TargetPlanItem } from './types'

const userId = () => currentUser().user_id

const received = pagedEndpoint('targetList', {
  page: 'pageCurrent',
  pages: 'result.page',
  rows: 'result.taretList',
  lastIsCount: true,
})
export const receivedTargets = (page: number) => received(page, { userId: userId() })

const joined = {
  page: 'pageCurrent',
  pages: 'result.taretList.page.pages',
  rows: 'result.taretList.tragetList',
  lastIsCount: true,
} as const
const published = pagedEndpoint('targetForMeSend', joined)
const copied = pagedEndpoint('targetSeeList', joined)
const visible = pagedEndpoint('targetForMeGet', joined)
export const publishedTargets = (page: number) => published(page, { userId: userId() })
export const copiedTargets = (page: number) => copied(page, { userId: userId() })
/** The targets of a period that the user may see, by what is searched. */
export const targetsOf = (page: number, kind: TargetKind, period: string, search: string) =>
  visible(page, { flag: kind, name: period, userId: userId(), codinUserId: search })
/** The periods that such targets have. */
export const periods = async (kind: TargetKind) =>
  (await ask('targetTimeList', { flag: kind }))?.taretList?.filter((period) => period?.creTime)

/** A target with those who get a copy, and its plans. */
export async function target(targetId: Id) {
  const answer = await ask('targetListDetial', { targetId })
  const detail = answer?.targetListDetail
  const record = detail?.targeList?.[0]
  if (!record) throw new Refusal('该目标已删除', 200, answer)
  return {
    ...record,
    done: Number(record.progess) === 1,
    copies: detail.seeUser || [],
    plans: detail.tragetContentList || [],
  }
}

/** A stored target as its form holds it. */
export async function editedTarget(id: Id): Promise<Omit<TargetFormState, 'delbutton' | 'targetid'>> {
  const stored = await target(id)
  const tasktype = codeOf(kinds, stored.type)
  const prioritytype = codeOf(priorities, stored.state)
  return {
    projectname: stored.name ?? '',
    content: stored.content ?? '',
    task: kinds[tasktype]!,
    tasktype: tasktype as TargetKind,
    taskmonth: written(stored.creTime),
    targetpeople: written(stored.userIdName),
    targetpeopleid: stored.userId,
    seeUserIdL: stored.copies.map(({ userId, userName, avatar }) => ({ fullname: userName, avatar, id: userId })),
    seeUserNum: stored.copies.length,
    imgUrl: (stored.imgUrl ?? '').split(',').filter(Boolean),
    priority: priorities[prioritytype]!,
    prioritytype,
  }
}

function fieldsOf(form: TargetFormState) {
  const { user_id: creId, com_Id: comid } = currentUser()
  return {
    targetName: form.projectname,
    targetContent: form.content,
    targetType: form.tasktype,
    targetUserId: form.targetpeopleid,
    targetState: form.prioritytype,
    imgUrl: form.imgUrl.join(),
    creId,
    creTime: form.taskmonth,
    seeUserId: form.seeUserIdL.map(({ id }) => id).join(),
    comid,
  }
}

export function saveTarget(form: TargetFormState): Promise<object> {
  const fields = fieldsOf(form)
  if (!form.targetid) return ask('targetsave', fields, { accept: onlyZero })
  return ask('updateTarget', { ...fields, id: form.targetid, flag: 0 }, { method: 'FORM', accept: onlyZero })
}
export const removeTarget = (form: TargetFormState) =>
  ask('updateTarget', { ...fieldsOf(form), seeUserId: '', id: form.targetid, flag: 1 })

export const markTarget = (id: Id, done: boolean) => ask('tragetSucess', { flag: done ? 1 : 0, id })

export type PlanDraft = Pick<TargetPlanItem, 'title' | 'content' | 'imgUrl' | 'flag'> & { id?: Id | undefined }

/** Adds a plan to a target, or changes the one whose id the draft bears. */
export function savePlan(tragetId: Id, { id, ...draft }: PlanDraft): Promise<object> {
  const fields = { ...draft, userId: userId(), tragetId }
  return id === undefined
    ? ask('saveTragetContent', fields)
    : ask('updateTragetContent', { ...fields, code: 0, tragetContentId: id })
}
export const removePlan = (tragetId: Id, { id, title, content, imgUrl, flag }: TargetPlanItem) =>
  ask('updateTragetContent', {
    title,
    content,
    imgUrl,
    flag,
    userId: userId(),
    tragetId,
    code: 1,
    tragetContentId: id,
  })
