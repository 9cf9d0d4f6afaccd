import type { CapitalAccount, DayBalance } from '../types'

/**
 * Finds what each account held on another day, by its kind and name: a filed balance doesn't say whose it is. `rest` are
 * the balances of accounts that aren't among these.
 */
export function balancesOf(accounts: readonly CapitalAccount[], filed: readonly DayBalance[]) {
  const rest = [...filed]
  const found = accounts.map(({ name, cash }) => {
    const place = rest.findIndex((entry) => entry.cash === cash && entry.name === name)
    return place < 0 ? undefined : rest.splice(place, 1)[0]!.money
  })
  return { found, rest }
}

interface ComparedBalance extends CapitalAccount {
  before: string
  money: string
}

/** A day's balances beside those of the day before. An account that only one of the days has held nothing on the other. */
export function compare(filed: readonly DayBalance[], before: readonly DayBalance[]): ComparedBalance[] {
  const { found, rest } = balancesOf(filed, before)
  return [
    ...filed.map((entry, index) => ({ ...entry, before: found[index] ?? '0' })),
    ...rest.map((entry) => ({ ...entry, before: entry.money, money: '0' })),
  ]
}
