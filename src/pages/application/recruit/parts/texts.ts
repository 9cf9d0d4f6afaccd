import { settings } from '@/app/settings'
import { thisMonth } from '@/pages/service/dates'
import { written } from '@/pages/service/texts'

/** The texts that a field joins by commas, such as an ad's benefits. */
export const piecesOf = (text: string | null | undefined): string[] =>
  (text ?? '').split(',').flatMap((piece) => written(piece) || [])

/**
 * A salary as typed, in yuan. Some people write the unit themselves, or no sum at all, such as "面议". The two sums of a
 * range stay in one line.
 */
export function salary(text: string | null | undefined): string {
  const typed = written(text).replace('-', '\u2060-\u2060')
  return /\d/.test(typed) && !typed.includes('元') ? `${typed}元` : typed
}

/** The age as it is counted in China: the year of birth is the first. */
export function ageOf(birthday: string | null | undefined): string {
  const year = Number(birthday?.slice(0, 4))
  return year ? String(Number(thisMonth().slice(0, 4)) - year + 1) : ''
}

/** The first picture of an ad or a resume, else that of the installation. */
export const portrait = (pictures: string | null | undefined): string =>
  piecesOf(pictures)[0] ?? settings.jobBoardPerson

export const joined = (...facts: (string | null | undefined)[]): string =>
  facts.map(written).filter(Boolean).join(' · ')
