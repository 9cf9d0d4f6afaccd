import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, tab, test } from '../road'

const card = (page: Page, name: string) => front(page).locator('.list-row').filter({ hasText: name })
const fill = async (page: Page, fields: Record<string, string>) => {
  for (const [label, text] of Object.entries(fields)) await front(page).getByLabel(label, { exact: true }).fill(text)
}

async function openList(page: Page, name: string): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByText(name, { exact: true }).click()
}

test('a sale contract with its project, pictures and long clauses arrives whole and once, and among the sales alone', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  const clauses = '货到七日内验收，逾期视为合格。'.repeat(200)
  await openList(page, '销售合同')
  await button(page, '新增').click()
  await fill(page, { 合同名称: '南风二期货架', 负责人: '高翔', 甲方: '南风物流', 重要条款: clauses })
  await chooseFiles(button(page, '添加图片'), [file('正本,1.svg'), file('附页.svg')])
  await front(page).getByText('所属项目').click()
  await front(page).getByPlaceholder('项目名称').fill('苏州新仓')
  await front(page).getByText('苏州新仓货架与托盘').click()
  await expect(front(page).getByText('苏州新仓货架与托盘')).toBeVisible()

  await button(page, '提交').click()
  await expect(page.getByText('请输入乙方')).toBeVisible()
  await fill(page, { 乙方: '远山贸易有限公司' })
  await page.route('**/saveContract*', (route) => route.fulfill({ status: 414 }), { times: 1 })
  await button(page, '提交').click()
  await expect(page.getByText('内容过长，请精简重要条款或备注')).toBeVisible()
  await server.desk('fault', { request: 'saveContract', fate: 'unheard', times: '1' })
  await button(page, '提交').click()

  await card(page, '南风二期货架').click()
  await expect(front(page).getByText(clauses)).toBeVisible()
  await expect(front(page).getByText('所属项目：苏州新仓货架与托盘')).toBeVisible()
  await expect(front(page).getByRole('button', { name: '查看图片' })).toHaveCount(2)

  await page.goBack()
  await button(page, '返回').click()
  await openList(page, '采购合同')
  await front(page).getByRole('searchbox').fill('南风')
  await expect(front(page).getByText('没有找到合同')).toBeVisible()
})

test('a changed contract shows so on its page and in the list, and a deleted one is gone', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await openList(page, '采购合同')
  await card(page, '会议室桌椅更换').click()
  await button(page, '编辑').click()
  await expect(front(page).getByLabel('乙方', { exact: true })).toHaveValue('佛山乐坐家具厂')
  await fill(page, { 合同名称: '会议室桌椅与屏风', '合同金额(万元)': '5.125' })
  await server.desk('fault', { request: 'updateContract', fate: 'refuse', text: '合同已归档', times: '1' })
  await button(page, '提交').click()
  await expect(page.getByText('合同已归档')).toBeVisible()
  await button(page, '提交').click()
  await expect(front(page).getByText('5.125')).toBeVisible()
  await expect(front(page).getByRole('button', { name: '查看图片' })).toHaveCount(1)

  await button(page, '编辑').click()
  await server.desk('fault', { request: 'updateContract', fate: 'unheard', times: '1' })
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(card(page, '苏州新仓货架安装与验收')).toBeVisible()
  await expect(card(page, '会议室桌椅')).toHaveCount(0)
})

test('the mall opens signed in, says when it gives no token, and leads back', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await tab(page, '我的').click()
  await server.desk('fault', { request: 'shangchenglogin', fate: 'page', times: '1' })
  await front(page).getByText('商城').click()
  await expect(front(page).getByText('网络错误')).toBeVisible()
  await front(page).getByRole('button', { name: '重新加载' }).click()
  await expect(page.frameLocator('iframe').getByText('林小雨，欢迎光临')).toBeVisible()
  await button(page, '返回').click()
  await onPage(page, 'pages/personal/user_info')
})
