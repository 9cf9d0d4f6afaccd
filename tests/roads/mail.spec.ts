import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { button, chooseFiles, expect, file, front, onPage, phones, test } from '../road'
import type { TestServer } from '../server'

const mailbox = 'pages/application/mailbox'
const anran = '13800000100'

const field = (page: Page, label: string) => front(page).locator('.van-field', { hasText: label })
const mail = (page: Page, title: string) =>
  front(page)
    .locator('.list-row')
    .filter({ has: page.getByText(title, { exact: true }) })

async function open(page: Page, name: string): Promise<void> {
  await page.evaluate((address) => void (location.hash = address), `/${mailbox}/${name}`)
  await onPage(page, name)
}

async function choose(page: Page, label: string, name: string): Promise<void> {
  await field(page, label).click()
  await front(page).getByRole('checkbox', { name }).click()
  await button(page, '确定').click()
  await expect(field(page, label)).toContainText(name)
}

/** Sends a mail as the app does, to bring one where a road begins. */
async function post(server: TestServer, values: Record<string, string>): Promise<void> {
  const mail = { creId: '2', getUserIds: '3', sendUserIds: '', imgUrl: '', fileUrl: '[]', ...values }
  await fetch(`${server.url}/admin${adminPaths.emailsave}`, { method: 'POST', body: new URLSearchParams(mail) })
}

test('a mail with copies, pictures and a document arrives whole, whatever failed before', async ({
  signedIn,
  server,
}) => {
  const [sender, reader] = [await signedIn(phones.leader), await signedIn(phones.staff)]
  await open(sender, 'mailbox_home')
  // Whom an abandoned mail was for stays with it.
  await button(sender, '写邮件').click()
  await choose(sender, '收件人', '白雪')
  await button(sender, '取消').click()
  await button(sender, '写邮件').click()
  await expect(field(sender, '收件人')).toContainText('选择联系人')
  await button(sender, '发送').click()
  await expect(sender.getByText('请选择收件人')).toBeVisible()

  await field(sender, '收件人').click()
  await front(sender).getByPlaceholder('搜索').fill('小雨')
  await front(sender).getByRole('checkbox', { name: '林小雨' }).click()
  await button(sender, '确定').click()
  await choose(sender, '抄送', '安然')
  await front(sender).getByPlaceholder('输入主题').fill('样品清单')
  await front(sender).getByLabel('正文').fill('请核对数量')
  await server.desk('fault', { request: 'POST /bucket/', fate: 'refuse', times: '1' })
  await chooseFiles(button(sender, '添加图片'), [file('甲.svg'), file('乙.svg'), file('丙.svg')])
  await chooseFiles(front(sender).getByText('添加', { exact: true }), file('数量.xlsx', 'application/vnd.ms-excel'))
  await button(sender, '发送').click()
  await expect(sender.getByText('有文件上传失败，请重试或删除后再提交')).toBeVisible()
  await front(sender).getByText('点击重试').click()
  await server.desk('fault', { request: 'emailsave', fate: 'refuse', text: '邮箱已满', times: '1' })
  await button(sender, '发送').click()
  await expect(sender.getByText('邮箱已满')).toBeVisible()
  await expect(field(sender, '抄送')).toContainText('安然')
  await expect(front(sender).getByLabel('正文')).toHaveText('请核对数量')
  await server.desk('fault', { request: 'emailsave', fate: 'unheard', times: '1' })
  await button(sender, '发送').click()
  await expect(sender.getByText('邮件发送成功')).toBeVisible()
  await onPage(sender, 'mailbox_home')

  await front(reader).locator('.talk', { hasText: '样品清单' }).click()
  await expect(mail(reader, '样品清单').locator('.dot')).toBeVisible()
  await mail(reader, '样品清单').click()
  await expect(front(reader).locator('.clean-html')).toHaveText('请核对数量')
  await expect(front(reader).getByLabel(/查看图片/)).toHaveCount(3)
  await expect(front(reader).locator('.document')).toContainText('数量.xlsx')
  await reader.goBack()
  await expect(mail(reader, '样品清单')).toBeVisible()
  await expect(mail(reader, '样品清单').locator('.dot')).toHaveCount(0)
})

test('a mail is passed on, answered, and deleted from one mailbox alone', async ({ signedIn, server }) => {
  const title = '报价 <b>第二版</b>'
  const fileUrl = JSON.stringify([
    { fileUrl: `${server.url}/bucket/1766450000000报价单.xlsx`, fileName: '报价单.xlsx' },
  ])
  await post(server, { title, content: '<p>请核对<font color="red">数量</font></p>', sendUserIds: '20', fileUrl })
  const page = await signedIn(phones.staff)
  await open(page, 'mailbox_home')
  await mail(page, title).click()
  await front(page).getByText('转发', { exact: true }).click()
  await expect(front(page).getByPlaceholder('输入主题')).toHaveValue(`转发: ${title}`)
  await expect(field(page, '收件人')).toContainText('选择联系人')
  await page.goBack()
  await front(page).getByText('回复', { exact: true }).click()
  await expect(field(page, '收件人')).toContainText('周明远')
  await expect(front(page).getByLabel('正文')).toContainText(`主题: ${title}`)
  await front(page)
    .getByLabel('正文')
    .click({ position: { x: 40, y: 24 } })
  await page.keyboard.type('少了两件')
  await button(page, '发送').click()
  await onPage(page, 'mailbox_detail')
  await button(page, '删除').click()
  await button(page, '是').click()
  await onPage(page, 'mailbox_home')
  await expect(mail(page, '年会节目报名截止周五')).toBeVisible()
  await expect(mail(page, title)).toHaveCount(0)

  const sender = await signedIn(phones.leader)
  await open(sender, 'mailbox_home')
  await button(sender, '筛选邮件').click()
  await front(sender).getByText('未读邮件').click()
  await mail(sender, `回复: ${title}`).click()
  await expect(front(sender).locator('.clean-html')).toContainText(/^少了两件.*原始邮件.*抄送人:\s安然.*请核对数量$/s)
  // "See what is red" still means something.
  await expect(front(sender).getByText('数量', { exact: true })).toHaveCSS('color', 'rgb(255, 0, 0)')
  await expect(front(sender).locator('.document')).toContainText('报价单.xlsx')

  const copied = await signedIn(anran)
  await open(copied, 'mailbox_home')
  await expect(mail(copied, title).locator('.dot')).toBeVisible()
})

test('the text of a mail is cleaned before it shows and before it is answered', async ({ signedIn, server }) => {
  const content =
    '<p>报价<img src="x" onerror="document.title=\'hacked\'"></p><table><tr><td>货架</td><td>486 元</td></tr></table>'
  await post(server, { title: '货架价格', content, fileUrl: '不是列表' })
  const page = await signedIn(phones.staff)
  await open(page, 'mailbox_search')
  await front(page).getByText('主题', { exact: true }).click()
  await front(page).getByPlaceholder('搜索').fill('货架价格')
  await expect(front(page).locator('.list-row')).toHaveCount(1)
  await front(page).locator('.list-row').click()
  await expect(front(page).locator('.clean-html td').last()).toHaveText('486 元')
  await front(page).getByText('回复', { exact: true }).click()
  // A table that the editor can't change goes along whole.
  await expect(front(page).getByLabel('正文').locator('td').last()).toHaveText('486 元')
  await expect(page.locator('[onerror]')).toHaveCount(0)
  await expect(page).not.toHaveTitle('hacked')
})
