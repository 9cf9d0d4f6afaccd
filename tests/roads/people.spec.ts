import type { Page } from '@playwright/test'
import { button, expect, front, onPage, tapTwice, test } from '../road'

const open = async (page: Page, path: string) => {
  await page.goto(`/gallery/#/pages/gallery/${path}`)
  await onPage(page, `pages/gallery/${path.split('?')[0]}`)
}
const row = (page: Page, label: string) => front(page).locator('.van-field').filter({ hasText: label })
const person = (page: Page, name: string) => front(page).getByRole('checkbox', { name })
const confirm = (page: Page) => front(page).getByRole('button', { name: '确定' })

for (const [screen, viewport] of Object.entries({
  small: { width: 360, height: 640 },
  tall: { width: 430, height: 932 },
})) {
  test(`on a ${screen} screen the letter under the finger comes to the top`, async ({ page }) => {
    await page.setViewportSize(viewport)
    await open(page, 'letterList?mode=book&size=5000')
    const list = await front(page).locator('.people-rows').boundingBox()
    for (const letter of ['M', 'A', 'Z', 'M']) {
      const mark = await front(page).getByLabel('字母索引').getByText(letter, { exact: true }).boundingBox()
      await page.touchscreen.tap(mark!.x + mark!.width / 2, mark!.y + mark!.height / 2)
      const heading = front(page).locator('.row h2').getByText(letter, { exact: true })
      await expect.poll(async () => (await heading.boundingBox())?.y).toBe(list!.y)
    }
  })
}

test('a half-filled form survives its picker and a switch of apps; a fresh one starts empty after an abandoned one', async ({
  page,
}) => {
  await open(page, 'parkedForm')
  await front(page).getByLabel('任务详情').fill('整理出库单')
  // A double tap opens one picker.
  await row(page, '任务成员').dblclick()
  await front(page).getByText('销售部', { exact: true }).click()
  await person(page, '林小雨').click()
  await front(page).getByText('华东销售组').click()
  await person(page, '高翔').click()
  await page.goBack()
  await expect(person(page, '林小雨')).toBeChecked()
  await front(page).getByText('华东销售组').click()
  await expect(person(page, '高翔')).toBeChecked()
  await confirm(page).click()
  await onPage(page, 'pages/gallery/parkedForm')
  await expect(row(page, '任务成员')).toContainText('林小雨、高翔')
  await expect(front(page).getByLabel('任务详情')).toHaveValue('整理出库单')

  await front(page).getByLabel('任务详情').fill('整理出库单和入库单')
  await page.evaluate(() => {
    for (const state of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  await expect(front(page).getByLabel('任务详情')).toHaveValue('整理出库单和入库单')

  // Abandoned while its picker is open.
  await row(page, '抄送').click()
  await expect(front(page).getByText('仓储部')).toBeVisible()
  await open(page, 'parkedForm')
  await expect(front(page).getByLabel('任务详情')).toHaveValue('')
  await expect(row(page, '任务成员')).toContainText('请选择')
})

test('chosen people return to the form that asked; an emptied choice empties the field', async ({ page }) => {
  await open(page, 'parkedForm')
  await row(page, '参会人').click()
  await person(page, '安然').click()
  await front(page).getByPlaceholder('搜索').fill('小雨')
  await expect(person(page, '安然')).toHaveCount(0)
  await person(page, '林小雨').click()
  await front(page).getByPlaceholder('搜索').fill('')
  await person(page, '白雪').click()
  await confirm(page).click()
  await expect(row(page, '参会人')).toContainText('安然、白雪、林小雨')

  // Going back changes nothing.
  await row(page, '参会人').click()
  await person(page, '安然').click()
  await page.goBack()
  await expect(row(page, '参会人')).toContainText('安然、白雪、林小雨')

  await row(page, '参会人').click()
  await tapTwice(button(page, '移除安然'))
  for (const name of ['白雪', '林小雨']) await button(page, `移除${name}`).click()
  await confirm(page).click()
  await expect(row(page, '参会人')).toContainText('请选择')
})

test('a list that fails to load takes nobody out and can be loaded again', async ({ page }) => {
  await open(page, 'parkedForm')
  await row(page, '参会人').click()
  await person(page, '安然').click()
  await confirm(page).click()
  await page.route('**/userListByZiMu*', (route) => route.abort())
  await row(page, '参会人').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await expect(confirm(page)).toBeDisabled()
  await page.unroute('**/userListByZiMu*')
  await front(page).getByRole('button', { name: '重新加载' }).click()
  await expect(person(page, '安然')).toBeChecked()
})
