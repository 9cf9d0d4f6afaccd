import { pageInFront } from './window'

export interface PhoneNumber {
  /** What the dialler gets. */
  number: string
  /** As it was written. */
  text: string
  /** To be dialled after the connection stands. */
  extension?: string
}

const between = /[/、,;|\n]|或/
/** The first of two mobile numbers without a gap. */
const stuck = /\b(1\d{10})(?=1\d{10}\b)/g
/** A day without dashes would pass for a number without its area's code. */
const day = String.raw`(?:19|20)\d\d(?:-|0[1-9]|1[0-2])`

const country = String.raw`(?:00)?86\)?[\s-]*`
const local = String.raw`[2-9]\d{2,3}[\s-]?\d{4}`
const mobile = String.raw`[+(]{0,3}\b(?:${country})?1[3-9](?:[\s-]?\d){9}`
/** With the area's code, of another country, from 400 or 800, and of the same town. */
const others = [
  String.raw`[+(]{0,3}\b(?:${country}\(?0?\)?|0)(?:10|2\d|[3-9]\d\d)\)?[\s-]*${local}`,
  String.raw`(?:\+|\b00)(?!86)\d(?:[\s()-]*\d){6,13}`,
  String.raw`\b[48]00(?:[\s-]?\d){7}`,
  String.raw`\b(?!${day})(?:[2-9]\d{6,7}|[2-9]\d{3}-\d{4})`,
]
const extension = String.raw`[\s(]*(?:转|分机|ext\.?|#)[\s:]*(\d{1,6})`

const numbersLike = (...forms: string[]) =>
  new RegExp(String.raw`(${forms.join('|')})(?:${extension}|-(\d{1,5})(?!-?\d))?(?![\d*])`, 'gi')
const mobiles = numbersLike(mobile)
const usual = numbersLike(mobile, ...others)
/** Of any other form, such as 95588, where no further digits stand. */
const unusual = new RegExp(String.raw`^[^\d+(]*((?!${day})[+(]*\d(?:[\s()-]*\d){4,11})(?:${extension})?\D*$`, 'i')
const short = /^\d{3,4}$/

/** The numbers that a text names; people write several into one field, and how to go on from a company's exchange. */
export function phoneNumbers(text: string | null | undefined): PhoneNumber[] {
  const written = (text ?? '').normalize('NFKC').replace(/[–—]/g, '-').replace(stuck, '$1/').trim()
  if (short.test(written)) return [{ number: written, text: written }]
  return written.split(between).flatMap((part) => {
    // Beside letters, stars and such words stand other accounts, orders and numbers that are kept secret.
    const doubtful = /[a-z*]|[单编工]号/i.test(part.replace(/ext/i, ''))
    const found = [...part.matchAll(doubtful ? mobiles : usual)]
    const only = !doubtful && !found.length && unusual.exec(part)
    return (only ? [only] : found).map(([, number = '', named, further = named]) => ({
      // Behind the country's code the area has no 0.
      number: number.replace(/[^\d+-]/g, '').replace(/^((?:\+|00)86-?)0/, '$1'),
      text: number.replace(/^\((?!.*\))/, ''),
      ...(further && { extension: further }),
    }))
  })
}

export const canCall = (text: string | null | undefined): boolean => phoneNumbers(text).length > 0

/** Opens the phone's dialler. The user chooses among several numbers, and reads an extension before it is asked for. */
export async function callPhone(text: string | undefined): Promise<void> {
  const numbers = phoneNumbers(text)
  const extended = numbers.some(({ extension }) => extension)
  const choices = numbers.map(({ text, extension }) => (extension ? `${text} 转 ${extension}` : text))
  const title = extended ? '接通后请再拨分机号' : '选择电话号码'
  const chosen = numbers.length > 1 || extended ? await pageInFront()?.pick(choices, title) : 0
  const number = numbers[chosen ?? -1]?.number
  if (number) location.href = `tel:${number}`
}
