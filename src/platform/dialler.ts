/** Opens the phone's dialler with a number; other signs than digits, "+" and "-" are left out. */
export function callPhone(number: string | undefined): void {
  const digits = (number ?? '').replace(/[^\d+-]/g, '')
  if (digits) location.href = `tel:${digits}`
}
