import type { Id } from '../../types'
import type { ModelOption } from './types'

/** What a field of a company's own model can take, in the order in which they are offered. */
export const fieldTypes = [
  { code: 1, name: '单行文本', description: '只能输入一行，适合文字少的内容' },
  { code: 2, name: '多行文本', description: '可以输入多行，适合文字多的内容' },
  { code: 3, name: '数字', description: '只能输入数字，比如：金额、数量等' },
  { code: 4, name: '日期', description: '日期选择器' },
  { code: 7, name: '时间', description: '时间选择器' },
  { code: 5, name: '单选项', description: '自定义多个选项，但是只能选择一项' },
  { code: 6, name: '多选项', description: '自定义多个选项，可以选择多项' },
] as const

export const typeName = (code: Id) => fieldTypes.find((type) => type.code === Number(code))?.name ?? ''

/** Fields of these types bring their options along. */
export const takesOptions = (code: Id | undefined) => code === 5 || code === 6

const named = (options: readonly ModelOption[]) => options.filter(({ name }) => name.trim())

/** Why applicants can't choose from these options: an application's values are joined by these signs. */
export function optionsFault(options: readonly ModelOption[]): string | undefined {
  if (!named(options).length) return '请输入选项'
  return named(options).some(({ name }) => /[,&]/.test(name)) ? '选项中不能输入英文逗号和&符号' : undefined
}

/** The options as the field keeps them; a line without a word is none. */
export const keptOptions = (options: readonly ModelOption[]): ModelOption[] =>
  named(options).map(({ name }) => ({ name: name.trim() }))
