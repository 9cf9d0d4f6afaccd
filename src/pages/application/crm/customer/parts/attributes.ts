import type { ModelKind } from '@/components/form/ModelRow.vue'

/** What an attribute of customers takes: 1 text, 2 number, 3 date, 4 one option, 5 several options. */
export type AttributeType = 1 | 2 | 3 | 4 | 5

/** In the order in which they are offered. */
export const attributeTypes: readonly { code: AttributeType; name: string; description: string }[] = [
  { code: 1, name: '文本', description: '可以输入任何字符' },
  { code: 2, name: '数字', description: '只能输入数字' },
  { code: 3, name: '日期', description: '选择单个日期时间' },
  { code: 4, name: '单选项', description: '自定义多个选择项，但是只能选一项' },
  { code: 5, name: '多选项', description: '自定义多个选择项，可以选择多项' },
]
export const typeName = (type: unknown): string => attributeTypes.find(({ code }) => code === Number(type))?.name ?? ''

export const takesOptions = (type: unknown): boolean => Number(type) === 4 || Number(type) === 5

/** A date attribute takes a date, or a date with its time. */
export const dateFormats = ['年-月-日', '年-月-日 小时：分钟'] as const

interface FixedAttribute {
  num: number
  name: string
  type: AttributeType
  required: boolean
  options?: readonly string[]
}

/** What every model has, whatever else a company wants to know. Their numbers never change. */
export const fixedAttributes: readonly FixedAttribute[] = [
  { num: 1, name: '姓名', type: 1, required: true },
  { num: 2, name: '电话', type: 2, required: true },
  {
    num: 3,
    name: '客户级别',
    type: 4,
    required: true,
    options: ['成交客户', '高意向客户', '低意向客户', '无意向客户', '访客', '流失客户'],
  },
  { num: 4, name: '客户意向', type: 1, required: true },
  { num: 5, name: '客户来源', type: 1, required: false },
]

/** Sections of the customer form that a model switches on, by their position. */
export const sectionNames = ['客户公司信息', '客户关系', '项目案例'] as const

export const headCounts = ['1~49 人', '50~99 人', '100~499 人', '500~999 人', '1000人以上'] as const

/** Stored with customers who have no picture. */
export const defaultPicture = '../../../../static/newui/all/shoujihao.png'

/** The address of a customer's own picture; empty where there is none. */
export const pictureOf = (stored: string | null | undefined): string =>
  stored === defaultPicture ? '' : (stored ?? '')

/** How the form asks for an attribute. */
export function kindOf(field: { num: number | string; type: number | string; filedList?: string }): ModelKind {
  // Phone numbers may begin with 0 and hold strokes.
  if (Number(field.num) === 2) return 'phone'
  if (takesOptions(field.type)) return 'options'
  if (Number(field.type) === 3) return !field.filedList || field.filedList === dateFormats[0] ? 'date' : 'datetime'
  return Number(field.type) === 2 ? 'number' : 'line'
}
