import { parkedForm } from '@/pages/service/parkedForm'
import type { Id } from '@/pages/service/people'

/** A month, and between which days its assessments are filled in. */
export type AssessmentPeriod = Pick<MonthlyAssessment, 'month' | 'beginTime' | 'endTime'>

/** A member's assessment of one month. */
export interface MonthlyAssessment {
  id: Id
  month: string
  /** 1 once its owner has filled it in. */
  state: number | string
  userId: Id
  userName: string
  avatar: string
  /** How the month's work went, in the owner's words. */
  content: string
  /** The owner's own grade: a letter. */
  source: string | null | undefined
  SubmitTime: string
  /** Between these days it is to be filled in. */
  beginTime: string
  endTime: string
}

export interface AssessmentReviewer {
  userId: Id
  userName: string
  avatar: string
  /** 1 once the grade is given. */
  state: number | string
  /** The grade: a letter. */
  source: string
  /** The reason. */
  other: string
}

/** What somebody has said to a task. */
export interface TaskRemark {
  avatar: string
  userName: string
  content: string
  creTime: string
}

export interface CountedTask {
  content: string
  discussList: TaskRemark[] | undefined
}

export interface AssessmentDetail {
  checkmonthList: MonthlyAssessment[] | undefined
  taskList: CountedTask[] | undefined
  checkMonthLeaderList: AssessmentReviewer[] | undefined
  /** The owner's report on the month. */
  dailList: { content: string }[] | undefined
}

/** A grade that members may give themselves; its first letter is what records keep. */
export interface GradeSetting {
  name: string
  meter: string | number
}

interface ToReview {
  checkId: Id
  avatar: string
  userName: string
}

/** What an assessment shows in the list of a month. */
interface VisibleAssessment {
  id: Id
  userAvatat: string
  userName: string
  source: string | null
  leaderName: string | null
  leaderSource: string | null
  month: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    subCheckMonthList: {
      sent: { userId: Id }
      result: {
        checkMonthLsit: Pick<MonthlyAssessment, 'id' | 'month' | 'state' | 'userName'>[] | undefined
        /** How many wait for the user's grade, and how many of their own aren't filled in. */
        submitCheckListSize: number | undefined
        noSubCheckList: number | undefined
      }
    }
    checkSettingList: { sent: { comid: Id }; result: { checkList: GradeSetting[] | undefined } }
    monthCheckDetial: { sent: { checkmonthcheckId: Id }; result: AssessmentDetail }
    userSubCheckMonth: {
      sent: { content: string; checkUsers: string; Mysource: string; checkMonthchekId: Id; userId: Id }
      result: object
    }
    leaderSubSource: {
      sent: { checkmonthcheckId: Id; source: string; leaderUserId: Id; other: string }
      result: object
    }
    myNoCheckmonthList: {
      sent: { userId: Id }
      result: { submitCheckList: (ToReview & { month: string })[] | undefined }
    }
    myYCheckmonthList: { sent: { userId: Id; month: string }; result: { submitCheckList: ToReview[] | undefined } }
    mySeeChecklList: {
      sent: { userId: Id; month: string; comid: Id; pageNum: number; codinUserId: string }
      result: { page: { pages: number } | undefined; checkSeeList: VisibleAssessment[] | undefined }
    }
    /** `flag` 1 tells that the month is launched; anything else, that it had been before. */
    sendMonthCheck: {
      sent: { beginTime: string; endTime: string; creTime: string; comid: Id; userId: Id }
      result: { flag: number | string }
    }
    noCheckList: {
      sent: { comid: Id }
      result: { submitCheckList: { userId: Id; userName: string }[] | undefined }
    }
    /** Answers a plain word. */
    setNoCheckMonthUser: { sent: { userIdList: string; comid: Id }; body: string }
  }
}

/** The self-assessment while its reviewers are chosen. */
export interface AssessmentFormState {
  content: string
  assessmentid: string
  /** The owner's own grade. */
  LV: string
  /** The month's tasks, as the JSON of a text. */
  taskmonth: string
  alllihuiList: TaskRemark[]
  /** The month. */
  needname: string
  /** The reviewers' names and ids, each joined by ",". */
  peoplename: string
  peopleid: string
}
export const assessmentForm = parkedForm<AssessmentFormState>('newkaoheList')

declare module '@/platform/window/types' {
  interface PageValues {
    /** `id` is the menu entry that holds the rights. */
    'pages/application/assessment/user_assessment': { id?: Id }
    'pages/application/assessment/make_assessment': { id: Id }
    'pages/application/assessment/details_assessment': { id: Id }
    'pages/application/assessment/content_assessment': { id: Id }
    'pages/application/assessment/complete_assessment_bymonth': { month: string }
    'pages/application/assessment/complete_assessment_bymemonth': { month: string }
  }
}
