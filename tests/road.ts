import { test as base, type BrowserContext, expect, type FileChooser, type Locator, type Page } from '@playwright/test'
import { ahead, putClock } from './day'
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

type Session = Awaited<ReturnType<BrowserContext['storageState']>>

/**
 * Lets every tap and every look wait for the code of the page in front. Before that, a button of the title bar keeps the
 * tap for later, and the next tap would take its place.
 */
const awaitCode = (page: Page) =>
  page.addLocatorHandler(page.locator('.page[aria-busy=true]:not([inert])').first(), async () => {})

export const test = base.extend<Road, { server: TestServer; sessions: Map<string, Session>; patience: void }>({
  patience: [
    async ({ browser }, use) => {
      browser.on('context', (context) => {
        context.on('page', awaitCode)
        void context.addInitScript(putClock, ahead)
      })
      await use()
    },
    { scope: 'worker', auto: true },
  ],
  server: [
    async ({}, use) => {
      const server = new TestServer()
      await server.start()
      await use(server)
      await server.remove()
    },
    { scope: 'worker' },
  ],
  // What the first sign-in of each person has left in a browser: later journeys begin with it.
  sessions: [async ({}, use) => use(new Map()), { scope: 'worker' }],
  baseURL: async ({ server }, use) => use(server.url),
  signedIn: async ({ browser, server, sessions }, use) => {
    const contexts: BrowserContext[] = []
    await use(async (phone) => {
      const storageState = sessions.get(phone)
      const context = await browser.newContext({ baseURL: server.url, ...(storageState && { storageState }) })
      contexts.push(context)
      const page = await context.newPage()
      if (storageState) {
        // From then on the server reaches this browser, too.
        const known = page.waitForResponse(/getmaxversion/)
        await page.goto('/')
        await known
        await onPage(page, 'pages/news/home')
      } else {
        await page.goto('/')
        await signIn(page, phone)
        sessions.set(phone, await sessionOf(context))
      }
      return page
    })
    for (const context of contexts) await context.close()
  },
})

/** Without the name by which push messages reach the browser: each has its own. */
async function sessionOf(context: BrowserContext): Promise<Session> {
  const state = await context.storageState()
  for (const origin of state.origins)
    origin.localStorage = origin.localStorage.filter(({ name }) => name !== 'push-client')
  return state
}

export async function signIn(page: Page, phone: string, password = 'wenvora123'): Promise<void> {
  await front(page).getByLabel('手机号').fill(phone)
  await field(page, '密码').fill(password)
  await button(page, '登录').click()
  await onPage(page, 'pages/news/home')
}

/** The page that the user sees: the others lie below it or are sliding away. */
export function front(page: Page) {
  return page.locator('.page:not([inert])').last()
}

/** A button on it by its whole name, or by a pattern where others say more. */
export function button(page: Page, name: string | RegExp) {
  return front(page).getByRole('button', { name, exact: true })
}

export function field(page: Page, label: string) {
  return front(page).getByLabel(label, { exact: true })
}

/** Waits until a page is in front whose route ends so. */
export function onPage(page: Page, route: string) {
  return expect(front(page)).toHaveAttribute('data-route', new RegExp(`(^|/)${route}$`))
}

/** A small picture to choose, or a file of another type. */
export const file = (name: string, mimeType = 'image/svg+xml') => ({
  name,
  mimeType,
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'),
})

/** Taps what asks for pictures or other files, and chooses these. */
export async function chooseFiles(control: Locator, files: Parameters<FileChooser['setFiles']>[0]): Promise<void> {
  const chooser = control.page().waitForEvent('filechooser')
  await control.click()
  await (await chooser).setFiles(files)
}

/** Taps it with a finger that comes down again at once, whatever lies there by then; `across` is where in its width. */
export async function tapTwice(control: Locator, across = 1 / 2): Promise<void> {
  await control.click({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  const { touchscreen } = control.page()
  await touchscreen.tap(x + width * across, y + height / 2)
  await control.page().waitForTimeout(100)
  await touchscreen.tap(x + width * across, y + height / 2)
}

export function tab(page: Page, label: string) {
  return page.locator('.tab-bar').getByRole('button', { name: label })
}

export { expect }
