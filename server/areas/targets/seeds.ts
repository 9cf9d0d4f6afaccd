/*
 * Fills the targets once with examples for years, quarters and months, and adds plans to two of
 * the yearly ones. All dates are counted from the day of seeding, so the current periods always
 * have open targets and the earlier ones mostly finished ones. One helper adds a target with
 * default values and returns its id, which the plans need.
 */
import { seedOnce } from '../../core/index.ts'
import { dayFromNow, monthFromNow, pastTime, stamp } from '../../core/times.ts'
import { plans, type Target, targets } from './store.ts'

seedOnce('targets', () => {
  const [chen, zhou, lin, ding, fang, gao, hu, jiang] = [1, 2, 3, 23, 24, 25, 26, 27] as const
  // The given values are spread last, so they win over the defaults.
  const target = (
    values: Pick<Target, 'creId' | 'userId' | 'name' | 'content' | 'type' | 'period'> & Partial<Target>,
  ) => targets.add({ copies: [], priority: 1, imgUrl: '', progess: 0, time: stamp(), ...values }).id
  // For "2026-08", (8 - 1) / 3 rounded down is 2, which picks "三" and gives "2026年第三季度".
  const quarterOf = (month: string) =>
    `${month.slice(0, 4)}年第${'一二三四'[Math.floor((Number(month.slice(5)) - 1) / 3)]}季度`

  const year = monthFromNow(0).slice(0, 4)
  // The yearly targets are dated to the last days of the previous year, before their period
  // begins.
  const lastYear = Number(year) - 1
  target({
    creId: chen,
    userId: zhou,
    copies: [gao, lin],
    name: '全年销售额 1500 万元',
    content: '华东、华南两组各占一半，新客户贡献不低于三成。',
    type: 2,
    period: year,
    priority: 2,
    time: `${lastYear}-12-28 09:30:00`,
  })
  const own = target({
    creId: zhou,
    userId: lin,
    copies: [chen],
    name: '独立完成两场客户培训',
    content: '主题自选，讲完把课件放进共享网盘。',
    type: 2,
    period: year,
    time: `${lastYear}-12-29 14:00:00`,
  })
  plans.add({
    target: own,
    userId: lin,
    title: '第一场：餐具保养',
    content: '对象是酒店客户的仓管，四十分钟，带样品。',
    imgUrl: '',
    flag: 0,
  })
  plans.add({
    target: own,
    userId: zhou,
    title: '试讲',
    content: '正式讲之前先在部门例会上试讲一次。',
    imgUrl: '',
    flag: 0,
  })

  const visits = target({
    creId: chen,
    userId: chen,
    name: '拜访三家酒店集团总部',
    content: '带上新品目录和年度框架协议，至少签下一家。',
    type: 2,
    period: year,
    time: `${lastYear}-12-30 10:20:00`,
  })
  plans.add({
    target: visits,
    userId: chen,
    title: '约采购总监',
    content: '展会前各约一次，先寄目录。',
    imgUrl: '',
    flag: 0,
  })

  const goals: [userId: number, name: string, content: string][] = [
    [lin, '新增有效客户 5 家', '每家至少完成一次上门拜访，并在客户档案里登记需求和预算。'],
    [gao, '苏州新仓按期交付', '货架安装、验收和资料移交都在月底前完成。'],
    [hu, '酒店客户复购率达到 60%', '回访近半年没有补货的酒店，了解原因，给出补货方案。'],
    [jiang, '华南线索转化 8 单', '展会线索一周内全部回访，两周内报价。'],
  ]
  // Six months up to the current one, with four targets each.
  for (let months = -5; months <= 0; months++) {
    const month = monthFromNow(months)
    // Adding 6 keeps the priority's sum at 1 or more, so the remainder is never negative: index 0
    // at -5 months gives 1. Targets older than last month are done, last month's only at an even
    // index, and this month's are open. The minutes run 10, 17, 24 and 31, so they always have two
    // digits.
    for (const [index, [userId, name, content]] of goals.entries())
      target({
        creId: zhou,
        userId,
        copies: index % 2 ? [] : [chen],
        name,
        content,
        type: 0,
        period: month,
        priority: (index + months + 6) % 3,
        progess: months < -1 || (months < 0 && index % 2 === 0) ? 1 : 0,
        time: pastTime(`${month}-01 09:${10 + index * 7}:00`),
      })
  }
  // Steps of three months reach three successive quarters, and only the current one stays open.
  for (const months of [-6, -3, 0]) {
    const period = quarterOf(monthFromNow(months))
    // The targets are dated 200, 110 and 20 days back. The const assertion keeps progess as 0 or 1
    // instead of widening it to number.
    const shared = {
      creId: chen,
      type: 1,
      period,
      progess: months ? 1 : 0,
      time: `${dayFromNow(months * 30 - 20)} 10:00:00`,
    } as const
    target({
      ...shared,
      userId: zhou,
      copies: [lin],
      name: '部门销售额 360 万元',
      content: '逾期应收不超过三笔。',
      priority: 2,
    })
    target({
      ...shared,
      userId: fang,
      copies: [zhou],
      name: '采购成本下降 3%',
      content: '骨瓷和托盘两类先谈框架协议。',
    })
    target({ ...shared, userId: ding, name: '到货差错率低于 0.5%', content: '每周复盘一次差错单，原因写进周报。' })
  }
})
