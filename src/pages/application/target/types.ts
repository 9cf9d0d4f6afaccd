import { parkedForm } from '@/pages/service/parkedForm'
import type { Id, PickedPersonEntry } from '@/pages/service/people'

/** 0 a month's target, 1 a quarter's, 2 a year's. */
export type TargetKind = 0 | 1 | 2

/** A target as its own page and the list of received ones tell it. */
export interface TargetRecord {
  id: Id
  name: string
  content: string
  type: number | string
  /** Its period, such as "2026-05", "2026年第三季度" or "2026". */
  creTime: string
  /** The priority, 0 to 2. */
  state: number | string
  /** 1 when it is done. */
  progess: number | string
  /** Who is responsible for it. */
  userId: Id
  userIdName: string
  /** Who published it, and when. */
  userNameU: string
  userAvatarU: string
  currentTime: string
  /** Public addresses of its pictures, joined by ",". */
  imgUrl: string
}

/** The same in the other lists. */
export interface TargetListRow {
  targetName: string
  targetType: number | string
  targetState: number | string
  targetCreTime: string
  progess: number | string
  /** Who is responsible for it. */
  userName: string
  userNameU: string
  userAvatarU: string
  currentTime: string
}

/** What somebody plans to do for a target, as it is written. */
export interface TargetPlanFields {
  title: string
  content: string
  imgUrl: string
  /** Goes back to the server as it came. */
  flag: number | string
}
export interface TargetPlanItem extends TargetPlanFields {
  id: Id
  name: string
  avatar: string
}

export interface TargetDetail {
  targeList: TargetRecord[] | undefined
  /** Who gets a copy. */
  seeUser: { userId: Id; userName: string; avatar: string }[] | undefined
  tragetContentList: TargetPlanItem[] | undefined
}

interface TargetFields {
  targetName: string
  targetContent: string
  targetType: number
  targetUserId: Id
  targetState: number
  imgUrl: string
  creId: Id
  /** The period. */
  creTime: string
  /** Who gets a copy, joined by ",". */
  seeUserId: string
  comid: Id
}

interface PlanSent extends TargetPlanFields {
  userId: Id
  tragetId: Id
}

interface JoinedList<Row> {
  taretList: { tragetList: Row[] | undefined; page: { pages: number } | undefined } | undefined
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    targetList: {
      sent: { userId: Id; pageCurrent: number }
      result: { taretList: TargetRecord[] | undefined; page: number | undefined }
    }
    targetListDetial: { sent: { targetId: Id }; result: { targetListDetail: TargetDetail | undefined } }
    targetsave: { sent: TargetFields; result: object }
    /** `flag` 0 changes the target, 1 deletes it. */
    updateTarget: { sent: TargetFields & { id: Id; flag: 0 | 1 }; result: object }
    tragetSucess: { sent: { flag: 0 | 1; id: Id }; result: object }
    saveTragetContent: { sent: PlanSent; result: object }
    /** `code` 0 changes the plan, 1 deletes it. */
    updateTragetContent: { sent: PlanSent & { code: 0 | 1; tragetContentId: Id }; result: object }
    targetForMeSend: { sent: { userId: Id; pageCurrent: number }; result: JoinedList<TargetListRow & { id: Id }> }
    targetSeeList: { sent: { userId: Id; pageCurrent: number }; result: JoinedList<TargetListRow & { targetId: Id }> }
    targetTimeList: {
      sent: { flag: TargetKind }
      result: { taretList: { creTime: string }[] | undefined }
    }
    /** `name` is the period, `codinUserId` the searched text. */
    targetForMeGet: {
      sent: { flag: TargetKind; name: string; pageCurrent: number; userId: Id; codinUserId: string }
      result: JoinedList<TargetListRow & { id: Id }>
    }
  }
}

/** The target form while one of its pickers is open. */
export interface TargetFormState {
  /** The form changes a stored target, whose id is `targetid`. */
  delbutton?: boolean
  targetid?: string
  projectname: string
  content: string
  /** The kind in words, and its code. */
  task: string
  tasktype: TargetKind
  /** The period. */
  taskmonth: string
  /** Who is responsible. */
  targetpeople: string
  targetpeopleid: Id
  seeUserIdL: PickedPersonEntry[]
  seeUserNum: number
  imgUrl: string[]
  /** In words, and its code. */
  priority: string
  prioritytype: number
}
/** What is written of a target. Its kind and its period are one thing: a month is no period of a year's target. */
export interface TargetForm extends Omit<TargetFormState, 'task' | 'tasktype' | 'taskmonth'> {
  period: Pick<TargetFormState, 'task' | 'tasktype' | 'taskmonth'>
}
export const targetForm = parkedForm<TargetFormState>('targetback_data')

declare module '@/platform/window/types' {
  interface PageValues {
    /** With `updatetarget` the form changes the target. */
    'pages/application/target/target_newadd': { targetid?: Id; updatetarget?: 1 }
    /** `seetype` 1 only shows it. */
    'pages/application/target/target_detail': { targetid: Id; seetype?: 1 }
    'pages/application/target/target_mylist': { current: TargetKind; date: string }
  }
}
