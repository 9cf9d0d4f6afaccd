/** What remains of a typed text as a number: digits, one point and so many places after it. */
export function keepNumber(typed: string, decimals: number): string {
  // Chinese keyboards give full-width signs, and a full stop where the point is.
  const plain = typed.normalize('NFKC').replaceAll('。', '.')
  const [whole = '', ...rest] = plain.replace(/[^\d.]/g, '').split('.')
  return decimals && rest.length ? `${whole}.${rest.join('').slice(0, decimals)}` : whole
}

/** A number as a person would write it once done: "007." becomes "7", ".5" becomes "0.5". */
export function tidyNumber(text: string | number): string {
  const [whole = '', fraction] = String(text).split('.')
  if (!whole && !fraction) return ''
  return whole.replace(/^0+(?=\d)/, '').padStart(1, '0') + (fraction ? `.${fraction}` : '')
}
