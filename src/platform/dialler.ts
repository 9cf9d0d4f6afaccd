import { pageInFront } from './window'

/** Opens the phone's dialler with a number; other signs than digits, "+" and "-" are left out. */
export function callPhone(number: string | undefined): void {
  const digits = (number ?? '').replace(/[^\d+-]/g, '')
  if (digits) location.href = `tel:${digits}`
  else pageInFront()?.toast('none', '暂无联系电话')
}

/** Whether a text is one number that can be called: of two, or one with an extension, the dialler would make another. */
export const isPhoneNumber = (text: string | null | undefined): boolean =>
  /^[+(]?\d[\d\s()-]*$/.test(text?.trim() ?? '')
