import type { Page } from '@playwright/test'
import { expect, field, front, onPage, phones, test } from '../road'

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
