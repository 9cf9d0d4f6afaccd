import { settings } from '@/app/settings'
import { currentUser } from '@/pages/service/currentUser'
import { today } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'

const userId = () => currentUser().user_id

const received = pagedEndpoint('taskForMyList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.taskMe',
})
/** Entries without a text are no tasks. */
export async function receivedTasks(page: number) {
  const answer = await received(page, { userId: userId() })
  return { ...answer, rows: answer.rows?.filter((task) => task?.content) }
}

interface Choice {
  type?: Id
  month?: string
}
export const sentTasks = async (choice: Choice = {}) =>
  (await ask('taskForMySend', { userId: userId(), ...choice }))?.taskMeSend
export const copiedTasks = async (choice: Choice) =>
  (await ask('taskForMySee', { userId: userId(), ...choice }))?.taskMeSend

/** A task with its people, its plans and what happened to it. */
export async function task(taskId: Id) {
  const answer = await ask('taskDetial', { taskId, userId: userId(), comid: currentUser().com_Id })
  const record = answer?.taskListDetial?.[0]
  if (!record) throw new Refusal('该任务已删除', 200, answer)
  return {
    ...record,
    done: Number(answer.state) === 1,
    members: answer.selectTaskForTaskUser ?? [],
    copies: answer.selectTaskForTaskForSeeTask ?? [],
    plans: answer.discussList ?? [],
    history: answer.taskSucessList ?? [],
  }
}

export interface TaskDraft {
  content: string
  members: readonly { id: Id }[]
  copies: readonly { id: Id }[]
  imgUrl: string
  endTime: string
  priority: number
  type: number
  monthTime: string
}

const ids = (people: readonly { id: Id }[]) => people.map(({ id }) => id).join()

export function saveTask(taskId: Id | undefined, { members, copies, ...fields }: TaskDraft): Promise<object> {
  const sent = { ...fields, taskUserIds: ids(members), seeUserIds: ids(copies), creId: userId() }
  return taskId
    ? ask('updateTask', { ...sent, taskId }, { accept: onlyZero })
    : ask('addTask', { ...sent, comid: currentUser().com_Id }, { accept: onlyZero })
}
export const removeTask = (taskId: Id) => ask('delTask', { taskId, userId: userId() }, { accept: onlyZero })

export const addPlan = (taskId: Id, content: string) => ask('addSucessDicuss', { content, taskId, userId: userId() })
export const markTask = (taskId: Id, done: boolean) =>
  ask('sucessTask', { state: done ? 1 : 0, taskId, userId: userId(), sucessTime: today() })

/** Enters a task's picture in the company's shared disk, where all of them lie in one folder. */
export const keepInSharedDisk = (discUrl: string, name: string) =>
  ask('savePublicDisc', {
    name,
    userId: userId(),
    state: 2,
    discUrl,
    flag: 1,
    pid: settings.pictureDiscId,
    comid: currentUser().com_Id,
  })
