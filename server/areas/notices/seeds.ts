/*
 * Fills the notice stores with example data: notices, who read them, their comments and
 * signatures. Each notice passes through add, which settles its receivers and time of day and
 * returns the new id; readings, comments and signatures hang on that id, so the notice has to be
 * stored first. Dates are counted back from today, while hours, readers and battery levels are
 * worked out from ids, text lengths and positions, not drawn by chance.
 */
import { colleaguesOf, people, personOf, seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { signaturePath } from '../pictures.ts'
import { comments, Kind, markRead, type Notice, notices, signatures } from './store.ts'

const [chen, zhou, lin, liu, ma, ni, ouyang] = [1, 2, 3, 29, 30, 31, 32] as const
const yuanshan = 100001

/**
 * Without departments everybody in the company is taken. An empty list returned to flatMap leaves
 * that person out.
 */
const staff = (...departments: number[]) =>
  colleaguesOf(yuanshan).flatMap(({ id, deptId }) => (!departments.length || departments.includes(deptId) ? id : []))
const sales = () => staff(2, 6, 7)

function add(creId: number, days: number, title: string, content: string, more: Partial<Notice> = {}): number {
  // Kind.toRead is 0, so a plain notice drops its publisher from the receivers; the other kinds
  // keep a publisher who is listed.
  const to = (more.to ?? staff()).filter((id) => id !== creId || more.kind)
  // Gives 8 to 16: a title of five characters yields 13.
  const hour = 8 + (title.length % 9)
  // Minutes run from 10 to 58 and need no padding. Seconds are left out, as in the store's
  // minute().
  const createtime = `${dayFromNow(-days)} ${String(hour).padStart(2, '0')}:${10 + (content.length % 49)}`
  // The filtered receivers come after the spread, or the raw list in more would replace them.
  return notices.add({
    kind: Kind.toRead,
    creId,
    title,
    content,
    createtime,
    imgurl: '',
    urlHttp: '',
    archive: [],
    ...more,
    to,
  }).id
}

/** The older a notice, the more have read it; the newest three wait for everybody who signs in first. */
function readBySome(id: number, days: number): void {
  // The remainder runs from 0 to 19, so from 20 days on everybody has read it. User 2 and notice 1
  // give 17: read with 18 days, unread with 17.
  for (const userId of notices.get(id)!.to) if ((userId * 7 + id * 3) % 20 < days) markRead(id, userId)
}

seedOnce('notices', () => {
  // Keep the rows from oldest to newest: the store's newestFirst only reverses what it finds and
  // doesn't look at createtime.
  const older: [creId: number, days: number, title: string, content: string, to?: number[]][] = [
    [ouyang, 92, '年度体检预约', '体检时间为每周二、周四上午，空腹前往。请在本月底前向人事部登记日期。'],
    [chen, 88, '季度经营情况说明', '上季度销售额同比增长 14%，华东区贡献最大。感谢大家的努力，新的目标已发到各部门。'],
    [liu, 83, '发票抬头变更', '自下月起开具发票请使用新的公司地址，旧抬头的发票财务部不再受理。'],
    [ni, 79, '停车位调整', '地下二层 B 区划给访客使用，员工车辆请停放在 C 区。'],
    [zhou, 75, '客户拜访记录要求', '拜访结束当天请在客户档案里补充沟通要点和下一步计划。', sales()],
    [ma, 71, '叉车年检', '周三全天两台叉车送检，紧急出库请提前一天告知仓储部。', staff(3, 5, 2)],
    [ouyang, 66, '新员工入职介绍', '本周有三位新同事加入采购部和销售部，欢迎大家带他们熟悉环境。'],
    [ni, 61, '饮水机更换滤芯', '周五下午更换各楼层滤芯，约半小时无法取水。'],
    [liu, 57, '差旅报销提醒', '当月差旅请在次月 5 日前提交，超过 60 天的票据不予报销。'],
    [chen, 52, '办公区禁烟', '请到一楼室外吸烟区吸烟，楼梯间和洗手间同样禁烟。'],
    [zhou, 48, '展会物料准备', '参加秋季展会的同事请于周四前确认样品清单和宣传册数量。', sales()],
    [ouyang, 44, '社保基数调整', '新一年度社保缴费基数已更新，明细可在人事部查询。'],
    [ni, 39, '会议室预订规则', '预订后 15 分钟未到场将自动释放，请及时取消不再需要的预订。'],
    [liu, 35, '年末预算编制', '各部门请在 20 日前提交明年费用预算，模板与去年相同。', [chen, zhou, ma, ni, 23, 24]],
    [chen, 30, '感谢信', '本月大促期间仓储部连续三晚加班，全部订单准时发出，特此感谢。'],
    [ma, 26, '盘点期间暂停出库', '本月 28 日全天盘点，当天暂停所有出库，请提前安排发货。'],
    [ouyang, 22, '年假使用提醒', '未休年假可顺延至明年三月底，逾期自动清零。'],
    [ni, 17, '消防演练', '周四 15:00 进行消防演练，听到警报后请从最近的安全出口到广场集合。'],
    [zhou, 13, '新版报价模板', '即日起对外报价统一使用新版模板，旧模板停止使用。', sales()],
    [liu, 9, '对公账户信息', '近期有冒充财务的诈骗邮件，付款账户变更一律以财务部电话确认为准。'],
    [ouyang, 6, '年会节目征集', '年会定在下月，欢迎以部门为单位报名节目，每个节目有 500 元经费。'],
  ]
  // A row without receivers passes undefined, for which add takes the whole staff.
  for (const [creId, days, title, content, to] of older) readBySome(add(creId, days, title, content, { to }), days + 4)

  const moving = add(
    ni,
    4,
    '办公区调整与搬迁安排',
    '销售部和采购部将于本周六对调位置，调整后的布局见附图。\n\n1. 周五 17:00 前把个人物品装箱，并在箱子上写明姓名和新工位号；\n2. 电脑由行政部统一搬运，请先关机；\n3. 周六当天办公区停电，请勿到岗。\n\n春节值班表一并附上，如需调换请联系我。',
    {
      imgurl: '/static/notices/floor-plan.svg,/static/notices/moving.svg',
      urlHttp: JSON.stringify([{ fileUrl: '/admin/static/notices/duty-roster.docx', fileName: '春节放假值班表.docx' }]),
    },
  )
  readBySome(moving, 9)
  comments.comment(moving, zhou, '销售部的展示柜也一起搬吗？', `${dayFromNow(-3)} 09:12:00`)
  comments.comment(moving, ni, '一起搬，搬家公司周六上午到。', `${dayFromNow(-3)} 09:30:00`)
  comments.comment(moving, lin, '纸箱在哪里领？', `${dayFromNow(-2)} 14:05:00`)
  add(zhou, 2, '周一销售例会改到十点', '因客户来访，例会推迟到 10:00，地点不变。请带上本月的客户跟进表。', {
    to: sales(),
  })
  add(chen, 1, '春节放假安排', '除夕至初六放假，初七正常上班。各部门请提前安排好值班和客户交接。')

  const toSign = (creId: number, days: number, title: string, content: string, to: number[], signed: number[]) => {
    const id = add(creId, days, title, content, { kind: Kind.toSign, to, archive: [ni, zhou] })
    for (const userId of signed) {
      markRead(id, userId)
      // Signed the day after publication; the user id makes the minute, so user 38 signs at 10:48.
      // Ids above 49 would give no valid minute.
      const creTime = `${dayFromNow(1 - days)} 10:${10 + userId}`
      signatures.add({ noticeId: id, userId, imgUrl: signaturePath(personOf(userId).name), creTime })
    }
  }
  const warehouse = [23, ma, 35, 39]
  toSign(ouyang, 60, '员工手册（修订版）', '修订了考勤、请假和保密条款，请阅读后签字确认。', staff(2), [
    zhou,
    lin,
    22,
    38,
  ])
  // The publisher signs too, which works because this kind keeps him among the receivers. Only 39
  // is left open.
  toSign(
    ma,
    33,
    '仓库安全操作规程',
    '所有进入仓库的人员须佩戴安全帽，叉车作业区禁止逗留。',
    [...warehouse, lin],
    [23, ma, 35, lin],
  )
  toSign(
    liu,
    12,
    '备用金管理办法',
    '备用金每人上限 3000 元，每月末核销，逾期从工资中扣除。',
    [chen, zhou, lin, 25, 27],
    [25],
  )
  toSign(
    ouyang,
    3,
    '信息安全承诺书',
    '不在私人设备上保存客户资料，离开座位时锁定电脑，发现异常立即报告。',
    staff(1, 2, 3),
    [22, 24, 32],
  )

  // Phones that report positions tell when they are about to go off.
  const posts = [25, 26, 27, 28, 33, 36, lin, 38]
  for (let index = 0; index < 26; index++) {
    const userId = posts[index % posts.length]!
    // Stays between 6 and 19: the first four notices say 19, 14, 9 and 18.
    const percent = 19 - ((index * 5) % 14)
    const text = `${people.get(userId)!.name}的手机电量仅剩 ${percent}%，请及时充电，以免影响位置上报。`
    const to = [chen, zhou, userId]
    // Two notices fall on each day, from 13 days ago (index 0 and 1) to yesterday (index 24 and
    // 25).
    add(userId, Math.ceil((26 - index) / 2), '手机电量过低', text, { kind: Kind.battery, to })
  }

  const designers = [51, 52, 53, 59]
  add(51, 3, '作品集更新', '请在月底前把今年的代表作品整理到共享网盘，每人不超过五件。', { to: designers })
})
