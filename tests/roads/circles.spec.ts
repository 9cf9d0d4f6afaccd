import type { Page } from '@playwright/test'
import { expect, front, phones, tab, test } from '../road'

const button = (page: Page, name: string) => front(page).getByRole('button', { name, exact: true })
const route = (page: Page, path: string) => expect(front(page)).toHaveAttribute('data-route', path)
const bar = (page: Page, name: string) => front(page).locator('.circle-tab-bar').getByRole('button', { name })

async function openCircle(page: Page, name: string): Promise<void> {
  await tab(page, '我的').click()
  await front(page).getByText('朋友圈').click()
  await front(page).getByRole('tab', { name: '圈子' }).click()
  await button(page, name).click()
  await expect(front(page).getByRole('heading', { name })).toBeVisible()
}

test('however often the bar is tapped, one way back leads out of the circle', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await openCircle(page, '长三角贸易人')
  for (const [name, path] of [
    ['精英', 'pages/quanzih5/jingyinghome'],
    ['我的', 'pages/quanzih5/myhome'],
    ['主楼', 'pages/book/quanzihome'],
    ['主楼', 'pages/book/quanzihome'],
  ] as const) {
    await bar(page, name).click()
    await route(page, path)
  }
  await expect(front(page).getByRole('heading', { name: '长三角贸易人' })).toBeVisible()
  // What the grid opens lies on the home, and leads back to that one.
  await button(page, '我的').first().click()
  await route(page, 'pages/quanzih5/myhome')
  await bar(page, '主楼').click()
  await route(page, 'pages/book/quanzihome')
  await page.goBack()
  await route(page, 'pages/book/friendsCircle')
})
