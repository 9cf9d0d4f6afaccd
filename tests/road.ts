import { test as base, type BrowserContext, expect, type Page } from '@playwright/test'
import { TestServer } from './server'

/** The people of the seed records whom the roads sign in. */
export const phones = {
  admin: '13800000001',
  leader: '13800000002',
  staff: '13800000003',
  noRole: '13800000008',
  twoCompanies: '13800000009',
  otherAdmin: '13800000011',
}

interface Road {
  /** Opens the app, signed in as the person with this phone number. Each call gives a phone of its own. */
  signedIn: (phone: string) => Promise<Page>
}

export const test = base.extend<Road, { server: TestServer }>({
  server: [
    async ({}, use) => {
      const server = new TestServer()
      await server.start()
      await use(server)
      await server.remove()
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ server }, use) => use(server.url),
  signedIn: async ({ browser, server }, use) => {
    const contexts: BrowserContext[] = []
    await use(async (phone) => {
      const context = await browser.newContext({ baseURL: server.url })
      contexts.push(context)
      const page = await context.newPage()
      await page.goto('/')
      await signIn(page, phone)
      return page
    })
    for (const context of contexts) await context.close()
  },
})

export async function signIn(page: Page, phone: string, password = 'wenvora123'): Promise<void> {
  await front(page).getByLabel('手机号').fill(phone)
  await front(page).getByLabel('密码', { exact: true }).fill(password)
  await front(page).getByRole('button', { name: '登录', exact: true }).click()
  await expect(front(page)).toHaveAttribute('data-route', 'pages/news/home')
}

/** The page that the user sees: the others lie below it or are sliding away. */
export function front(page: Page) {
  return page.locator('.page:not([inert])').last()
}

export function tab(page: Page, label: string) {
  return page.locator('.tab-bar').getByRole('button', { name: label })
}

export { expect }
