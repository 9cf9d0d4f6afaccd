import type { Page } from '@playwright/test'
import { chooseFiles, expect, front, test } from '../road'

/** A small picture of one colour, different for each number. */
const picture = (name: string, size = 20) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><rect width="99" height="99" fill="#4a8"/></svg>`,
  ),
})

async function choose(page: Page, card: string, files: ReturnType<typeof picture>[]): Promise<void> {
  await chooseFiles(front(page).locator('.pictures', { hasText: card }).getByLabel('添加图片'), files)
}
const tiles = (page: Page, card: string) => front(page).locator('.pictures', { hasText: card }).locator('.picture')
const save = (page: Page) => front(page).getByRole('button', { name: '提交' }).click()
const saved = async (page: Page) =>
  JSON.parse(await front(page).locator('pre').innerText()) as Record<'site' | 'report' | 'logo', string[]>

test.beforeEach(async ({ page }) => {
  await page.goto('/gallery/#/pages/gallery/attachments')
})

test('nine pictures all called image.jpg become nine stored files; a save waits for them', async ({ page }) => {
  await page.route('**/bucket/', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 400))
    await route.continue()
  })
  await choose(
    page,
    '现场图片',
    Array.from({ length: 9 }, () => picture('image.jpg')),
  )
  await save(page)
  const { site } = await saved(page)
  expect(new Set(site).size).toBe(9)
  for (const address of site) expect((await page.request.get(address)).status()).toBe(200)
})

test('one failing upload says so, keeps the others and can be tried again', async ({ page }) => {
  let uploads = 0
  await page.route('**/bucket/', (route) => (++uploads === 2 ? route.abort() : route.continue()))
  await choose(
    page,
    '现场图片',
    ['1.jpg', '2.jpg', '3.jpg'].map((name) => picture(name)),
  )
  await save(page)
  await expect(page.getByText('有文件上传失败，请重试或删除后再提交')).toBeVisible()
  await expect(tiles(page, '现场图片')).toHaveCount(3)
  await front(page).getByRole('button', { name: '点击重试' }).click()
  await save(page)
  expect((await saved(page)).site.map((address) => address.slice(-5))).toEqual(['1.jpg', '2.jpg', '3.jpg'])
})

test('a removed picture goes only after the question, and from the admin server too', async ({ page }) => {
  const deleted: string[] = []
  page.on('request', (request) => request.url().includes('delPicture') && deleted.push(request.url()))
  await choose(page, '汇报图片', [picture('a.png')])
  await expect(front(page).getByLabel('删除图片')).toBeVisible()
  // What hasn't arrived yet goes without a question.
  await expect(front(page).getByRole('button', { name: '重试' })).toHaveCount(0)
  await front(page).getByLabel('删除图片').click()
  await page.getByRole('button', { name: '否' }).click()
  await expect(tiles(page, '汇报图片')).toHaveCount(1)
  expect(deleted).toEqual([])
  await front(page).getByLabel('删除图片').click()
  await page.getByRole('button', { name: '是', exact: true }).click()
  await expect(tiles(page, '汇报图片')).toHaveCount(0)
  expect(deleted).toHaveLength(1)
})

test('the old picture stays until the new one is stored, and a save waits for that', async ({ page }) => {
  const logo = async () => {
    await save(page)
    return (await saved(page)).logo
  }
  await choose(page, '标志', [picture('old.png')])
  expect(await logo()).toEqual([expect.stringContaining('old.png')])

  await page.route('**/bucket/', (route) => route.abort())
  await choose(page, '标志', [picture('new.png')])
  await expect(page.getByText('上传失败...')).toBeVisible()
  await front(page).getByLabel('删除图片').click()
  expect(await logo()).toEqual([expect.stringContaining('old.png')])

  await page.unroute('**/bucket/')
  await page.route('**/bucket/', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 400))
    await route.continue()
  })
  await choose(page, '标志', [picture('new.png')])
  await save(page)
  await expect(front(page).locator('pre')).toContainText('new.png')
  expect((await saved(page)).logo).toHaveLength(1)
})

test('a large picture travels to the admin server as a smaller copy', async ({ page }) => {
  const large = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(900, 600)
    const context = canvas.getContext('2d')!
    const noise = context.createImageData(900, 600)
    for (let at = 0; at < noise.data.length; at += 65_536)
      crypto.getRandomValues(noise.data.subarray(at, Math.min(at + 65_536, noise.data.length)))
    context.putImageData(noise, 0, 0)
    const reader = new FileReader()
    reader.readAsDataURL(await canvas.convertToBlob())
    await new Promise((resolve) => reader.addEventListener('load', resolve))
    return (reader.result as string).split(',')[1]!
  })
  await choose(page, '汇报图片', [{ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(large, 'base64') }])
  await save(page)
  const [path] = (await saved(page)).report
  const answer = await page.request.get(`/admin${path}`)
  expect(answer.headers()['content-type']).toBe('image/jpeg')
  expect((await answer.body()).length).toBeLessThan(504_800)

  const unreadable = { name: 'b.heic', mimeType: 'image/heic', buffer: Buffer.alloc(600_000) }
  await choose(page, '汇报图片', [unreadable])
  await expect(page.getByText('图片太大，请重新选择')).toBeVisible()
})

test('a full form says so, and so does a choice of more than fit', async ({ page }) => {
  await page.goto('/gallery/?alone#/pages/gallery/attachmentStates')
  await choose(
    page,
    '最多6张',
    ['1.jpg', '2.jpg', '3.jpg'].map((name) => picture(name)),
  )
  await expect(page.getByText('最多可添加2张，其余图片未添加')).toBeVisible()
  await expect(tiles(page, '最多6张')).toHaveCount(6)
  await front(page).locator('.pictures', { hasText: '最多6张' }).getByLabel('添加图片').click()
  await expect(page.getByText('最多允许上传6张图片')).toBeVisible()
})

test('pictures published together come all, in their order, or not at all', async ({ page }) => {
  await page.goto('/gallery/?alone#/pages/gallery/attachmentStates')
  const post = async () => {
    await chooseFiles(
      front(page).getByRole('button', { name: '选图发布' }),
      ['1.jpg', '2.jpg', '3.jpg'].map((name) => picture(name)),
    )
  }
  let uploads = 0
  await page.route('**/bucket/', async (route) => {
    uploads++
    if (uploads === 2) return route.abort()
    // The first of a choice arrives last.
    if (uploads === 4) await new Promise((resolve) => setTimeout(resolve, 300))
    return route.continue()
  })
  const posted = front(page).locator('.posted img')
  await post()
  await expect(page.getByText('上传失败...')).toBeVisible()
  await expect(posted).toHaveCount(0)
  await post()
  await expect(posted).toHaveCount(3)
  const addresses = await posted.evaluateAll((images) =>
    images.map((image) => (image as HTMLImageElement).src.slice(-5)),
  )
  expect(addresses).toEqual(['1.jpg', '2.jpg', '3.jpg'])
})

test('a document is stored, opened under its own name, and says when it is gone', async ({ page }) => {
  const field = front(page).locator('.documents')
  const attach = async (name: string) => {
    await chooseFiles(field.getByRole('button', { name: '添加' }), {
      name,
      mimeType: 'application/octet-stream',
      buffer: Buffer.from('text'),
    })
  }
  await attach('安装包.apk')
  await expect(page.getByText('不支持该文件类型')).toBeVisible()
  await attach('报价 #2.xlsx')
  const row = field.getByRole('button', { name: '报价 #2.xlsx' }).first()
  await expect(row).toBeEnabled()
  const download = page.waitForEvent('download')
  await row.click()
  expect((await download).suggestedFilename()).toMatch(/^报价 .2\.xlsx$/)
  await page.route('**/bucket/**', (route) => route.abort())
  await row.click()
  await expect(page.getByText('网络错误')).toBeVisible()
})

test('files of a folder are stored each for itself, and each kind opens its own way', async ({ page }) => {
  await page.goto('/gallery/?alone#/pages/gallery/files')
  const file = (name: string) => front(page).locator('.document').getByRole('button', { name })
  let sent = 0
  await page.route('**/bucket/', (route) =>
    ++sent === 2 ? route.fulfill({ contentType: 'text/html', body: '<html>Wi-Fi' }) : route.continue(),
  )
  await chooseFiles(
    front(page).getByRole('button', { name: '上传' }),
    ['1.svg', '2.svg', '3.svg'].map((name) => picture(name)),
  )
  await expect(front(page).locator('.uploads').getByText('上传失败')).toBeVisible()
  // They travel side by side, so any of them may be the second.
  const stored = front(page).locator('.document', { hasText: /\d\.svg/ })
  await expect(stored).toHaveCount(2)
  await front(page).getByRole('button', { name: '重试' }).click()
  await expect(front(page).locator('.uploads')).toHaveCount(0)
  await expect(stored).toHaveCount(3)
  await file('2.svg').click()
  await expect(front(page).locator('.page-preview img')).toHaveAttribute('src', /\/bucket\/合同\/2021\/\d{13}2\.svg$/)
  await page.goBack()

  await file('仓库巡检.mp4').click()
  const video = front(page).locator('.page-video video')
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0)
  await front(page).locator('.page-video').getByLabel('全屏').click()
  const onItsSide = page.locator('.on-its-side')
  await expect(onItsSide).toHaveCount(1)
  await page.goBack()
  await expect(video).toHaveCount(0)
  await expect(onItsSide).toHaveCount(0)
  await file('安装包.apk').click()
  await expect(page.getByText('不支持该文件类型')).toBeVisible()
  await page.route('**/*.ppt', (route) => route.fulfill({ body: 'text' }))
  const download = page.waitForEvent('download')
  await file('产品介绍.ppt').click()
  expect((await download).suggestedFilename()).toBe('产品介绍.ppt')
})

test('a signature needs a drawn stroke, and its picture has ink', async ({ page }) => {
  await page.goto('/gallery/?alone#/pages/gallery/signature')
  const finish = () => front(page).getByRole('button', { name: '完成签名' }).click()
  await finish()
  await expect(page.getByText('请先完成签名')).toBeVisible()
  await expect(page.getByText('请先完成签名')).toHaveCount(0)
  const box = (await front(page).locator('canvas').boundingBox())!
  await page.mouse.move(box.x + 80, box.y + 120)
  await page.mouse.down()
  await page.mouse.move(box.x + 240, box.y + 220, { steps: 12 })
  await page.mouse.up()
  await finish()
  const ink = await front(page)
    .getByAltText('签名')
    .evaluate(async (image: HTMLImageElement) => {
      await image.decode()
      const canvas = new OffscreenCanvas(image.naturalWidth, image.naturalHeight)
      const context = canvas.getContext('2d')!
      context.drawImage(image, 0, 0)
      const { data } = context.getImageData(0, 0, canvas.width, canvas.height)
      return data.filter((value, index) => index % 4 === 0 && value < 100).length
    })
  expect(ink).toBeGreaterThan(300)
})
