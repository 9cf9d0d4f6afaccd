import type { Page } from '@playwright/test'
import { button, expect, front, onPage, test } from '../road'

const open = async (page: Page, name: string, query = '') => {
  await page.goto(`/gallery/#/pages/gallery/${name}${query}`)
  await onPage(page, `pages/gallery/${name}`)
}
const rows = (page: Page) => front(page).locator('.list-row')

/** A slow phone tells late what has come into sight and gone, several things at once. */
function tellLate(): void {
  const Quick = window.IntersectionObserver
  window.IntersectionObserver = class extends Quick {
    constructor(tell: IntersectionObserverCallback, options?: IntersectionObserverInit) {
      const seen: IntersectionObserverEntry[] = []
      super((entries, observer) => {
        if (!seen.length) setTimeout(() => tell(seen.splice(0), observer), 200)
        seen.push(...entries)
      }, options)
    }
  }
}

test('typing fast with slow answers ends with the rows of the last text', async ({ page }) => {
  await open(page, 'list')
  await expect(front(page).getByText('共 260 位客户')).toBeVisible()
  const field = front(page).getByPlaceholder('客户名称')

  // Half-typed pinyin is searched for by nobody.
  const keyboard = await page.context().newCDPSession(page)
  await field.click()
  await keyboard.send('Input.imeSetComposition', { text: 'qing', selectionStart: 4, selectionEnd: 4 })
  await page.waitForTimeout(600)
  await expect(front(page).getByText('共 260 位客户')).toBeVisible()
  // One letter takes its server longer than two do, so that its answer comes last.
  await keyboard.send('Input.insertText', { text: '青' })
  await page.waitForTimeout(400)
  await field.press('End')
  await page.keyboard.insertText('禾')
  await expect(front(page).getByText('共 44 位客户')).toBeVisible()
  await page.waitForTimeout(900)
  await expect(front(page).getByText('共 44 位客户')).toBeVisible()
  for (const text of await rows(page).allTextContents()) expect(text).toContain('青禾')

  await button(page, '取消').click()
  await expect(field).toHaveValue('')
  await expect(front(page).getByText('共 260 位客户')).toBeVisible()
})

test('a list grows to its end while it is scrolled, and a failed page comes with the next scroll', async ({ page }) => {
  await page.addInitScript(tellLate)
  await open(page, 'list')
  await front(page).getByPlaceholder('客户名称').fill('远山')
  await expect(front(page).getByText('共 44 位客户')).toBeVisible()
  const body = front(page).locator('.page-body')
  // Where a page has failed, it would be asked for again.
  const down = () =>
    body.evaluate((element) => void (element.querySelector('.again') || element.scrollTo(0, element.scrollHeight)))
  const again = button(page, '网络错误，点击重试')
  await expect(async () => {
    await down()
    await expect(again).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50] })
  // It isn't asked again by itself.
  await page.waitForTimeout(400)
  await expect(again).toBeVisible()
  await expect(rows(page)).toHaveCount(40)
  await body.hover()
  await page.mouse.wheel(0, 5000)
  await expect(async () => {
    await down()
    await expect(front(page).getByText('没有更多')).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50] })
  await expect(rows(page)).toHaveCount(44)

  await front(page).getByPlaceholder('客户名称').fill('云舒')
  await expect(front(page).getByText('共 43 位客户')).toBeVisible()
  await expect(rows(page).first()).toBeInViewport({ ratio: 1 })
})

test('a next page that waited for a refresh comes with the next scroll when that fails', async ({ page }) => {
  await open(page, 'list')
  const down = () => rows(page).last().scrollIntoViewIfNeeded()
  const again = button(page, '网络错误，点击重试')
  await expect(async () => {
    await down()
    await expect(again).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50] })
  await again.click()
  await expect(rows(page)).toHaveCount(60)

  await rows(page).nth(40).click()
  await onPage(page, 'pages/gallery/record')
  await page.goBack()
  await onPage(page, 'pages/gallery/list')
  await down()
  await expect(page.getByText('网络错误')).toBeVisible()
  await front(page).locator('.page-body').hover()
  await page.mouse.wheel(0, 100)
  await expect(rows(page)).toHaveCount(80)
})

test('a first page that leaves the screen half empty is followed by the next', async ({ page }) => {
  await open(page, 'listStates')
  await front(page).getByRole('tab', { name: '下一页失败' }).click()
  await expect(button(page, '网络错误，点击重试')).toBeVisible()
})

test('a row is deleted after a question, and the list shows it', async ({ page }) => {
  await open(page, 'list')
  await rows(page).first().locator('.row').click({ button: 'right' })
  await rows(page).first().getByRole('button', { name: '删除' }).last().click()
  await expect(front(page).getByText('是否删除上海远山贸易')).toBeVisible()
  await button(page, '确定').click()
  await expect(front(page).getByText('共 259 位客户')).toBeVisible()
  await expect(rows(page).first()).toContainText('苏州青禾设计')
})

test('menus above a list close with a back press, and the page stays', async ({ page }) => {
  await open(page, 'home')
  await front(page).getByText('list', { exact: true }).click()
  await expect(rows(page).first()).toBeVisible()
  await front(page).getByLabel('新增').click()
  const entry = front(page).getByRole('menuitem', { name: '新建客户' })
  await expect(entry).toBeVisible()
  await page.goBack()
  await expect(entry).toBeHidden()
  await button(page, '所有地区').click()
  await page.goBack()
  await expect(button(page, '苏州')).toHaveCount(0)
  await button(page, '所有地区').click()
  await button(page, '苏州').click()
  await expect(front(page).getByText('共 37 位客户')).toBeVisible()
  await onPage(page, 'pages/gallery/list')
})

test('tabs stay in sight, and each list keeps its rows and its place', async ({ page }) => {
  await open(page, 'tabs', '?head=1')
  const body = front(page).locator('.page-body')
  const tab = (name: string) => front(page).getByRole('tab', { name })
  const scrollTo = (top: number) => body.evaluate((element, place) => element.scrollTo(0, place), top)
  const at = () => body.evaluate((element) => element.scrollTop)

  await expect(rows(page)).toHaveCount(20)
  await scrollTo(700)
  await tab('附近').click()
  // A list that opens for the first time starts at its beginning, right below the tabs.
  await expect(rows(page).filter({ visible: true }).first()).toBeInViewport({ ratio: 1 })
  await expect(tab('附近(38)')).toBeInViewport({ ratio: 1 })
  await scrollTo(400)
  await tab('地图').click()
  await tab('全部').click()
  await expect.poll(at).toBe(700)
  await tab('附近').click()
  await expect.poll(at).toBe(400)
})
