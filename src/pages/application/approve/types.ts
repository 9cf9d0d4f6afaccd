import type { DocumentEntry } from '@/pages/service/attachments'
import type { ChosenPerson, Id } from '@/pages/service/people'

export type { Id }

/** Whether both name the same thing; a missing id names nothing. */
export const same = (one: unknown, other: unknown) =>
  one !== undefined && one !== null && one !== '' && String(one) === String(other)

/** A template that the user may apply with. `code` and `ziDuan` go back to the server untouched. */
export interface TemplateListEntry {
  id: Id
  name: string
  /** 0 leave, 5 seal, 7 expense, 8 general; any other number is a model with fields of its own. */
  model: number | string
  code?: string
  ziDuan?: string
}

export interface TemplateClassGroup {
  name: string
  ApprovalList: TemplateListEntry[]
}

/** A template as `approvalDetail` tells it. */
interface TemplateColumns {
  name: string
  model: number | string
  processIntroduce: string
  /** The people who get a copy, ids joined by ",". */
  seeUseList: string
  seeUserNum: number | string
  modelName: string
  stepNum: number
  processLabel: Id
  labeName: string
}

/** A field of the template's model. */
export interface TemplateField {
  fileType: number
  filedName: string
  filedId: Id
  codeL: string
  /** "true" for a field that must be filled. */
  required: string
}

/** A row for each field; the first one carries the template itself, also where it has no fields. */
export type TemplateRows = [TemplateColumns & Partial<TemplateField>, ...TemplateField[]]

/** How a step finds its approver: 0 the applicant's leader, 1 a named person, 2 a post. */
export interface TemplateStepRow {
  id: Id
  name: string
  process: number
  flag: number | string
  userName: string | null
  approvalUserId: Id
}

/** Stands for a step's name where an approver is added to an application; no step of a template may be called so. */
export const addedStep = '临时步骤'

export interface FieldOption {
  id: Id
  name: string
}

/** Somebody who gets a copy. */
export interface CopyPerson {
  id: Id
  name: string
  avatar: string
  /** Stands as a note beside the name, such as the department. */
  fullname: string
}

/** What a form is sent with, from every sender alike. What a sender doesn't have is empty. */
export interface Submission {
  modelFiledCode: string
  modelFiledFlag: string
  /** Values of the template's own fields: "v_0=…&v_1=…". */
  value: string
  orderClassId: string
  orderUrl: string
  applytypeId: Id
  preRevokeStepId: Id
  approvalId: Id
  userId: Id
  content: string
  seeUserL: string
  apprivalStepId: Id
  imgUrl: string[]
  otherUrl: string
  type: Id
  beginTime: string
  endTime: string
  dayCount: string
  orderTime: string
  reimbursement: string
  submitId: Id
  userIdCondition: string
  theme: string
  approvalChild: string
}

/** Where an application of this template starts. */
export interface StartingStep {
  apprivalStepId: Id
  apprivalStepName: string
  approvalChild: string
  /** The approver; empty when the applicant must choose one. */
  userIdCondition: string
}

/** An application as `applyProcessDetailShow` answers it to the person who asks. */
export interface ApprovalApplication {
  applytype: ApplicationFieldRow[]
  /** The latest first. */
  approvalList: ApprovalStepEntry[]
  /** Approvers of the next step, joined by ","; empty when they must be chosen. */
  userIds: string
  /** Name of the next step; empty when none follows. */
  approvalName: string
  remorkStep: { flag: Id; endStep: number }
  approvalPendingList: { content: string }[]
  urgingList: { urgingCreTime: number | string; urgingTime: number | string }[]
  produceList: { value: string }[]
  selectSeeUserId: { userId: Id }[]
}

/** The application; one with fields of its own comes as a row for each field, all with the same columns beside it. */
export interface ApplicationFieldRow {
  name: string
  userId: Id
  avatar: string
  creteTime: string
  approvalName: string
  approvalId: Id
  applytypeNum: string
  theme: string
  content: string
  imgUrl: string
  otherUrl: string | null
  modelNum: number | string
  reimbursement: string
  typenameId: Id
  beginTime: string
  endTime: string
  dayCount: string
  orderClassId: string
  orderUrl: string
  orderTime: string
  tname: string | undefined
  ttype: number | undefined
  tvalue: string | undefined
  modelFiledId: Id | undefined
}

/** 0 pending, 1 agreed, 2 rejected, 3 rejected back to the applicant, 4 finished. */
export type ApprovalEntryState = 0 | 1 | 2 | 3 | 4

/** One handler's part in one step. */
export interface ApprovalStepEntry {
  id: Id
  approvalStepId: Id
  /** Handlers who decide side by side have the same number. */
  step: number
  approvalName: string
  name: string
  userId: Id
  avatar: string
  approvalType: ApprovalEntryState | string
  approvalTime: string
  approvalContent: string
  approvalImgUrl: string
  /** "1" once an approver was added after this handler. */
  approvalCode: string
}

/** A step that an application can be sent back to. */
export interface RejectTarget {
  id: Id
  name: string
  /** Missing for a step whose approver must be chosen. Where it is only empty, nobody has to be. */
  userName: string | null | undefined
  process: number
}

export interface SuspendReason {
  id: Id
  content: string
}

/** A row of the application lists; each list carries some of the fields. */
export interface ApprovalListRow {
  applytypeId: Id
  id: Id | undefined
  approvalName: string
  model: number | string | undefined
  approvalType: number | string | undefined
  /** 4 when finished. */
  other: number | string | undefined
  /** What the server says of the application's state. */
  shenPiUserName: string | undefined
  userId: Id | undefined
  name: string | undefined
  creater: string | undefined
  userIdName: string | undefined
  userName: string | undefined
  avatar: string | undefined
  createrAvator: string | undefined
  creteTime: string
  urgingCreTime: number | string | undefined
  state: number | undefined
}

export const leaveTypes: Record<string, string> = {
  1: '事假',
  2: '病假',
  3: '调休',
  4: '年假',
  5: '婚假',
  6: '产假',
  7: '工伤假',
  8: '陪产假',
  9: '孕产假',
  10: '探亲假',
  11: '哺乳假',
  12: '丧假',
  13: '其他',
}

export const sealKinds: Record<string, string> = {
  0: '公章',
  1: '合同专用章',
  2: '财务专用章',
  3: '发票专用章',
  4: '法人名章',
}

/** A field of the template's own model, with what the applicant entered. */
export interface ApplicationFieldValue {
  /** 1 line, 2 text, 3 number, 4 date, 5 one option, 6 several options, 7 date and time. */
  modeltype: number | string
  modelname: string
  /** Option names are joined by ","; an untouched date or choice holds the prompt, which the server expects. */
  modelcont: string
  id: Id
  codeL?: string
  /** "true" for a field that must be filled. */
  required?: string
}

/**
 * A form as it waits under `applyback_data` while a picker is open. Every form has the same record and leaves empty
 * what it doesn't ask.
 */
export interface ApplicationFormState {
  /** Which form: 1 expense or general, 2 seal, 3 leave, 9 a model with fields of its own. */
  apply: 1 | 2 | 3 | 9
  approvalId: Id
  /** Name of the template. */
  daohangname: string
  modeltype: Id
  needmoney: string
  content: string
  theme: string
  modlesotList: ApplicationFieldValue[]
  approvalChild: string
  apprivalStepId: Id
  apprivalSteName: string
  approvalUserId: Id
  /** The people who get a copy, ids joined by ",", and their number. */
  seeUserIdL: string
  seeUserNum: string
  imgUrl: string[]
  fileList: DocumentEntry[]
  reimbursement: string
  orderTime: string
  type: Id
  typenNme: string
  beginDate: string
  beginTime: string
  endDate: string
  endTime: string
  dateCount: string
  orderClassId: string
  orderUrl: string
  gongzhangname: string
  /** Both empty for a new application. */
  applytypeId: Id
  preRevokeStepId: Id
  /** The template's entry from the chooser; the submission hands parts of it back. */
  itemvalue?: Pick<TemplateListEntry, 'code' | 'ziDuan'>
}

/** An approval on an application. */
export interface Decision {
  applyTypeApprovalId: Id
  /** 1 agree, 0 reject. */
  code: 0 | 1
  /** Approvers of the next step, or of the step that the application goes back to. */
  userId: Id
  approvalContent: string
  approvalImgUrl: readonly string[]
  /** The step to go back to; empty for the applicant. */
  rejectId: Id
}

export interface Suspension {
  /** 1 to 6 months, or 9 until `endTime`. */
  flag: number
  pendingReson: Id
  endTime: string
}

interface PageCount {
  pages: number
  total: number
}
/** Two lists share these words, the three others those below. */
interface ListByNumber {
  sent: { name: Id; approvalId: Id; time: string; userId: Id; userNameV: string; pageNum: number }
  result: { approvalByMeList: ApprovalListRow[] | undefined; page: PageCount }
}
interface ListByCurrent {
  sent: { name: Id; approvalId: Id; time: string; userId: Id; seeUserId?: Id; condition: string; pageCurrent: number }
  result: { resultApprovalList: ApprovalListRow[] | undefined; page: PageCount }
}
interface TemplateClasses {
  sent: { userId: Id; comid: Id; condition?: string }
  result: { approvaClasslList: TemplateClassGroup[] | undefined }
}
type Done = object | undefined

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    approvalProcessShow: TemplateClasses
    approvalProcessShowF: TemplateClasses
    approvalDetail: { sent: { approvalId: Id; userId?: Id }; result: TemplateRows | undefined }
    processStepListByAll: {
      sent: { approvaId: Id; type: 1; userId?: Id }
      result: { approvalList: TemplateStepRow[] | undefined; nextNum: number }
    }
    selectApprovalFiledContentForId: { sent: { modelFileId: Id }; result: FieldOption[] | undefined }
    holidayApprovalList: { sent: { model: 0 }; result: { approvalList: FieldOption[] | undefined } }
    userChaoList: { sent: { userIdList: string }; body: CopyPerson[] }
    approvalConver: { sent: { approvalId: Id; value: string; userId: Id }; result: StartingStep }
    applyApproval: { sent: Submission; result: { applytypeId: Id } }

    applyProcessDetailShow: { sent: { applytypeId: Id; userId: Id }; result: ApprovalApplication }
    agreeorNotApproval: { sent: Decision & { myUserId: Id }; result: Done }
    rejectStepList: {
      sent: { approvalStepId: Id; id: Id }
      result: { approvalStepList: RejectTarget[] | undefined }
    }
    approvalTemp: {
      sent: { applytypeId: Id; applyTypeApprovalId: Id; stepNum: 0 | 1; approvalUserId: Id }
      result: Done
    }
    remarkBefore: { sent: { applytypeId: Id; approvalStepCode: string; step: number; id: Id }; result: Done }
    approvalUring: { sent: { userId: Id; applytypeId: Id }; result: Done }
    revoke: { sent: { applytypeId: Id }; result: Done }
    approvePendingUser: { sent: { userId: Id }; result: { userPengding: string } }
    approvePendingReason: { sent: { comId: Id }; result: { approvalByMeList: SuspendReason[] | undefined } }
    approvalPendingAdd: { sent: Suspension & { userId: Id; applytypeId: readonly Id[] }; result: Done }

    approveByMe: ListByNumber
    approvePendingByMe: ListByNumber
    futureApproval: ListByCurrent
    approveProcessEndByMe: ListByCurrent
    seeUserProcess: ListByCurrent
    myapplyProcessList: {
      sent: { userId: Id; condition: string; pageNum: number }
      result: {
        newList: ApprovalListRow[] | undefined
        page: PageCount
        /** How many applications wait for the user's decision, and how many the user has put aside. */
        mySize: number | string
        myGuaSize: number | string
      }
    }
  }
}

/** How the detail of an application is opened; the last four tell where "返回" goes. */
export type DetailValues = {
  applytypeId?: Id
  id?: Id | undefined
  userId?: Id | undefined
  approvalType?: number | string | undefined
  needmoney?: number | string | undefined
  chooseback?: number | string
  needback?: number
  back?: number
}

/** A new application names its template, one that came back also itself and the entry that rejected it. */
export type FormValues = {
  approvalId: Id
  needmoney?: number | string | undefined
  applytypeId?: Id
  preRevokeStepId?: Id
  chooseback?: string
  bohui?: 1
  approvalname?: string
  itemvalue?: TemplateListEntry
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/approve/approve': { id?: Id; applytypeId?: Id }
    'pages/application/approve/needapprove': { id?: Id; size?: number | string; flage?: string; chooseback?: number }
    'pages/application/approve/approve_process_byme': DetailValues
    'pages/application/approve/approve_process_sealbyme': DetailValues
    'pages/application/approve/approve_process_leavebyme': DetailValues
    'pages/application/approve/approve_process_custombyme': DetailValues
    'pages/application/approve/approve_process_description': {
      applytypeId: Id
      approvalname: string
      chooseback?: string
      needmoney?: string | undefined
    }
    'pages/application/approve/approve_process_desnew': { applytypeId: Id; userId?: Id | undefined }
    'pages/application/approve/approve_process_bohui': { applytypeId: Id }
    'pages/application/approve/approve_choosebypeople': { applytypeId: Id }
    'pages/application/approve/shenpi_people': { apprivalSteName: string }
    'pages/application/approve/askleave': FormValues
    'pages/application/approve/regionalseal': FormValues
    'pages/application/approve/Regionaltravel': FormValues
    'pages/application/approve/custom': FormValues
    'pages/application/approve/cuschoosehome': { value: ApplicationFieldValue }
  }
  interface PageAnswers {
    'pages/application/approve/shenpi_people': ChosenPerson
  }
}
