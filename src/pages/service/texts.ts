/** A stored value as people read it. Older records hold a prompt, or the word for a missing value, where there is none. */
export function written(value: unknown): string {
  const text = String(value ?? '').trim()
  return ['请选择', '请输入', 'undefined', 'null'].includes(text) ? '' : text
}

/** Whether a text stands better below its label than beside it. */
export const isLong = (text: string): boolean => text.length > 36 || text.split('\n').length > 2

/** A number or code without the blanks, strokes and invisible marks that come along when it is pasted. */
export const compact = (text: string): string => text.replace(/[\s\p{Cf}-]/gu, '')
