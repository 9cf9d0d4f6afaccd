import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, test } from '../road'

const titles = (page: Page) => page.getByText(/\d月工资条/)

async function prove(page: Page, password = 'wenvora123'): Promise<void> {
  await front(page).getByPlaceholder('请出入密码').fill(password)
  await button(page, '确定').click()
}

async function draw(page: Page, distance: number): Promise<void> {
  const { x, y } = (await front(page).locator('canvas').boundingBox())!
  await page.mouse.move(x + 60, y + 100)
  await page.mouse.down()
  if (distance) await page.mouse.move(x + 60 + distance, y + 160, { steps: 8 })
  await page.mouse.up()
}

test('payslips stay hidden until the password is right', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/appSalary/') && asked.push(request.url()))

  await front(page).getByText('工资条', { exact: true }).click()
  await prove(page, 'wrong')
  await expect(page.getByText('密码验证失败')).toBeVisible()
  await button(page, '取消').click()
  await onPage(page, 'pages/news/home')

  await page.goto('/#/pages/application/wages/wages_datial?messageId=1&name=10月工资条')
  await expect(front(page).getByRole('dialog', { name: '输入密码' })).toBeVisible()
  await expect(titles(page)).toHaveCount(0)
  expect(asked).toEqual([])

  await page.goto('/#/pages/application/wages/wages_home')
  await prove(page)
  await expect(titles(page)).toHaveCount(14)
})

test('a signature confirms the payslip that is open, and no other', async ({ signedIn, server }) => {
  await server.desk('payslip', { phone: phones.leader, title: '年终奖8月工资条', base: '10000', bonus: '0' })
  const page = await signedIn(phones.leader)
  await front(page).getByText('工资条签名').click()
  await button(page, '签名').click()
  await prove(page)
  await titles(page).first().click()
  await expect(front(page).getByText('年终奖8月工资条(元)')).toBeVisible()

  await button(page, '请签名确认').click()
  await draw(page, 0)
  await button(page, '完成签名').click()
  await expect(page.getByText('请先完成签名')).toBeVisible()
  await expect(page.getByText('请先完成签名')).toHaveCount(0)
  await draw(page, 160)
  await server.desk('fault', { request: 'salarySignEnsure', fate: 'refuse', text: '签名服务维护中', times: '1' })
  await button(page, '完成签名').click()
  await expect(page.getByText('签名服务维护中')).toBeVisible()
  await button(page, '完成签名').click()
  await expect(front(page).getByAltText('签名')).toBeVisible()

  await button(page, '返回').click()
  await titles(page).first().click()
  await expect(front(page).getByAltText('签名')).toBeVisible()
  await button(page, '返回').click()
  await titles(page).nth(1).click()
  await expect(button(page, '请签名确认')).toBeVisible()
})

test('a forgotten password leads back to the payslips, which ask for the new one', async ({ signedIn, server }) => {
  const phone = '13800000108'
  const page = await signedIn(phone)
  await front(page).getByText('工资条', { exact: true }).click()
  await button(page, '忘记了?').click()
  await front(page).getByLabel('手机号').fill(phone)
  await button(page, '获取验证码').click()
  await expect(front(page).getByText(/^1\d\dS$/)).toBeVisible()
  const [code = ''] = /\d{6}/.exec(String(await server.desk('sms', { phone }))) ?? []
  await front(page).getByLabel('验证码').fill(code)
  for (const label of ['设置新密码', '确认新密码'])
    await front(page).getByLabel(label, { exact: true }).fill('fresh-one')
  await button(page, '重置并登录').click()
  await prove(page, 'fresh-one')
  await expect(titles(page)).toHaveCount(14)
  await button(page, '返回').click()
  await onPage(page, 'pages/news/home')
})
