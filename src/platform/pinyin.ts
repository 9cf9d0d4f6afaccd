/** The first character that is read with each letter; no syllable begins with I, U or V. */
const first = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥扨它穵夕丫帀']
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
/** Surnames that are read otherwise than the same character elsewhere. */
const surnames: Record<string, string> = { 曾: 'Z', 单: 'S', 仇: 'Q', 解: 'X', 查: 'Z', 翟: 'Z', 区: 'O', 盖: 'G' }
/** Made with the first name: it takes a phone as long as drawing half a page. */
let order: Intl.Collator | undefined

/**
 * The letter with which a name begins when it is spoken, in the phone's own order of Chinese characters: a dictionary
 * would weigh as much as the rest of the app's start. Digits and other signs stand for themselves.
 */
export function initialOf(name: string | null | undefined): string {
  const [sign = ''] = (name ?? '').trim()
  if (!/\p{Script=Han}/u.test(sign)) return sign.toUpperCase()
  order ??= new Intl.Collator('zh-Hans-CN')
  const { compare } = order
  return surnames[sign] ?? letters[first.findLastIndex((other) => compare(other, sign) <= 0)] ?? sign
}
