import { currentUser } from '@/pages/service/currentUser'
import { today } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, type PickedPersonEntry, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { entriesIn, written } from '@/pages/service/texts'
import { kindFields, kindText, priorityText } from './parts/codes'
import { priorities, type SentTask, type TaskFormState, type TaskPerson, type TaskPlan, type TaskRecord } from './types'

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
const chosen = ({ type, month = '' }: Choice) => ({ userId: userId(), month, ...(type !== undefined && { type }) })
/** Those of a kind, and of a month where they count for one; all without a choice, which then names no month either. */
export const sentTasks = async (choice?: Choice) =>
  (await ask('taskForMySend', choice ? chosen(choice) : { userId: userId() }))?.taskMeSend
export const copiedTasks = async (choice: Choice) => (await ask('taskForMySee', chosen(choice)))?.taskMeSend

/** A task with its people, its plans and what happened to it. */
export async function task(taskId: Id) {
  const answer = await ask('taskDetial', { taskId, userId: userId(), comid: currentUser().com_Id })
  const record = answer?.taskListDetial?.[0]
  if (!record) throw new Gone('该任务已删除')
  return {
    ...record,
    done: Number(answer.state) === 1,
    members: answer.selectTaskForTaskUser ?? [],
    copies: answer.selectTaskForTaskForSeeTask ?? [],
    plans: answer.discussList ?? [],
    history: answer.taskSucessList ?? [],
  }
}

/** Only who has published a task changes it. */
export const isOwn = ({ userId: author }: Pick<TaskRecord, 'userId'>) => sameId(author, userId())

const picked = ({ userId, userName, avatar }: TaskPerson) => ({ fullname: userName, avatar, id: userId })

/** A stored task as its form holds it. */
async function taskInForm(id: Id) {
  const stored = await task(id)
  if (!isOwn(stored)) throw new Refusal('只有发布人可以修改任务')
  return {
    content: stored.content,
    task_userList: stored.members.map(picked),
    seeUserIdL: stored.copies.map(picked),
    seeUserNum: stored.copies.length,
    imgUrl: entriesIn(stored.imgUrl),
    jiezhitime: written(stored.endTime),
    priority: priorityText(stored.priority),
    ...kindFields(kindText(stored.type)),
    taskmonth: written(stored.monthTime),
  }
}
const ids = (people: readonly PickedPersonEntry[]) => people.map(({ id }) => id).join()

const taskSent = (form: TaskFormState) => ({
  content: form.content,
  taskUserIds: ids(form.task_userList),
  seeUserIds: ids(form.seeUserIdL),
  imgUrl: form.imgUrl.join(),
  endTime: form.jiezhitime,
  priority: priorities.indexOf(form.priority as '中'),
  creId: userId(),
  type: form.tasktype,
  monthTime: form.showmonth ? form.taskmonth : '',
})
export const taskStore: RecordStore<TaskFormState, SentTask, Awaited<ReturnType<typeof taskInForm>>> = {
  read: taskInForm,
  add: (form) => ask('addTask', { ...taskSent(form), comid: currentUser().com_Id }, { accept: onlyZero }),
  change: (taskId, form) => ask('updateTask', { ...taskSent(form), taskId }, { accept: onlyZero }),
  listed: {
    rows: ({ tasktype: type, taskmonth: month }) => sentTasks({ type, month }),
    shows: ({ id }) => taskInForm(id),
  },
}
export const removeTask = (taskId: Id) => ask('delTask', { taskId, userId: userId() }, { accept: onlyZero })

export const planStore = (taskId: Id): Addition<Pick<TaskPlan, 'content'>, TaskPlan> => ({
  add: ({ content }) => ask('addSucessDicuss', { content, taskId, userId: userId() }),
  listed: {
    rows: async () => (await task(taskId)).plans.filter(({ userName }) => userName === currentUser().user_name),
    shows: ({ content }) => ({ content }),
  },
})
export const markTask = (taskId: Id, done: boolean) =>
  ask('sucessTask', { state: done ? 1 : 0, taskId, userId: userId(), sucessTime: today() })
