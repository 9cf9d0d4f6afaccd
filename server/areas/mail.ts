/*
 * Answers the app's requests about mail: the lists of received and sent mails, a mail's details,
 * sending and deleting, and the unread count on the message page. The text of a mail is stored
 * once in mails, while letters holds one row for each mailbox it lies in. Reading and deleting
 * therefore touch the letters of one user, and the mail stays for the others.
 */
import type { Mail, MailEntry } from '../../src/pages/application/mailbox/types.ts'
import {
  colleaguesOf,
  endpoint,
  gone,
  menuEntry,
  menuId,
  ok,
  pageOf,
  personOf,
  refuse,
  unreadCounter,
} from '../core/index.ts'
import { letters, lettersIn, mails, record, send } from './mail/store.ts'
import './mail/seeds.ts'

/**
 * Lists get only the heading; the content travels with the details.
 */
const entry = ({ id, title, userName, avatar, creTime }: Mail): MailEntry => ({ id, title, userName, avatar, creTime })

/** What a search looks through: everything, the recipients, the subject or the sender. */
const places: ((mail: Mail) => string[])[] = [
  ({ getUseList, seeUseList, title, userName }) => [getUseList, seeUseList, title, userName],
  ({ getUseList, seeUseList }) => [getUseList, seeUseList],
  ({ title }) => [title],
  ({ userName }) => [userName],
]
/**
 * An unknown place searches everything. Empty text is part of any string, so a request without a
 * condition keeps all mails.
 */
const holds = (mail: Mail, place: number, text: string) =>
  (places[place] ?? places[0]!)(mail).some((value) => value.includes(text.trim()))

endpoint('emailListForMe', (call) => {
  const { id } = personOf(call.text('userId'))
  // 0 keeps all mails, 1 the read ones, and another number, such as the 2 that the app sends, the
  // unread ones.
  const state = call.number('flag')
  const found = lettersIn(id, 'in')
    .filter(({ read }) => !state || read === (state === 1))
    .filter(({ mail }) => holds(mail, call.number('code'), call.text('condition')))
    .map(({ mail, read }) => ({ ...entry(mail), state: read ? 1 : 0 }))
  // A search wants all that fits at once.
  if (!call.has('pageNumber')) return ok({ emailList: found, page: { pages: 1 } })
  const { rows, pages } = pageOf(found, call.number('pageNumber'))
  return ok({ emailList: rows, page: { pages } })
})

endpoint('emailListForSendMe', (call) => {
  const { id } = personOf(call.text('userId'))
  // Place 0 includes the sender, so searching for one's own name here finds every sent mail.
  const sent = lettersIn(id, 'out').filter(({ mail }) => holds(mail, 0, call.text('condition')))
  return ok(sent.map(({ mail }) => entry(mail)))
})

endpoint('emailListForDetial', (call) => {
  // gone() and refuse() end the request, so the code after them can count on what they checked.
  const mail = mails.get(call.text('emailId'))
  if (!mail) gone('该邮件不存在')
  // Who answers a mail asks without a name: they have read it already.
  if (call.has('userId')) {
    // The box is left open: a sender who is also a recipient has two letters for one mail, and
    // both become read.
    const own = letters.where({ mailId: mail.id, userId: call.number('userId') })
    if (!own.length) gone('该邮件已删除')
    for (const { id, read } of own) if (!read) letters.patch(id, { read: true })
  }
  const { content, imgUrl, fileUrl, ...rest } = record(mail)
  const located = [content, imgUrl, fileUrl].map((text) => call.withAddresses(text)) as [string, string, string]
  return ok({ emailDeial: [{ ...rest, content: located[0], imgUrl: located[1], fileUrl: located[2] }] })
})

endpoint('emailsave', (call) => {
  const sender = personOf(call.text('creId'))
  // Ids outside the sender's company drop out silently, and so does text that is no number, as NaN
  // is not in the set. If nobody is left as a recipient, the mail is refused, even with copies.
  const colleagues = new Set(colleaguesOf(sender.comId).map(({ id }) => id))
  const idsIn = (field: 'getUserIds' | 'sendUserIds') =>
    call
      .list(field)
      .map(Number)
      .filter((id) => colleagues.has(id))
  const [to, copies, title] = [idsIn('getUserIds'), idsIn('sendUserIds'), call.text('title')]
  if (!to.length) refuse('请选择收件人')
  if (!title) refuse('请输入信件主题')
  const [content, imgUrl, fileUrl] = [call.text('content'), call.text('imgUrl'), call.text('fileUrl')]
  send(sender, { to, copies, title, content, imgUrl, fileUrl })
  return ok()
})

endpoint('emailDetel', (call) => {
  const own = { mailId: call.number('emailId'), userId: personOf(call.text('userId')).id }
  // Counting first lets a second deletion answer that the mail is gone.
  if (!letters.count(own)) gone('该邮件已删除')
  letters.removeWhere(own)
  return ok()
})

unreadCounter(({ id }) => {
  const received = lettersIn(id, 'in')
  const unread = received.filter(({ read }) => !read)
  // The newest unread mail is shown, or the newest of all once everything is read; lettersIn() has
  // already put the newest first.
  const latest = (unread[0] ?? received[0])?.mail
  return [
    {
      type: 13,
      size: unread.length,
      title: '邮件',
      content: latest ? `${latest.userName}：${latest.title}` : '暂无邮件',
      img: '/menu/tile/mail.png',
      time: '',
      timeLone: latest ? new Date(latest.creTime.replace(' ', 'T')).getTime() : 0,
      idValue: menuId('mail'),
    },
  ]
})

menuEntry('mail', { name: '邮件', icon: 'mail', requestAddr: '/pages/application/mailbox/mailbox_home' })
