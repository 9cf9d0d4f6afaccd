const prompts = new Set(['请选择', '请输入', '选填', '必填', 'undefined', 'null'])

/** A stored value as people read it. Older records hold a prompt, or the word for a missing value, where there is none. */
export function written(value: unknown): string {
  const text = String(value ?? '').trim()
  return prompts.has(text) ? '' : text
}

/** A line put together for people from words and stored values: composed`负责人：${row.name}`. */
export const composed = (words: TemplateStringsArray, ...values: unknown[]): string =>
  String.raw({ raw: words }, ...values.map(written))

/** The entries that a record joins by ",", such as pictures or ids. */
export const entriesIn = (text: unknown): string[] => written(text).split(',').filter(written)

/** A text as a row has room for it: whole up to some length, else its beginning. */
export function shortened(text: unknown, length: number, whole = length): string {
  const letters = [...written(text)]
  return letters.length > whole ? `${letters.slice(0, length).join('')}...` : letters.join('')
}

/** Whether a text stands better below its label than beside it. */
export const isLong = (text: string): boolean => text.length > 36 || text.split('\n').length > 2

/** A list that a record keeps as JSON text; nothing where the text is none, as other areas or older records have it. */
export function listIn<Entry>(text: unknown): Entry[] | undefined {
  try {
    const list: unknown = typeof text === 'string' ? JSON.parse(text) : text
    return Array.isArray(list) ? (list as Entry[]) : undefined
  } catch {
    return undefined
  }
}

/** The names in a field that one area fills with a list of people and another with free text. */
export function namesIn(text: unknown): string {
  const people = listIn<{ name?: unknown } | null>(text)
  return people ? people.flatMap((person) => written(person?.name) || []).join('、') : written(text)
}

/** A number or code without the blanks, strokes and invisible marks that come along when it is pasted. */
export const compact = (text: string): string => text.replace(/[\s\p{Cf}-]/gu, '')
