/** An amount as a form or an answer holds it. What is no number, such as an untouched field, counts as 0. */
export type Amount = string | number | null | undefined

interface Decimal {
  digits: bigint
  places: number
}

function read(amount: Amount): Decimal {
  const text = String(amount ?? '').trim()
  if (!/^-?(\d+\.?\d*|\.\d+)$/.test(text)) return { digits: 0n, places: 0 }
  const [whole, fraction = ''] = text.split('.')
  return { digits: BigInt(whole + fraction), places: fraction.length }
}

function write({ digits, places }: Decimal): string {
  const text = String(digits < 0n ? -digits : digits).padStart(places + 1, '0')
  const point = text.length - places
  return (digits < 0n ? '-' : '') + `${text.slice(0, point)}.${text.slice(point)}`.replace(/\.?0*$/, '')
}

/** The exact sum of amounts: 0.1 and 0.2 make 0.3. */
export function sum(amounts: readonly Amount[]): string {
  const terms = amounts.map(read)
  const places = Math.max(0, ...terms.map((term) => term.places))
  const scaled = terms.map((term) => term.digits * 10n ** BigInt(places - term.places))
  return write({ digits: scaled.reduce((total, digits) => total + digits, 0n), places })
}

/** The exact product, such as a price by a quantity. */
export function multiply(one: Amount, other: Amount): string {
  const [a, b] = [read(one), read(other)]
  return write({ digits: a.digits * b.digits, places: a.places + b.places })
}

/** Rounds half up (a negative half down). Sums are rounded once, at their end. */
export function round(amount: Amount, places: number): string {
  const { digits, places: had } = read(amount)
  if (had <= places) return write({ digits, places: had })
  const unit = 10n ** BigInt(had - places)
  const half = digits < 0n ? -unit / 2n : unit / 2n
  return write({ digits: (digits + half) / unit, places })
}
