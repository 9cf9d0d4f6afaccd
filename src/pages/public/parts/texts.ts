import { formatDate, momentOf } from '@/pages/service/dates'
import { shortened } from '@/pages/service/texts'

/** Texts as the lists show them: each keeps to its lines, whatever the account has written. */
export const shortName = (name: string | null | undefined) => shortened(name, 5)
export const shortTitle = (title: string | null | undefined) => [...(title ?? '')].slice(0, 20).join('')
export const shortIntroduction = (text: string | null | undefined) => shortened(text, 40)

/** Times come as milliseconds or as "yyyy-MM-dd HH:mm:ss", in the phone's own time. */
export const readTime = (time: number | string | null | undefined) =>
  new Date(/^\d+$/.test(String(time)) ? Number(time) : momentOf(String(time ?? '')).replace(' ', 'T'))

export function dayOf(time: number | string | null | undefined): string {
  const date = readTime(time)
  return Number.isNaN(date.getTime()) ? '' : formatDate(date, 'yyyy-MM-dd')
}
