/*
 * Keeps the templates by which approvals run: their content, their steps, the labels that group
 * them and the models that give them form fields. A change to a template, step or model first
 * passes manager for the right and then, for a stored record, a check that it belongs to the
 * person's company. Input is checked before the first write, and writes that belong together share
 * a transaction. Steps hold their place in a number that starts at 1 and is given out anew after
 * each insertion or removal.
 */
import type { ModelOption, TemplateModelField } from '../../src/pages/application/approve/parts/templates/types.ts'
import type { Sent } from '../../src/pages/service/endpoints.ts'
import {
  type Call,
  endpoint,
  gone,
  hasRight,
  ok,
  ownRecord,
  people,
  type Person,
  personOf,
  refuse,
  type Stored,
  transaction,
} from '../core/index.ts'
import { waitsAt } from './approvals/flow.ts'
import * as catalogue from './approvals/templates.ts'

/** The person whom a change names; refuses those who may not change templates. */
function manager(userId: string): Stored<Person> {
  const person = personOf(userId)
  if (!hasRight(person, 'CDBH00003001')) refuse('您没有流程管理权限')
  return person
}

/**
 * A deleted template of the person's company is treated like one that never existed, so nothing
 * can be changed in it any more.
 */
function ownTemplate(id: number | string, person: Person): Stored<catalogue.Template> {
  const template = ownRecord(catalogue.templateOf(id), person, '流程不存在')
  return template.deleted ? gone('流程不存在') : template
}

/**
 * A step has no company of its own: it is reached through its template, whose deletion therefore
 * closes its steps to changes too.
 */
function ownStep(id: string, person: Person): Stored<catalogue.TemplateStep> {
  const step = catalogue.templateSteps.get(id) ?? gone('该步骤已删除')
  ownTemplate(step.templateId, person)
  return step
}

// Templates

const named = (comId: number, name: string) => catalogue.templates.find({ comId, name, deleted: false })

/** What a template is saved with, new or changed. */
function contentOf(
  { comId }: Person,
  content: { name: string; model: string; introduce: string; classId: string; seeUsers: string[] },
  id?: number,
): Omit<catalogue.Template, 'deleted'> {
  const name = content.name.trim()
  const model = Number(content.model)
  if (!name) refuse('请填写流程名称')
  const other = named(comId, name)
  // A new template comes without an id, so any template of that name stands in its way. A changed
  // one may keep its own name.
  if (other && other.id !== id) refuse('该名称已被占用，请重新输入')
  // The empty text needs a test of its own because Number('') is 0, and 0 is the number of a fixed
  // model.
  const known = content.model !== '' && (model in catalogue.fixedModels || catalogue.models.get(model)?.comId === comId)
  if (!known) refuse('请选择流程模板')
  return {
    comId,
    name,
    model,
    introduce: content.introduce,
    classId: Number(content.classId),
    seeUsers: content.seeUsers.map(Number),
  }
}

/** How a step finds its approver, when a person is named for it or nobody is. */
function approverFor(id: string, { comId }: Person): Pick<catalogue.TemplateStep, 'flag' | 'approver'> {
  // Flag 2 leaves the choice to whoever decides the step before; flag 1 binds the step to the
  // person stored with it.
  if (!id) return { flag: 2, approver: 0 }
  const approver = people.get(id)
  if (approver?.comId !== comId || approver.state !== 0) refuse('审批人不存在或已离职')
  return { flag: 1, approver: approver.id }
}

/** Names of steps travel joined by ",", and one that an approver has added on the way has a name of its own. */
function stepName(text: string): string {
  const name = text.trim() || refuse('请输入步骤名称')
  return name.includes(',') || name === '临时步骤' ? refuse(`步骤名称不能为“${name}”`) : name
}

endpoint('approvalProcessAllShow', (call) =>
  ok({ approvaClasslList: catalogue.templatesByClass(personOf(call.text('userId')).comId) }),
)

endpoint('repeatApprovalName', (call) => {
  const name = call.text('approvalName').trim()
  if (!name) refuse('请填写流程名称')
  return ok({ result: named(call.number('comid'), name)?.name ?? null })
})

endpoint('processApprovalStepAllSave', (call) => {
  const person = manager(call.text('userId'))
  const names = call.text('stepName').split(',').map(stepName)
  const approvers = call.text('approvalStepUserId').split(',')
  if (approvers.length !== names.length) refuse('审批步骤与审批人不一致')
  // All approvers are looked up before the transaction starts, so a wrong one in the last step
  // refuses the whole template with nothing stored. The lists are matched by position: "初审,经办"
  // with "2," gives 初审 to person 2 and 经办 to nobody.
  const steps = names.map((name, index) => ({ name, ...approverFor(approvers[index]!, person) }))
  const content = contentOf(person, {
    name: call.text('approvalName'),
    model: call.text('approvalModel'),
    introduce: call.text('approvalProcessIntroduce'),
    classId: call.text('approvalProcessLabel'),
    seeUsers: call.list('approvalSeeUserIds'),
  })
  transaction(() => {
    const { id: templateId } = catalogue.templates.add({ ...content, deleted: false })
    steps.forEach((step, index) => catalogue.templateSteps.add({ templateId, process: index + 1, ...step }))
  })
  return ok()
})

endpoint('approvalUpdate', (call) => {
  const person = manager(call.text('creid'))
  const { id } = ownTemplate(call.text('approvalId'), person)
  const content = {
    name: call.text('processName'),
    model: call.text('modelType'),
    introduce: call.text('processIntroduce'),
    classId: call.text('classId'),
    seeUsers: call.list('seeUserIdL'),
  }
  catalogue.templates.patch(id, contentOf(person, content, id))
  return ok()
})

endpoint('approvalDel', (call) => {
  const template = ownTemplate(call.text('approvalId'), manager(call.text('userId')))
  // Only the mark is set; record and steps stay, because applications under way and returned ones
  // still go by them. The name is free again at once, since named passes over deleted templates.
  catalogue.templates.patch(template.id, { deleted: true })
  return ok()
})

// Steps

/** Numbers the steps in their new order. */
function renumber(steps: Stored<catalogue.TemplateStep>[]): void {
  // The order of the list decides, not the numbers that the steps had before. Callers must hand
  // over all steps of the template, or two could end up with the same number.
  steps.forEach(({ id }, index) => catalogue.templateSteps.patch(id, { process: index + 1 }))
}

endpoint('processApprovalStepSave', (call) => {
  const person = manager(call.text('userId'))
  const { id: templateId } = ownTemplate(call.text('approvaId'), person)
  const name = stepName(call.text('stepName'))
  const approver = approverFor(call.text('approvalId'), person)
  // Read before the new step is added: a list read afterwards could hold that step already, and it
  // would be placed twice.
  const steps = catalogue.stepsOf(templateId)
  const place = call.number('flagType', steps.length + 1)
  transaction(() => {
    const added = catalogue.templateSteps.add({ templateId, process: 0, name, ...approver })
    // Process 0 is only a stopgap until this numbering. With three steps, place 1 becomes index 0
    // and shifts the others, and a missing place becomes 4, index 3, behind the last. Math.max is
    // needed for place 0, as toSpliced counts an index of -1 from the end.
    renumber(steps.toSpliced(Math.max(0, place - 1), 0, added))
  })
  return ok()
})

endpoint('approvalStepUpdate', (call) => {
  const person = manager(call.text('userId'))
  const step = ownStep(call.text('approvalStepId'), person)
  // An empty id takes the approver away from a step that names one: flag 1 becomes flag 2.
  const id = call.text('approvalUserId')
  // Without a person a step that the applicant's leader decides stays theirs.
  const approver = !id && step.flag === 0 ? {} : approverFor(id, person)
  catalogue.templateSteps.patch(step.id, { name: stepName(call.text('name')), ...approver })
  return ok()
})

endpoint('approvalStepDel', (call) => {
  const step = ownStep(call.text('approvalStepId'), manager(call.text('userId')))
  const others = catalogue.stepsOf(step.templateId).filter(({ id }) => id !== step.id)
  // A template keeps at least one step, and a step at which an application waits stays. The answer
  // is ret 1, apart from the -1 of a refusal.
  if (!others.length || waitsAt(step.id)) return { ret: 1, msg: '禁止删除' }
  transaction(() => {
    catalogue.templateSteps.remove(step.id)
    renumber(others)
  })
  return ok()
})

// Class labels

endpoint('selectApprovalClassList', (call) =>
  ok(catalogue.classes.where({ comId: call.number('comid') }).map(({ id, name }) => ({ id, name }))),
)

endpoint('addClass', (call) => {
  const [comId, name] = [call.number('comid'), call.text('className').trim()]
  if (!name) refuse('请输入分类名称')
  if (catalogue.classes.find({ comId, name })) refuse('该分类已存在')
  catalogue.classes.add({ comId, name })
  return ok()
})

endpoint('delClass', (call) => {
  catalogue.classes.remove(call.text('classId'))
  return ok()
})

// Models

const statistics = ['请假', '调休', '加班', '出差'].map((name, index) => ({ id: index + 1, name }))

endpoint('approvalCountList', () => ok({ approvalIdList: statistics }))

/**
 * The picture's path is built from this name, so a model added to fixedModels needs an entry here:
 * 0 leads to /static/img/muban/qingjia.png.
 */
const fixedIcons: Record<string, string> = { 0: 'qingjia', 5: 'yongzhang', 7: 'baoxiao', 8: 'tongyong' }

endpoint('approvalModelList', (call) => {
  const fixed = Object.entries(catalogue.fixedModels).map(([id, name]) => ({
    id: Number(id),
    name,
    imgUrl: `/static/img/muban/${fixedIcons[id]}.png`,
  }))
  const own = catalogue.models.where({ comId: call.number('comid') })
  return ok({ approvalModelList: [...fixed, ...own.map(({ id, name, icon }) => ({ id, name, imgUrl: icon }))] })
})

endpoint('moelListByModeId', (call) => {
  const model = catalogue.models.get(call.text('approvlModelId')) ?? gone('该模板不存在')
  const rows = catalogue.fields.where({ modelId: model.id }).map((field, index) => ({
    num: index + 1,
    name: field.name,
    type: field.type,
    filecode: Number(field.counted ?? false),
    chooseList: field.options.map(({ name }, place) => ({ index: place + 1, name })),
    modelName: model.name,
    imgUrl: model.icon,
    code: model.statistics ?? '',
  }))
  // The numbers are given out before the list is turned round, so the last field comes first with
  // the highest number.
  return ok({ approvalModelList: rows.toReversed() })
})

function modelOf(call: Call<keyof Sent<'saveModel'>>, { comId }: Person): catalogue.TemplateModel {
  const name = call.text('modelName').trim()
  if (!name) refuse('请输入模板名称')
  return { comId, name, icon: call.text('fileUrl'), statistics: call.text('code') }
}

/**
 * Blank options go before the numbering, so the ids have no gaps: 轿车 and " " leave one option with
 * id 1.
 */
const optionsOf = (list: ModelOption[]) =>
  list.filter(({ name }) => name.trim()).map(({ name }, index) => ({ id: index + 1, name }))

/** Stores the fields at their numbers: one that stands there keeps its id, and its options where none were sent. */
function saveFields(modelId: number, text: string): void {
  const stored = catalogue.fields.where({ modelId })
  for (const { fileNum, fileName, filetype, chooseList, filecode } of JSON.parse(text) as TemplateModelField[]) {
    const field = { name: fileName, type: Number(filetype), counted: Number(filecode) === 1 }
    // Fields count from 1 and the stored list from 0. The list isn't read again in the loop, so
    // fields added on the way don't shift the others; with two stored fields, number 3 finds
    // nothing and is added.
    const before = stored[fileNum - 1]
    const options = chooseList && optionsOf(chooseList)
    // Without a list the stored options stay, whereas an empty list is still a value and clears
    // them.
    if (before) catalogue.fields.patch(before.id, { ...field, ...(options && { options }) })
    else catalogue.fields.add({ ...field, modelId, required: false, options: options ?? [] })
  }
}

endpoint('saveModel', (call) => {
  const model = modelOf(call, manager(call.text('userId')))
  // The field data is parsed inside the transaction, after the model has been added, so text that
  // isn't JSON fails before the transaction has ended.
  transaction(() => saveFields(catalogue.models.add(model).id, call.text('data')))
  return ok()
})

endpoint('updateModel', (call) => {
  const model = modelOf(call, manager(call.text('userId')))
  // The model serves as the owner here because modelOf has given it the person's comId.
  const { id } = ownRecord(catalogue.models.get(call.text('modelId')), model, '该模板不存在')
  transaction(() => {
    catalogue.models.patch(id, model)
    saveFields(id, call.text('data'))
  })
  return ok()
})
