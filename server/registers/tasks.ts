import { reactions, records, seedOnce, type Stored } from '../core/index.ts'
import { dayFromNow, monthFromNow, pastTime, stamp } from '../core/times.ts'

/** What people are to do. Monthly assessments collect the tasks that count for their month. */
export interface Task {
  creId: number
  /** Who does it, and who only follows it. */
  members: number[]
  copies: number[]
  content: string
  /** 0 a common task, 1 one that counts for the assessment of `monthTime`. */
  type: 0 | 1
  monthTime: string
  endTime: string
  /** 0 low to 2 high. */
  priority: 0 | 1 | 2
  /** Public addresses of its pictures, joined by ",". */
  imgUrl: string
  /** 1 when it is done. */
  state: 0 | 1
  creTime: string
}

export const tasks = records<Task>('tasks')
/** What people add to a task: its plans are comments. */
export const taskPlans = reactions('tasks')

/** The tasks that count for a person's assessment of a month, such as "2026-03". */
export const tasksOfMonth = (userId: number, month: string): Stored<Task>[] =>
  tasks.where((task) => task.type === 1 && task.monthTime === month && task.members.includes(userId))

seedOnce('tasks', () => {
  const [chen, zhou, lin, gao, hu] = [1, 2, 3, 25, 26] as const
  const task = (values: Pick<Task, 'creId' | 'members' | 'content'> & Partial<Task>) =>
    tasks.add({
      copies: [],
      type: 0,
      monthTime: '',
      endTime: '',
      priority: 1,
      imgUrl: '',
      state: 0,
      creTime: stamp(),
      ...values,
    }).id
  const samples = task({
    creId: zhou,
    members: [lin],
    copies: [chen],
    content: '把康禾养老院的样品寄出，附上防火检测报告。',
    endTime: dayFromNow(3),
    priority: 2,
  })
  taskPlans.comment(samples, lin, '床和床头柜明天从佛山发出，报告已向工厂要。')
  task({ creId: chen, members: [zhou, gao], content: '准备季度经营会的销售数据。', endTime: dayFromNow(9) })
  for (const months of [-1, 0]) {
    const month = monthFromNow(months)
    const counted = {
      creId: zhou,
      type: 1,
      monthTime: month,
      creTime: pastTime(`${month}-01 09:00:00`),
      state: months ? 1 : 0,
    } as const
    const visits = task({
      ...counted,
      members: [lin],
      copies: [chen],
      content: '拜访客户不少于 12 家，新增有效客户 3 家。',
    })
    task({ ...counted, members: [gao, hu], content: '重点项目按期交付，到货差错率低于 1%。' })
    task({
      ...counted,
      creId: chen,
      members: [zhou],
      copies: [lin],
      content: '部门销售额不低于 120 万元，逾期应收不超过两笔。',
    })
    if (months) taskPlans.comment(visits, lin, '实际拜访 14 家，新增 4 家。')
  }
  const common: [creId: number, members: number[], content: string, days: number, priority: 0 | 1 | 2, state: 0 | 1][] =
    [
      [zhou, [lin, hu], '核对上月发货单与开票，差异列成表发我。', -6, 1, 1],
      [chen, [zhou], '把展会线索分到各小组，一周内完成首次回访。', -2, 2, 0],
      [zhou, [lin], '更新一品茶饮的报价：骨瓷餐盘按新成本价重算，含运费，有效期写到月底。', 1, 2, 0],
      [lin, [gao], '确认苏州新仓安装队的进场时间。', -4, 1, 1],
      [lin, [hu, gao], '整理各自客户的续签意向，填到共享表格里。', 5, 0, 0],
      [zhou, [lin], '联系三家半年没有下单的客户，了解原因。', 7, 1, 0],
      [chen, [lin], '准备新人培训的案例，二十分钟左右。', 12, 0, 0],
      [gao, [chen], '确认苏州新仓的验收日期，并请客户方到场。', -1, 1, 1],
      [zhou, [chen], '审阅华南仓的租赁合同，重点看退租和涨租条款。', 2, 2, 0],
      [lin, [chen, zhou], '下周三下午陪云栖酒店的采购总监参观展厅。', 6, 1, 0],
    ]
  common.forEach(([creId, members, content, days, priority, state], index) =>
    task({
      creId,
      members,
      content,
      priority,
      state,
      copies: index % 2 ? [chen, lin].filter((id) => id !== creId && !members.includes(id)) : [],
      endTime: dayFromNow(days),
      creTime: `${dayFromNow(index - 12)} 10:${20 + index}:00`,
    }),
  )
})
