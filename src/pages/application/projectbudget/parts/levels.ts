import type { PageHandle } from '@/platform/window'
import * as api from '../api'
import type { BudgetItem, BudgetProject, Id } from '../types'
import { shownManagers } from './managers'

/** Where a page stands in a budget: at the project, or at one of its items. */
export interface Place {
  projectid: Id
  projectbudgetId?: Id
  budname?: string
}

/** What tells the page of a budget project from that of an item. */
export interface LevelKind<Head> {
  title: string
  heading: string
  load: (projectid: Id, item: Id) => Promise<api.Level<Head>>
  facts: (head: Head) => readonly (readonly [label: string, value: string])[]
  /** Pictures, joined by ",". An item has none. */
  pictures?: (head: Head) => string
  edit: (page: PageHandle<Place>, head: Head) => void
  /** Opens what was settled. The settlements of a project belong to its items. */
  settlements?: (page: PageHandle<Place>) => void
}

export const projectLevel: LevelKind<BudgetProject> = {
  title: '项目预算详情',
  heading: '项目信息',
  load: api.project,
  facts: (project) => [
    ['项目', project.projectName],
    ['项目总经理', shownManagers(project)],
    ['创建日期', project.creTime],
    ['项目概况', project.content],
  ],
  pictures: ({ imgUrl }) => imgUrl,
  edit: (page, prodelvalue) =>
    page.navigateTo('pages/application/projectbudget/project_budget_addpro', { needupdate: 1, prodelvalue }),
}

export const itemLevel: LevelKind<BudgetItem> = {
  title: '预算项详情',
  heading: '明细',
  load: api.item,
  facts: (item) => [
    ['名称', item.projectBudgetName],
    ['单位', item.projectBudgetAddr],
    ['数量', item.projectBudgetNum],
    ['单价', item.projectBudgetPrice],
    ['备注', item.projectBudgetRemark],
  ],
  edit: (page, prodelvalue) => {
    const { projectid = '', budname = '' } = page.values
    const values = { needupdate: 1, prodelvalue, projectid, budname } as const
    page.navigateTo('pages/application/projectbudget/project_budget_budadd', values)
  },
  settlements: (page) => {
    const { projectbudgetId = '' } = page.values
    page.navigateTo('pages/application/projectbudget/project_budget_money', { projectbudgetId })
  },
}
