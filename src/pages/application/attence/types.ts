import type { Point } from '@/platform/points'
import type { ChosenPerson, Id } from '@/pages/service/people'
import type { PlanSetup } from './parts/planSetup'

/** What a punch of today is measured against. */
export interface CheckInRule {
  /** Radius in metres around the plan's point; a punch must lie nearer than that. */
  meter: number | string
  postionlng: number | string
  positionlat: number | string
  /** 1: an out-of-range punch goes to the leader for review. */
  flag: number | string
}

/** 1 morning start, 2 morning end, 3 afternoon start, 4 afternoon end. */
export type SlotNumber = 1 | 2 | 3 | 4

/** One punch that is due on a day. */
export interface PunchSlot {
  dayLogo: string
  id: Id
  /** When it is due, "hh:mm". */
  time: string
  /** When it was made, as the server recorded it. */
  hour: string
  /** Sign-in slots: "0" not made, "1" in time, "2" late. */
  signin: string
  /** Sign-out slots: "0" not made, "1" in time, "2" early. */
  signback: string
  /** The text "0" for a punch outside the radius; the number 0 is none. */
  ranges: unknown
  /** Reviews that wait for the leader. */
  rangCount: number
  /** The reason given with the punch. */
  /** Null where no reason was given; missing, an empty one. */
  describestr?: string | null
  /** Addresses joined by ",". */
  imgurl: string
  rangContent: string
  rangImgUrl: string
  /** Why the leader refused; only some servers tell. */
  leaderContent?: string
}

/** An out-of-range punch that waits for the leader's decision. */
export interface PunchReviewItem {
  id: Id
  attentanceId: Id
  userAvatar: string
  userUserName: string
  creTime: string
  address: string
  userContent: string
  userImgUrl: string
}

/** A punch of a past or present day in the statistics. */
export interface DayPunchRecord {
  time: string
  signin: number | string
  signback: number | string
  ranges: number | string
  hour: string
  describe: string
}

/** Counts by status: how often in a month. */
export interface StatusCounts {
  normalAttendanceCount: number
  lateAttendanceCount: number
  leaveAttendaceCount: number
  notSignOutCount: number
  notSignInCount: number
  rangesCount: number
}

export interface TeamMonthCount extends StatusCounts {
  name: string
  userId: Id
}

export interface MonthAttendanceCount extends StatusCounts {
  /** Days attended, and days due. */
  normalCount: number
  dayCount: number
}

/** One punch, made or missing, in the list behind a count. */
export interface StatusRecord {
  id: Id
  name: string
  avatar: string
  /** "yyyy-MM-dd" */
  date: string
  /** Which punch of the day, such as "上午上班". */
  slot: string
  time: string
  /** Empty where no punch was made. */
  hour: string
  describe: string
}

/** How many punches a day has: 0 none, 1 two (first and last slot), 2 four. */
export type PunchCount = 0 | 1 | 2

/** One weekday of a plan as the server keeps it. */
export interface PlanDayRecord {
  /** 1 Monday to 7 Sunday; 8 the default. */
  weekDay: number
  workCount: PunchCount
  gotoworktime: string
  morcommutetime: string
  /** The server's name lacks the "k" of `PlanPunchTimes`. */
  gooffwortime: string
  aftercommutetime: string
}

/** An attendance plan as the server answers it; its lists are joined by ",", or missing where they are empty. */
export interface AttendancePlan {
  id: Id
  name: string
  lat: number | string
  lng: number | string
  meter: number | string
  userIdList: string | null
  userNameList: string | null
  userAvatarList: string | null
  /** Dates with punches beside the week's order, and dates without. */
  modifyDate: string | null
  nomodifyDate: string | null
  /** 1: statutory holidays are days off. */
  code: number | string
}

/** The times of a day in the plan editor; "00" where none was chosen yet. */
export interface PlanPunchTimes {
  gotoworktime: string
  morcommutetime: string
  gooffworktime: string
  aftercommutetime: string
}

/** One row of the editor's work days: Monday to Sunday, then the default. */
export interface PlanDayEntry {
  /** Same as `value`: what two people change is told apart by it. */
  id: Id
  value: Id
  rule: PunchCount
  name: string
  checked: boolean
  timeList: PlanPunchTimes | []
}

export interface PlanSpecialDate {
  /** Only tells the rows apart: the digits of the date. */
  id: number
  date: string
}

/** The plan being edited, kept under `attencedayList` while its pages are open. */
export interface PlanEditorState {
  rule?: PunchCount
  workday?: string
  morentime?: PlanPunchTimes
  code?: 0 | 1
  dayList?: PlanDayEntry[]
  dayTime?: PlanSpecialDate[]
  nodayTime?: PlanSpecialDate[]
}

/** What the editor's form holds; what is `undefined` hasn't been set up. */
export interface PlanForm extends PlanEditorState {
  name: string
  meter: string
  place: Point | null
  members: ChosenPerson[] | undefined
}

/** A day of the week as a saved plan sends it. */
export interface PlanWeekTimeEntry {
  week: Id
  attentanceCountVa: PunchCount
  gotoworkVa?: string
  morcommuteVa?: string
  gooffworVa?: string
  aftercommuVa?: string
}

/** A day that the calendar marks with a short text. */
export interface SpecialDayMark {
  date: string
  info: string
}

/** A plan as the editor sends it; `plannameId` is its name. */
export interface PlanSubmission {
  plannameId: string
  lonlng: number
  lonlat: number
  meter: string
  /** JSON of `PlanWeekTimeEntry[]`. */
  weekTime: string
  /** Dates and ids, joined by ",". */
  dayTime: string
  noDayTime: string
  userIdList: string
  code: 0 | 1
}

type StatusValues = { code: number; month: string }
type SetupValues = { [Name in keyof PlanSetup]?: PlanSetup[Name] }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    getCheckWorkList: {
      sent: { time: string; userId: Id }
      result: { userRule: CheckInRule[] | undefined; data: PunchSlot[] | undefined }
    }
    /** `time` is when the punch is due; `status` 0 signs in, 1 signs out. */
    checkworkStorage: {
      sent: {
        userId: Id
        time: string
        id: Id
        lng: number
        lat: number
        address: ''
        status: 0 | 1
        imgurl: readonly string[]
        describe: string
      }
      result: object
    }
    saveRangeUser: {
      sent: { content: string; imgUrl: readonly string[]; attendanceId: Id; userId: Id }
      result: object
    }
    getUserCheckList: { sent: { userId: Id }; result: { checkList: PunchReviewItem[] | undefined } }
    /** `state` 1 agrees, 2 refuses. */
    updateleaderContent: { sent: { state: 1 | 2; contentValue: string; id: Id; attentanceId: Id }; result: object }

    attentanceList: { sent: { comId: Id }; result: { attentanceList: AttendancePlan[] | undefined } }
    /** The plan alone in its list, and its days with the default first. */
    attentanceDetialByPlanId: {
      sent: { comId: Id; planId: Id }
      result: { attentanceList: AttendancePlan[]; dakList: PlanDayRecord[] }
    }
    saveaAppAttentance: { sent: PlanSubmission & { userId: Id; comid: Id }; result: object }
    /** `flag` 1 deletes the plan. */
    updateAppAttentance: {
      sent: PlanSubmission & { userId: Id; comid: Id; planId: Id; flag: 0 | 1 }
      result: object
    }

    specialDayList: { sent: { time: string }; body: SpecialDayMark[] }
    /** `work` 0 makes the date a work day, 1 a day of rest. */
    addDateRest: { sent: { year: string; month: string; day: string; work: 0 | 1 }; result: object }

    dayCountByUser: { sent: { userId: Id; time: string }; result: { detail: DayPunchRecord[] | undefined } }
    monthCountByTeam: {
      sent: { userId: Id; time: string }
      result: { newList: (TeamMonthCount | null)[] | undefined }
    }
    /** Nothing for a month without statistics. */
    monthCountByUser: {
      sent: { userId: Id; time: string }
      result: { selectTrajectoryMonth: MonthAttendanceCount | undefined }
    }
    listDel: { sent: { code: string; beginTime: string; endTime: ''; userid: Id; departId: '' }; body: StatusRecord[] }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/user_attence': { id?: Id }
    'pages/application/attence/attencedetail': { attid: Id }
    'pages/application/attence/peopeldetail': { peopelname: string | null; peopleavater: string | null }
    'pages/application/attence/datedatail': { datevalueList: PlanDayRecord[] }
    'pages/application/attence/daydetail': { daytime: string | null; nodaytime: string | null }
    /** With `showupdate` 1 the plan `attid` is changed, else a new one made. */
    'pages/application/attence/new_attence_sethome': { attid?: Id; showupdate?: 1 }
    'pages/application/attence/new_attence_daytime': { time: PlanDayEntry }
    'pages/application/attence/new_attence': SetupValues
    'pages/application/attence/new_attence_dept': SetupValues
    'pages/application/attence/new_attence_is_attends': SetupValues
    'pages/application/attence/new_attence_members': SetupValues
    'pages/application/attence/month_person1': StatusValues
    'pages/application/attence/month_person2': StatusValues & { userid: Id }
  }
}
