import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import type { Sent } from '@/pages/service/endpoints'
import type { Mail } from './types'

const me = () => currentUser().user_id

const received = pagedEndpoint('emailListForMe', {
  page: 'pageNumber',
  rows: 'result.emailList',
  pages: 'result.page.pages',
})
export const inbox = (page: number, flag: number) => received(page, { userId: me(), flag, code: '', condition: '' })

export const findMails = async (code: number, condition: string) =>
  (await ask('emailListForMe', { userId: me(), flag: '', code, condition, pageNumber: '' }))?.emailList

export const sentMails = (condition: string) => ask('emailListForSendMe', { userId: me(), condition })

async function found(emailId: Id, userId?: Id): Promise<Mail> {
  const answer = await ask('emailListForDetial', { emailId, userId })
  const mail = answer?.emailDeial?.[0]
  if (!mail) throw new Refusal('该邮件不存在')
  return mail
}
/** Opens a mail, which counts as read then. */
export const readMail = (id: Id) => found(id, me())
/** The mail that another one answers or passes on. */
export const earlierMail = (id: Id) => found(id)

export const sendMail = (mail: Omit<Sent<'emailsave'>, 'creId'>) =>
  ask('emailsave', { ...mail, creId: me() }, { method: 'FORM', accept: onlyZero })

/** Takes the mail out of the user's own mailbox. */
export const removeMail = (emailId: Id) => ask('emailDetel', { emailId, userId: me() })
