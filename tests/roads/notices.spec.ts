import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { button, chooseFiles, expect, file, front, onPage, phones, test } from '../road'

const inSubDepartment = '13800000105'
const outsider = '13800000101'
const keeper = '13800000100'

const row = (page: Page, title: string) => front(page).locator('.list-row', { hasText: title })
const category = (page: Page) =>
  front(page)
    .locator('.talk')
    .filter({ has: page.getByText('通知', { exact: true }) })
const unread = async (page: Page) => Number(await category(page).locator('b').textContent())

async function open(page: Page, name: string): Promise<void> {
  const route = `pages/application/notice/${name}`
  await page.evaluate((address) => void (location.hash = address), `/${route}`)
  await onPage(page, route)
}

/** Opens the notices from the message tab, as somebody does who sees the count there. */
async function openCentre(page: Page): Promise<void> {
  await category(page).click()
  await expect(front(page).getByText('收到的通知')).toBeVisible()
}

test('a notice to a department reaches those below it, and its publisher sees who has read it', async ({
  signedIn,
  server,
}) => {
  const [boss, reader, other] = [
    await signedIn(phones.admin),
    await signedIn(inSubDepartment),
    await signedIn(outsider),
  ]
  const before = await unread(reader)
  await openCentre(boss)
  await front(boss).locator('.title-bar button').last().click()
  await boss.getByRole('menuitem', { name: '通知', exact: true }).click()
  await button(boss, '确定').click()
  await expect(boss.getByText('请选择要发送的部门')).toBeVisible()
  await front(boss).getByRole('checkbox', { name: '销售部' }).click()
  await button(boss, '确定').click()
  await expect(front(boss).getByText('销售部,华东销售组,华南销售组')).toBeVisible()

  await button(boss, '完成').click()
  await expect(boss.getByText('标题不能为空')).toBeVisible()
  await front(boss).getByPlaceholder('请输入标题').fill('展会分工')
  await server.desk('fault', { request: 'POST /bucket/', fate: 'refuse', times: '1' })
  await chooseFiles(button(boss, '添加图片'), [file('展位.svg'), file('路线.svg'), file('名单.svg')])
  await button(boss, '完成').click()
  await expect(boss.getByText('有文件上传失败，请重试或删除后再提交')).toBeVisible()
  await front(boss).getByText('点击重试').click()
  await server.desk('fault', { request: 'noticesave', fate: 'refuse', text: '发布失败', times: '1' })
  await button(boss, '完成').click()
  await expect(boss.getByText('发布失败')).toBeVisible()
  await expect(front(boss).getByPlaceholder('请输入标题')).toHaveValue('展会分工')
  await server.desk('fault', { request: 'noticesave', fate: 'unheard', times: '1' })
  await button(boss, '完成').click()
  await expect(front(boss).getByText('收到的通知')).toBeVisible()

  await expect.poll(() => unread(reader)).toBe(before + 1)
  await openCentre(reader)
  await expect(row(reader, '展会分工').locator('.dot')).toBeVisible()
  await row(reader, '展会分工').click()
  await expect(front(reader).getByLabel(/查看图片/)).toHaveCount(3)
  await button(reader, '发送').click()
  await expect(reader.getByText('无评论')).toBeVisible()
  await front(reader).getByPlaceholder('添加评论').fill('我带样品')
  await server.desk('fault', { request: 'saveDiscuss', fate: 'unheard', times: '1' })
  await button(reader, '发送').click()
  await expect(front(reader).locator('.comment')).toContainText('我带样品')
  await reader.goBack()
  await expect(row(reader, '展会分工')).toContainText('1看 1评')
  await expect(row(reader, '展会分工').locator('.dot')).toHaveCount(0)
  await openCentre(other)
  await expect(row(other, '春节放假安排')).toBeVisible()
  await expect(row(other, '展会分工')).toHaveCount(0)

  await open(boss, 'send_notice')
  await row(boss, '展会分工').click()
  await front(boss).getByText('已看 1').click()
  await expect(front(boss).getByRole('dialog', { name: '已看人员列表' })).toContainText('高翔')
})

test('thirty notices scroll through though the network fails on the way', async ({ signedIn, server }) => {
  for (let index = 1; index <= 30; index++) {
    const notice = { userId: '51', title: `公告${index}号`, content: '请阅读', isWhole: '1', code: '0' }
    await fetch(`${server.url}/admin${adminPaths.noticesave}`, { method: 'POST', body: new URLSearchParams(notice) })
  }
  const page = await signedIn('13800000013')
  await openCentre(page)
  await expect(row(page, '公告30号')).toBeVisible()
  await server.desk('fault', { request: 'noticelist', fate: 'lost', times: '1' })
  const end = front(page).getByText(/点击重试|没有更多/)
  const scroll = async () => {
    await front(page).locator('.list-row').last().scrollIntoViewIfNeeded()
    await expect(end).toBeVisible({ timeout: 500 })
  }
  await expect(scroll).toPass()
  await end.click()
  await expect(front(page).getByText('点击重试')).toHaveCount(0)
  await expect(scroll).toPass()
  const titles = await front(page).locator('.list-row b').allTextContents()
  expect(titles.filter((title) => title.startsWith('公告'))).toEqual(
    Array.from({ length: 30 }, (_, index) => `公告${30 - index}号`),
  )
})

test('a notice is signed once by its member, and never offered to its keeper', async ({ signedIn, server }) => {
  const author = await signedIn(phones.leader)
  await open(author, 'qianshou_write')
  const choose = async (label: string, name: string) => {
    await front(author).locator('.van-field', { hasText: label }).click()
    await front(author).getByRole('checkbox', { name }).click()
    await author.goBack()
    await expect(front(author).locator('.van-field', { hasText: label })).toContainText(name)
  }
  await choose('选择通知的成员', '林小雨')
  await button(author, '完成').click()
  await expect(author.getByText('请选择归档人')).toBeVisible()
  await choose('选择归档人', '安然')
  await front(author).getByPlaceholder('输入标题').fill('样品保管责任书')
  await front(author).getByPlaceholder('请输入内容').fill('样品由各人保管，离职时交还。')
  await button(author, '完成').click()
  await expect(front(author).getByText('收到的通知')).toBeVisible()

  const page = await signedIn(phones.staff)
  await open(page, 'qianshou_notice')
  await row(page, '样品保管责任书').click()
  await button(page, '签名').click()
  const sheet = (await front(page).locator('canvas').boundingBox())!
  await page.mouse.click(sheet.x + 90, sheet.y + 90)
  await button(page, '完成签名').click()
  await expect(page.getByText('请先完成签名')).toBeVisible()
  await expect(page.getByText('请先完成签名')).toHaveCount(0)
  const draw = async () => {
    await page.mouse.move(sheet.x + 60, sheet.y + 100)
    await page.mouse.down()
    await page.mouse.move(sheet.x + 220, sheet.y + 180, { steps: 6 })
    await page.mouse.up()
  }
  await draw()
  await button(page, '重签').click()
  await button(page, '完成签名').click()
  await expect(page.getByText('请先完成签名')).toBeVisible()
  await expect(page.getByText('请先完成签名')).toHaveCount(0)
  await draw()
  const uploads: string[] = []
  page.on('request', (request) => void (request.url().endsWith('/bucket/') && uploads.push(request.url())))
  await button(page, '完成签名').evaluate((done: HTMLElement) => {
    for (let tap = 0; tap < 5; tap++) done.click()
  })
  await expect(front(page).locator('.signer')).toContainText('已签收')
  await onPage(page, 'pages/application/notice/qianshou_detail')
  await expect(button(page, '签名')).toHaveCount(0)
  expect(uploads).toHaveLength(1)

  const other = await signedIn(keeper)
  await open(other, 'guidang_notice')
  await server.desk('fault', { request: 'signNoticeDetial', fate: 'late', seconds: '1', times: '1' })
  await row(other, '样品保管责任书').click()
  await onPage(other, 'pages/application/notice/qianshou_detail')
  await expect(button(other, '签名')).toHaveCount(0)
  await expect(front(other).locator('.signer')).toContainText('林小雨')
  await expect(button(other, '签名')).toHaveCount(0)
})
