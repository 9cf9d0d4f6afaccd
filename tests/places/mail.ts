/*
 * Hands the mailbox pages the ids and types they are opened with. The detail page stands in
 * `pages` plain, and again in `opened` with a tap on top.
 */
import type { AreaPlaces } from './index'

const mailbox = 'pages/application/mailbox'

export default {
  pages: [
    { route: `${mailbox}/mailbox_detail`, values: { id: 17 } },
    { route: `${mailbox}/mailbox_callback`, values: { mailtype: 1, mailID: 17 } },
    { route: `${mailbox}/mailbox_choosepeople`, values: { type: 1 } },
  ],
  opened: [
    { route: `${mailbox}/mailbox_home`, taps: ['筛选邮件'] },
    { route: `${mailbox}/mailbox_detail`, values: { id: 17 }, taps: ['删除'] },
  ],
} satisfies AreaPlaces
