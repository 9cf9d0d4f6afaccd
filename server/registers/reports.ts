import { records, seedOnce, type Stored } from '../core/index.ts'
import { dayFromNow, monthFromNow } from '../core/times.ts'

/** What people report on their work. Monthly assessments read the monthly ones. */
export interface Report {
  userId: number
  /** 0 daily, 1 weekly, 2 monthly. */
  type: 0 | 1 | 2
  /** The day it is for; a monthly one may name its month alone. */
  dailTime: string
  content: string
  /** Paths of its pictures, joined by ",". */
  imgContent: string
  time: string
}

export const reports = records<Report>('reports')

/** A person's own report on a month, such as "2026-03". */
export const reportOnMonth = (userId: number, month: string): Stored<Report> | undefined =>
  reports.where((report) => report.userId === userId && report.type === 2 && report.dailTime.startsWith(month)).at(-1)

seedOnce('reports', () => {
  const [zhou, lin, gao, hu] = [2, 3, 25, 26] as const
  const report = (userId: number, type: Report['type'], dailTime: string, content: string) => {
    const day = dailTime.length > 7 ? dailTime : `${dailTime}-28`
    reports.add({ userId, type, dailTime, content, imgContent: '', time: `${day} 18:05:00` })
  }
  const days: [userId: number, text: string][] = [
    [lin, '拜访一品茶饮采购部，带回首批门店的餐具清单；整理报价，明天发出。'],
    [gao, '苏州新仓货架到货第二车，卸货清点无误。安装队周四进场。'],
    [hu, '跟进云栖酒店下月补货，确认毛巾克重与交期。'],
    [lin, '一品茶饮报价已发。回访三家老客户，其中一家有换办公椅的打算。'],
    [zhou, '与财务核对上月回款，两笔逾期已约好本周付款。'],
  ]
  days.forEach(([userId, text], index) => report(userId, 0, dayFromNow(index - days.length), text))
  report(zhou, 1, dayFromNow(-7), '本周新签两单，合计 46 万元。下周重点：康禾养老院样品、华南仓搬迁方案。')
  report(lin, 2, monthFromNow(-1), '完成销售额 38 万元，新增客户 4 家。下月目标 45 万元。')
  report(hu, 2, monthFromNow(-1), '云栖酒店二十三家门店全部按期到货，退换 2 单。')
})
