/*
 * Keeps people's daily, weekly and monthly reports in one register and finds the one that counts
 * for a person's month. If several monthly reports match, the one added last wins, so the order of
 * adding matters. The seeds therefore collect all reports first, give them times relative to
 * today, sort them and only then add them.
 */
import { records, seedOnce, type Stored } from '../core/index.ts'
import { dayFromNow, monthFromNow } from '../core/times.ts'

/** What people report on their work. Monthly assessments read the monthly ones. */
export interface Report {
  userId: number
  /** 0 daily, 1 weekly, 2 monthly. */
  type: 0 | 1 | 2
  /** The day it is for; a monthly one may name its month alone. */
  dailTime: string
  /**
   * May hold line breaks, as one of the seeded reports does.
   */
  content: string
  /** Paths of its pictures, joined by ",". */
  imgContent: string
  /**
   * When it was written, as date and time; `dailTime` is what it is about.
   */
  time: string
}

export const reports = records<Report>('reports')

/** A person's own report on a month, such as "2026-03". */
export const reportOnMonth = (userId: number, month: string): Stored<Report> | undefined =>
  reports.where((report) => report.userId === userId && report.type === 2 && report.dailTime.startsWith(month)).at(-1)

/** Working days before today, the last one first. */
function workingDays(count: number): string[] {
  const days: string[] = []
  // Counts the days found, not the days walked, and starts at yesterday, so today is never among
  // them.
  for (let back = 1; days.length < count; back++) {
    const day = dayFromNow(-back)
    // Sunday is 0 and Saturday 6, so both leave remainder 0 and are skipped. A plain date is
    // parsed as UTC, hence `getUTCDay`: the local weekday could be the day before.
    if (new Date(day).getUTCDay() % 6) days.push(day)
  }
  return days
}

seedOnce('reports', () => {
  const [zhou, lin, ding, fang, gao, hu] = [2, 3, 23, 24, 25, 26] as const
  // Each writer's texts run from the latest back, matching the order of `workingDays`.
  const daily: [userId: number, texts: string[]][] = [
    [
      lin,
      [
        '一品茶饮报价已发，对方采购周五前答复。回访三家老客户，其中一家有换办公椅的打算。',
        '拜访一品茶饮采购部，带回首批门店的餐具清单；整理报价，明天发出。',
        '康禾养老院来公司看样品，对护理床的扶手高度提了两点修改，已转工厂。\n明天补报价单。',
        '整理本月客户档案，补齐 11 家的开票信息。',
        '展会第二天：接待 26 位访客，留下联系方式的 9 位，今晚先发产品册。',
        '陪同技术到云栖酒店量尺寸，布草柜需要定制，图纸周三给到。',
        '电话回访 15 家沉睡客户，3 家愿意见面，已约下周。',
        '参加新品培训，整理了一页话术放在共享网盘。',
      ],
    ],
    [
      gao,
      [
        '与苏州新仓物业确认进场时间，安装队周四进场。',
        '苏州新仓货架到货第二车，卸货清点无误。',
        '无锡两家门店的补货计划已确认，周五统一发车。',
        '华东仓盘点差异 30 多件，已与仓储部逐项核对，原因是退货未入账。',
        '拜访宁波港区客户，需求是重型托盘 400 个，月底前比价。',
        '带彭程跑了三家客户，下周起由他单独跟进。',
        '处理一起破损投诉，补发 12 件，客户已确认。',
        '整理第四季度重点项目清单，发周经理审阅。',
      ],
    ],
    [
      hu,
      [
        '云栖酒店下月补货数量已定，毛巾改为 600 克。',
        '跟进云栖酒店下月补货，确认毛巾克重与交期。',
        '把三家酒店的合同续签材料交给法务。',
        '去工厂看大货，抽检 50 条浴巾，2 条跳线，已要求返工。',
        '整理退换货单，本月共 4 单，均已处理完。',
        '新客户静安宾馆试单 300 套床品，先付 30%。',
        '协助展会布展，样品全部到位。',
        '核对应收账款，两家逾期，已发提醒函。',
      ],
    ],
    [
      fang,
      [
        '骨瓷餐盘涨价 4%，已向两家备选厂询价。',
        '与托盘厂谈年度框架，量价挂钩方案下周定稿。',
        '走访佛山床具厂，产能足够，交期可以压到 18 天。',
        '整理供应商评分，三家低于 70 分，约谈两家。',
        '完成下月采购计划，待审批。',
      ],
    ],
    [
      ding,
      [
        '叉车年检通过，3 号车换了轮胎。',
        'B 区货位重新编号，拣货路线缩短约三分之一。',
        '今日出库 214 件、入库 97 件，无差错。',
        '组织消防演练，全员参加。',
      ],
    ],
  ]
  // Texts lie three working days apart, and every second writer is shifted by one. The eighth text
  // of a shifted writer needs index 7 * 3 + 1 = 22, so 24 days suffice; longer lists need more.
  const days = workingDays(24)
  /** The Friday some weeks ago. */
  const friday = (weeks: number) => dayFromNow(4 - ((new Date().getDay() + 6) % 7) - 7 * weeks)
  // Weekly reports fall on Fridays of past weeks. On a Wednesday, `friday(1)` is 4 - 2 - 7 = -5
  // days, the Friday of last week; counting from Monday keeps a Sunday in the week that it ends.
  const written: Pick<Report, 'userId' | 'type' | 'dailTime' | 'content'>[] = [
    ...daily.flatMap(([userId, texts], writer) =>
      texts.map((content, index) => ({
        userId,
        type: 0 as const,
        dailTime: days[index * 3 + (writer % 2)]!,
        content,
      })),
    ),
    ...[
      '本周新签两单，合计 46 万元。下周重点：康禾养老院样品、华南仓搬迁方案。',
      '展会收获 61 条线索，已分给三个小组跟进。逾期应收降到两笔。',
      '与财务核对上月回款，两笔逾期已约好付款日。苏州新仓项目按计划推进。',
    ].map((content, index) => ({ userId: zhou, type: 1 as const, dailTime: friday(index + 1), content })),
    { userId: gao, type: 1, dailTime: friday(1), content: '苏州新仓货架安装完成八成；宁波托盘报价已发。' },
    {
      userId: lin,
      type: 2,
      dailTime: monthFromNow(-1),
      content: '完成销售额 38 万元，新增客户 4 家。下月目标 45 万元。',
    },
    {
      userId: hu,
      type: 2,
      dailTime: monthFromNow(-1),
      content: '云栖酒店二十三家门店全部按期到货，退换 2 单。',
    },
    {
      userId: zhou,
      type: 2,
      dailTime: monthFromNow(-2),
      content: '部门完成 132 万元，达成率 103%。新人两名已独立跟单。',
    },
  ]
  // A month alone has 7 characters, such as "2026-03", and becomes its 28th, a day that every
  // month has.
  const dayOf = ({ dailTime }: { dailTime: string }) => (dailTime.length > 7 ? dailTime : `${dailTime}-28`)
  // Minutes run from 10 to 54, always two digits, so comparing the times as text puts them in
  // order of time.
  written
    .map((report, index) => ({ ...report, imgContent: '', time: `${dayOf(report)} 18:${10 + ((index * 7) % 45)}:00` }))
    .toSorted((one, other) => one.time.localeCompare(other.time))
    .forEach((report) => reports.add(report))
})
