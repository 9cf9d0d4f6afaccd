import type { Page } from '@playwright/test'
import { button, expect, field, front, onPage, phones, test } from '../road'

/** The phone lies in a pocket meanwhile, with the app open. */
async function sleep(page: Page, hours: number): Promise<void> {
  await showApp(page, false)
  await page.clock.fastForward(hours * 3600_000)
  await showApp(page, true)
}

const showApp = (page: Page, visible: boolean) =>
  page.evaluate(
    (state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    },
    visible ? 'visible' : 'hidden',
  )

async function open(page: Page, route: string): Promise<void> {
  await page.evaluate((route) => (location.hash = `#/${route}`), route)
  await onPage(page, route)
}

test('what has stood open since Friday is of Monday, but for what its user has begun or chosen', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await page.clock.install({ time: '2027-03-05T17:40:00+08:00' })
  await page.reload()
  const dayShown = () => front(page).locator('.van-cell').filter({ hasText: /日期/ })

  await open(page, 'pages/application/work_report/write_daily')
  await expect(dayShown()).toContainText('2027-03-05')
  await sleep(page, 63)
  await expect(dayShown()).toContainText('2027-03-08')
  await field(page, '内容').fill('拜访客户')
  await sleep(page, 24)
  await expect(dayShown()).toContainText('2027-03-08')

  await open(page, 'pages/finance/capitaldaily/Capital_daily')
  await sleep(page, 24)
  await expect(dayShown()).toContainText('2027-03-10')

  await open(page, 'pages/application/user_attence')
  await expect(front(page).getByRole('button', { name: '签到' })).toBeVisible()
  // Until the new day's rows have come nobody can punch, were it for yesterday.
  await server.desk('fault', { request: 'getCheckWorkList', fate: 'late', times: '2' })
  await page.clock.pauseAt('2027-03-10T08:50:00+08:00')
  await sleep(page, 24)
  await expect(front(page).getByRole('heading', { name: '星期四' })).toBeVisible()
  expect(await front(page).getByRole('button', { name: '签到' }).count()).toBe(0)
})

test('what a lift has kept from loading comes with the network', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  // The page's code is on the phone already.
  await page.route('**/admin/**', (route) => route.abort())
  await open(page, 'pages/application/work_report/work')
  await expect(front(page)).toContainText('重新加载')
  await page.context().setOffline(true)
  await page.unroute('**/admin/**')
  await page.context().setOffline(false)
  await expect(front(page).getByText('日报').first()).toBeVisible()
  await expect(front(page)).not.toContainText('重新加载')
})

test('a window that was open when the web server got new pages goes on, and says where it needs them', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.staff)
  // What a page may ask at any time is here by then.
  await page.waitForFunction(() =>
    ['PageQuestion', 'PagePreview'].every((part) =>
      performance.getEntriesByType('resource').some(({ name }) => name.includes(part)),
    ),
  )
  await page.route('**/assets/**', (route) => route.fulfill({ status: 404 }))
  await open(page, 'pages/quanzih5/addcompany')
  const again = (text: string) => front(page).getByRole('button', { name: text })
  await expect(again('页面加载失败，点击重试')).toBeVisible()
  await page.route(/\/$/, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('assets/index-', 'assets/index-2') })
  })
  await again('页面加载失败，点击重试').click()
  await expect(again('应用已更新，点击重新加载')).toBeVisible()

  // A page that stands may lack a part: there the user decides when to lose what was typed.
  await open(page, 'pages/book/writeFriendCircle')
  await front(page).getByText('所在位置').click()
  const question = front(page).getByRole('dialog', { name: '应用已更新' })
  await question.getByRole('button', { name: '取消' }).click()
  await expect(question).toHaveCount(0)
  await button(page, '取消').click()

  await page.unrouteAll()
  await again('应用已更新，点击重新加载').click()
  await onPage(page, 'pages/quanzih5/addcompany')
  await expect(field(page, '企业名称')).toBeVisible()
})
