import { areaRight } from '@/pages/service/areaRights'
import { currentUser } from '@/pages/service/currentUser'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import { type FieldOption, type Id, same, type TemplateClassGroup, type TemplateRows } from '../../types'
import type {
  EditedStep,
  ModelEntry,
  ModelFieldRow,
  StepStore,
  TemplateEditFormState,
  TemplateFormState,
  TemplateModelField,
} from './types'

export { editedTemplate, newTemplate } from './flows'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

/** To change the company's templates. */
export const manageTemplates = areaRight('pages/application/approve/approve', 'CDBH00003001', '您没有流程管理权限')

export const allTemplates = async (): Promise<TemplateClassGroup[]> =>
  (await ask('approvalProcessAllShow', { userId: me(), comid: company() })).approvaClasslList ?? []

/** Refuses a name that another template has. */
export async function checkName(approvalName: string): Promise<void> {
  const found = await ask('repeatApprovalName', { approvalName, comid: company() })
  if (found?.result) throw new Refusal('该名称已被占用，请重新输入', 200)
}

export const saveTemplate = ({ steps, ...form }: TemplateFormState) =>
  ask(
    'processApprovalStepAllSave',
    {
      approvalName: form.processname,
      approvalModel: form.processtype,
      approvalProcessIntroduce: form.content,
      approvalProcessLabel: form.lableid,
      approvalCreid: me(),
      stepName: steps.map(({ name }) => name),
      approvalStepUserId: steps.map(({ approvalUserId }) => approvalUserId),
      stepNum: steps.map((_, index) => index + 1),
      approvalUseUserIds: '',
      approvalSeeUserIds: form.seeUserIdL,
      userId: me(),
      comid: company(),
    },
    { accept: onlyZero },
  )

// A saved template

export async function template(approvalId: Id): Promise<TemplateRows[0]> {
  const [first] = (await ask('approvalDetail', { approvalId })) ?? []
  // Saving what never arrived would empty it.
  if (!first) throw new Refusal('流程不存在', 200)
  return first
}

export const changeTemplate = (form: TemplateEditFormState) =>
  ask('approvalUpdate', {
    processName: form.processname,
    modelType: form.processtype,
    processIntroduce: form.content,
    seeUserIdL: form.seeUserIdL,
    classId: form.lableid,
    creid: me(),
    approvalId: form.approvalId,
  })

export const removeTemplate = (approvalId: Id) => ask('approvalDel', { approvalId, userId: me() })

export async function stepList(approvaId: Id) {
  const { approvalList, nextNum } = await ask('processStepListByAll', { approvaId, type: 1 })
  const steps = (approvalList ?? []).map(({ id, name, process, approvalUserId, userName }): EditedStep => ({
    id,
    name: name ?? '',
    process,
    approver: { id: approvalUserId ?? '', name: userName ?? '' },
  }))
  return { steps, /** The number that a step at the end would get. */ next: Number(nextNum) || steps.length + 1 }
}

/** The steps of a saved template. */
export const stepStore = (approvaId: Id): StepStore => ({
  read: async (id) => (await stepList(approvaId)).steps.find((step) => same(step.id, id)),
  add: async ({ name, approver, place }) =>
    ask('processApprovalStepSave', {
      stepName: name.trim(),
      approvalId: approver.id,
      stepNum: (await stepList(approvaId)).next,
      approvaId,
      flagType: place,
      userId: me(),
    }),
  change: (approvalStepId, { name, approver }) =>
    ask('approvalStepUpdate', { name: name.trim(), approvalUserId: approver.id, approvalStepId, userId: me() }),
  listed: { rows: async () => (await stepList(approvaId)).steps, shows: ({ name, approver }) => ({ name, approver }) },
})

/** Whether the server has deleted it: it keeps steps that are needed. */
export const removeStep = async (approvalStepId: Id): Promise<boolean> =>
  (await request('approvalStepDel', { approvalStepId, userId: me() })).ret !== 1

// Class labels

export const labels = async (): Promise<FieldOption[]> =>
  (await ask('selectApprovalClassList', { comid: company() })) ?? []
export const addLabel = (className: string) => ask('addClass', { className, comid: company() })
export const removeLabel = (classId: Id) => ask('delClass', { classId })

// Models

export const models = async (): Promise<ModelEntry[]> =>
  (await ask('approvalModelList', { comid: company() })).approvalModelList ?? []

export const statisticsTypes = async (): Promise<FieldOption[]> => (await ask('approvalCountList')).approvalIdList ?? []

export const modelFields = async (approvlModelId: Id): Promise<ModelFieldRow[]> =>
  ((await ask('moelListByModeId', { approvlModelId })).approvalModelList ?? []).toReversed()

export interface TemplateModel {
  modelName: string
  imageurl: string
  /** The statistics that its applications count towards; empty for none. */
  code: Id
  fields: TemplateModelField[]
}

/** Saves a model, a new one without an id. */
export function saveModel({ modelName, imageurl, code, fields }: TemplateModel, modelId?: Id) {
  const model = {
    code,
    flag: fields
      .filter(({ filecode }) => filecode === 1)
      .map(({ fileNum }) => fileNum)
      .join(),
    fileUrl: imageurl,
    comid: company(),
    userId: me(),
    modelName,
    data: JSON.stringify(fields),
  }
  return modelId ? ask('updateModel', { ...model, modelId }) : ask('saveModel', model, { method: 'FORM' })
}
