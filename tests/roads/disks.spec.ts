import type { Page } from '@playwright/test'
import { button, expect, front, phones, tab, test } from '../road'

const area = 'pages/application/crm/contract'
const heading = (page: Page, name: string) => expect(front(page).getByRole('heading', { name })).toBeVisible()

async function openDisk(page: Page, disk: string, ...folders: string[]): Promise<void> {
  await tab(page, '应用').click()
  for (const name of [disk, ...folders]) {
    await button(page, name).click()
    await heading(page, name)
  }
}

async function addTo(page: Page, what: '上传文件' | '新建文件夹'): Promise<void> {
  await button(page, '新增').click()
  await front(page).getByRole('menuitem', { name: what }).click()
}

async function newFolder(page: Page, name: string): Promise<void> {
  await addTo(page, '新建文件夹')
  await front(page).getByLabel('名称').fill(name)
  await button(page, '确定').click()
}

/** A small picture of its own colour. */
const picture = (colour: string) => ({
  name: '1.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="20" height="20"><path fill="${colour}"/></svg>`),
})

async function upload(page: Page, ...colours: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await addTo(page, '上传文件')
  await (await chooser).setFiles(colours.map(picture))
}

/** What the pictures named 1.svg hold, as they open. */
async function pictures(page: Page, count: number): Promise<string[]> {
  const rows = button(page, '1.svg')
  await expect(rows).toHaveCount(count)
  const found: string[] = []
  for (let index = 0; index < count; index++) {
    await rows.nth(index).click()
    const address = await front(page).locator('.page-preview img').getAttribute('src')
    const answer = await page.request.get(address!)
    found.push(/fill="(\w+)"/.exec(await answer.text())![1]!)
    await page.goBack()
    await expect(front(page).locator('.page-preview')).toHaveCount(0)
  }
  return found.toSorted()
}

test('pictures of one name stay themselves in one folder, in the other disk and in another company', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.admin)
  await openDisk(page, '档案管理')
  await addTo(page, '上传文件')
  await expect(page.getByText('当前根目录禁止上传文件')).toBeVisible()
  await button(page, '确定').click()
  await newFolder(page, 'A#1')
  await button(page, 'A#1').click()
  await heading(page, 'A#1')
  await upload(page, 'red', 'green')
  expect(await pictures(page, 2)).toEqual(['green', 'red'])

  const others: [phone: string, disk: string, colour: string][] = [
    [phones.staff, '共享网盘', 'blue'],
    [phones.otherAdmin, '档案管理', 'black'],
  ]
  for (const [phone, disk, colour] of others) {
    const other = await signedIn(phone)
    await openDisk(other, disk)
    await newFolder(other, 'A#1')
    await button(other, 'A#1').click()
    await heading(other, 'A#1')
    await upload(other, colour)
    expect(await pictures(other, 1)).toEqual([colour])
  }
  await page.reload()
  expect(await pictures(page, 2)).toEqual(['green', 'red'])
})

test('what got no answer is added once', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openDisk(page, '共享网盘', '展会照片')
  await server.desk('fault', { request: 'savePublicDisc', fate: 'unheard', times: '1' })
  await newFolder(page, '秋季')
  await expect(page.getByText('创建成功')).toBeVisible()
  await expect(button(page, '秋季')).toHaveCount(1)

  // Neither the picture's entry nor the look for it gets through; then the user tries again.
  await server.desk('fault', { request: 'savePublicDisc', fate: 'unheard', times: '1' })
  await server.desk('fault', { request: 'publicdiscLIst', fate: 'lost' })
  await upload(page, 'red')
  await expect(page.getByText('1.svg 上传失败...')).toBeVisible()
  await server.desk('mend', {})
  await button(page, '重试').click()
  await expect(button(page, '重试')).toHaveCount(0)
  expect(await pictures(page, 1)).toEqual(['red'])
})

test('a locked folder is there for those named alone, and a list that failed locks nobody out', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  const search = (who: Page) => front(who).getByPlaceholder('搜索').fill('资质')
  await openDisk(page, '档案管理')
  await button(page, '管理').click()
  await heading(page, '网盘权限管理')
  await button(page, '确定').click()
  await expect(page.getByText('请选择文件夹')).toBeVisible()
  await front(page).getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await front(page).getByRole('radio', { name: '选择资质证书' }).click()

  await server.desk('fault', { request: 'userListByZI', fate: 'error', times: '1' })
  await button(page, '确定').click()
  await heading(page, '设置人员')
  await expect(button(page, '确定')).toBeDisabled()
  await button(page, /重新加载|重试/).click()
  await front(page).getByLabel('字母索引').getByText('Z', { exact: true }).click()
  await front(page).getByText('周明远').click()
  await server.desk('fault', { request: 'setingDiscLock', fate: 'error', times: '1' })
  await button(page, '确定').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await button(page, '确定').click()
  await expect(page.getByText('授权成功！')).toBeVisible()

  for (const [phone, count] of [
    [phones.leader, 1],
    [phones.staff, 0],
  ] as const) {
    const other = await signedIn(phone)
    await openDisk(other, '档案管理')
    await expect(button(other, '展会资料')).toBeVisible()
    await expect(button(other, '新增')).toHaveCount(0)
    await expect(button(other, '资质证书')).toHaveCount(count)
    await search(other)
    await expect(button(other, '展会资料')).toHaveCount(0)
    await expect(button(other, '资质证书')).toHaveCount(count)
    await other.goto(`/#/${area}/adm_disk`)
    await expect(front(other).getByText('只有管理员可以设置查看权限')).toBeVisible()
  }
})

test('files open by their kind, and a download that fails says so', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openDisk(page, '档案管理', '展会资料')
  await button(page, '展位效果图.jpg').click()
  await expect(front(page).locator('.page-preview img')).toBeVisible()
  await page.goBack()
  await button(page, '布展流程.mp4').click()
  const video = front(page).locator('.page-video video')
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0)
  await page.goBack()
  await expect(video).toHaveCount(0)
  for (const name of ['参展商手册.Pdf', '春季展会方案.ppt']) {
    const download = page.waitForEvent('download')
    await button(page, name).click()
    expect((await download).suggestedFilename()).toBe(name)
  }
  await server.desk('fault', { request: 'GET /admin/static/', fate: 'error', times: '1' })
  await button(page, '参展商手册.Pdf').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await expect(page.getByText('文件加载中……')).toHaveCount(0)
})
