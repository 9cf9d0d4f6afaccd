import { parkedForm } from '@/pages/service/parkedForm'
import type { Id, PickedPersonEntry } from '@/pages/service/people'

/** Priorities of tasks and targets by their codes. */
export const priorities = ['低', '中', '高'] as const

/** What a task's own page tells of it. */
export interface TaskRecord {
  taskId: Id
  content: string
  /** 0 a common task, 1 one that counts for the assessment of `monthTime`. */
  type: number | string
  monthTime: string
  endTime: string
  priority: number | string
  /** Public addresses of its pictures, joined by ",". */
  imgUrl: string
  /** Its creator. */
  userId: Id
  userName: string
  avatar: string
  creTime: string
}

export interface TaskPerson {
  userId: Id
  userName: string
  avatar: string
}

export interface TaskPlan {
  userName: string
  avatar: string
  content: string
  creTime: string
}

/** Something that happened to a task, such as "修改任务". */
export interface TaskEvent {
  userName: string
  avatar: string
  historyName: string
  content: string
  time: string | undefined
}

export interface TaskDetail {
  taskListDetial: TaskRecord[] | undefined
  /** 1 when it is done. */
  state: number | string
  selectTaskForTaskUser: TaskPerson[] | undefined
  selectTaskForTaskForSeeTask: TaskPerson[] | undefined
  discussList: TaskPlan[] | undefined
  taskSucessList: TaskEvent[] | undefined
}

interface ListedTask {
  content: string
  state: number | string
  endTime: string
}
export interface ReceivedTask extends ListedTask {
  taskId: Id
  avatar: string
  /** Whose picture it is; only some servers tell. */
  userName?: string
  priority: number | string
  /** The members' names. */
  FollowUserlist: string
}
export interface SentTask extends ListedTask {
  id: Id
  FollowUserlist: string
}
export interface CopiedTask extends ListedTask {
  id: Id
  avatar: string
  name: string
}

interface TaskFields {
  content: string
  /** Ids, joined by ",". */
  taskUserIds: string
  seeUserIds: string
  imgUrl: string
  endTime: string
  priority: number
  creId: Id
  type: number
  monthTime: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    addTask: { sent: TaskFields & { comid: Id }; result: object }
    updateTask: { sent: TaskFields & { taskId: Id }; result: object }
    delTask: { sent: { taskId: Id; userId: Id }; result: object }
    taskDetial: { sent: { taskId: Id; userId: Id; comid: Id }; result: TaskDetail }
    sucessTask: { sent: { state: 0 | 1; taskId: Id; userId: Id; sucessTime: string }; result: object }
    addSucessDicuss: { sent: { content: string; taskId: Id; userId: Id }; result: object }
    taskForMyList: {
      sent: { userId: Id; pageNum: number }
      result: { taskMe: ReceivedTask[] | undefined; page: { pages: number } | undefined }
    }
    /** Without type it answers all, and with an empty month those of every month. */
    taskForMySend: {
      sent: { userId: Id; type?: Id; month?: string }
      result: { taskMeSend: SentTask[] | undefined }
    }
    taskForMySee: { sent: { userId: Id; type?: Id; month: string }; result: { taskMeSend: CopiedTask[] | undefined } }
  }
}

/** The task form while its picker is open. */
export interface TaskFormState {
  /** The form changes a stored task, whose id is `taskid`. */
  delbutton?: boolean
  taskid?: string
  content: string
  task_userList: PickedPersonEntry[]
  seeUserIdL: PickedPersonEntry[]
  seeUserNum: number
  /** Addresses of the stored pictures, and what the form shows of them. */
  imgUrl: string[]
  image?: string[]
  jiezhitime: string
  /** In words, as is `task`, the kind. */
  priority: string
  task: string
  taskmonth: string
  tasktype: number
  showmonth: boolean
  /** Whom the picker chooses: 1 members, 2 those who get a copy. */
  apply?: 1 | 2
}
export const taskForm = parkedForm<TaskFormState>('taskback_data')

/** Which tasks a list shows, and its title. */
type ListValues = { type?: Id; name?: string; month?: string }

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/task/build_task': { id?: Id }
    /** `chooseback` names the list that leads there: 1 received, 2 published, 3 copied tasks. It lies below with `needback`. */
    'pages/application/task/task_details': { id: Id; chooseback?: 1 | 2 | 3; needback?: 1 }
    'pages/application/task/memake_task_List': ListValues
    'pages/application/task/chaosong_task': ListValues
  }
}
