import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, isMyself, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal } from '@/pages/service/request'
import { entriesIn, written } from '@/pages/service/texts'
import { priorities } from '../task/types'
import { codeOf, kinds } from './parts/codes'
import type { TargetForm, TargetKind, TargetListRow, TargetPlanFields, TargetPlanItem } from './types'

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
  if (!record) throw new Gone('该目标已删除')
  return {
    ...record,
    done: Number(record.progess) === 1,
    copies: detail.seeUser ?? [],
    plans: detail.tragetContentList || [],
  }
}

/** Who only gets a copy of a target looks on. Of its publisher the record tells name and picture alone. */
export function isOnlyCopied({
  copies,
  userId: responsible,
  userNameU,
  userAvatarU,
}: Awaited<ReturnType<typeof target>>) {
  const isPublisher = isMyself(userNameU, userAvatarU)
  return copies.some((copy) => sameId(copy.userId, userId())) && !sameId(responsible, userId()) && !isPublisher
}

/** A stored target as its form holds it. */
async function targetInForm(id: Id): Promise<TargetForm> {
  const stored = await target(id)
  if (isOnlyCopied(stored)) throw new Refusal('该目标只是抄送给您，不能修改')
  const tasktype = codeOf(kinds, stored.type)
  const prioritytype = codeOf(priorities, stored.state)
  return {
    projectname: stored.name ?? '',
    content: stored.content ?? '',
    period: { task: kinds[tasktype]!, tasktype: tasktype as TargetKind, taskmonth: written(stored.creTime) },
    targetpeople: written(stored.userIdName),
    targetpeopleid: stored.userId,
    seeUserIdL: stored.copies.map(({ userId, userName, avatar }) => ({ fullname: userName, avatar, id: userId })),
    seeUserNum: stored.copies.length,
    imgUrl: entriesIn(stored.imgUrl),
    priority: priorities[prioritytype]!,
    prioritytype,
  }
}

function targetSent(form: TargetForm) {
  const { user_id: creId, com_Id: comid } = currentUser()
  return {
    targetName: form.projectname,
    targetContent: form.content,
    targetType: form.period.tasktype,
    targetUserId: form.targetpeopleid,
    targetState: form.prioritytype,
    imgUrl: form.imgUrl.join(),
    creId,
    creTime: form.period.taskmonth,
    seeUserId: form.seeUserIdL.map(({ id }) => id).join(),
    comid,
  }
}

export const targetStore: RecordStore<TargetForm, TargetListRow & { id: Id }> = {
  read: targetInForm,
  add: (form) => ask('targetsave', targetSent(form), { accept: onlyZero }),
  change: (id, form) => ask('updateTarget', { ...targetSent(form), id, flag: 0 }, { method: 'FORM', accept: onlyZero }),
  listed: { rows: () => publishedTargets(0), shows: ({ id }) => targetInForm(id) },
}
export const removeTarget = (id: Id, form: TargetForm) =>
  ask('updateTarget', { ...targetSent(form), seeUserId: '', id, flag: 1 })

export const markTarget = (id: Id, done: boolean) => ask('tragetSucess', { flag: done ? 1 : 0, id })

const planSent = ({ title = '', content = '', imgUrl = '', flag }: TargetPlanFields, tragetId: Id) => ({
  title,
  content,
  imgUrl,
  flag,
  userId: userId(),
  tragetId,
})
const changePlan = (tragetId: Id, id: Id, plan: TargetPlanFields, code: 0 | 1) =>
  ask('updateTragetContent', { ...planSent(plan, tragetId), code, tragetContentId: id })
/** What people plan to do for a target. */
export const planStore = (tragetId: Id): RecordStore<TargetPlanFields, TargetPlanItem> => ({
  read: async (id) => (await target(tragetId)).plans.find((plan) => sameId(plan.id, id)),
  add: (plan) => ask('saveTragetContent', planSent(plan, tragetId)),
  change: (id, plan) => changePlan(tragetId, id, plan, 0),
  listed: {
    rows: async () => (await target(tragetId)).plans.filter(({ name }) => name === currentUser().user_name),
    shows: ({ title, content, imgUrl }) => ({ title, content, imgUrl }),
  },
})
export const removePlan = (tragetId: Id, plan: TargetPlanItem) => changePlan(tragetId, plan.id, plan, 1)
