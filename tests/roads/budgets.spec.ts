import type { Page } from '@playwright/test'
import { button, expect, field, front, onPage, phones, tab, test } from '../road'

const figure = (page: Page, label: string) => front(page).locator('.tile').filter({ hasText: label }).locator('b')

async function openBudgets(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '项目预算').click()
  await onPage(page, 'project_budget_home')
}

async function addItem(page: Page, name: string, total = ''): Promise<void> {
  await button(page, '新增').click()
  await field(page, '名称').fill(name)
  await field(page, '预算金额').fill(total)
  await button(page, '完成').click()
  await expect(button(page, new RegExp(`^${name}`))).toBeVisible()
}

async function openItem(page: Page, name: string): Promise<void> {
  await button(page, new RegExp(`^${name}`)).click()
  await expect(front(page).locator('.detail-row').filter({ hasText: '名称' })).toContainText(name)
}

test('a project keeps a name with signs, and has no manager once its only one is taken out', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  const name = `样板房 A&B #1, "南侧" 100%`
  await openBudgets(page)
  await button(page, '新增').click()
  await button(page, '完成').click()
  await expect(page.getByText('请输入项目名称').last()).toBeVisible()
  await field(page, '项目名称').fill(name)
  await front(page).getByText('项目总经理').click()
  await front(page).getByRole('checkbox', { name: '林小雨' }).click()
  await button(page, '确定').click()
  await server.desk('fault', { request: 'projectBudgetAdd', fate: 'unheard', times: '1' })
  await button(page, '完成').dblclick()
  await expect(button(page, /样板房/)).toHaveCount(1)
  await expect(button(page, /样板房/)).toContainText('林小雨')

  await button(page, /样板房/).click()
  await button(page, '修改').click()
  await expect(field(page, '项目名称')).toHaveValue(name)
  await front(page).getByText('林小雨').click()
  await front(page).getByRole('checkbox', { name: '林小雨' }).click()
  await button(page, '确定').click()
  await server.desk('fault', { request: 'projectBudgetUpdate', fate: 'refuse', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await button(page, '完成').click()
  await onPage(page, 'project_budget_prodel')
  await expect(front(page).getByText(name, { exact: true })).toBeVisible()
  await expect(front(page).locator('.detail-row').filter({ hasText: '项目总经理' })).toHaveText('项目总经理')

  await button(page, '修改').click()
  for (const typed of ['', name]) {
    await field(page, '项目名称').fill(typed)
    await button(page, '删除').click()
    await button(page, '确定').click()
    if (!typed) await expect(page.getByText('请输入项目名称', { exact: true }).last()).toBeVisible()
  }
  await onPage(page, 'project_budget_home')
  await expect(button(page, /春季展会/)).toBeVisible()
  await expect(button(page, /样板房/)).toHaveCount(0)
})

test("two who change one record at the same time keep each other's changes", async ({ signedIn }) => {
  const [one, other] = [await signedIn(phones.admin), await signedIn(phones.leader)]
  async function changeBoth(label: string, text: string, otherLabel: string, otherText: string): Promise<void> {
    for (const page of [one, other]) await button(page, '修改').click()
    await field(one, label).fill(text)
    await field(other, otherLabel).fill(otherText)
    for (const page of [one, other]) {
      await button(page, '完成').click()
      await expect(button(page, '修改')).toBeVisible()
    }
    for (const changed of [text, otherText])
      await expect(front(other).getByText(changed, { exact: true })).toBeVisible()
  }
  for (const page of [one, other]) {
    await openBudgets(page)
    await button(page, /会员门店餐具更换/).click()
  }
  await changeBoth('项目名称', '门店餐具更换', '项目概况', '分两批换新。')
  for (const page of [one, other]) await openItem(page, '骨瓷餐具')
  await changeBoth('数量', '2000', '单价', '90')
  await expect(figure(other, '预算金额')).toHaveText('180000')
})

test('what changes on the lowest level shows on every level above', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await openBudgets(page)
  await button(page, /华南仓搬迁/).click()
  await addItem(page, '运输')
  await openItem(page, '运输')
  await addItem(page, '包装 & #2')
  await openItem(page, '包装 & #2')
  await addItem(page, '纸箱', '0.1')
  await addItem(page, '胶带', '0.2')
  await addItem(page, '标签', '5')
  await expect(figure(page, '预算金额')).toHaveText('5.3')

  // Two are held down, one goes.
  for (const name of ['胶带', '标签']) await button(page, new RegExp(`^${name}`)).click({ delay: 700 })
  await button(page, '删除标签').click()
  await expect(figure(page, '预算金额')).toHaveText('0.3')
  await expect(button(page, /^删除/)).toHaveCount(0)
  await openItem(page, '胶带')
  await front(page).getByText('实际发生总额').click()
  await onPage(page, 'project_budget_money')
  await button(page, '新增').click()
  await field(page, '结算项目').fill('胶带首批')
  await field(page, '结算金额').fill('0.15')
  await field(page, '支付金额').fill('0.1')
  await button(page, '完成').click()
  await expect(figure(page, '支付总额')).toHaveText('0.1')

  await page.goBack()
  for (const budget of ['0.2', '0.3', '0.3', '0.3']) {
    await expect(figure(page, '预算金额')).toHaveText(budget)
    await expect(figure(page, '实际发生总额')).toContainText('0.15')
    await page.goBack()
  }
  await onPage(page, 'project_budget_home')
})

test('invoices stand on their own tabs also on a slow network, and change one by one', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await openBudgets(page)
  await button(page, /苏州新仓建设/).click()
  await openItem(page, '货架与托盘')
  await openItem(page, '横梁式货架')
  await front(page).getByText('实际发生总额').click()
  await front(page).getByText('查看详情').first().click()
  await onPage(page, 'project_budget_moneydel')
  const rows = front(page).locator('.van-tab__panel:visible .list-row')
  await expect(rows).toHaveCount(2)
  await server.desk('fault', { request: 'projectKaiPiaoList', fate: 'late', seconds: '2', times: '1' })
  await front(page).getByRole('tab', { name: '未开票' }).click()
  await front(page).getByRole('tab', { name: '已开票' }).click()
  await expect(rows).toHaveCount(2)
  await front(page).getByRole('tab', { name: '未开票' }).click()
  await expect(rows).toHaveText([/录入时间.*金额87600/])

  await button(page, '新增').click()
  await field(page, '金额').fill('1200.50')
  await server.desk('fault', { request: 'projectKaiPiaoAdd', fate: 'error', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await button(page, '完成').click()
  await expect(rows).toHaveText([/开票时间/, /开票时间/])
  await front(page).getByRole('tab', { name: '未开票' }).click()
  await expect(rows).toHaveText([/1200.5/, /87600/])
  await rows.first().getByRole('button', { name: '删除' }).click()
  await button(page, '确定').click()
  await front(page).getByRole('tab', { name: '未开票' }).click()
  await expect(rows).toHaveText([/87600/])

  // The choice over a settlement stays until something was done.
  await page.goBack()
  await button(page, /货架安装/).click()
  await button(page, '修改').click()
  await expect(field(page, '结算金额')).toHaveValue('48500.8')
  await page.goBack()
  await button(page, '修改').click()
  await field(page, '结算项目').fill('安装与验收')
  await button(page, '完成').click()
  await expect(front(page).getByRole('dialog')).toHaveCount(0)
  await button(page, /安装与验收/).click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(figure(page, '未付总额')).toHaveText('87600')
  await expect(front(page).getByText('安装与验收')).toHaveCount(0)
})
