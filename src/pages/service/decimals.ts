import { Big } from 'big.js'

/** An amount as a form or an answer holds it. What is no number, such as an untouched field, counts as 0. */
export type Amount = string | number | null | undefined

function read(amount: Amount): Big {
  try {
    return new Big(String(amount).trim())
  } catch {
    return new Big(0)
  }
}

/** The exact sum of amounts: 0.1 and 0.2 make 0.3. */
export const sum = (amounts: readonly Amount[]): string =>
  amounts.reduce<Big>((total, amount) => total.plus(read(amount)), new Big(0)).toFixed()

/** The exact product, such as a price by a quantity. */
export const multiply = (one: Amount, other: Amount): string => read(one).times(read(other)).toFixed()

/** Rounds halves towards the larger number: -0.5 becomes 0. Sums are rounded once, at their end. */
export function round(amount: Amount, places: number): string {
  const raised = read(amount).plus(new Big(10).pow(-places).div(2))
  return raised.round(places, raised.lt(0) ? Big.roundUp : Big.roundDown).toFixed()
}
