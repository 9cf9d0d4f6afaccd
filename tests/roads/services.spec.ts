import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'

const fill = (page: Page, label: string, text: string) => front(page).getByLabel(label, { exact: true }).fill(text)
const onDirectory = (page: Page) => onPage(page, 'pages/finance/myfinance/myfinance_home')

async function openMine(page: Page, entry: string): Promise<void> {
  await tab(page, '我的').click()
  await front(page).getByText(entry).click()
}

/** Opens a row's region sheet and takes the city at which it stands, in this province if one is named. */
async function chooseCity(page: Page, row: string, province?: string): Promise<void> {
  await button(page, new RegExp(row)).click()
  const sheet = page.getByRole('dialog')
  if (province) await sheet.getByRole('button', { name: province }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

test('a loan contact is added with a new institution, changed and deleted; the directory follows', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openMine(page, '贷款理财')
  await button(page, '添加').click()

  const save = button(page, '保存')
  const steps: [missing: string, mend: () => Promise<unknown>][] = [
    ['请输入人员姓名', () => fill(page, '姓名', '乔&然#1')],
    ['请选择性别', () => front(page).getByRole('radio', { name: '女' }).click()],
    ['请选择办理业务', () => front(page).getByRole('radio', { name: '贷款' }).click()],
    ['请选择所属城市', () => chooseCity(page, '所属城市')],
    ['请选择所属单位', () => front(page).getByText('所属单位').click()],
  ]
  for (const [missing, mend] of steps) {
    await save.click()
    await expect(page.getByText(missing)).toBeVisible()
    await mend()
  }
  await button(page, '编辑').click()
  await button(page, '新建单位').click()
  await fill(page, '单位名称', '海曙农商银行')
  await button(page, '确定').click()
  await front(page).getByText('海曙农商银行').click()
  await expect(front(page).getByText('海曙农商银行')).toBeVisible()
  await expect(front(page).getByLabel('姓名', { exact: true })).toHaveValue('乔&然#1')

  await server.desk('fault', { request: 'saveBankCompanyUser', fate: 'refuse', text: '名额已满', times: '1' })
  await save.click()
  await expect(page.getByText('名额已满')).toBeVisible()
  await server.desk('fault', { request: 'saveBankCompanyUser', fate: 'unheard', times: '1' })
  await save.click()
  await onDirectory(page)
  const card = button(page, /乔&然#1/)
  await expect(card).toContainText('海曙农商银行')
  await chooseCity(page, '选择城市', '江苏省')
  await expect(card).toHaveCount(0)
  await chooseCity(page, '选择城市', '上海市')

  await card.click()
  await button(page, '编辑').click()
  await fill(page, '姓名', '乔安然')
  await save.click()
  await onDirectory(page)
  await expect(card).toHaveCount(0)
  await button(page, /乔安然/).click()
  await button(page, '编辑').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await onDirectory(page)
  await expect(button(page, /乔安然/)).toHaveCount(0)
  await page.goBack()
  await onPage(page, 'pages/personal/user_info')
})

test('a wealth product keeps its long text, and its portrait when a new one fails', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await openMine(page, '贷款理财')
  await front(page).getByRole('tab', { name: '理财' }).click()
  await button(page, '添加').click()
  const introduction = `${'稳健增值，每日可赎。'.repeat(300)}完`
  const fields = { 产品名称: '晨曦一号', 类别: '债券型', 年净增率: '3.5', 基金经理: '易小川', 电话: '13655501111' }
  for (const [label, text] of Object.entries(fields)) await fill(page, label, text)
  await fill(page, '产品介绍', introduction)

  const portrait = (colour: string) => ({
    name: `${colour}.svg`,
    mimeType: 'image/svg+xml',
    buffer: Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path fill="${colour}" d="M0 0h9v9H0z"/></svg>`,
    ),
  })
  const choosePortrait = async (colour: string) => {
    await chooseFiles(button(page, '添加图片'), portrait(colour))
  }
  await choosePortrait('green')
  await button(page, '保存').click()
  await onDirectory(page)

  const card = button(page, /晨曦一号/)
  await expect(card).toContainText('3.5%')
  await card.click()
  await expect(front(page).getByText(introduction)).toBeVisible()
  await button(page, '编辑').click()
  await server.desk('fault', { request: 'POST /bucket/', fate: 'error', times: '1' })
  await choosePortrait('red')
  await expect(button(page, /上传失败/)).toBeVisible()
  await button(page, '删除图片').click()
  await button(page, '保存').click()
  await onDirectory(page)
  await card.click()
  await expect(front(page).getByLabel('查看头像').locator('img')).toHaveAttribute('src', /green\.svg$/)
})

test('a provider of the chosen city becomes a friend with an own name and number', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await tab(page, '应用').click()
  await front(page).getByText('企业服务', { exact: true }).last().click()
  const asked = page.waitForRequest(/serverMenueList/)
  await button(page, '背景调查').click()
  expect((await asked).url()).toMatch(/[?&]addr=(&|$)/)
  const first = front(page).locator('.provider').first()
  await button(page, '上海市').click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '江苏省' }).click()
  await sheet.getByRole('button', { name: '苏州市' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(first).toContainText('苏州市')
  await first.click()

  const befriend = button(page, /添加好友/)
  await expect(befriend).toBeVisible()
  const [name, phone] = await front(page).locator('.detail-row .selectable').allTextContents()
  await befriend.click()
  await expect(page.getByText('添加好友成功')).toBeVisible()
  await befriend.click()
  await expect(page.getByText('你已经添加该好友，请去通讯录查询')).toBeVisible()
  await page.goto('/#/pages/book/anotherfriends')
  await button(page, new RegExp(name!)).click()
  await expect(front(page).getByText(`手机：${phone}`)).toBeVisible()
})

test('a membership costs what its plan says, and only a payment buys it', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openMine(page, '会员充值')
  const pay = button(page, /立即支付/)
  const orders = async () => (await fetch(`${server.url}/desk`)).text()
  await pay.click()
  await expect(page.getByText('请选择会员类型')).toBeVisible()
  await front(page)
    .getByRole('radio', { name: /月度会员/ })
    .click()
  await pay.click()
  await expect(page.getByText('请选择支付方式')).toBeVisible()
  await front(page).getByRole('radio', { name: '支付宝支付' }).click()

  await pay.click()
  await button(page, '取消').click()
  await expect(page.getByText('支付失败')).toBeVisible()
  expect(await orders()).toMatch(/林小雨　月度会员　19.9元（1990分）　支付宝　未支付/)

  await server.desk('membershipPrice', { plan: '1', price: '25' })
  await pay.click()
  await expect(page.getByText('价格已变动，请确认后再支付')).toBeVisible()
  await expect(pay).toContainText('25')
  await pay.click()
  await button(page, '支付25元').click()
  await expect(page.getByText('支付成功')).toBeVisible()
  expect(await orders()).toMatch(/25元（2500分）　支付宝　已支付/)
})
