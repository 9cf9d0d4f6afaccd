/*
 * Tests the mail endpoints through ask(), as the app would call them. send() and find() wrap
 * saving and searching, and the unique title of each mail lets a test pick its own out of
 * mailboxes that the tests share. The cases follow a mail through delivery, reading, deletion and
 * search.
 */
import { expect, it } from 'vitest'
import type { MailEntry } from '../../src/pages/application/mailbox/types.ts'
import { ask } from '../core/index.ts'
import './accounts.ts'
import './mail.ts'

const [chen, zhou, lin, cai, designer] = [1, 2, 3, 22, 52]

let last = 0
async function send(values: Record<string, unknown>): Promise<string> {
  // A search looks for a part of the text, so the closing "。" matters: without it, a search for
  // mail 1 would also find mail 10.
  const title = `测试邮件${++last}。`
  const mail = {
    creId: zhou,
    getUserIds: lin,
    sendUserIds: '',
    title,
    content: '<p>你好</p>',
    imgUrl: '',
    fileUrl: '[]',
  }
  expect(await ask('emailsave', { ...mail, ...values })).toMatchObject({ ret: 0 })
  return title
}

async function find(
  userId: number,
  condition = '',
  code: number | '' = '',
  flag: number | '' = '',
): Promise<MailEntry[]> {
  return (await ask('emailListForMe', { userId, flag, code, condition, pageNumber: '' })).result.emailList
}

it('reaches recipients and copies once, and nobody outside the company', async () => {
  // One person stands among both recipients and copies and must still get a single letter; the
  // designer works for another company.
  const title = await send({ getUserIds: `${lin},${chen},${designer}`, sendUserIds: `${cai},${chen}` })
  const held = await Promise.all([lin, chen, cai, zhou, designer].map((userId) => find(userId, title)))
  expect(held.map((mails) => mails.length)).toEqual([1, 1, 1, 0, 0])
  const [sent] = (await ask('emailListForSendMe', { userId: zhou, condition: title })).result
  const [mail] = (await ask('emailListForDetial', { emailId: sent.id })).result.emailDeial
  // Only the letters are merged: whoever was named twice still appears in both lists of names.
  expect(mail).toMatchObject({ userName: '周明远', getUseList: '林小雨,陈晓岚', seeUseList: '蔡文静,陈晓岚' })
})

it('keeps a mailbox for each user: reading and deleting in one leaves the others alone', async () => {
  const title = await send({ getUserIds: `${lin},${cai}` })
  const [{ id: emailId, state }] = (await find(lin, title)) as [MailEntry]
  expect(state).toBe(0)
  // Who prepares an answer doesn't read it.
  await ask('emailListForDetial', { emailId })
  // Flag 2 asks for unread mails and flag 1 for read ones.
  expect(await find(lin, title, '', 2)).toHaveLength(1)
  await ask('emailListForDetial', { emailId, userId: lin })
  expect([await find(lin, title, '', 2), await find(lin, title, '', 1), await find(cai, title, '', 2)]).toMatchObject([
    [],
    [{ state: 1 }],
    [{ state: 0 }],
  ])

  // Deleting takes away one reader's letter; the other recipient and the sender still find the
  // mail below.
  expect((await ask('emailDetel', { emailId, userId: lin })).ret).toBe(0)
  expect(await find(lin, title)).toEqual([])
  expect((await ask('emailListForDetial', { emailId, userId: lin })).ret).toBe(-1)
  expect(await find(cai, title)).toHaveLength(1)
  expect((await ask('emailListForSendMe', { userId: zhou, condition: title })).result).toHaveLength(1)
})

// Places: 0 is everything, 1 the recipients and copies, 2 the subject, 3 the sender. The mail goes
// out with a copy, so place 1 has to find the name of the person copied too.
it.each([
  [0, '蔡文静', true],
  [1, '蔡文静', true],
  [1, '周明远', false],
  [2, '周明远', false],
  [3, '周明远', true],
  [3, '蔡文静', false],
])('a search in place %i for %s finds it: %s', async (code, text, found) => {
  const title = await send({ sendUserIds: cai })
  expect((await find(lin, text, code)).some((mail) => mail.title === title)).toBe(found)
})
