import type { TemplateClassGroup, TemplateRows, TemplateStepRow } from '../../../src/pages/application/approve/types.ts'
import { gone, leaderOf, people, type Person, records, type Stored } from '../../core/index.ts'

/** Leave, seal, expense and general applications have forms of their own; other models define their fields. */
export const fixedModels: Record<number, string> = { 0: '请假模板', 5: '用章模板', 7: '报销模板', 8: '通用模板' }

interface TemplateClass {
  comId: number
  name: string
}

export interface TemplateModel {
  comId: number
  name: string
  icon?: string
  /** What its applications count as; empty for nothing. */
  statistics?: string
}

export interface ModelField {
  modelId: number
  name: string
  /** 1 line, 2 text, 3 number, 4 date, 5 one option, 6 several options, 7 date and time. */
  type: number
  required: boolean
  options: { id: number; name: string }[]
  /** Counts towards the model's statistics. */
  counted?: boolean
}

export interface Template {
  comId: number
  classId: number
  name: string
  model: number
  introduce: string
  /** Who gets a copy of every application. */
  seeUsers: number[]
  /** A deleted template takes no applications; those under way go on. */
  deleted: boolean
}

export interface TemplateStep {
  templateId: number
  /** Place in the template, from 1. */
  process: number
  name: string
  /** 0 the applicant's leader, 1 the person named here, 2 a post: whoever hands the application on chooses. */
  flag: 0 | 1 | 2
  approver: number
}

export const classes = records<TemplateClass>('approvalClasses')
export const models = records<TemplateModel>('approvalModels')
export const fields = records<ModelField>('approvalFields')
export const templates = records<Template>('approvalTemplates')
export const templateSteps = records<TemplateStep>('approvalTemplateSteps')

export function templateOf(id: number | string): Stored<Template> {
  const template = templates.get(id)
  if (!template) gone('流程不存在')
  return template
}

export const fieldsOf = (template: Template) => fields.where({ modelId: template.model })

export const stepsOf = (templateId: number) =>
  templateSteps.where({ templateId }).toSorted((one, other) => one.process - other.process)

/** Whom a step names, for this applicant where that matters; nobody when a person must be chosen. */
export function approverOf(step: TemplateStep, applicant: Stored<Person> | undefined): Stored<Person> | undefined {
  if (step.flag === 0) return applicant && leaderOf(applicant)
  const named = step.flag === 1 ? people.get(step.approver) : undefined
  return named?.state === 0 ? named : undefined
}

/** The templates under their classes, those whose name holds the text. One whose class has gone stays in sight. */
export function templatesByClass(comId: number, text = ''): TemplateClassGroup[] {
  const all = templates.where((one) => one.comId === comId && !one.deleted && one.name.includes(text.trim()))
  const own = classes.where({ comId })
  const groups = [
    ...own.map(({ id, name }) => ({ name, members: all.filter((one) => one.classId === id) })),
    { name: '未分类', members: all.filter((one) => !own.some(({ id }) => id === one.classId)) },
  ]
  return groups
    .map(({ name, members }) => ({
      name,
      ApprovalList: members.map((one) => ({
        id: one.id,
        name: one.name,
        model: one.model,
        code: `M${one.model}`,
        ziDuan: 'value',
      })),
    }))
    .filter((group) => group.ApprovalList.length)
}

/** The template as a row for each of its fields; one without fields has a single row. */
export function templateRows(template: Stored<Template>): TemplateRows {
  const own = {
    name: template.name,
    model: template.model,
    modelName: fixedModels[template.model] ?? models.get(template.model)?.name ?? '',
    processIntroduce: template.introduce,
    stepNum: stepsOf(template.id).length,
    seeUseList: template.seeUsers.join(),
    seeUserNum: template.seeUsers.length,
    processLabel: template.classId,
    labeName: classes.get(template.classId)?.name ?? '',
  }
  const [first, ...others] = fieldsOf(template).map((field) => ({
    fileType: field.type,
    filedName: field.name,
    filedId: field.id,
    codeL: `F${field.id}`,
    required: String(field.required),
  }))
  return [{ ...own, ...first }, ...others]
}

export function stepRows(templateId: number, asking: Stored<Person> | undefined): TemplateStepRow[] {
  return stepsOf(templateId).map((step) => {
    const approver = approverOf(step, asking)
    return {
      id: step.id,
      name: step.name,
      process: step.process,
      flag: step.flag,
      userName: approver?.name ?? null,
      approvalUserId: approver?.id ?? '',
    }
  })
}
