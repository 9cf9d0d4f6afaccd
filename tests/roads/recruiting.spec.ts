import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, tab, test } from '../road'

const rows = (page: Page) => front(page).locator('.list-row')

async function openBoard(page: Page, entry: string): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '招聘').click()
  await button(page, entry).click()
}

async function fill(page: Page, fields: Record<string, string>): Promise<void> {
  for (const [label, text] of Object.entries(fields)) await front(page).getByLabel(label, { exact: true }).fill(text)
}

test('an ad is read by other companies; its writer changes and deletes it', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  const name = '<img src=x onerror=alert(1)>理货员'
  await openBoard(page, '招聘')
  await button(page, '新增').click()
  await button(page, '完成').click()
  await expect(page.getByText('请输入岗位名称')).toBeVisible()
  await fill(page, { 我要招聘: name, 薪资: '6000-7000', 公司: '远山贸易', 您的姓名: '陈晓岚', 联系电话: '13800000001' })
  await front(page).getByText('福利待遇').click()
  for (const benefit of ['体检', '年终奖']) await front(page).getByRole('checkbox', { name: benefit }).click()
  await button(page, '确定').click()
  await chooseFiles(button(page, '添加图片'), file('old.svg'))
  await server.desk('fault', { request: 'saveRecruitment', fate: 'refuse', text: '发布过于频繁', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('发布过于频繁')).toBeVisible()
  // Stored, but never answered: what stands on the board isn't published again.
  await server.desk('fault', { request: 'saveRecruitment', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await onPage(page, 'recruit_recjob')

  const other = await signedIn(phones.otherAdmin)
  await openBoard(other, '求职')
  const seen = rows(other).filter({ hasText: name })
  await expect(seen.locator('.tags > *')).toHaveText(['年终奖', '体检'])
  await seen.getByRole('button').click()
  await expect(button(other, '立即沟通')).toBeVisible()
  await expect(button(other, '编辑')).toHaveCount(0)
  await expect(button(other, '删除岗位')).toHaveCount(0)

  await page.goBack()
  await button(page, '求职').click()
  const own = rows(page).filter({ hasText: name })
  await own.getByRole('button').click()
  await button(page, '编辑').click()
  await expect(front(page).getByText('年终奖、体检')).toBeVisible()
  await fill(page, { 薪资: '7500' })
  await server.desk('fault', { request: 'POST /bucket/', fate: 'error', times: '1' })
  await chooseFiles(button(page, '添加图片'), file('new.svg'))
  await expect(front(page).getByText('点击重试')).toBeVisible()
  await button(page, '删除图片').click()
  await button(page, '完成').click()
  await expect(front(page).getByText('7500元')).toBeVisible()
  await expect(front(page).locator('.avatar img')).toHaveAttribute('src', /old\.svg/)
  await page.reload()
  await expect(front(page).getByText('7500元')).toBeVisible()
  await button(page, '编辑').click()
  await expect(front(page).getByLabel('薪资')).toHaveValue('7500')
  await page.goBack()

  await button(page, '删除岗位').click()
  await expect(front(page).getByText('是否删除该信息')).toBeVisible()
  await button(page, '确定').click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await other.goBack()
  await expect(seen).toHaveCount(0)
})

test('a resume with a name alone is published; lists and pages below follow its changes', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openBoard(page, '求职')
  await button(page, '新增').click()
  await fill(page, { 姓名: '林小雨' })
  await server.desk('fault', { request: 'saveAdvertiseUser', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await onPage(page, 'recruit_wantjob')
  await page.goBack()
  await button(page, '招聘').click()
  const own = rows(page).filter({ hasText: '林小雨' })
  await own.getByRole('button').click()
  await button(page, '编辑').click()
  await fill(page, { 期望职位: '外贸经理' })
  await button(page, '完成').click()
  await expect(front(page).getByText('外贸经理')).toBeVisible()
  await page.goBack()
  await expect(own).toContainText('外贸经理')
  await own.getByRole('button').click()
  await button(page, '删除简历').click()
  await button(page, '确定').click()
  await onPage(page, 'recruit_recjob')
  await expect(own).toHaveCount(0)
})

test('search, recommendation, tags, cities and companies lead to their ads, each row once', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openBoard(page, '求职')
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded()
    await expect(front(page).getByText('没有更多')).toBeVisible({ timeout: 200 })
  }).toPass()
  const all = await rows(page).allInnerTexts()
  expect(all.length).toBeGreaterThan(20)
  expect(new Set(all).size).toBe(all.length)
  await page.goBack()

  await button(page, '热招职位').click()
  await front(page).getByPlaceholder('搜索公司/职位').fill('启明')
  await button(page, '搜索').click()
  await expect(rows(page)).toHaveCount(5)
  await front(page).getByRole('tab', { name: '推荐职位' }).click()
  await expect(rows(page)).toHaveText([/大客户销售经理.*启明仪器/s, /嵌入式软件工程师.*启明仪器/s])
  await page.goBack()

  await button(page, '设计').click()
  await expect(rows(page)).toHaveText([/实习插画师/, /平面设计师/, /插画师/])
  await button(page, '全国').click()
  await button(page, '确定').click()
  await expect(rows(page)).toHaveText([/插画师.*上海市/s])
  await page.goBack()
  await page.goBack()

  await button(page, '木棉食品').click()
  await expect(rows(page)).toHaveCount(4)
  await button(page, '运营').click()
  await expect(rows(page)).toHaveText([/门店店长/])
})
