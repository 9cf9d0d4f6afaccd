import { randomInt } from 'node:crypto'
import { refuse } from './calls.ts'
import { deskAction, deskList } from './desk.ts'
import { records } from './records.ts'

/** The SMS service: nothing leaves the desk, where the messages can be read. */
const messages = records<{ phone: string; text: string }>('sms')

export function sendSms(phone: string, text: string): void {
  messages.add({ phone, text })
}

deskList('短信', () =>
  messages
    .where()
    .toReversed()
    .slice(0, 20)
    .map(({ phone, text }) => `${phone}　${text}`),
)
deskAction('sms', {
  title: '查看最近一条短信',
  fields: { phone: '手机号' },
  run: ({ phone }) => messages.where({ phone: phone! }).at(-1)?.text,
})

/** A code is good for five minutes, for one use and for three wrong tries. */
const codes = records<{ phone: string; code: string; sent: number; wrong: number }>('smsCodes')
const lifetime = 5 * 60_000

export function sendCode(phone: string): void {
  if (!/^1[3-9]\d{9}$/.test(phone)) refuse('电话号码格式不正确')
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  codes.removeWhere({ phone })
  codes.add({ phone, code, sent: Date.now(), wrong: 0 })
  sendSms(phone, `验证码${code}，5分钟内有效，请勿告诉他人。`)
}

/** Judges a typed code and uses it up when it is right. */
export function checkCode(phone: string, typed: string): 'right' | 'wrong' | 'expired' {
  const sent = codes.find({ phone })
  if (!sent || sent.wrong >= 3 || Date.now() - sent.sent > lifetime) return 'expired'
  if (sent.code !== typed) {
    codes.patch(sent.id, { wrong: sent.wrong + 1 })
    return 'wrong'
  }
  codes.remove(sent.id)
  return 'right'
}

deskAction('expireCode', {
  title: '让验证码过期',
  fields: { phone: '手机号' },
  run: ({ phone }) => codes.where({ phone: phone! }).forEach((code) => codes.patch(code.id, { sent: 0 })),
})
