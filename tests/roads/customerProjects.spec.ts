import type { Locator, Page } from '@playwright/test'
import { button, expect, field, front, onPage, phones, tab, test } from '../road'

const area = 'pages/application/crm'
const row = (page: Page, label: string): Locator =>
  front(page).locator('.van-cell', { has: page.getByText(label, { exact: true }) })

async function openProjects(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '客户项目').click()
  await onPage(page, 'client/client')
}

async function openProject(page: Page, name: string): Promise<void> {
  await front(page).getByRole('searchbox').fill(name)
  await button(page, new RegExp(name)).click()
  await onPage(page, 'client/client_detail')
}

async function menu(page: Page, entry: string): Promise<void> {
  await button(page, '选项').click()
  await front(page).getByRole('menuitem', { name: entry }).click()
}

async function addCustomer(page: Page, folder: string, name: string, budget: string, remark: string): Promise<void> {
  await menu(page, '新增')
  await row(page, '客户').click()
  await row(page, folder).click()
  await button(page, new RegExp(`^${name} 跟进人`)).click()
  await onPage(page, 'client/addcustomer_people')
  await field(page, '客户对本项目预算').fill(budget)
  await field(page, '备注').fill(remark)
  await button(page, '提交').click()
}

async function addFollower(page: Page, department: string, name: string, state: string): Promise<void> {
  await menu(page, '新增')
  await row(page, '跟进人').click()
  await front(page).getByText(department, { exact: true }).click()
  await front(page).getByText(name, { exact: true }).click()
  await onPage(page, 'client/addfollow_people')
  if (state) {
    await row(page, '跟进状态').click()
    await front(page).getByText(state, { exact: true }).click()
  }
  await button(page, '提交').click()
}

test('budgets, remarks and states stay with their owners while a project changes', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await button(page, '新增').click()
  await field(page, '项目名称').fill('样板间 & #2')
  await row(page, '客户').click()
  await addCustomer(page, '养老与医疗', '许文清', '30万,含税', '先做两间, 再议')
  await addCustomer(page, '仓储物流', '徐海峰', '', '')
  await menu(page, '新增')
  await row(page, '客户').click()
  await row(page, '养老与医疗').click()
  await button(page, /^许文清 跟进人/).click()
  await button(page, '提交').click()
  await expect(page.getByText('该客户已添加，请勿重复提交')).toBeVisible()
  await button(page, '返回').click()
  await button(page, '提交').click()
  await row(page, '跟进人').click()
  await addFollower(page, '销售部', '林小雨', '')
  await addFollower(page, '销售部', '周明远', '已签约')
  await button(page, '返回').click()
  await expect(field(page, '项目名称')).toHaveValue('样板间 & #2')
  await server.desk('fault', { request: 'projectSave', fate: 'unheard', times: '1' })
  await button(page, '完成').dblclick()
  await onPage(page, 'client/client')
  await expect(button(page, /样板间 & #2/)).toHaveCount(1)

  await openProject(page, '样板间 & #2')
  await menu(page, '修改')
  await row(page, '客户').click()
  await button(page, /许文清/).click({ button: 'right' })
  const swiped = front(page).locator('.van-swipe-cell', { hasText: '许文清' })
  await swiped.getByRole('button', { name: '删除' }).last().click()
  await button(page, '确定').click()
  await expect(button(page, /许文清/)).toHaveCount(0)
  await addCustomer(page, '养老与医疗', '许文清', '28万', '')
  await button(page, '提交').click()
  await row(page, '跟进人').click()
  await button(page, /林小雨/).click()
  await row(page, '跟进状态').click()
  await front(page).getByText('跟进中', { exact: true }).click()
  await button(page, '提交').click()
  await button(page, '提交').click()
  await server.desk('fault', { request: 'projectUpdate', fate: 'refuse', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await button(page, '完成').click()
  await onPage(page, 'client/client_detail')
  await expect(button(page, /徐海峰/)).toHaveText(/备注：项目预算：0$/)
  await expect(button(page, /许文清/)).toHaveText(/备注：项目预算：28万$/)
  await expect(button(page, /林小雨/)).toContainText('跟进中')
  await expect(button(page, /周明远/)).toContainText('已签约')

  await menu(page, '修改')
  await row(page, '客户').click()
  await page.goBack()
  await page.goBack()
  await page.goBack()
  await button(page, '新增').click()
  await expect(field(page, '项目名称')).toHaveValue('')
  await row(page, '客户').click()
  await expect(front(page).getByText(/暂无客户/)).toBeVisible()
})

test('two people who change a project at the same time keep each other’s changes', async ({ signedIn }) => {
  const [one, other] = [await signedIn(phones.leader), await signedIn(phones.admin)]
  for (const page of [one, other]) {
    await openProjects(page)
    await openProject(page, '云栖酒店布草年度供货')
    await menu(page, '修改')
    await expect(row(page, '跟进人')).toContainText('1个')
  }
  await field(one, '项目备注').fill('按季结算')
  for (const [page, name] of [
    [one, '林小雨'],
    [other, '周明远'],
  ] as const) {
    await row(page, '跟进人').click()
    await addFollower(page, '销售部', name, '')
    await button(page, '提交').click()
    await button(page, '完成').click()
    await onPage(page, 'client/client_detail')
  }
  await expect(row(other, '项目备注')).toContainText('按季结算')
  for (const name of [/林小雨/, /周明远/]) await expect(button(other, name)).toBeVisible()
})

test('a planned project keeps its managers and its investment after a change here', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await openProject(page, '华南仓搬迁')
  const unchanged = async () => {
    await expect(row(page, '项目负责人')).toContainText('江一帆')
    await expect(row(page, '投资规模')).toContainText('35 万元')
  }
  await unchanged()
  await menu(page, '修改')
  await unchanged()
  await field(page, '项目备注').fill('改到三月')
  await button(page, '完成').click()
  await expect(row(page, '项目备注')).toContainText('改到三月')
  await unchanged()
})

test('a customer’s example projects are chosen and kept; a deleted project leaves its customers', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.leader)
  const openCustomer = async (name: string) => {
    await tab(page, '应用').click()
    await button(page, '客户管理').click()
    await front(page).getByRole('searchbox').fill(name)
    await button(page, new RegExp(`^${name} 跟进人`)).click()
  }
  await openCustomer('赵一品')
  await menu(page, '修改')
  await row(page, '项目案例').click()
  await button(page, '新增').click()
  await row(page, '项目').click()
  await front(page).getByRole('searchbox').fill('春季')
  await button(page, /春季展会/).click()
  await onPage(page, 'customer/addcustomer_client')
  await button(page, '提交').click()
  await expect(button(page, /春季展会/)).toContainText('项目预算：0')
  await button(page, '提交').click()
  await button(page, '完成').click()
  await onPage(page, 'customer/Customerdetails')
  await row(page, '详情').click()
  await expect(front(page).getByText('春季展会')).toBeVisible()
  await expect(front(page).getByText('周明远、林小雨')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await button(page, '返回').click()

  await openProjects(page)
  await openProject(page, '一品茶饮门店餐具')
  await menu(page, '删除')
  await button(page, '确定').click()
  await onPage(page, 'client/client')
  await expect(front(page).getByText('没有找到项目')).toBeVisible()
  await button(page, '返回').click()
  await openCustomer('赵一品')
  await onPage(page, 'customer/Customerdetails')
})

test('a project’s customer shows the same followers as the card, and no contact person gets lost', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await openProject(page, '康禾养老院家具采购')
  await button(page, /许文清/).click()
  await expect(row(page, '姓名').last()).toContainText('罗志强')
  await row(page, '跟进人').click()
  await server.desk('fault', { request: 'delFollowUser', fate: 'refuse', times: '1' })
  await button(page, '移除跟进人').click()
  await button(page, '移除林小雨').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await button(page, '移除林小雨').click()
  await expect(front(page).getByText('林小雨')).toHaveCount(0)
  await button(page, '添加跟进人').click()
  await front(page).getByText('财务部', { exact: true }).click()
  await front(page).locator('.person').first().click()
  await onPage(page, 'client/add_followc')

  await page.evaluate((route) => void (location.hash = `/${route}?id=15`), `${area}/client/edit_client`)
  await button(page, '添加联系人').click()
  await field(page, '姓名').last().fill('孙,会计')
  await field(page, '手机').last().fill('13905110033')
  await row(page, '客户分类').click()
  await front(page).getByRole('tab', { name: '终端客户' }).click()
  await front(page).getByText('渠道客户').click()
  await front(page).getByText('经销商').click()
  await button(page, '完成').click()
  await onPage(page, 'client/add_followc')
  await page.goBack()
  await onPage(page, 'client/client_detail_info')
  await expect(row(page, '客户分类')).toContainText('经销商')
  await expect(row(page, '姓名')).toHaveText([/许文清/, /罗志强/, /孙，会计/])
  await expect(row(page, '手机')).toHaveText([/0001/, /0027/, /0033/])
})
