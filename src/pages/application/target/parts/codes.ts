/** What targets are for, by their codes. */
export const kinds = ['月目标', '季度目标', '年度目标'] as const
/** The same in the lists that count targets for assessments. */
export const countedKinds = ['月考核目标', '季度考核目标', '年度考核目标'] as const

export const quarters = ['第一季度', '第二季度', '第三季度', '第四季度'] as const

/** The word for a code that comes as number or text; none for an unknown one. */
export const wordFor = (words: readonly string[], code: number | string | null | undefined) =>
  (code ?? '') === '' ? '' : (words[Number(code)] ?? '')

/** The code as a number; an unknown one counts as the last. */
export const codeOf = (words: readonly string[], code: number | string) =>
  words[Number(code)] ? Number(code) : words.length - 1
