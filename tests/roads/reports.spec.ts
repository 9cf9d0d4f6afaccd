import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'

const tap = (page: Page, name: string) => button(page, name).first().click()
const card = (page: Page, text: string) => front(page).getByRole('article').filter({ hasText: text })

/** Uses a button that a swipe, or a right click, uncovers beside the user's own report. */
async function uncover(page: Page, text: string, button: string): Promise<void> {
  await card(page, text).click({ button: 'right' })
  const row = front(page).locator('.swipe-row').filter({ hasText: text })
  await row.getByRole('button', { name: button }).last().click()
}

async function openReports(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByRole('button', { name: '工作汇报' }).click()
  await onPage(page, 'work')
}

/** Adds one to the pictures that the form has, once it shows them. */
async function addPicture(page: Page, had: number): Promise<void> {
  await expect(front(page).getByLabel('删除图片')).toHaveCount(had)
  await chooseFiles(front(page).getByLabel('添加图片'), 'public/static/img/app/shezhi1.png')
  await expect(front(page).getByLabel('删除图片')).toHaveCount(had + 1)
}

test('a report bears today’s date, keeps its pictures when it changes, and is its author’s alone', async ({
  signedIn,
  server,
}) => {
  const author = await signedIn(phones.staff)
  const reader = await signedIn(phones.leader)
  // Still the day before in London.
  await author.clock.install({ time: '2031-03-09T07:30:00+08:00' })
  await openReports(author)
  await tap(author, '新增')
  await front(author).getByRole('menuitem', { name: '写日报' }).click()
  await expect(front(author).getByText('2031-03-09')).toBeVisible()
  await front(author).getByText('2031-03-09').click()
  const wheels = front(author).getByRole('dialog')
  await expect(wheels.locator('.van-picker-column').last().locator('li').last()).toHaveText(/^0?9/)
  await wheels.getByRole('button', { name: '取消' }).click()
  await tap(author, '完成')
  await expect(author.getByText('请先填写内容')).toBeVisible()
  await front(author).getByLabel('内容').fill('走访三家门店\n试吃 & 陈列 50%')
  await addPicture(author, 0)
  await server.desk('fault', { request: 'addDailDis', fate: 'refuse', times: '1' })
  await tap(author, '完成')
  await expect(front(author).getByLabel('内容')).toHaveValue(/陈列 50%/)
  await onPage(author, 'write_daily')
  await tap(author, '完成')
  await onPage(author, 'work')

  // From its own page, then from the message tab's list: each time with one more picture.
  await card(author, '走访三家门店').getByText('走访').click()
  await tap(author, '选项')
  await front(author).getByRole('menuitem', { name: '修改' }).click()
  await addPicture(author, 1)
  await tap(author, '完成')
  await onPage(author, 'work_detail')
  await expect(front(author).getByLabel(/^查看图片/)).toHaveCount(2)
  await author.goBack()
  await author.goBack()
  await tab(author, '消息').click()
  await front(author).getByText('工作汇报').click()
  await onPage(author, 'userseereport')
  await uncover(author, '走访三家门店', '修改')
  await front(author).getByLabel('内容').fill('走访四家门店')
  await addPicture(author, 2)
  await tap(author, '完成')
  await onPage(author, 'userseereport')

  await openReports(reader)
  await card(reader, '走访四家门店').getByText('走访').click()
  await expect(front(reader).getByLabel(/^查看图片/)).toHaveCount(3)
  await expect(front(reader).getByRole('button', { name: '选项' })).toHaveCount(0)
  await front(reader).getByRole('button', { name: '点赞' }).click()
  await expect(front(reader).getByRole('button', { name: '已赞' })).toBeVisible()
  await front(reader).getByPlaceholder('添加评论').fill('陈列照片很清楚')
  await tap(reader, '发送')
  await expect(front(reader).getByText('陈列照片很清楚')).toBeVisible()
  await reader.goBack()
  await expect(card(reader, '走访四家门店').getByLabel('点赞 1')).toBeVisible()

  await card(author, '走访四家门店').getByText('走访').click()
  await expect(front(author).getByText('陈列照片很清楚')).toBeVisible()
  await expect(front(author).getByText('1人看过')).toBeVisible()
  await expect(front(author).getByRole('button', { name: '选项' })).toHaveCount(0)
  await author.goBack()
  await uncover(author, '走访四家门店', '删除')
  await expect(front(author).getByText('是否删除该汇报')).toBeVisible()
  await tap(author, '确定')
  await expect(card(author, '走访四家门店')).toHaveCount(0)
})

test('periods, statistics and calendar agree with the reports written', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openReports(page)
  const write = async (kind: string, day: string, text: string) => {
    await page.clock.setFixedTime(`${day}T18:00:00+08:00`)
    await tap(page, '新增')
    await front(page)
      .getByRole('menuitem', { name: `写${kind}` })
      .click()
    await front(page).getByLabel('内容').fill(text)
    await tap(page, '完成')
    await onPage(page, 'work')
  }
  await write('日报', '2032-07-01', '第一天')
  await write('日报', '2032-07-15', '第二天')
  await write('周报', '2032-07-15', '这一周')
  await write('月报', '2032-07-30', '这个月')

  await tap(page, '我可以查看的工作汇报')
  for (const [kind, period, text] of [
    ['日报', '2032-07-15', '第二天'],
    ['周报', '周报(2032年7月第三周)', '这一周'],
    ['月报', '月报(2032-07)', '这个月'],
  ] as const) {
    await front(page).getByRole('tab', { name: kind }).click()
    await front(page).getByRole('button', { name: period }).click()
    await expect(front(page).getByRole('heading', { name: period })).toBeVisible()
    await expect(front(page).getByRole('article')).toHaveCount(1)
    await expect(front(page).getByText(text)).toBeVisible()
    await page.goBack()
  }
  await front(page).getByRole('tab', { name: '日报' }).click()
  await front(page).getByRole('button', { name: '2032年7月' }).click()
  await expect(front(page).getByText('2篇')).toBeVisible()
  await front(page).getByRole('button', { name: '林小雨' }).click()
  await expect(front(page).getByText('2天日报')).toBeVisible()
  await expect(front(page).getByRole('cell', { name: '已汇报' })).toHaveText([/^1已/, /^15已/])
  await front(page).getByRole('button', { name: '上个月' }).click()
  await expect(front(page).getByText('0天日报')).toBeVisible()
})

test('an opinion goes to the administrator alone, and without a name if its writer wants that', async ({
  signedIn,
}) => {
  const writer = await signedIn(phones.staff)
  const sent: URLSearchParams[] = []
  writer.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith('ideasave')) sent.push(searchParams)
  })
  const openOpinions = async (page: Page) => {
    await tab(page, '应用').click()
    await front(page).getByRole('button', { name: '心声社区' }).click()
    await expect(front(page).getByText('心声社区只能总经理查看')).toBeVisible()
  }
  await openOpinions(writer)
  for (const [text, mode] of [
    ['茶水间的灯坏了', '匿名提交'],
    ['想参加报价培训', '实名提交'],
  ] as const) {
    await tap(writer, '发出你的心声')
    await front(writer).getByLabel('内容').fill(text)
    await tap(writer, '提交')
    await expect(writer.getByText('请选择提交方式！')).toBeVisible()
    await front(writer).getByRole('radio', { name: mode }).click()
    await tap(writer, '提交')
    await onPage(writer, 'pages/application/report/report_list')
  }
  expect(sent.map((values) => Object.fromEntries(values))).toEqual([
    { content: '茶水间的灯坏了', userId: '', commId: '100001' },
    { content: '想参加报价培训', userId: '3', commId: '100001' },
  ])
  await expect(front(writer).getByText('心声列表')).toHaveCount(0)
  await expect(front(writer).getByRole('button', { name: '重新加载' })).toHaveCount(0)

  const reader = await signedIn(phones.admin)
  await openOpinions(reader)
  await expect(card(reader, '茶水间的灯坏了')).toContainText('佚名')
  await card(reader, '想参加报价培训').click()
  await onPage(reader, 'pages/application/report/detail_report')
  await expect(card(reader, '想参加报价培训')).toContainText('林小雨')
})
