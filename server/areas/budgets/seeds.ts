/*
 * Fills the budget registers with sample projects through `seedOnce`. A project is stored first,
 * then its tree of budget items, and under an item its settlements with their invoices, because a
 * record carries the id that the store gave to the one above it. `project` starts a tree, and
 * `plan` walks down it, calling itself for nested items. Days are counted back from the present,
 * so the records have the same ages whenever the seeds are laid.
 */
import { people, seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { invoices, items, projects, settlements } from './register.ts'

/**
 * `days` is an age: 52 is stored as the day 52 days ago.
 */
type Invoiced = [flag: 0 | 1, money: string, days: number]
/**
 * Nothing here adds up or checks the amounts, so `paid` and `unpaid` have to be written to make up
 * `money`: 204400 + 87600 = 292000.
 */
interface Settled {
  name: string
  money: string
  paid: string
  unpaid: string
  /**
   * In these seeds the parts with flag 0 add up to `paid` and those with flag 1 to `unpaid`: 87600
   * + 116800 = 204400 for the first racks, and 87600 is left.
   */
  invoices?: Invoiced[]
}
/**
 * An item states its cost as `goods` or as `total`, or leaves it to the items `below`.
 */
interface Seed {
  name: string
  /** Unit, quantity and price. */
  goods?: [unit: string, quantity: string, price: string]
  total?: string
  remark?: string
  settled?: Settled[]
  below?: Seed[]
}

seedOnce('budgets', () => {
  function plan(projectId: number, above: number, seeds: Seed[]): void {
    // What a seed leaves out is stored as an empty text. No total is worked out from `goods`: 800
    // racks at 730 keep an empty `projectBudgetAll`, not 584000.
    for (const { name, goods: [unit, quantity, price] = ['', '', ''], total = '', remark = '', ...more } of seeds) {
      const { id: itemId } = items.add({
        projectBudgetName: name,
        projectBudgetAddr: unit,
        projectBudgetNum: quantity,
        projectBudgetPrice: price,
        projectBudgetAll: total,
        projectBudgetRemark: remark,
        projectId,
        above,
        creId: 4,
        creTime: `${dayFromNow(-60)} 10:00:00`,
      })
      for (const { name: projectName, money, paid, unpaid, invoices: parts = [] } of more.settled ?? []) {
        const amounts = { proectMoney: money, payMoney: paid, noPayMoney: unpaid }
        const creTime = `${dayFromNow(-20)} 16:20:00`
        const { id: settlementId } = settlements.add({ projectName, ...amounts, itemId, creTime })
        for (const [flag, part, days] of parts)
          invoices.add({ flag, money: part, creTime: dayFromNow(-days), settlementId })
      }
      // The item must be stored by now, as its new id is the `above` of its children.
      plan(projectId, itemId, more.below ?? [])
    }
  }

  // Ids and names are joined in the same order, and the first manager also counts as creator, so
  // the list may not be empty and each id must belong to a person.
  function project(name: string, managers: number[], days: number, content: string, seeds: Seed[] = []): void {
    const { id } = projects.add({
      projectName: name,
      projectManage: managers.map((manager) => people.get(manager)!.name).join(),
      projectManageId: managers.join(),
      creTime: dayFromNow(-days),
      content,
      imgUrl: '',
      comId: 100001,
      creId: managers[0]!,
    })
    // An `above` of 0 marks the items at the top of the tree.
    plan(id, 0, seeds)
  }

  project('年度客户答谢会', [31], 190, '两百人规模，含工厂参观与晚宴。', [
    { name: '场地与餐饮', total: '86000' },
    { name: '交通', goods: ['辆', '5', '1800'] },
  ])
  // The negative price makes the returned crockery an income: 60 × -120 = -7200 against 2400 ×
  // 96.5 = 231600.
  project('会员门店餐具更换', [3], 150, '六十家门店分三批换新，旧品统一回收。', [
    { name: '骨瓷餐具', goods: ['套', '2400', '96.5'] },
    { name: '旧品回收', goods: ['店', '60', '-120'], remark: '回收款抵减预算。' },
  ])
  project('华南仓搬迁', [27], 45, '从佛山迁往广州黄埔，搬迁期间由苏州仓代发。')
  project('春季展会', [2, 3], 38, '三十六平方米展位，主推酒店与养老两条产品线。', [
    {
      name: '展位',
      below: [
        { name: '光地租金', goods: ['平方米', '36', '1380'] },
        { name: '搭建与拆除', total: '52000', remark: '含灯箱与样品柜。' },
      ],
    },
    { name: '样品运输', total: '4800.5' },
    { name: '差旅', goods: ['人', '6', '2150'] },
  ])
  project(
    '苏州新仓建设',
    [23, 30],
    75,
    '一期八百组横梁式货架，含消防改造、网络与监控。分两期验收，十月底前投入使用。',
    [
      {
        name: '货架与托盘',
        remark: '单价含税，含运费。',
        below: [
          {
            name: '横梁式货架',
            goods: ['组', '800', '730'],
            settled: [
              {
                name: '货架首批四百组',
                money: '292000',
                paid: '204400',
                unpaid: '87600',
                invoices: [
                  [0, '87600', 52],
                  [0, '116800', 24],
                  [1, '87600', 20],
                ],
              },
              { name: '货架安装', money: '48500.8', paid: '0', unpaid: '48500.8', invoices: [[1, '48500.8', 12]] },
            ],
          },
          {
            name: '塑料托盘',
            below: [
              { name: '川字托盘', goods: ['只', '1200', '118.5'] },
              { name: '田字托盘', goods: ['只', '600', '125'] },
            ],
          },
        ],
      },
      {
        name: '消防改造',
        total: '185000',
        settled: [{ name: '喷淋管道预付款', money: '55500', paid: '55500', unpaid: '0', invoices: [[0, '55500', 33]] }],
      },
      { name: '网络与监控', goods: ['项', '1', '36800'] },
      { name: '不可预见费', total: '20000' },
    ],
  )
})
