import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import type { MonthStatistics, ReportKind } from './types'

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
  if (!detail) throw new Refusal('该汇报已删除', 200, answer)
  const readers = answer.dailSeeCountList ?? []
  const comments = answer.dailDiscussDetail ?? []
  return { ...detail, readers, seeCount: answer.dailSeeCount ?? readers.length, comments }
}

export interface ReportFields {
  content: string
  dailTime: string
  /** Paths of the pictures, joined by ",". */
  imgContent: string
}

export const addReport = (type: ReportKind, fields: ReportFields) =>
  ask('addDailDis', { userId: userId(), type, ...fields }, { accept: onlyZero })
export const changeReport = (id: Id, { content, ...fields }: ReportFields) =>
  ask('dailUpdate', { dailId: id, dailContent: content, ...fields })
export const removeReport = (id: Id) => ask('dailUpdate', { dailId: id, dailContent: '', deleted: 1 })

export const comment = (id: Id, content: string) =>
  ask('dailDiscuss', { name: userId(), dailId: id, content }, { accept: onlyZero })
export const like = (id: Id, liked: boolean) =>
  ask('dailLike', { userId: userId(), dailId: id, deleted: liked ? 0 : 1 })

export async function monthStatistics(time: string): Promise<MonthStatistics> {
  const answer = await ask('dailStatistical', { userId: userId(), time })
  return { ...answer, time: answer?.time || time }
}
export const personMonth = (person: Id, monthTime: string) =>
  ask('dailStatisticalByName', { userId: person, monthTime })
