import type { DocumentEntry } from '@/pages/service/attachments'
import type { ChosenPerson, Id } from '@/pages/service/people'

/** A mail as lists show it. */
export interface MailEntry {
  id: Id
  title: string
  /** Who sent it. */
  userName: string
  avatar: string
  creTime: string
  /** 0 until the user has read it; the list of sent mails doesn't tell. */
  state?: number
}

export interface Mail extends MailEntry {
  userId: Id
  /** Names of the recipients, and of those who got a copy. */
  getUseList: string
  seeUseList: string
  /** HTML. */
  content: string
  /** Addresses joined by commas. */
  imgUrl: string
  /** JSON text of the documents. */
  fileUrl: string
}

/** A mail as it is written. */
export interface MailFields {
  to: ChosenPerson[]
  copies: ChosenPerson[]
  title: string
  content: string
  imgUrl: string
  fileUrl: DocumentEntry[]
}

/** What a new mail begins with when it answers another or passes it on. */
export type MailStart = Pick<Mail, 'title' | 'content' | 'imgUrl' | 'fileUrl'> & { to: { id: Id; name: string }[] }

export const replying = 1
export const forwarding = 2

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    emailListForMe: {
      sent: {
        userId: Id
        /** 0 all, 1 read, 2 not yet read. */
        flag: number | ''
        /** What the text is looked for in: 0 everything, 1 recipients, 2 subject, 3 sender. */
        code: number | ''
        condition: string
        /** Without it, all mails come at once. */
        pageNumber: number | ''
      }
      result: { emailList: MailEntry[] | undefined; page: { pages: number } | undefined }
    }
    emailListForSendMe: { sent: { userId: Id; condition: string }; result: MailEntry[] | undefined }
    /** With `userId` the mail counts as read by that user. */
    emailListForDetial: { sent: { emailId: Id; userId?: Id }; result: { emailDeial: Mail[] | undefined } }
    emailsave: {
      sent: {
        getUserIds: string
        sendUserIds: string
        title: string
        content: string
        imgUrl: string
        fileUrl: string
        creId: Id
      }
      result: object
    }
    emailDetel: { sent: { emailId: Id; userId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/mailbox/mailbox_detail': { id: Id }
    'pages/application/mailbox/mailbox_callback': { mailtype: typeof replying | typeof forwarding; mailID: Id }
    /** 1 recipients, 2 copies. */
    'pages/application/mailbox/mailbox_choosepeople': { type: 1 | 2 }
  }
}
