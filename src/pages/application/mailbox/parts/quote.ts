import { written } from '@/pages/service/texts'
import type { Mail } from '../types'

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }
const escaped = (text: unknown) => written(text).replace(/[&<>"']/g, (sign) => signs[sign]!)

/** What a reply or forward begins with: room to write, then who wrote what to whom, and the earlier text. */
export function quoted(mail: Mail): string {
  const fact = (label: string, value: string) => `<div><b>${label}</b>&nbsp;${escaped(value)}</div>`
  const rule = '-'.repeat(18)
  return [
    '<div><br></div>'.repeat(3),
    `<div style="font-size: 12px;font-family: Arial Narrow;padding:2px 0 2px 0;">${rule}&nbsp;原始邮件&nbsp;${rule}</div>`,
    '<div style="font-size: 12px;background-color:#efefef;padding:8px;">',
    fact('发件人:', mail.userName),
    fact('抄送人:', mail.seeUseList),
    fact('收件人:', mail.getUseList),
    fact('发送时间:', mail.creTime),
    '<div></div>',
    fact('主题:', mail.title),
    '</div><div><br></div>',
    '亲爱的用户：<br><br>&nbsp; &nbsp; ',
    mail.content ?? '',
  ].join('')
}
