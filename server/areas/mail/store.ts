import type { Mail as MailRecord } from '../../../src/pages/application/mailbox/types.ts'
import { people, type Person, push, records, type Stored, transaction } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'

export interface Mail {
  creId: number
  to: number[]
  copies: number[]
  title: string
  content: string
  imgUrl: string
  fileUrl: string
  creTime: string
}

/** A mail in somebody's mailbox: what they do with it there touches nobody else's. */
interface Letter {
  userId: number
  mailId: number
  box: 'in' | 'out'
  read: boolean
}

export const mails = records<Mail>('mails')
export const letters = records<Letter>('letters')

/** Puts a mail into the mailboxes of everybody it concerns. */
export function post(mail: Omit<Mail, 'creTime'>, creTime = stamp().slice(0, -3)): { mailId: number; to: number[] } {
  return transaction(() => {
    const { id: mailId } = mails.add({ ...mail, creTime })
    const to = [...new Set([...mail.to, ...mail.copies])]
    for (const userId of to) letters.add({ userId, mailId, box: 'in', read: false })
    letters.add({ userId: mail.creId, mailId, box: 'out', read: true })
    return { mailId, to }
  })
}

export function send(sender: Stored<Person>, mail: Omit<Mail, 'creTime' | 'creId'>): void {
  const { to } = post({ ...mail, creId: sender.id })
  for (const id of to) push(id, { title: '邮件', content: `${sender.name}：${mail.title}` })
}

const namesOf = (ids: number[]) => ids.flatMap((id) => people.get(id)?.name ?? []).join()

/** A mail as requests answer it, with its people as they are called today. */
export function record(mail: Stored<Mail>): MailRecord {
  const { id, creId: userId, to, copies, title, content, imgUrl, fileUrl, creTime } = mail
  const { name: userName = '', avatar = '' } = people.get(userId) ?? {}
  const [getUseList, seeUseList] = [namesOf(to), namesOf(copies)]
  return { id, userId, userName, avatar, getUseList, seeUseList, title, content, imgUrl, fileUrl, creTime }
}

/** What lies in a mailbox, the newest first. */
export function lettersIn(userId: number, box: Letter['box']): { mail: MailRecord; read: boolean }[] {
  return letters
    .where({ userId, box })
    .toReversed()
    .map(({ mailId, read }) => ({ mail: record(mails.get(mailId)!), read }))
}
