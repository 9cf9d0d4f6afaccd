import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero } from '@/pages/service/request'
import type { NewNotice } from './types'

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
export const notice = (noticeId: Id) => ask('Notice', { noticeId, ...me() })
export const comment = (noticeId: Id, content: string) =>
  ask('saveDiscuss', { ...me(), noticeId, content }, { accept: onlyZero })

export const noticeToSign = (noticeId: Id, flag: Id) =>
  ask('signNoticeDetial', { noticeId, ...me(), flag }, { missing: '该通知已删除' })
export const sign = (noticeId: Id, imgUrl: string) =>
  ask('updateSignNotice', { ...me(), noticeId, imgUrl }, { accept: onlyZero })

export type Written = Pick<NewNotice, 'title' | 'content' | 'imgUrl'>
const save = (notice: Omit<NewNotice, 'userId' | 'FileUrl'>) =>
  ask('noticesave', { ...me(), ...notice, FileUrl: '' }, { method: 'FORM', accept: onlyZero })

/** Publishes a notice to departments, given by their ids, or without them to the whole company. */
export const publish = ({ departments, ...notice }: Written & { departments?: string }) =>
  save({
    ...notice,
    userName: currentUser().user_name,
    isWhole: departments === undefined ? 1 : 0,
    Level: departments ?? '',
    code: 0,
  })

/** Publishes a notice that members sign and others keep; both are given by their ids. */
export const publishToSign = (notice: Written & { signUserIds: string; placeUserId: string }) =>
  save({ ...notice, userName: '', isWhole: '', Level: '', code: 1 })
