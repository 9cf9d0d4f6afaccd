import { readStore, writeStore } from '@/platform/store'
import type { PageHandle, RouteName, RouteValues } from '@/platform/window'
import { currentUser } from '@/pages/service/currentUser'
import { timeOrDay } from '@/pages/service/dates'
import type { MessageCategoryEntry } from '@/pages/service/unread'

/** A category that the message tab has shown. */
export interface CategoryHistoryRecord {
  /** Tells categories from chats. */
  id: '00889'
  type: 889
  /** Label of `sentTime`. */
  time: string
  body: MessageCategoryEntry
  sentTime: number
}

const historyKey = () => `vexo.hisMessagelist${currentUser().user_id}`
const openedKey = () => `openhistime${currentUser().user_id}`
const officialAccounts = 12

const newestFirst = (records: readonly CategoryHistoryRecord[]) =>
  records.toSorted((one, other) => other.sentTime - one.sentTime)

const readHistory = () => readStore<CategoryHistoryRecord[]>(historyKey()) ?? []

/** What the tab showed last, for its first moment. */
export const shownCategories = () => newestFirst(readHistory())

export const unreadIn = (entries: readonly MessageCategoryEntry[]): number =>
  entries.reduce((sum, { size }) => sum + (Number(size) || 0), 0)

/**
 * Decides which of the server's categories show: those with something unread, and those that were shown before. A
 * category that the user has removed thus stays away until something new comes. The whole sum is kept for the title.
 */
export function mergeCategories(entries: readonly MessageCategoryEntry[]): CategoryHistoryRecord[] {
  const before = readHistory()
  const known = new Set(before.map(({ body }) => body.type))
  const shown = entries
    .map((entry) => ({ ...entry, type: Number(entry.type) }))
    .filter(({ type, size }) => !before.length || known.has(type) || Number(size) > 0 || type === officialAccounts)
    .map((entry): CategoryHistoryRecord => {
      // The text "0" is a time of its own, the number 0 is none.
      const sentTime = entry.timeLone ? Number(entry.timeLone) : Date.now()
      return { id: '00889', type: 889, time: timeOrDay(sentTime), body: { ...entry, sentTime }, sentTime }
    })
  try {
    writeStore(historyKey(), shown)
    writeStore('thisusMsg', unreadIn(entries))
  } catch (error) {
    // They show also where the browser has no room for them.
    console.error('the categories can not be stored', error)
  }
  return newestFirst(shown)
}

/** Takes a category out of the history; the list shows it until the next merge. */
export function removeCategory({ body }: CategoryHistoryRecord): void {
  writeStore(
    historyKey(),
    readHistory().filter((record) => record.body.idValue !== body.idValue),
  )
}

/** Whether the official accounts have something newer than their last opening. */
export function officialAccountsNew(records: readonly CategoryHistoryRecord[]): boolean {
  const opened = readStore<number>(openedKey())
  const entry = records.findLast(({ body }) => body.type === officialAccounts)?.body
  return opened === undefined || Number(entry?.idValue) > opened
}

const pages: Record<number, RouteName> = {
  0: 'pages/application/work_report/userseereport',
  1: 'pages/application/notice/notice',
  2: 'pages/application/approve/needapprove',
  3: 'pages/application/user_attence',
  4: 'pages/application/assessment/user_assessment',
  5: 'pages/application/assessment/needme_assessment',
  6: 'pages/application/task/task_home',
  7: 'pages/application/wages/wages_home',
  8: 'pages/application/wages/qianming',
  9: 'pages/news/user_add_apply',
  10: 'pages/book/member_apply',
  11: 'pages/system/notice',
  12: 'pages/public/public_newsList',
  13: 'pages/application/mailbox/mailbox_home',
  14: 'pages/application/meeting/meetingList',
  15: 'pages/application/project/project_budge',
  16: 'pages/application/kaoqingshenhe_home',
}

/** Opens the page of a category's area. */
export function openCategory(page: Pick<PageHandle<object>, 'navigateTo'>, { type, size }: MessageCategoryEntry): void {
  const route = pages[type]
  if (!route) return
  const user = currentUser()
  const values: Record<number, RouteValues> = {
    1: { flage: 1 },
    2: { flage: 1, size },
    12: { userId: user.user_id, userName: user.user_name, userAvatar: user.user_avatar },
    15: { type: 2 },
  }
  if (type === officialAccounts) writeStore(openedKey(), Date.now())
  page.navigateTo(route, values[type])
}
