import type { DocumentEntry } from '@/pages/service/attachments'

/** Ids come as numbers or texts; compare them with `same`. */
export type Id = number | string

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

/** One row of `approvalDetail`: a field of the template's model; the first row carries the template itself. */
export interface TemplateRow {
  name?: string
  model?: number | string
  processIntroduce?: string
  /** The people who get a copy, ids joined by ",". */
  seeUseList?: string
  seeUserNum?: number | string
  modelName?: string
  stepNum?: number
  processLabel?: Id
  labeName?: string
  fileType?: number
  filedName?: string
  filedId?: Id
  codeL?: string
  /** "true" for a field that must be filled. */
  required?: string
}

/** How a step finds its approver: 0 the applicant's leader, 1 a named person, 2 a post. */
export interface TemplateStepRow {
  id: Id
  name: string
  process: number
  flag: number | string
  userName: string | null
  approvalUserId: Id
}

export interface FieldOption {
  id: Id
  name: string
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
  tname?: string
  ttype?: number
  tvalue?: string
  modelFiledId?: Id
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
  /** Absent for a step whose approver must be chosen. */
  userName?: string | null
  process: number
}

export interface SuspendReason {
  id: Id
  content: string
}

/** A row of the application lists; each list carries some of the fields. */
export interface ApprovalListRow {
  applytypeId: Id
  id?: Id
  approvalName: string
  model?: number | string
  approvalType?: number | string
  /** 4 when finished. */
  other?: number | string
  /** What the server says of the application's state. */
  shenPiUserName?: string
  userId?: Id
  name?: string
  creater?: string
  userIdName?: string
  userName?: string
  avatar?: string
  createrAvator?: string
  creteTime: string
  urgingCreTime?: number | string
  state?: number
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

/** Whether a value was ever given; old records hold "undefined" as text for one that wasn't. */
export const given = (value: unknown) =>
  value !== undefined && value !== null && String(value) !== '' && String(value) !== 'undefined'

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
