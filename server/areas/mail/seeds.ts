/*
 * Fills the mailboxes with sample mails from the last two months. The older ones are marked as
 * read right after they are added, and the last two stay unread, so the unread counter has
 * something to show. Mails go through post() and not send(), which would also push a notice to
 * each recipient.
 */
import { seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { letters, type Mail, post } from './store.ts'

const [chen, zhou, lin, an, cai, fang, gao, jiang, liu, ni, ouyang] = [1, 2, 3, 20, 22, 24, 25, 27, 29, 31, 32] as const

const paragraphs = (...texts: string[]) => texts.map((text) => `<p>${text}</p>`).join('')
/**
 * These three are the usual recipients, not the whole company.
 */
const all = [chen, zhou, lin]

type Seed = [from: number, to: number[], days: number, title: string, content: string, more?: Partial<Mail>]
/**
 * Keep the oldest first: lettersIn() turns the order of adding around and doesn't look at the
 * dates, so a mail in the wrong place would show up there in the lists.
 */
const seeds: Seed[] = [
  [ouyang, all, 58, '劳动合同续签提醒', paragraphs('您的劳动合同将于三个月后到期，请抽空到人事部确认续签意向。')],
  [liu, [chen, zhou], 54, '应收账款月报', paragraphs('逾期 30 天以上的款项共 5 笔，合计 38.6 万元，明细见下次例会。')],
  [zhou, [lin, cai], 51, '客户回访分工', paragraphs('小雨负责浦东片区，文静负责松江片区，本月内每家至少回访一次。')],
  [ni, all, 47, '名片印制确认', paragraphs('请核对姓名、职务和手机号，周三统一下单。')],
  [lin, [zhou], 43, '苏州客户走访小结', paragraphs('共拜访四家，其中两家有明年框架协议的意向，价格还需要再谈。')],
  [gao, [zhou, lin], 40, '华东区样品需求', paragraphs('常州和无锡各需要一套新品样品，最好下周二前寄到。')],
  [
    chen,
    [zhou, lin, liu],
    36,
    '明年重点方向',
    paragraphs('先把老客户的复购做扎实，再考虑新渠道。', '请各自准备三条具体措施，下次会议讨论。'),
  ],
  [fang, [zhou, lin], 33, '供应商交期调整', paragraphs('受天气影响，纸箱交期由 5 天延长到 8 天，请提前和客户沟通。')],
  [zhou, [chen, lin], 29, '大客户折扣申请', paragraphs('年采购额超过 100 万的客户，建议统一给到 92 折。')],
  [ouyang, all, 26, '培训报名：商务谈判', paragraphs('名额 12 人，上课时间为下周六全天，午餐由公司提供。')],
  [jiang, [zhou, lin], 22, '深圳仓库看房情况', paragraphs('宝安的两处都有卸货平台，第二处层高更合适，租金贵 8%。')],
  [lin, [cai, zhou], 19, '展会客户名单', paragraphs('名单已按意向程度排序，标红的请优先联系。')],
  [liu, all, 15, '报销单据补充', paragraphs('上月有几张出租车票没有日期，请补充行程说明后再提交。')],
  [chen, [zhou, lin], 12, '客户满意度调查结果', paragraphs('整体评分 4.6，物流时效是主要的扣分项。')],
  [zhou, [lin], 9, '合同模板更新', paragraphs('付款条款改为“货到 30 天”，旧模板请不要再用。')],
  [ni, all, 6, '访客登记方式变更', paragraphs('访客到访前一天在前台登记姓名和车牌，当天可直接入园。')],
]

seedOnce('mail', () => {
  const add = ([creId, to, days, title, content, more]: Seed) => {
    // The lengths of title and content spread the mails over the day without chance. Hours run
    // from 9 to 16: a title of 6 characters gives 15. Minutes run from 10 to 58, so they need no
    // padding.
    const hour = 9 + (title.length % 8)
    const time = `${dayFromNow(-days)} ${String(hour).padStart(2, '0')}:${10 + (content.length % 49)}`
    // A sender listed among the recipients gets no letter in the "in" box.
    const receivers = to.filter((id) => id !== creId)
    // more comes last so that it can replace the empty copies, pictures and files.
    return post({ creId, to: receivers, copies: [], title, content, imgUrl: '', fileUrl: '', ...more }, time).mailId
  }
  for (const seed of seeds) {
    const mailId = add(seed)
    for (const { id } of letters.where({ mailId })) letters.patch(id, { read: true })
  }
  add([
    fang,
    [zhou, lin],
    2,
    '仓储货架报价',
    '<p>周经理，两家供应商的报价已经比过，<b>第二家</b>含安装，总价更低：</p><table><tr><th>供应商</th><th>总价</th><th>交期</th></tr><tr><td>上海宏运</td><td>22,860 元</td><td>10 天</td></tr><tr><td>苏州立柱</td><td>21,174 元</td><td>14 天</td></tr></table><p>报价单和布局图见附件，请在周五前确认。</p>',
    {
      copies: [chen, an],
      imgUrl: '/admin/static/notices/floor-plan.svg',
      fileUrl: JSON.stringify([{ fileUrl: '/admin/static/mail/rack-quote.xlsx', fileName: '仓储货架报价单.xlsx' }]),
    },
  ])
  // Added last, so it heads the lists and is the mail that the counter names.
  add([
    ouyang,
    all,
    1,
    '年会节目报名截止周五',
    paragraphs('目前收到 4 个节目，销售部还没有报名哦。', '有想法的同事可以直接回复这封邮件。'),
  ])
})
