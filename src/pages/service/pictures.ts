import { settings } from '@/app/settings'
import { written } from './texts'

/**
 * Address of a picture that a record names: a path on the admin server, a full address, or a picture of the app's own
 * (some records name one by a path relative to a page). Empty where there is none.
 */
export function pictureAddress(path: string | null | undefined): string {
  const name = written(path)
  // Some records keep the server's bare address for somebody without a picture.
  if (!name || name === settings.officialIp) return ''
  const [, own] = /^(?:\.\.\/)*(static\/.*)/.exec(name) ?? []
  return own ?? (/^(https?:|blob:|data:)/.test(name) ? name : settings.officialIp + name)
}

/** The addresses of a record's pictures, given as a list or as the text that joins them; none for empty pieces. */
export const pictureAddresses = (pictures: readonly string[] | string | null | undefined): string[] =>
  (typeof pictures === 'string' ? pictures.split(',') : (pictures ?? [])).map(pictureAddress).filter(Boolean)
