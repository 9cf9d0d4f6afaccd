import { Refusal } from '@/pages/service/request'

/**
 * Lines travel as one text for each of their fields, joined by ",", and those of several suppliers by "|". In a name the
 * two signs become their full-width twins.
 */
export const joinedNames = (names: readonly string[]): string =>
  names.map((name) => name.replaceAll(',', '，').replaceAll('|', '｜')).join()

/** The same for amounts, where such a sign could only mean another number. */
export function joinedAmounts(amounts: readonly (string | number)[]): string {
  const wrong = amounts.find((amount) => /[,|]/.test(String(amount)))
  if (wrong !== undefined) throw new Refusal(`请填写正确的金额：${wrong}`)
  return amounts.join()
}
