/*
 * Fills the store with sample meetings whose dates are counted from today. Each seed tuple goes
 * through add, which turns the day offset into dates, stores the meeting and then derives from the
 * offset and the user id who has read and signed it. Held and coming meetings are added first,
 * then one notice to a whole company, then the drafts.
 */
import { colleaguesOf, seedOnce } from '../../core/index.ts'
import { dayFromNow, pastTime } from '../../core/times.ts'
import { signaturePath } from '../pictures.ts'
import { markRead, type Meeting, meetings, membersOf, type Results, signatures } from './store.ts'

/**
 * membersOf silently drops an id that finds nobody, so a wrong number here shows up as a missing
 * member, not as an error.
 */
const [chen, zhou, lin, an, cai, ding, fang, gao, jiang, liu, ma, ni, ouyang] = [
  1, 2, 3, 20, 22, 23, 24, 25, 27, 29, 30, 31, 32,
] as const
const heads = [zhou, fang, ding, liu, ni]

type Seed = [
  creId: number,
  /** From today. */
  days: number,
  time: string,
  title: string,
  addr: string,
  /** Hosts, reporters, attendees and recorders. */
  roles: number[][],
  content: string,
  /** What came of it; the latest are not signed by everybody yet. */
  results?: string,
  more?: Partial<Meeting & Results>,
]

const floorPlan = '/admin/static/notices/floor-plan.svg'
/**
 * Attachment fields hold a JSON array as text; add falls back to '[]' so that a meeting without
 * attachments still holds valid JSON.
 */
const file = (fileUrl: string, fileName: string) => JSON.stringify([{ fileUrl, fileName }])

/**
 * The position decides the role: user 2 hosts and user 22 records, so mayIssue accepts these two.
 * Several meetings use this one array.
 */
const sales = [[zhou], [gao, jiang], [lin, 38, 26, 28], [cai]]
const held: Seed[] = [
  [
    zhou,
    -64,
    '09:30-11:00',
    '销售例会：展会分工',
    '三楼大会议室',
    sales,
    '各区域汇报本月签单和回款，讨论展会分工。',
    '华东区完成 108%，华南区完成 92%。展会由小雨牵头，下周五前交名单。',
  ],
  [
    ni,
    -58,
    '14:00-15:00',
    '办公用品采购标准',
    '二楼小会议室',
    [[ni], [an], [zhou, liu, ding], [ouyang]],
    '统一各部门办公用品的品牌和申领周期。',
    '每月 5 日前由各部门汇总申领，单件超过 200 元的另行审批。',
  ],
  [
    chen,
    -51,
    '10:00-12:00',
    '季度经营分析会',
    '三楼大会议室',
    [[chen], heads, [gao, jiang, lin], [ouyang]],
    '回顾上季度收入、成本和库存周转，确定本季度的重点。',
    '1. 滞销品在两个月内清完；\n2. 应收账款由区域经理负责到人；\n3. 本季度不新增仓位。',
  ],
  [
    fang,
    -45,
    '15:00-16:00',
    '纸箱供应商比价',
    '二楼小会议室',
    [[fang], [an, 37], [zhou, liu], [an]],
    '三家供应商的样品、单价和交期对比。',
    '选定第二家，试用三个月，不合格率超过 1% 即更换。',
  ],
  [
    zhou,
    -36,
    '09:30-11:00',
    '销售例会：大促备货',
    '三楼大会议室',
    sales,
    '大促备货和重点客户的拜访计划。',
    '备货清单按上年同期的 1.2 倍准备，周三前交采购部。',
  ],
  [
    ding,
    -30,
    '16:00-17:00',
    '大促期间仓库排班',
    '仓库办公室',
    [[ding], [ma], [35, 39, zhou, lin], [ma]],
    '大促三天的夜班安排和临时工人数。',
    '夜班两组轮换，每组 6 人，餐费由公司承担。',
  ],
  [
    liu,
    -24,
    '10:00-11:00',
    '报销流程调整说明',
    '线上会议',
    [[liu], [34], [zhou, fang, ding, ni, lin], [34]],
    '电子发票的提交方式和审批时限。',
    '下月起只收电子发票原件，截图不再受理。',
  ],
  [
    zhou,
    -17,
    '14:00-15:30',
    '苏州客户投诉复盘',
    '二楼小会议室',
    [[zhou], [lin], [gao, ding, cai], [cai]],
    '客户反映两批货外箱破损，分析装车和运输环节。',
    '更换加厚外箱，装车前拍照留底；由小雨回访客户并致歉。',
  ],
  [
    chen,
    -10,
    '09:00-11:30',
    '明年经营计划讨论',
    '三楼大会议室',
    [[chen], [zhou, fang, liu], [ding, ni, gao, jiang, lin], [ouyang]],
    '各部门提交明年目标和费用预算。\n\n请提前阅读附件，每人发言不超过十分钟。',
    '销售目标按 15% 增长分解到区域，费用总额不超过今年。定稿见附件，请签名确认。',
    {
      otherUrl: file('/admin/static/mail/rack-quote.xlsx', '明年费用预算（草案）.xlsx'),
      mettingResultUrl: file('/admin/static/notices/duty-roster.docx', '明年经营计划.docx'),
    },
  ],
  [
    ouyang,
    -6,
    '15:00-16:00',
    '年会筹备第一次会议',
    '二楼小会议室',
    [[ouyang], [ni], [lin, cai, 26, 36, zhou], [lin]],
    '场地、节目和奖品的预算。',
    '场地定在园区多功能厅，每个部门出一个节目，月底前报名。',
    { imgUrl: floorPlan, mettingResultImg: floorPlan },
  ],
  [zhou, -2, '09:30-11:00', '销售例会：年底回款', '三楼大会议室', sales, '年底回款情况，未完成的合同逐个过。'],
  [
    fang,
    -1,
    '10:30-11:30',
    '新品打样评审',
    '样品间',
    [[fang], [an], [zhou, lin], [an, lin]],
    '三款新品的手感、成本和交期，现场投票。',
    '',
    { imgUrl: `${floorPlan},/admin/static/notices/moving.svg` },
  ],
  [chen, 0, '10:00-11:00', '银行授信沟通会', '总经理办公室', [[chen], [liu], [34], [liu]], '续贷额度和利率。'],
  [
    zhou,
    2,
    '14:00-15:00',
    '春节前发货安排',
    '线上会议',
    [[zhou, ding], [gao, jiang], [lin, cai, fang, chen], [cai]],
    '确认最后发货日和值班人员，避免客户节前断货。',
    '',
    { otherUrl: file('/admin/static/notices/duty-roster.docx', '春节放假值班表.docx') },
  ],
]

const drafts: Seed[] = [
  [
    chen,
    20,
    '15:00-16:00',
    '年度表彰名单评审',
    '三楼大会议室',
    [[chen], [], heads, [ouyang]],
    '各部门推荐两名候选人。',
  ],
  [zhou, 8, '09:30-11:00', '销售例会：新年目标', '三楼大会议室', sales, '新年度目标分解。'],
  [zhou, 12, '-', '重点客户答谢会方案', '', [[zhou], [], [lin], []], ''],
  [lin, 5, '16:00-16:30', '展会物料核对', '前台', [[lin], [], [cai], [cai]], '样品、宣传册和易拉宝的数量。'],
]

function add(seed: Seed, published: string): void {
  const [creId, days, time, title, addr, roles, content, mettingResult, more = {}] = seed
  // '17:00-' gives a begin and an empty end, and '-' leaves both empty: the check on clock keeps a
  // missing one from becoming a bare date.
  const [beginTime = '', endTime = ''] = time.split('-').map((clock) => clock && `${dayFromNow(days)} ${clock}`)
  const { mettingResultImg = '', mettingResultUrl = '[]', imgUrl = '', otherUrl = '[]' } = more
  // An empty result text counts as no result, which lets a seed pass '' merely to reach the field
  // behind it.
  const results = mettingResult ? { mettingResult, mettingResultImg, mettingResultUrl } : undefined
  const texts = { title, addr, beginTime, endTime, content, imgUrl, otherUrl }
  const meeting = meetings.add({ ...texts, creId, roles, published, results })
  for (const { id: userId, name } of membersOf(meeting)) {
    // Meetings more than three days back are read by all members, those one to three days back
    // only by odd ids, today's and later ones by nobody.
    if (days < 0 && (days < -3 || userId % 2)) markRead(meeting.id, userId)
    // Results older than 20 days are signed by every member, later ones by some. At -17 days user
    // 25 signs, since 125 - 17 = 108 divides by 3, but user 2 does not: 10 - 17 = -7 leaves -1.
    const signed = results && (days < -20 || (userId * 5 + days) % 3 === 0)
    if (signed) signatures.add({ meetingId: meeting.id, userId, imgurl: signaturePath(name) })
  }
}

seedOnce('meetings', () => {
  for (const seed of held) {
    const [, days, , title] = seed
    // Aims at two days before the meeting but no later than today, with the title length spreading
    // the minutes over 30 to 49. A title of nine characters at -64 days gives day -66 and 08:39.
    add(seed, pastTime(`${dayFromNow(Math.min(days - 2, 0))} 08:${30 + (title.length % 20)}:00`))
  }
  const everybody = colleaguesOf(100001).map(({ id }) => id)
  const announced = `${dayFromNow(-4)} 09:00:00`
  add([ni, -3, '17:00-', '消防演练说明', '一楼大厅', [[ni], [], everybody, []], ''], announced)
  // The empty publishing time makes these drafts: receivedBy skips them, and createdBy lists them
  // for their creator.
  for (const seed of drafts) add(seed, '')
})
