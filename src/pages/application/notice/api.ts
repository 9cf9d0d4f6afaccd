import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { ChosenPerson, Id } from '@/pages/service/people'
import { ask, onlyZero } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import type { NewNotice, NoticeComment, NoticeEntry } from './types'

const me = () => ({ userId: currentUser().user_id })

const received = pagedEndpoint('noticelist', {
  page: 'pageCurrent',
  rows: 'result.NoticeList',
  pages: 'result.page.pages',
})
export const receivedNotices = (page: number) => received(page, me())

const fromPhones = pagedEndpoint('getElecicNoticeList', {
  page: 'pageCurrent',
  rows: 'result.NoticeList',
  pages: 'result.page.pages',
  lastIsCount: true,
})
export const batteryNotices = (page: number) => fromPhones(page, { ...me(), flag: 1 })

const signWords = {
  page: 'pageCurrent',
  rows: 'result.noticeList',
  pages: 'result.page.pages',
  lastIsCount: true,
} as const
const toSign = pagedEndpoint('getSignNoticeList', signWords)
const archived = pagedEndpoint('getPlaceNoticeList', signWords)
export const noticesToSign = (page: number) => toSign(page, me())
export const archivedNotices = (page: number) => archived(page, me())

export const sentNotices = async () => (await ask('getSendNotices', { ...me(), flag: 0 }))?.notice
export const sentNoticesToSign = async () => (await ask('getSendNotices', { ...me(), flag: 1 }))?.notice

/** Counts the user among those who have seen it. */
export const notice = (noticeId: Id) => ask('Notice', { noticeId, ...me() }, { missing: '该通知已删除' })
export const commentStore = (noticeId: Id): Addition<{ content: string }, NoticeComment> => ({
  add: ({ content }) => ask('saveDiscuss', { ...me(), noticeId, content }, { accept: onlyZero }),
  listed: {
    rows: async () =>
      (await notice(noticeId))?.selectNoticeDiscuss?.filter(({ name }) => name === currentUser().user_name),
    shows: ({ content }) => ({ content }),
  },
})

export const noticeToSign = (noticeId: Id, flag: Id) =>
  ask('signNoticeDetial', { noticeId, ...me(), flag }, { missing: '该通知已删除' })
export const sign = (noticeId: Id, imgUrl: string) =>
  ask('updateSignNotice', { ...me(), noticeId, imgUrl }, { accept: onlyZero })

const save = (notice: Omit<NewNotice, 'userId' | 'FileUrl'>) =>
  ask('noticesave', { ...me(), ...notice, FileUrl: '' }, { method: 'FORM', accept: onlyZero })

type Written = Pick<NewNotice, 'title' | 'content' | 'imgUrl'>
const shows = ({ title, content }: NoticeEntry) => ({ title, content })

/** Notices for departments, given by their ids, or without them for the whole company. */
export const noticeStore = (departments?: string): Addition<Written, NoticeEntry> => ({
  add: (notice) =>
    save({
      ...notice,
      userName: currentUser().user_name,
      isWhole: departments === undefined ? 1 : 0,
      Level: departments ?? '',
      code: 0,
    }),
  listed: { rows: sentNotices, shows },
})

const idsOf = (people: readonly ChosenPerson[]) => people.map(({ id }) => id).join()
/** Notices that members sign and others keep. */
export const signedNoticeStore: Addition<Written & Record<'members' | 'keepers', ChosenPerson[]>, NoticeEntry> = {
  add: ({ members, keepers, ...notice }) =>
    save({
      ...notice,
      signUserIds: idsOf(members),
      placeUserId: idsOf(keepers),
      userName: '',
      isWhole: '',
      Level: '',
      code: 1,
    }),
  listed: { rows: sentNoticesToSign, shows },
}
