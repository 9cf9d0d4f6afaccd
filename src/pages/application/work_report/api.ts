import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { isOwn } from './parts/author'
import type { MonthStatistics, ReportComment, ReportKind, WorkReport } from './types'

const userId = () => currentUser().user_id

const everyReport = pagedEndpoint('dailDisList', { page: 'currentPage', pages: 'pages', rows: 'rows' })
export const reports = (page: number) => everyReport(page, { userId: userId(), pageSize: 10 })

const everyDaily = pagedEndpoint('dailWorkUpdate', { page: 'pageCurrent', pages: 'pages', rows: 'result' })
export const dailyReports = (page: number) => everyDaily(page, { userId: userId(), type: 0, flage: 0 })

const inPeriod = pagedEndpoint('dailShowlistBytime', {
  page: 'currentPage',
  pages: 'result.page.pages',
  rows: 'result.list',
})
export const reportsOfPeriod = (page: number, type: ReportKind, dailTime: string) =>
  inPeriod(page, { userId: userId(), type, dailTime })

export const periods = async (type: ReportKind) => (await ask('dailShowList', { userId: userId(), type }))?.list

/** A report with its comments and those who have seen it. */
export async function report(id: Id) {
  const answer = await ask('dailDeil', { dailId: id, userId: userId() })
  const detail = answer?.dailDetail?.[0]
  if (!detail) throw new Gone('该汇报已删除')
  const readers = answer.dailSeeCountList ?? []
  const comments = answer.dailDiscussDetail ?? []
  return { ...detail, readers, seeCount: answer.dailSeeCount ?? readers.length, comments }
}

/** What the form of a report holds. */
interface ReportFields {
  content: string
  dailTime: string
  /** Paths of the pictures, joined by ",". */
  imgContent: string
}

/** The reports of a kind. One that is changed was perhaps opened from a list, whose row may alone name its author. */
export const reportStore = (type: ReportKind, row?: WorkReport): RecordStore<ReportFields, WorkReport> => ({
  async read(id) {
    const stored = await report(id)
    if (!isOwn(stored, row)) throw new Refusal('只能修改自己的汇报')
    return stored
  },
  add: (fields) => ask('addDailDis', { userId: userId(), type, ...fields }, { accept: onlyZero }),
  change: (dailId, { content: dailContent, ...fields }) => ask('dailUpdate', { dailId, dailContent, ...fields }),
  listed: {
    rows: () => reports(0),
    own: (report) => Number(report.type ?? type) === type && isOwn({ ...report, name: report.userName }),
    shows: ({ content, dailTime }) => ({ content, dailTime }),
  },
})
export const removeReport = (id: Id) => ask('dailUpdate', { dailId: id, dailContent: '', deleted: 1 })

export const commentStore = (dailId: Id): Addition<Pick<ReportComment, 'content'>, ReportComment> => ({
  add: ({ content }) => ask('dailDiscuss', { name: userId(), dailId, content }, { accept: onlyZero }),
  listed: {
    rows: async () => (await report(dailId)).comments.filter(({ name }) => name === currentUser().user_name),
    shows: ({ content }) => ({ content }),
  },
})
export const like = (id: Id, liked: boolean) =>
  ask('dailLike', { userId: userId(), dailId: id, deleted: liked ? 0 : 1 })

export async function monthStatistics(time: string): Promise<MonthStatistics> {
  const answer = await ask('dailStatistical', { userId: userId(), time })
  return { ...answer, time: answer?.time || time }
}
export const personMonth = (person: Id, monthTime: string) =>
  ask('dailStatisticalByName', { userId: person, monthTime })
