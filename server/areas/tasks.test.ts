/*
 * Tests the tasks through their requests: who may change, read and mark one, what its history
 * says, which list it appears in, and what happens when a member leaves. Each case adds its own
 * task from a shared form with one creator, two members and one copied reader, then picks it up as
 * the newest in the register.
 */
import { expect, it } from 'vitest'
import { ask, letGo, people } from '../core/index.ts'
import { tasks } from '../registers/tasks.ts'
import './accounts.ts'
import './tasks.ts'

const [chen, zhou, lin, gao] = [1, 2, 3, 25]
const form = {
  content: '盘点样品间',
  taskUserIds: `${lin},${gao}`,
  seeUserIds: `${chen}`,
  imgUrl: '',
  endTime: '',
  priority: 1,
  creId: zhou,
  type: 1,
  monthTime: '2031-05',
}
const detail = async (taskId: number) => (await ask('taskDetial', { taskId, userId: lin })).result
/**
 * Adding a task returns no id. The register lists tasks in the order in which they were added, so
 * the last one is the one just added.
 */
const newest = () => tasks.where().at(-1)!

it('lets only the creator change or delete a task, and writes down what happened', async () => {
  await ask('addTask', form)
  const { id: taskId } = newest()
  // A member may do the task but not edit or delete it: both requests must fail.
  expect((await ask('updateTask', { ...form, taskId, creId: lin, content: '别的' })).ret).toBe(-1)
  expect((await ask('delTask', { taskId, userId: lin })).ret).toBe(-1)

  await ask('updateTask', { ...form, taskId, priority: 2, endTime: '2031-05-20' })
  await ask('sucessTask', { taskId, state: 1, userId: lin })
  const { state, taskSucessList } = await detail(taskId)
  expect(state).toBe(1)
  // The history runs from the newest entry. The edit names just the two fields that differ from
  // the form, in the fixed order of the labels.
  expect(taskSucessList).toMatchObject([
    { userName: '林小雨', historyName: '标记完成' },
    { userName: '周明远', historyName: '修改任务', content: '截止时间、优先级' },
    { historyName: '创建任务' },
  ])
  await ask('delTask', { taskId, userId: zhou })
  expect((await ask('taskDetial', { taskId, userId: zhou })).ret).toBe(-1)
})

it('shows a task to those whom it concerns, and lets its creator and members mark it', async () => {
  // With a single member, the fourth person has no part in the task and serves as the outsider.
  await ask('addTask', { ...form, taskUserIds: `${lin}` })
  const { id: taskId } = newest()
  // Each row gives the expected ret for reading and for marking. Whoever has a copy may read and
  // comment, but not mark.
  for (const [userId, reads, marks] of [
    [zhou, 0, 0],
    [lin, 0, 0],
    [chen, 0, -1],
    [gao, -1, -1],
  ] as const) {
    expect((await ask('taskDetial', { taskId, userId })).ret).toBe(reads)
    expect((await ask('addSucessDicuss', { taskId, userId, content: '先量尺寸' })).ret).toBe(reads)
    expect((await ask('sucessTask', { taskId, userId, state: 1 })).ret).toBe(marks)
  }
})

it('sorts tasks into received, published and copied ones, by kind and month', async () => {
  await ask('addTask', form)
  const { id } = newest()
  const found = async (name: 'taskForMySend' | 'taskForMySee', userId: number, choice = {}) =>
    (await ask(name, { userId, ...choice })).result.taskMeSend.some((task: { id: number }) => task.id === id)
  // The month alone doesn't place a task: the checks below vary the type and the month in turn,
  // and each mismatch must hide it.
  const month = { type: 1, month: '2031-05' }
  expect((await ask('taskForMyList', { userId: gao, pageNum: 0 })).result.taskMe[0]).toMatchObject({
    taskId: id,
    FollowUserlist: '林小雨、高翔',
  })
  for (const [list, userId] of [
    ['taskForMySend', zhou],
    ['taskForMySee', chen],
  ] as const) {
    expect(await Promise.all([found(list, userId), found(list, userId, month)])).toEqual([true, true])
    expect(await found(list, userId, { type: 0, month: '' })).toBe(false)
    expect(await found(list, userId, { type: 1, month: '2031-06' })).toBe(false)
    // A member who neither created the task nor has a copy finds it in neither of these two lists.
    expect(await found(list, lin)).toBe(false)
  }
})

it('passes what somebody who leaves had still to do to the successor, once', async () => {
  await ask('addTask', form)
  const open = newest().id
  // The second task is finished before the member leaves, to show that only open work moves.
  await ask('addTask', form)
  const done = newest().id
  await ask('sucessTask', { taskId: done, state: 1, userId: lin })
  letGo(people.get(gao)!, people.get(lin))
  // The successor was already a member of the open task and must not be listed twice. The finished
  // one keeps both names.
  expect([open, done].map((id) => tasks.get(id)!.members)).toEqual([[lin], [lin, gao]])
})
