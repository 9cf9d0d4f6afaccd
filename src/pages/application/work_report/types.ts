import type { Id } from '@/pages/service/people'

/** 0 daily, 1 weekly, 2 monthly. */
export type ReportKind = 0 | 1 | 2

export interface WorkReport {
  id: Id
  /** Its author; some servers leave it out. */
  userId: Id | undefined
  userName: string
  avatar: string
  /** Missing in the list of all kinds. */
  type: ReportKind | undefined
  /** The kind in words, such as "日报". */
  typeName: string
  /** The day that it is for; a monthly one may name its month alone. */
  dailTime: string
  content: string
  /** When it was written. */
  time: string
  seeCount: number | string
  likeCount: number | string
  /** 0: the user likes it. */
  flag: number | string
}

/** A report on its own page. */
export type ReportDetail = Omit<WorkReport, 'type' | 'userName' | 'typeName' | 'seeCount' | 'likeCount'> & {
  type: ReportKind
  name: string
  /** Paths of its pictures, joined by ",". */
  imgContent: string
}

export interface ReportReader {
  name: string
  avatar: string
}

export interface ReportComment extends ReportReader {
  content: string
  time: string
}

export interface ReportDetailAnswer {
  dailDetail: ReportDetail[] | undefined
  dailSeeCount: number | undefined
  dailSeeCountList: ReportReader[] | undefined
  dailDiscussDetail: ReportComment[] | undefined
}

/** A day, week or month with reports; among the days also a line that opens a month's statistics. */
export interface ReportPeriod {
  /** How it is called; of a month's line its key, such as "2026-03". */
  time: string
  /** How many people reported. */
  count: number
  /** The key by which its reports are asked for. */
  dailTime: string
  /** The text of a month's line; empty for a day. */
  allMoth?: string
}

export interface MonthReporter {
  usrId: Id
  name: string
  avatar: string
  /** On how many days the person reported. */
  day: number
}

export interface MonthStatistics {
  time: string
  userCount: number
  countDail: number
  userList: MonthReporter[] | undefined
}

export interface PersonMonth {
  deilListCount: number
  deilList: { dailTime: string }[] | undefined
  /** `fullname` is the person's department. */
  userMap: { name: string; avatar: string; fullname: string } | undefined
}

interface ReportPage {
  list: WorkReport[] | undefined
  page: { pages: number } | undefined
}

/** An answer that has its page count beside the usual fields. */
interface Paged<Rows> {
  ret: number
  msg: string
  pages: number
  rows: Rows
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    addDailDis: {
      sent: { userId: Id; content: string; dailTime: string; type: ReportKind; imgContent: string }
      result: object
    }
    /** Changes a report, or with `deleted` 1 removes it. */
    dailUpdate: {
      sent: { dailId: Id; dailContent: string; imgContent?: string; dailTime?: string; deleted?: 1 }
      result: object
    }
    dailDisList: {
      sent: { userId: Id; pageSize: number; currentPage: number }
      body: Paged<WorkReport[] | undefined>
    }
    /** The daily reports alone. */
    dailWorkUpdate: {
      sent: { userId: Id; type: 0; pageCurrent: number; flage: 0 }
      body: Omit<Paged<never>, 'rows'> & { result: WorkReport[] | undefined }
    }
    dailShowList: { sent: { userId: Id; type: ReportKind }; result: { list: ReportPeriod[] | undefined } }
    dailShowlistBytime: {
      sent: { userId: Id; type: ReportKind; dailTime: string; currentPage: number }
      result: ReportPage
    }
    dailDeil: { sent: { dailId: Id; userId: Id }; result: ReportDetailAnswer }
    /** `name` is the id of who comments. */
    dailDiscuss: { sent: { name: Id; dailId: Id; content: string }; result: object }
    /** `deleted` 1 takes the like back. */
    dailLike: { sent: { userId: Id; dailId: Id; deleted: 0 | 1 }; result: object }
    dailStatistical: { sent: { userId: Id; time: string }; result: MonthStatistics }
    /** `userId` is the person whose month it is. */
    dailStatisticalByName: { sent: { userId: Id; monthTime: string }; result: PersonMonth }
  }
}

/** What the form of a report is opened with: nothing for a new one. */
type ReportForm = {
  id?: Id
  /** Where a changed report was opened: 1 in the message tab's list, 2 on its own page. */
  usersee?: 1 | 2
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/work_report/write_daily': ReportForm
    'pages/application/work_report/write_weekly': ReportForm
    'pages/application/work_report/write_mothly': ReportForm
    /** `usersee` 1: opened from the message tab's list, where one changes and deletes one's own. */
    'pages/application/work_report/work_detail': { id: Id; usersee?: 1 }
    'pages/application/work_report/daily_detail': { dailTime: string }
    'pages/application/work_report/weekly_detail': { dailTime: string }
    'pages/application/work_report/mothly_detail': { dailTime: string }
    'pages/application/work_report/month_stat': { time: string }
    'pages/application/work_report/month_stat_per': { usrId: Id; time: string }
  }
}
