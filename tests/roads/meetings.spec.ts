import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, tab, test } from '../road'

const reporter = '13800000109'
const storekeeper = '13800000103'
const card = (page: Page, title: string) => front(page).locator('article', { hasText: title })
const field = (page: Page, label: string | RegExp) => front(page).locator('.van-field', { hasText: label })

async function openMeetings(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByText('会议', { exact: true }).click()
  await onPage(page, 'meetingList')
  await expect(front(page).getByText('消防演练说明')).toBeVisible()
}

async function choose(page: Page, role: string | RegExp, ...names: string[]): Promise<void> {
  await field(page, role).click()
  for (const name of names) {
    await front(page).getByRole('searchbox').fill(name)
    await front(page).getByRole('checkbox', { name }).click()
  }
  await button(page, '确定').click()
  await expect(field(page, role)).toContainText(names.join('、'))
}

async function sign(page: Page): Promise<void> {
  await button(page, '签名确认').click()
  const sheet = (await front(page).locator('canvas').boundingBox())!
  await page.mouse.move(sheet.x + 60, sheet.y + 100)
  await page.mouse.down()
  await page.mouse.move(sheet.x + 220, sheet.y + 180, { steps: 6 })
  await page.mouse.up()
  await button(page, '完成签名').click()
  await onPage(page, 'meetingDetail')
  await expect(button(page, '签名确认')).toHaveCount(0)
}

const signers = (page: Page, heading: string) =>
  front(page).locator('.form-card', { hasText: heading }).locator('.signer b').allTextContents()

test('a draft is its creator’s alone; published, it reaches its people and stays as it is', async ({
  signedIn,
  server,
}) => {
  const host = await signedIn(phones.leader)
  const attendee = await signedIn(phones.staff)

  await openMeetings(host)
  await button(host, '新增').click()
  await front(host).getByPlaceholder('请输入主题').fill('展位布置')
  await choose(host, /主.+持.+人/, '周明远')
  await choose(host, '参会人员', '林小雨', '杨帆')
  // Who was found by name stays when somebody of the whole list is tapped.
  await field(host, '参会人员').click()
  await front(host).getByRole('checkbox', { name: '安然' }).click()
  await button(host, '移除杨帆').click()
  await button(host, '确定').click()
  await expect(field(host, '参会人员')).toContainText('安然、林小雨')
  await server.desk('fault', { request: 'meetsave', fate: 'refuse', text: '保存失败', times: '1' })
  await button(host, '保存').click()
  await expect(host.getByText('保存失败')).toBeVisible()
  await button(host, '保存').click()
  await onPage(host, 'meetListforme')
  await expect(card(host, '展位布置')).toContainText('草稿')
  await openMeetings(attendee)
  await expect(card(attendee, '展位布置')).toHaveCount(0)

  await card(host, '展位布置').getByText('展位布置').click()
  await expect(field(host, '参会人员')).toContainText('林小雨')
  await choose(host, '记录人员', '蔡文静')
  await front(host).getByPlaceholder('填写会议概要').fill('确认展台和样品')
  await server.desk('fault', { request: 'meetupdateMeet', fate: 'refuse', text: '保存失败', times: '1' })
  await button(host, '发布').click()
  await expect(host.getByText('保存失败')).toBeVisible()
  await expect(host.getByText('确定发布该会议吗？')).toHaveCount(0)
  // A draft may have gaps, a meeting for good may not.
  await button(host, '发布').click()
  await expect(host.getByText('请选择开始时间')).toBeVisible()
  await field(host, '开始时间').click()
  await button(host, '下一步').click()
  await button(host, '确定').click()
  await button(host, '保存草稿').click()
  await onPage(host, 'meetListforme')
  await card(host, '展位布置').getByText('展位布置').click()
  await expect(field(host, '开始时间')).toContainText('00:00')
  const editor = host.url()
  await server.desk('fault', { request: 'meetupdateMeetCode', fate: 'unheard', times: '1' })
  const sent = host.waitForRequest(/updateMeet$/)
  await button(host, '发布').click()
  // Of midnight, some servers tell the day alone.
  expect(new URLSearchParams((await sent).postData()!).get('beginTime')).toMatch(/ 00:00$/)
  await button(host, '确定').click()
  await onPage(host, 'meetingList')
  await expect(card(host, '展位布置')).toBeVisible()
  // Nothing on the way back would make it a draft again.
  await host.goBack()
  await onPage(host, 'pages/application/home')
  await host.goto(editor)
  await expect(front(host).getByText('该会议已发布，不能修改或删除')).toBeVisible()

  await attendee.reload()
  await card(attendee, '展位布置').getByText('展位布置').click()
  await expect(front(attendee).getByText('确认展台和样品')).toBeVisible()
  await expect(front(attendee).getByText('蔡文静')).toBeVisible()
  await expect(button(attendee, '会议签发')).toHaveCount(0)
})

test('its host issues what came of a meeting with a document, and its people sign that', async ({
  signedIn,
  server,
}) => {
  const title = '银行授信沟通会'
  const host = await signedIn(phones.admin)
  await openMeetings(host)
  await card(host, title).getByText(title).click()
  await button(host, '会议签发').click()
  await front(host).getByPlaceholder('填写会议成果').fill('续贷一年')
  await chooseFiles(front(host).getByText('添加', { exact: true }), {
    name: '授信方案.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('%PDF-1.4'),
  })
  await button(host, '取消').click()
  await button(host, '会议签发').dblclick()
  await server.desk('fault', { request: 'ensureMeet', fate: 'refuse', text: '签发失败', times: '1' })
  await button(host, '签发确认').click()
  await expect(host.getByText('签发失败')).toBeVisible()
  await expect(front(host).getByPlaceholder('填写会议成果')).toHaveValue('续贷一年')
  await button(host, '签发确认').click()
  await sign(host)

  const member = await signedIn(reporter)
  await openMeetings(member)
  await card(member, title).getByText(title).click()
  await expect(front(member).getByText('续贷一年')).toBeVisible()
  await expect(button(member, '授信方案.pdf')).toBeVisible()
  await sign(member)
  await expect.poll(() => signers(member, '已签人员')).toEqual(['陈晓岚', '刘思源'])
  await expect.poll(() => signers(member, '未签人员')).toEqual(['钱进'])
  await member.goBack()
  await expect(card(member, title)).toContainText('已签字')
  await expect(card(member, title).locator('.dot')).toHaveCount(0)
})

test('of two who write the results, the first issues them, and the other keeps what they wrote', async ({
  signedIn,
}) => {
  const [first, second] = [await signedIn(phones.leader), await signedIn(storekeeper)]
  for (const [host, name] of [
    [first, '甲.pdf'],
    [second, '乙.pdf'],
  ] as const) {
    await openMeetings(host)
    await card(host, '春节前发货安排').getByText('春节前发货安排').click()
    await button(host, '会议签发').click()
    await chooseFiles(front(host).getByText('添加', { exact: true }), file(name, 'application/pdf'))
  }
  await second.route('**/ensureMeet*', (route) => route.abort(), { times: 1 })
  await button(second, '签发确认').click()
  await expect(second.getByText('网络错误')).toBeVisible()
  await button(first, '签发确认').click()
  await expect(button(first, '签名确认')).toBeVisible()
  const sent: string[] = []
  second.on('request', (request) => request.url().includes('ensureMeet') && sent.push(request.url()))
  // Neither has written a text, yet what stands there isn't what the second has tried to send.
  await button(second, '签发确认').click()
  await expect(second.getByText('会议成果已经签发')).toBeVisible()
  await expect(button(second, '甲.pdf')).toBeVisible()
  await expect(front(second).locator('.documents').getByText('乙')).toBeVisible()
  expect(sent).toEqual([])
  await sign(second)
})

test('a draft keeps its files while it is changed, and goes when it is deleted', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openMeetings(page)
  await front(page).getByText('我创建的会议').click()
  await card(page, '展会物料核对').getByText('展会物料核对').click()
  const pictures = front(page).getByLabel(/^查看图片/)
  await chooseFiles(button(page, '添加图片'), 'public/static/img/app/shezhi1.png')
  await field(page, '开始时间').click()
  await button(page, '下一步').click()
  await button(page, '确定').click()
  await button(page, '保存草稿').click()
  await onPage(page, 'meetListforme')
  await card(page, '展会物料核对').getByText('展会物料核对').click()
  await expect(pictures).toHaveCount(1)
  await expect(field(page, '开始时间')).toContainText('16:00')

  await server.desk('fault', { request: 'meetupdateMeet', fate: 'refuse', text: '删除失败', times: '1' })
  for (const outcome of ['删除失败', '暂无会议']) {
    await button(page, '删除').click()
    await button(page, '确定').click()
    await expect(page.getByText(outcome)).toBeVisible()
  }
  await onPage(page, 'meetListforme')
})
