import type { AreaPlaces } from './index'

const area = 'pages/application/projectbudget'
const home = { route: `${area}/project_budget_home` }
const items = ['苏州新仓建设', '货架与托盘', '横梁式货架']
const from = (route: string, ...taps: string[]) => ({ route: `${area}/${route}`, values: {}, from: home, taps })

export default {
  pages: [
    from('project_budget_prodel', ...items.slice(0, 1)),
    from('project_budget_buddel', ...items.slice(0, 2)),
    from('project_budget_budadd', ...items, '修改'),
    from('project_budget_money', ...items, '实际发生总额'),
    from('project_budget_moneydel', ...items, '实际发生总额', '查看详情'),
  ],
  opened: [
    from('project_budget_addpro', ...items.slice(0, 1), '修改'),
    from('project_budget_money', ...items, '实际发生总额', '货架首批四百组'),
    from('project_budget_moneydel', ...items, '实际发生总额', '查看详情', '新增'),
  ],
} satisfies AreaPlaces
