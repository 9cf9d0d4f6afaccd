import type { Page } from '@playwright/test'
import { expect, front, phones, tab, test } from '../road'

/** What becomes of files and forms on their way when their user goes on. */

const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name })
const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from('picture') })

async function choose(page: Page, tap: () => Promise<void>, ...names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await tap()
  await (await chooser).setFiles(names.map(picture))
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

test('a picture that was taken off is no message, and one that hangs is sent again', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await front(page).locator('.talk', { hasText: '江一帆' }).click()
  const sent = front(page).getByRole('log').getByLabel('查看图片')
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
})
