import { areaRight } from '@/pages/service/areaRights'
import { agrees } from '@/pages/service/changes'
import { currentUser } from '@/pages/service/currentUser'
import type { Change, RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal, request } from '@/pages/service/request'
import { entriesIn, written } from '@/pages/service/texts'
import { type FieldOption, type Id, same, type TemplateClassGroup, type TemplateRows } from '../../types'
import { editForm, modelForm } from './forms'
import type {
  EditedStep,
  ModelEntry,
  ModelFieldRow,
  StepStore,
  TemplateEditFormState,
  TemplateFormState,
  TemplateModel,
} from './types'

export { editedTemplate, newTemplate } from './flows'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

/** To change the company's templates. */
export const manageTemplates = areaRight('pages/application/approve/approve', 'CDBH00003001', '您没有流程管理权限')

export const allTemplates = async (): Promise<TemplateClassGroup[]> =>
  (await ask('approvalProcessAllShow', { userId: me(), comid: company() })).approvaClasslList ?? []
const listed = async () => (await allTemplates()).flatMap((group) => group.ApprovalList ?? [])

/** Refuses a name that another template has. */
export async function checkName(approvalName: string): Promise<void> {
  const found = await ask('repeatApprovalName', { approvalName, comid: company() })
  if (found?.result) throw new Refusal('该名称已被占用，请重新输入')
}

const sendTemplate = ({ steps, ...form }: TemplateFormState) =>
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

/** Whether the template that bears the name of a new one says the same: names are unique. */
export async function isSaved(form: TemplateFormState): Promise<boolean> {
  const found = (await listed()).find(({ name }) => name === form.processname.trim())
  if (!found) return false
  const [stored, { steps }] = await Promise.all([template(found.id), stepList(found.id)])
  const told = ({ processtype, content, lableid, seeUserIdL }: TemplateFormState | TemplateEditFormState) =>
    [processtype, content, lableid, ...entriesIn(seeUserIdL)].map(written)
  return (
    agrees(told(form), told(editForm(found.id, stored))) &&
    agrees(
      form.steps.map(({ name, approvalUserId }) => ({ name, approver: { id: approvalUserId } })),
      steps,
    )
  )
}

export async function saveTemplate(form: TemplateFormState): Promise<void> {
  try {
    await sendTemplate(form)
  } catch (error) {
    // An earlier try whose answer got lost has taken the name.
    if (!(error instanceof Refusal && error.answered && (await isSaved(form)))) throw error
  }
}

// A saved template

export async function template(approvalId: Id): Promise<TemplateRows[0]> {
  const [first] = (await ask('approvalDetail', { approvalId })) ?? []
  // Saving what never arrived would empty it.
  if (!first) throw new Gone('流程不存在')
  return first
}

export const templateStore: Change<TemplateEditFormState> = {
  read: async (id) => editForm(id, await template(id)),
  change: (approvalId, form) =>
    ask('approvalUpdate', {
      processName: form.processname,
      modelType: form.processtype,
      processIntroduce: form.content,
      seeUserIdL: form.seeUserIdL,
      classId: form.lableid,
      creid: me(),
      approvalId,
    }),
}

export const removeTemplate = (approvalId: Id) => ask('approvalDel', { approvalId, userId: me() })
/** A deleted template only leaves the list: for the applications made with it, it can still be read. */
export const isListed = async (approvalId: Id) => (await listed()).some(({ id }) => same(id, approvalId))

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
  add: async ({ name, approver, place = '' }) =>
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

const modelFields = async (approvlModelId: Id): Promise<ModelFieldRow[]> =>
  ((await ask('moelListByModeId', { approvlModelId })).approvalModelList ?? []).toReversed()

function modelSent({ modelName, imageurl, code, fields }: TemplateModel) {
  const data = fields.map((field, place) => ({
    ...field,
    fileNum: place + 1,
    chooseList: field.chooseList?.map((option, place) => ({ ...option, index: place + 1 })),
  }))
  const counted = data.filter(({ filecode }) => filecode === 1)
  return {
    code,
    flag: counted.map(({ fileNum }) => fileNum).join(),
    fileUrl: imageurl,
    comid: company(),
    userId: me(),
    modelName: modelName.trim(),
    data: JSON.stringify(data),
  }
}

export const modelStore: RecordStore<TemplateModel, ModelEntry> = {
  read: async (id) => modelForm(await modelFields(id)),
  add: (model) => ask('saveModel', modelSent(model), { method: 'FORM' }),
  change: (modelId, model) => ask('updateModel', { ...modelSent(model), modelId }),
  listed: { rows: models, shows: async ({ id }) => modelForm(await modelFields(id)) },
}
