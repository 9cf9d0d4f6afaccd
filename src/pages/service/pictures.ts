import { settings } from '@/app/settings'

/** Full address of a picture that a record names: a path on the admin server, or already a full address. */
export function pictureAddress(path: string | null | undefined): string {
  const name = (path ?? '').trim()
  if (!name || name === 'undefined') return ''
  return /^(https?:|blob:|data:)/.test(name) ? name : settings.officialIp + name
}
