import type { Page, Request } from '@playwright/test'
import { button, expect, file, front, onPage, phones, signIn, tab, test } from '../road'

/** What becomes of files and forms on their way when their user goes on. */

/** Chooses files and waits until each is on its way: one that is taken off before leaves its fault to the next. */
async function choose(page: Page, tap: () => Promise<void>, ...names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await tap()
  let uploads = 0
  const count = (request: Request) => (uploads += Number(/\/bucket\/$|Upload$/.test(request.url())))
  page.on('request', count)
  await (await chooser).setFiles(names.map((name) => file(name)))
  await expect.poll(() => uploads).toBe(names.length)
  page.off('request', count)
}

/** The next uploads are stored, but for a long time nobody hears of it. */
const hang = { request: 'POST /bucket/', fate: 'late', seconds: '40' }

test('an upload that hangs can be taken off or sent again, and a save waits for nothing else', async ({
  page,
  server,
}) => {
  await page.goto('/gallery/#/pages/gallery/attachments')
  await server.desk('fault', { ...hang, times: '3' })
  await choose(page, () => front(page).getByLabel('添加图片').first().click(), '1.png', '2.png')
  const documents = front(page).locator('.documents')
  await choose(page, () => documents.getByRole('button', { name: '添加' }).click(), '3.pdf')
  await button(page, '提交').click()
  const uploading = page.getByText('文件上传中……')
  await expect(uploading).toBeVisible()
  await button(page, '取消').click()
  await expect(uploading).toHaveCount(0)
  await front(page).getByLabel('删除图片').first().click()
  await front(page).locator('.pictures').getByRole('button', { name: '重试' }).click()
  await documents.getByRole('button', { name: '重试' }).click()
  await button(page, '提交').click()
  const saved = JSON.parse(await front(page).locator('pre').innerText()) as Record<string, unknown>
  expect(saved).toMatchObject({
    site: [expect.stringMatching(/2\.png$/)],
    documents: [{ fileName: '3.pdf' }],
  })
})

test('a picture on its way into a formatted text holds the page, and can be given up', async ({ page, server }) => {
  await page.goto('/gallery/#/pages/gallery/editor')
  await front(page).getByLabel('正文').fill('正文')
  await server.desk('fault', { ...hang, times: '1' })
  await choose(page, () => button(page, '插入图片').click(), 'a.png')
  const uploading = page.getByText('图片上传中……')
  await expect(uploading).toBeVisible()
  await page.goBack()
  await expect(uploading).toHaveCount(0)
  await expect(front(page).getByLabel('内容')).toHaveValue('<p>正文</p>')
})

test('what was taken off enters no disk; what fails after its folder was left says so by name', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await tab(page, '应用').click()
  await button(page, '共享网盘').click()
  await button(page, '展会照片').click()
  const upload = async () => {
    await button(page, '新增').click()
    await front(page).getByRole('menuitem', { name: '上传文件' }).click()
  }
  const uploads = front(page).locator('.uploads li')
  await server.desk('fault', { ...hang, seconds: '2', times: '1' })
  await choose(page, upload, '不要.png')
  await button(page, '不上传 不要.png').click()
  await expect(uploads).toHaveCount(0)
  await server.desk('fault', { request: 'POST /bucket/', fate: 'error', seconds: '3', times: '1' })
  await choose(page, upload, '展台.png')
  await page.goBack()
  await expect(page.getByText('展会照片：展台.png 上传失败...')).toBeVisible()
  await button(page, '展会照片').click()
  await expect(button(page, /展/).first()).toBeVisible()
  await expect(button(page, '不要.png')).toHaveCount(0)
})

test('a picture taken off is no message; one that hangs is sent again, one too large is not', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await front(page).locator('.talk', { hasText: '江一帆' }).click()
  const sent = front(page).getByRole('log').getByLabel('查看图片')
  await expect(front(page).getByRole('log')).toContainText(/\d/)
  const before = await sent.count()
  await server.desk('fault', { ...hang, times: '2' })
  const album = async () => {
    await front(page).getByLabel('更多').click()
    await button(page, '相册').click()
  }
  await choose(page, album, '1.png', '2.png')
  await front(page).getByLabel('放弃图片').first().click()
  await button(page, '重新发送').click()
  await expect(front(page).locator('.unsent')).toHaveCount(0)
  await expect(sent).toHaveCount(before + 1)
  await page.route('**/bucket/', (route) => route.fulfill({ status: 413 }), { times: 1 })
  await choose(page, album, '3.png')
  await expect(front(page).locator('.unsent')).toContainText('文件太大，服务器无法接收')
  await expect(button(page, '重新发送')).toHaveCount(0)
  await front(page).getByLabel('放弃图片').click()
  await expect(front(page).locator('.unsent')).toHaveCount(0)
})

/** Opens a page above the others, as a tapped notice does. */
async function open(page: Page, route: string): Promise<void> {
  await page.evaluate((hash) => void (location.hash = hash), `/pages/${route}`)
  await onPage(page, `pages/${route}`)
}

/** Sends a report whose picture waits to `arrive`, and hears in whose name it goes out. */
async function report(page: Page): Promise<{ authors: string[]; arrive: () => void }> {
  const authors: string[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith('/sys/dail/save')) authors.push(searchParams.get('userId')!)
  })
  await open(page, 'application/work_report/write_daily')
  await front(page).getByPlaceholder('请输入内容').fill('拜访客户')
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  await page.route('**/approvalUpload', (route) => arrived.then(() => route.continue()), { times: 1 })
  await choose(page, () => front(page).getByLabel('添加图片').click(), 'a.png')
  await button(page, '完成').click()
  return { authors, arrive }
}

async function signOut(page: Page): Promise<void> {
  await open(page, 'personal/system_set')
  await button(page, '退出').click()
  await button(page, '是').click()
}

test('who signs out while a form is on its way that is then refused stays signed in and sees it', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  const { arrive } = await report(page)
  await server.desk('fault', { request: 'addDailDis', fate: 'refuse', times: '1' })
  await signOut(page)
  await expect(page.getByText('还有内容正在提交……')).toBeVisible()
  arrive()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await onPage(page, 'pages/application/work_report/write_daily')
  await expect(front(page).getByPlaceholder('请输入内容')).toHaveValue('拜访客户')
  // The refusal holds nobody the next time.
  await signOut(page)
  await onPage(page, 'pages/login/login')
})

test('a form on its way is stored in the name of its user before another one signs in, or never', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.staff)
  const stillSending = page.getByText('还有内容正在提交……')
  const first = await report(page)
  await signOut(page)
  await expect(stillSending).toBeVisible()
  first.arrive()
  await onPage(page, 'pages/login/login')
  expect(first.authors).toEqual(['3'])

  await signIn(page, phones.staff)
  const given = await report(page)
  await open(page, 'login/login')
  await front(page).getByLabel('手机号').fill(phones.leader)
  await front(page).getByLabel('密码', { exact: true }).fill('wenvora123')
  await button(page, '登录').first().click()
  await expect(stillSending).toBeVisible()
  await button(page, '放弃').click()
  await button(page, '放弃提交').click()
  await tab(page, '我的').click()
  await expect(button(page, '周明远')).toBeVisible()

  // Another window of the browser signs out while this one sends.
  const other = await page.context().newPage()
  await other.goto('/')
  const last = await report(page)
  await signOut(other)
  await expect(stillSending).toBeVisible()
  last.arrive()
  await expect(front(page).getByText('已在另一个窗口退出登录。')).toBeVisible()
  expect([first, given, last].map(({ authors }) => authors)).toEqual([['3', '2'], ['2'], ['2']])
})
