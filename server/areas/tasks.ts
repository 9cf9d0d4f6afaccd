/*
 * Handles tasks that one person gives to several others, with readers who get a copy, comments and
 * a history of events. Each request first fetches the task through a check that fits it: the
 * creator alone may change or delete, while creator, members and copied readers may look and
 * comment. Changes are stored first, then written into the history, and members who are new to the
 * task get a push. A marker of the newest task that a user has looked at feeds the count in the
 * message tab.
 */
import {
  type Call,
  endpoint,
  gone,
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
  seedOnce,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { lastSeen } from '../core/lastSeen.ts'
import { stamp } from '../core/times.ts'
import { type Task, taskPlans, tasks } from '../registers/tasks.ts'

menuEntry('tasks', { name: '任务', icon: 'list-todo', requestAddr: '/pages/application/task/task_home' })

/** What happened to a task besides its plans. */
const events = records<{ task: number; userId: number; historyName: string; content: string; time: string }>(
  'taskEvents',
)
/**
 * The list of received tasks moves this marker, and the unread counter reads it.
 */
const received = lastSeen('tasks')

/**
 * Someone no longer on record gets an empty name, so old tasks and events can still be shown.
 */
const nameOf = (userId: number) => people.get(userId)?.name ?? ''
const avatarOf = (userId: number) => people.get(userId)?.avatar ?? ''
const namesOf = (userIds: number[]) => userIds.map(nameOf).join('、')
const entryOf = (userId: number) => ({ userId, userName: nameOf(userId), avatar: avatarOf(userId) })

function record(task: number, userId: number, historyName: string, content: string): void {
  events.add({ task, userId, historyName, content, time: stamp() })
}

function taskOf(id: number | string): Stored<Task> {
  return tasks.get(id) ?? gone('该任务已删除')
}

/** A task for those whom it concerns: who created it, who does it and who gets a copy. */
function taskFor(id: number | string, userId: number): Stored<Task> {
  const task = taskOf(id)
  // Everybody else is refused, even within the same company.
  if (![task.creId, ...task.members, ...task.copies].includes(userId)) refuse('您不能查看该任务')
  return task
}

function ownTask(id: number | string, userId: number | string): Stored<Task> {
  const task = taskOf(id)
  // The id may come from the request as text, hence the conversion before comparing.
  if (task.creId !== Number(userId)) refuse('只有发布人可以修改或删除任务')
  return task
}

/** Tells those of a task's members who have just become it. */
function tell(task: Stored<Task>, before: readonly number[] = []): void {
  // On a change from members 3 and 25 to 3 and 26, only 26 gets the message. A creator who is also
  // a member gets none.
  for (const member of task.members)
    if (member !== task.creId && !before.includes(member))
      push(member, { title: '任务', content: `${nameOf(task.creId)}给您安排了任务：${task.content}` })
}

type FormField = 'content' | 'taskUserIds' | 'seeUserIds' | 'imgUrl' | 'endTime' | 'priority' | 'type' | 'monthTime'

function fieldsOf(call: Call<FormField>): Omit<Task, 'creId' | 'state' | 'creTime'> {
  const type = call.number('type') === 1 ? 1 : 0
  // Input is brought into range instead of being refused: a priority of 7 becomes 2, -1 becomes 0,
  // and a missing one is 1. A type other than 1 counts as 0 and drops the month, so a task of type
  // 0 never keeps one.
  const fields = {
    content: call.text('content'),
    members: call.list('taskUserIds').map(Number),
    copies: call.list('seeUserIds').map(Number),
    imgUrl: call.text('imgUrl'),
    endTime: call.text('endTime'),
    priority: Math.min(2, Math.max(0, call.number('priority', 1))) as Task['priority'],
    type: type as Task['type'],
    monthTime: type ? call.text('monthTime') : '',
  }
  // Both callers read the form before they write, so a refusal here leaves the register untouched.
  if (!fields.content) refuse('请输入任务详情')
  if (!fields.members.length) refuse('请选择用户')
  return fields
}

endpoint('addTask', (call) => {
  const { id: creId } = personOf(call.text('creId'))
  const task = tasks.add({ ...fieldsOf(call), creId, state: 0, creTime: stamp() })
  // The event needs the task's id, so the task has to be stored first.
  record(task.id, creId, '创建任务', `负责人 ${namesOf(task.members)}`)
  tell(task)
  return ok()
})

/**
 * This is also the list of fields that updateTask compares, and its order is the order of the
 * names in the history. A field missing here would change without a trace.
 */
const labels: Partial<Record<keyof Task, string>> = {
  content: '任务详情',
  members: '任务成员',
  copies: '抄送',
  imgUrl: '图片',
  type: '任务类型',
  monthTime: '考核月份',
  endTime: '截止时间',
  priority: '优先级',
}

endpoint('updateTask', (call) => {
  // The state before the patch is kept for two comparisons: which fields differ, and who is new
  // among the members.
  const before = ownTask(call.text('taskId'), call.text('creId'))
  const task = tasks.patch(before.id, fieldsOf(call))
  // The form yields new arrays each time, which would never be equal as objects. As text, two
  // lists of 3 and 25 are both "3,25" and count as unchanged.
  const changed = (Object.keys(labels) as (keyof Task)[]).filter(
    (field) => String(before[field]) !== String(task[field]),
  )
  // Saving the form without a difference leaves no entry. The event goes to the creator, as nobody
  // else gets past ownTask.
  if (changed.length) record(task.id, task.creId, '修改任务', changed.map((field) => labels[field]).join('、'))
  tell(task, before.members)
  return ok()
})

endpoint('delTask', (call) => {
  const { id } = ownTask(call.text('taskId'), call.text('userId'))
  // Comments and events refer to the task by id, so they go together with it or not at all.
  transaction(() => {
    tasks.remove(id)
    taskPlans.forget(id)
    events.removeWhere({ task: id })
  })
  return ok()
})

// A successor does what is still open. Without one the publisher finds somebody else.
onLeaving((person, successor) => {
  if (!successor) return
  // Finished tasks keep their members as a record of who did them.
  for (const before of tasks.where(({ state, members }) => !state && members.includes(person.id))) {
    // The successor may already be a member: replacing 25 by 3 in the list 3, 25 gives 3 twice,
    // and the set leaves one.
    const members = [...new Set(before.members.map((id) => (id === person.id ? successor.id : id)))]
    // The former members are passed along, so a successor who already had the task isn't told
    // again.
    tell(tasks.patch(before.id, { members }), before.members)
    record(before.id, person.id, '移交任务', `负责人 ${namesOf(members)}`)
  }
})

endpoint('taskDetial', (call) => {
  const reader = personOf(call.text('userId'))
  // The fields named here are sent in another form or place, and only the rest is spread into the
  // reply. There entryOf adds the creator's id, name and avatar.
  const { id: taskId, creId, members, copies, state, creTime, ...task } = taskFor(call.text('taskId'), reader.id)
  return ok({
    taskListDetial: [{ ...task, ...entryOf(creId), taskId, creTime: creTime.slice(0, 16) }],
    state,
    selectTaskForTaskUser: members.map(entryOf),
    selectTaskForTaskForSeeTask: copies.map(entryOf),
    discussList: taskPlans
      .comments(taskId)
      .map(({ name, avatar, content, time }) => ({ userName: name, avatar, content, creTime: time.slice(0, 16) })),
    taskSucessList: events
      .where({ task: taskId })
      .toReversed()
      .map(({ userId, historyName, content, time }) => ({
        ...entryOf(userId),
        historyName,
        content,
        time: time.slice(0, 16),
      })),
  })
})

endpoint('sucessTask', (call) => {
  const { id: userId } = personOf(call.text('userId'))
  const { id, creId, members } = taskFor(call.text('taskId'), userId)
  // Copied readers get past taskFor, so they have to be stopped here.
  if (![creId, ...members].includes(userId)) refuse('只有发布人和负责人可以更改任务状态')
  // A value other than 1 opens the task again, and that is written into the history as well.
  const state = call.number('state') === 1 ? 1 : 0
  tasks.patch(id, { state })
  if (state) record(id, userId, '标记完成', '')
  else record(id, userId, '更改状态', '未完成')
  return ok()
})

endpoint('addSucessDicuss', (call) => {
  const { id: userId } = personOf(call.text('userId'))
  if (!call.has('content')) refuse('请输入计划列表')
  // The task is checked while the arguments are evaluated, so a refusal comes before any comment
  // is stored.
  taskPlans.comment(taskFor(call.text('taskId'), userId).id, userId, call.text('content'))
  return ok()
})

const newestFirst = (match: (task: Stored<Task>) => boolean) => tasks.where(match).toReversed()

endpoint('taskForMyList', (call) => {
  const { id: userId } = personOf(call.text('userId'))
  const own = newestFirst((task) => task.members.includes(userId))
  // The marker takes the newest of all received tasks, not of the page asked for, so opening any
  // page counts as having seen them. Without tasks the id is undefined.
  received.look(userId, own[0]?.id)
  const { rows, pages } = pageOf(own, call.number('pageNum'))
  return ok({
    taskMe: rows.map(({ id: taskId, creId, content, endTime, state, priority, members }) => ({
      taskId,
      content,
      endTime,
      state,
      priority,
      avatar: avatarOf(creId),
      userName: nameOf(creId),
      FollowUserlist: namesOf(members),
    })),
    page: { pages },
  })
})

/**
 * A filter that the request leaves out lets every task through; with both given, both must fit.
 */
const asked = (call: Call<'type' | 'month'>, task: Task) =>
  (!call.has('type') || task.type === call.number('type')) &&
  (!call.has('month') || task.monthTime === call.text('month'))

// Unlike the received tasks, the published and the copied ones are sent whole, without pages.
endpoint('taskForMySend', (call) =>
  ok({
    taskMeSend: newestFirst((task) => task.creId === call.number('userId') && asked(call, task)).map(
      ({ id, content, state, endTime, members }) => ({ id, content, state, endTime, FollowUserlist: namesOf(members) }),
    ),
  }),
)

endpoint('taskForMySee', (call) =>
  ok({
    taskMeSend: newestFirst((task) => task.copies.includes(call.number('userId')) && asked(call, task)).map(
      ({ id, creId, content, state, endTime }) => ({
        id,
        content,
        state,
        endTime,
        avatar: avatarOf(creId),
        name: nameOf(creId),
      }),
    ),
  }),
)

// Gives tasks that already exist a history to match their state. Both events take the creation
// time, and the completion is put down to the first member, so a finished task needs at least one.
seedOnce('taskEvents', () => {
  for (const { id, creId, members, state, creTime } of tasks.where()) {
    const event = { task: id, userId: creId, time: creTime }
    events.add({ ...event, historyName: '创建任务', content: `负责人 ${namesOf(members)}` })
    if (state) events.add({ ...event, userId: members[0]!, historyName: '标记完成', content: '' })
  }
})

unreadCounter(({ id }) => {
  const own = newestFirst((task) => task.members.includes(id))
  const [last] = own
  // Without any task there is no entry in the message tab. With some, the entry stays even when
  // its count is 0.
  if (!last) return []
  // A task counts while it is both newer than the marker and still open, so marking it as done
  // lowers the number without a look at the list. The text shown is that of the newest task,
  // counted or not. Replacing the blank by "T" gives the standard form, which is read as local
  // time.
  return [
    {
      type: 6,
      size: own.filter((task) => received.isNew(id, task) && !task.state).length,
      title: '任务',
      content: last.content,
      img: '/menu/tile/list-todo.png',
      time: '',
      timeLone: new Date(last.creTime.replace(' ', 'T')).getTime(),
      idValue: menuId('tasks'),
    },
  ]
})
