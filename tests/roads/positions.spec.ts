import type { Page } from '@playwright/test'
import { button, expect, front, phones, tab, test } from '../road'

const row = (page: Page, name: string) => front(page).getByText(name, { exact: true })

async function openPositions(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByText('岗位管理').click()
}

test('a position is made, described item by item, and given to a colleague', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await openPositions(page)
  await button(page, '增加').click()
  const duties = '负责跨境订单的报关与退税。'.repeat(231)
  await front(page).getByLabel('岗位名称').fill('关务专员')
  await front(page).getByLabel('职责描述').fill(duties)
  await button(page, '完成').click()
  await expect(page.getByText('请填任职则个')).toBeVisible()
  await front(page).getByLabel('任职资格').fill('熟悉海关流程')
  await server.desk('fault', { request: 'saveRespon', fate: 'refuse', text: '服务器繁忙', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await expect(front(page).getByLabel('职责描述')).toHaveValue(duties)
  await button(page, '完成').click()

  await row(page, '关务专员').click()
  await button(page, '编辑任职资格条目').click()
  for (const [index, text] of ['3-5年经验', '本科'].entries()) {
    await button(page, '添加条目').click()
    await front(page)
      .getByRole('textbox', { name: `第${index + 1}条` })
      .fill(text)
    // Two taps on a button that follow one another faster are one wish.
    await page.waitForTimeout(400)
  }
  await button(page, '完成').click()
  await expect(front(page).locator('li')).toHaveText(['3－5年经验', '本科'])

  await page.goto('/#/pages/book/usersetgangwei?id=20')
  await front(page).getByRole('radio', { name: '关务专员' }).click()
  await button(page, '完成').click()
  await expect(page.getByText('修改用户岗位成功')).toBeVisible()
})

test('a position with duties stays; without them it can be deleted', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await openPositions(page)
  // This one gets no number.
  await button(page, '增加').click()
  for (const label of ['岗位名称', '职责描述', '任职资格']) await front(page).getByLabel(label).fill('安全员')
  await button(page, '完成').click()
  for (const [name, left] of Object.entries({ 采购经理: 1, 采购专员: 0, 安全员: 0 })) {
    const entry = row(page, name)
    await entry.click({ button: 'right' })
    await front(page).locator('.swipe-row', { hasText: name }).getByText('删除').last().click()
    await button(page, '确定').click()
    if (left) await expect(page.getByText('该岗位下面有职责请您先删除')).toBeVisible()
    await expect(entry).toHaveCount(left)
  }
})

test('without the right no position changes', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openPositions(page)
  await row(page, '销售经理').click()
  await expect(front(page).getByText('分解销售目标并每周跟进')).toBeVisible()
  await expect(front(page).getByText(/编辑/)).toHaveCount(0)
  for (const route of ['post_addnew', 'post_addnew?postid=2', 'post_addpos?id=2&flag=0']) {
    await page.goto(`/#/pages/application/post/${route}`)
    await expect(front(page).getByText('您没有岗位管理权限')).toBeVisible()
    await expect(front(page).getByRole('button')).toHaveCount(1)
  }
})
