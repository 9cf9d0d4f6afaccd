/*
 * Lists, searches, opens, sends and removes mails for the current user, whose id is looked up anew
 * at each call. Opening a mail and fetching an earlier one share a single lookup, which differs
 * only in whether the reader's id goes along. The store pairs sending with the means to look a
 * mail up among the sent ones: rows by title, then the content of one row.
 */
import { documentEntries } from '@/pages/service/attachments'
import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { ChosenPerson, Id } from '@/pages/service/people'
import { ask, Gone, onlyZero } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import type { Mail, MailEntry, MailFields } from './types'

const me = () => currentUser().user_id

const received = pagedEndpoint('emailListForMe', {
  page: 'pageNumber',
  rows: 'result.emailList',
  pages: 'result.page.pages',
})
export const inbox = (page: number, flag: number) => received(page, { userId: me(), flag, code: '', condition: '' })

/**
 * The empty pageNumber brings all matches at once, so a search has no pages to follow.
 */
export const findMails = async (code: number, condition: string) =>
  (await ask('emailListForMe', { userId: me(), flag: '', code, condition, pageNumber: '' }))?.emailList

export const sentMails = (condition: string) => ask('emailListForSendMe', { userId: me(), condition })

/**
 * Without a reader no userId is sent, and the mail doesn't count as read.
 */
async function found(emailId: Id, reader: { userId?: Id } = {}): Promise<Mail> {
  const answer = await ask('emailListForDetial', { emailId, ...reader })
  const mail = answer?.emailDeial?.[0]
  if (!mail) throw new Gone('该邮件不存在')
  return mail
}
/** Opens a mail, which counts as read then. */
export const readMail = (id: Id) => found(id, { userId: me() })
/** The mail that another one answers or passes on. */
export const earlierMail = (id: Id) => found(id)

/**
 * People with the ids 3 and 9 give "3,9"; an empty list gives an empty text.
 */
const idsOf = (people: readonly ChosenPerson[]) => people.map(({ id }) => id).join()
export const mailStore: Addition<MailFields, MailEntry> = {
  add: ({ to, copies, fileUrl, ...mail }) =>
    ask(
      'emailsave',
      {
        ...mail,
        getUserIds: idsOf(to),
        sendUserIds: idsOf(copies),
        fileUrl: JSON.stringify(fileUrl),
        creId: me(),
      },
      { method: 'FORM', accept: onlyZero },
    ),
  listed: {
    rows: ({ title }) => sentMails(title),
    // Looks the mail up without a reader, so its read state stays as it was, and turns the stored
    // documents back into entries, as the form holds them.
    shows: async ({ id }) => {
      const { title, content, imgUrl, fileUrl } = await earlierMail(id)
      return { title, content, imgUrl, fileUrl: documentEntries(fileUrl) }
    },
  },
}

/** Takes the mail out of the user's own mailbox. */
export const removeMail = (emailId: Id) => ask('emailDetel', { emailId, userId: me() })
