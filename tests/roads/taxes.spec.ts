import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, tab, test } from '../road'

const companies = ['远山贸易有限公司', '青禾设计工作室']
const rows = (page: Page) => front(page).locator('.detail-row')

async function openTaxes(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByText('纳税管理').click()
}

async function tick(page: Page, ...names: string[]): Promise<void> {
  await button(page, /^纳税公司/).click()
  for (const name of names) await front(page).getByRole('checkbox', { name }).click()
  await button(page, '确定').click()
}

test('the totals match the ticks, however late an earlier answer comes', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await openTaxes(page)
  await server.desk('fault', { request: 'taxfoList', fate: 'late', seconds: '3', times: '1', phone: phones.leader })
  let answers = 0
  page.on('response', (answer) => (answers += Number(answer.url().includes('taxfoList'))))
  await tick(page, companies[0]!)
  await tick(page, ...companies)
  await expect(rows(page)).toHaveText([/青禾设计工作室/])
  await expect.poll(() => answers).toBe(2)
  await page.waitForTimeout(200)
  await expect(rows(page)).toHaveText([/青禾设计工作室/])
})

test('a payment is added, changed and deleted, and the totals follow', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await openTaxes(page)
  await tick(page, companies[1]!)
  const total = front(page).locator('footer b')
  const before = Number(await total.textContent())

  await button(page, '增加').click()
  await page.getByRole('menuitem', { name: '新增纳税' }).click()
  await front(page).getByLabel('交税金额').fill('1000.5')
  await button(page, '完成').click()
  await expect(page.getByText('请选择交税公司')).toBeVisible()
  for (const [field, option] of Object.entries({ 交税公司: companies[1]!, 税种: '印花税' })) {
    await front(page).getByText(field, { exact: true }).first().click()
    await button(page, option).click()
  }
  await front(page).getByLabel('备注').fill('补缴')
  await server.desk('fault', { request: 'taxsave', fate: 'refuse', text: '本期已申报', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('本期已申报')).toBeVisible()
  await button(page, '完成').click()
  await expect(total).toHaveText((before + 1000.5).toFixed(2))

  await rows(page).click()
  await button(page, /1000.5/).click()
  await expect(front(page).getByText('补缴')).toBeVisible()
  await button(page, '编辑').click()
  await front(page).getByLabel('交税金额').fill('2000')
  await button(page, '完成').click()
  await expect(rows(page).filter({ hasText: '交税金额' })).toContainText('2000')

  await button(page, '编辑').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await onPage(page, 'pages/application/taxes/taxes_list')
  await expect(total).toHaveText(before.toFixed(2))
})

test('who renames a kind of tax keeps the number that somebody else gives it meanwhile', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await page.goto('/#/pages/application/taxes/taxes_category')
  const kind = front(page).locator('.swipe-row', { hasText: '教育费附加' })
  await kind.click({ button: 'right' })
  await kind.getByText('修改').last().click()
  await front(page).getByLabel('税种名称').fill('地方教育附加')
  const change = { taxKindId: 5, name: '教育费附加', taxKindNum: '42', creTime: '2026-01-01', flag: 0 }
  await page.request.get(`${server.url}/admin/system/tax/taxKindUpdate`, { params: change })
  await button(page, '确定').click()
  await expect(page.getByText('操作成功')).toBeVisible()
  const { result } = await (await page.request.get(`${server.url}/admin/system/tax/taxKindList`)).json()
  expect(result.taxKindList.at(-1)).toMatchObject({ name: '地方教育附加', taxKindNum: '42' })
})

test('without the right taxes are only read', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await openTaxes(page)
  await expect(button(page, '增加')).toHaveCount(0)
  for (const route of ['taxes_addnew', 'taxes_category', 'taxes_company', 'taxes_addnew?id=1']) {
    await page.goto(`/#/pages/application/taxes/${route}`)
    await expect(front(page).getByText('您没有纳税管理权限')).toBeVisible()
    await expect(front(page).getByRole('button')).toHaveCount(1)
  }
})
