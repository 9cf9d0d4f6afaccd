import type { ChosenPerson } from '../../../../service/people.ts'
import type { RecordStore } from '../../../../service/recordForm.ts'
import { addedStep, type FieldOption, type Id, type TemplateClassGroup } from '../../types.ts'

/** Why a step can't be called this. An empty name ends a flow, and the names of new steps travel joined by ",". */
export function stepNameFault(name: string): string | undefined {
  if (!name.trim()) return '请输入步骤名称'
  if (name.includes(',')) return '步骤名称中不能输入英文逗号'
  if (name.trim() === addedStep) return `步骤名称不能为“${addedStep}”`
  return undefined
}

/** A step of a template that is being written. */
export interface NewStep {
  name: string
  /** Both empty where nobody is named. */
  approvalUserId: Id
  approvalUserName: string
}

/** A new template on its way through the pages that write it. */
export interface TemplateFormState {
  processname: string
  approvalId: ''
  /** The model and its name. */
  processtype: Id
  modelname: string
  content: string
  lableid: Id
  lablename: string
  /** The people who get a copy, ids and names joined by ",". */
  seeUserIdL: string
  chaosongname: string
  steps: NewStep[]
}

/** A saved template whose changes wait for "完成". */
export interface TemplateEditFormState {
  processname: string
  /** The name on the server, which is free for this template alone. */
  savedname: string
  approvalId: Id
  processtype: Id
  modelname: string
  content: string
  lableid: Id
  lablename: string
  seeUserIdL: string
  chaosongnumber: number
  stepNum: number
  updateintroduce: 1
}

/** What the small form of a step asks. */
export interface StepFields {
  name: string
  /** Whoever starts the step chooses, where nobody is named. */
  approver: { id: Id; name: string }
  /** The number that a new step shall get; without one it comes last. */
  place?: number | ''
}

export const nobody: StepFields['approver'] = { id: '', name: '' }

/** A step of a template as its page lists it; one that is still on the phone has its place as an id. */
export interface EditedStep extends Pick<StepFields, 'name' | 'approver'> {
  id: Id
  process: number
}

export type StepStore = RecordStore<StepFields, EditedStep>

/** What a new template is saved with; the steps are three lists of equal length. */
interface NewTemplate {
  approvalName: string
  approvalModel: Id
  approvalProcessIntroduce: string
  approvalProcessLabel: Id
  approvalCreid: Id
  stepName: readonly string[]
  approvalStepUserId: readonly Id[]
  stepNum: readonly number[]
  approvalUseUserIds: ''
  approvalSeeUserIds: string
  userId: Id
  comid: Id
}

interface TemplateChange {
  processName: string
  modelType: Id
  processIntroduce: string
  seeUserIdL: string
  classId: Id
  creid: Id
  approvalId: Id
}

/** A model that a template can stand on: 0, 5, 7 and 8 are fixed, all others are the company's own. */
export interface ModelEntry {
  id: Id
  name: string
  imgUrl: string | undefined
}

export interface ModelOption {
  name: string
}

/** The same on its way: `index` is its place, from 1. */
export interface SentOption extends ModelOption {
  index: number
}

/** A field of a company's own model, as it is saved. */
export interface TemplateModelField {
  /** Place in the model, from 1. */
  fileNum: number
  fileName: string
  fileUrl: ''
  filetype: number
  filetypename: string
  /** Missing where the server hasn't told the options: it keeps those that it has. */
  chooseList?: SentOption[] | undefined
  /** 1 for a field that counts towards the statistics. */
  filecode: 0 | 1
}

/** The same field in the form, where places tell its number and those of its options. */
export interface ModelField extends Omit<TemplateModelField, 'fileNum' | 'chooseList'> {
  chooseList?: ModelOption[] | undefined
}

/** A model as its editor holds it. */
export interface TemplateModel {
  modelName: string
  imageurl: string
  /** The statistics that its applications count towards; empty for none. */
  code: Id
  fields: ModelField[]
}

/** The same field as the server tells it; each row carries the model's own columns too. */
export interface ModelFieldRow {
  num: number
  name: string
  type: number
  filecode: number | string | null
  chooseList: SentOption[] | undefined
  modelName: string
  imgUrl: string | undefined
  code: Id | null
}

/** A field in the small form of the model editor, while its type is chosen. */
export interface ModelFieldDraft {
  index: number
  fieldname: string
  fieldtype: string
  fieldtypeid: number | ''
  fieldtypchoose: ModelOption[] | undefined
  /** The icon that was chosen for the model. */
  iconurl?: string
}

interface ModelFields {
  code: Id
  /** Numbers of the fields that count. */
  flag: string
  fileUrl: string
  comid: Id
  userId: Id
  modelName: string
  /** The fields as JSON. */
  data: string
}

type Done = object | undefined

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    approvalProcessAllShow: {
      sent: { userId: Id; comid: Id }
      result: { approvaClasslList: TemplateClassGroup[] | undefined }
    }
    /** `result` holds something when a template has the name already. */
    repeatApprovalName: { sent: { approvalName: string; comid: Id }; result: { result: unknown } }
    processApprovalStepAllSave: { sent: NewTemplate; result: Done }
    approvalUpdate: { sent: TemplateChange; result: Done }
    approvalDel: { sent: { approvalId: Id; userId: Id }; result: Done }

    /** `approvaId` is the template, `approvalId` the approver; an empty `flagType` puts the step at the end. */
    processApprovalStepSave: {
      sent: { stepName: string; approvalId: Id; stepNum: number; approvaId: Id; flagType: number | ''; userId: Id }
      result: Done
    }
    approvalStepUpdate: {
      sent: { name: string; approvalUserId: Id; approvalStepId: Id; userId: Id }
      result: Done
    }
    /** `ret` 1: the step can't be deleted. */
    approvalStepDel: { sent: { approvalStepId: Id; userId: Id }; result: Done }

    selectApprovalClassList: { sent: { comid: Id }; result: FieldOption[] | undefined }
    addClass: { sent: { className: string; comid: Id }; result: Done }
    delClass: { sent: { classId: Id }; result: Done }

    approvalModelList: { sent: { comid: Id }; result: { approvalModelList: ModelEntry[] | undefined } }
    approvalCountList: { sent: object; result: { approvalIdList: FieldOption[] | undefined } }
    /** The last field comes first. */
    moelListByModeId: {
      sent: { approvlModelId: Id }
      result: { approvalModelList: ModelFieldRow[] | undefined }
    }
    saveModel: { sent: ModelFields; result: Done }
    updateModel: { sent: ModelFields & { modelId: Id }; result: Done }
  }
}

/** A step that another page hands to an editor, whose form opens with it. */
type HandedStep = {
  approvalUserId?: Id
  shenpiname?: string
  contentinput?: string | undefined
  /** "1" for a change of the step with this id and number. */
  chosepopup?: string | undefined
  approvalStepId?: Id | undefined
  process?: string | undefined
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/approve/approve_admin': { id?: Id | undefined }
    'pages/application/approve/approve_admin_by': HandedStep
    'pages/application/approve/approve_admin_updateintroduce': { approvalId: Id }
    'pages/application/approve/approve_update_by': HandedStep
    'pages/application/approve/torefer': { approvalUserId?: Id }
    'pages/application/approve/approve_by_assets': { Modelid?: Id }
  }
  interface PageAnswers {
    'pages/application/approve/stepshenpi_people': ChosenPerson
  }
}
