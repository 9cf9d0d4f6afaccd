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
/** One that is followed by another, whatever stands between them. */
const wholeNumber = /\d{7,}(?=\D+\d[\d()-]{6})/g
const byWord = /(?:转|分机|ext\.?|#)[\s:]*(\d{1,6})\D*$/i
/** The area may be missing, and the number be written in groups. */
const byHyphen = /^((?:\(?0\d{2,3}\)?[\s-]?)?\d{3,4}[\s-]?\d{4})-(\d{1,5})$/
const mobiles = /^(?:1\d{10}){2,}$/

/** The numbers that a text names; people write several into one field, and how to go on from a company's exchange. */
export function phoneNumbers(text: string | null | undefined): PhoneNumber[] {
  const plain = (text ?? '').normalize('NFKC').replace(/[–—]/g, '-')
  const written = plain.replace(wholeNumber, '$&/').trim()
  return written.split(between).flatMap((part) => {
    const named = byWord.exec(part)
    const own = named ? part.slice(0, named.index) : part
    // Letters and stars belong to other accounts, and to numbers that are kept secret.
    const [found] = /[a-z*]/i.test(own) ? [] : (/[+(]?\d[\d\s()-]*/.exec(own) ?? [])
    if (!found) return []
    const [, exchange = found.trim(), further] = byHyphen.exec(found.trim()) ?? []
    const digits = exchange.replace(/\D/g, '')
    if (mobiles.test(digits)) return digits.match(/.{11}/g)!.map((number) => ({ number, text: number }))
    // Short ones such as 110 stand alone; beside others they are something else.
    if (digits.length < (found.trim() === written ? 3 : 5)) return []
    const extension = named?.[1] ?? further
    return { number: exchange.replace(/[^\d+-]/g, ''), text: exchange, ...(extension && { extension }) }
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
