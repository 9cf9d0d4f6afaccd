import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, test } from '../road'

/** What every save, sending and decision does on a bad day, shown by the feedback form. */
async function fillFeedback(page: Page): Promise<void> {
  await page.goto('/#/pages/personal/questions')
  await front(page).getByPlaceholder('请输入问题描述或反馈意见').fill('会议室的投影仪坏了')
  await front(page).getByPlaceholder('输入联系方式').fill('13800000003')
}
const submit = (page: Page) => button(page, /提/)

test('going back waits for the answer, and a refusal loses nothing', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await fillFeedback(page)
  await server.desk('fault', { request: 'helpOrAnswer', fate: 'refuse', text: '反馈已关闭', seconds: '2', times: '1' })
  await submit(page).click()
  await page.goBack()
  await page.waitForTimeout(400)
  await onPage(page, 'pages/personal/questions')
  await expect(page.getByText('反馈已关闭')).toBeVisible()
  await expect(front(page).getByPlaceholder('请输入问题描述或反馈意见')).toHaveValue('会议室的投影仪坏了')

  // Now nothing holds the page any more.
  await page.goBack()
  await onPage(page, 'pages/news/home')
})

test('what failed without a network is sent again without a question', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await fillFeedback(page)
  await page.context().setOffline(true)
  await submit(page).click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await page.context().setOffline(false)
  await submit(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('nobody is held for long: who has left hears how it ended', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await page.clock.install()
  await fillFeedback(page)
  await server.desk('fault', { request: 'helpOrAnswer', fate: 'refuse', text: '反馈已关闭', seconds: '3', times: '1' })
  await submit(page).click()
  await page.clock.fastForward(10_000)
  await page.goBack()
  await onPage(page, 'pages/news/home')
  await expect(page.getByText('提问与反馈：反馈已关闭')).toBeVisible()
})

test('what was opened while a form is saved stays, and the finished form is gone from below it', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await page.goto('/#/pages/quanzih5/addcompany')
  await front(page).getByLabel('企业名称').fill('青石印刷')
  await server.desk('fault', { request: 'addBusiness', fate: 'late', seconds: '2', times: '1' })
  await submit(page).click()
  await page.goto('/#/pages/personal/about')
  await expect(page.getByText('添加企业：创建成功！')).toBeVisible()
  await page.waitForTimeout(600)
  await onPage(page, 'pages/personal/about')
  await page.goBack()
  await onPage(page, 'pages/news/home')
})

for (const seconds of ['', '1']) {
  test(`a double tap writes once, with a ${seconds ? 'slow' : 'fast'} answer`, async ({ signedIn, server }) => {
    const page = await signedIn(phones.staff)
    await fillFeedback(page)
    let sent = 0
    page.on('request', (request) => (sent += Number(request.url().includes('helpOrAnswer'))))
    if (seconds) await server.desk('fault', { request: 'helpOrAnswer', fate: 'late', seconds, times: '1' })
    // Tapped within the page: from outside, a busy machine would make a double tap of it that is none.
    await submit(page).evaluate((button) => {
      const { x, y, width, height } = button.getBoundingClientRect()
      const tap = () => (document.elementFromPoint(x + width / 2, y + height / 2) as HTMLElement).click()
      for (const pause of [0, 150, 300]) setTimeout(tap, pause)
    })
    await expect(page.getByText('提交成功')).toBeVisible()
    await page.waitForTimeout(600)
    expect(sent).toBe(1)
  })
}

test('a form opened by its typed address changes nothing of others', async ({ signedIn }) => {
  const forms: [phone: string, address: string, words: string][] = [
    [phones.staff, 'work_report/write_daily?id=1', '只能修改自己的汇报'],
    [phones.staff, 'task/build_task?id=3', '只有发布人可以修改任务'],
    [phones.otherAdmin, 'project/new_project_budge?needupdate=1&value=%7B%22id%22%3A1%7D', '只能修改本公司的项目'],
  ]
  for (const [phone, address, words] of forms) {
    const page = await signedIn(phone)
    await page.goto(`/#/pages/application/${address}`)
    await expect(front(page).getByText(words)).toBeVisible()
  }
})
