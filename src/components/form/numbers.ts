interface NumberRule {
  /** Places after the point; 0 for whole numbers. */
  decimals: number
  /** Whether the number may lie below 0. */
  negative?: boolean
}

/** A typed text with plain signs: Chinese keyboards give full-width ones, and a full stop where the point is. */
export const plainSigns = (typed: string): string =>
  typed.normalize('NFKC').replaceAll('。', '.').replace(/[−–]/g, '-').replace(/\s/g, '')

/** Why a text can't be read as such a number; nothing is guessed, so that "1,5" never becomes 15. */
export function numberProblem(text: string, { decimals, negative }: NumberRule): string | undefined {
  if (!text) return undefined
  const [, sign, whole = '', point, fraction = ''] = /^(-?)(\d*)(\.?)(\d*)$/.exec(text) ?? []
  if (sign === undefined || !(whole || fraction)) return '请填写正确的数字'
  if (sign && !negative) return '不能填写负数'
  if (point && !decimals) return '请填写整数'
  return fraction.length > decimals ? `最多${decimals}位小数` : undefined
}

/**
 * A number as a person would write it once done: "007." becomes "7", ".5" becomes "0.5", "-0" becomes "0". Where `zeros`
 * count, those at the beginning stay.
 */
export function tidyNumber(text: string, zeros = false): string {
  const [, sign, whole, fraction] = (zeros ? /^(-?)(\d*)\.?(\d*)$/ : /^(-?)0*(\d*)\.?(\d*)$/).exec(text) ?? []
  if (!text || sign === undefined) return text
  return `${/[1-9]/.test(text) ? sign : ''}${whole || '0'}${fraction && `.${fraction}`}`
}
