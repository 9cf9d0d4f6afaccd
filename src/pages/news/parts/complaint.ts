import { sendFeedback } from '@/pages/personal/api'
import type { Complained } from '../types'

interface Complaint extends Complained {
  reason: string
  content: string
  contact: string
  /** Addresses of the pictures that prove it. */
  pictures?: readonly string[]
}

/** Sends a complaint. The server takes one text and a contact: whom it is about, why and what proves it stand in the text. */
export function complain({ heid, hename, reason, content, contact, pictures = [] }: Complaint): Promise<unknown> {
  const lines = [
    ['投诉对象', heid ? `${hename}（${heid}）` : hename],
    ['投诉原因', reason],
    ['投诉内容', content],
    ['图片', pictures.join(' ')],
  ]
  const text = lines.flatMap(([title, value]) => (value ? `${title}：${value}` : [])).join('\n')
  return sendFeedback(text, contact)
}
