import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'

const post = (page: Page, title: string) => front(page).locator('.circle-post').filter({ hasText: title })
const written = (page: Page) => front(page).locator('.comment')

async function openCircle(page: Page, name: string, entry: string): Promise<void> {
  await tab(page, '我的').click()
  await front(page).getByText('朋友圈').click()
  await front(page).getByRole('tab', { name: '圈子' }).click()
  await button(page, name).click()
  await expect(front(page).getByRole('heading', { name })).toBeVisible()
  await button(page, entry).first().click()
}

async function choose(page: Page, label: string, option: string): Promise<void> {
  await front(page).locator('.van-field', { hasText: label }).click()
  await front(page).getByRole('dialog').getByRole('button', { name: option, exact: true }).click()
}

test('who never wrote a profile asks for help by name, in one circle alone', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await page.evaluate(() => (location.hash = '#/pages/quanzih5/zuzhi'))
  for (const name of ['长三角贸易人', '设计师下午茶']) {
    const row = front(page).locator('.van-cell').filter({ hasText: name })
    await row.getByRole('button', { name: '+加入' }).click()
    await expect(row.getByRole('button')).toHaveCount(0)
  }
  await page.evaluate(() => (location.hash = '#/pages/application/home'))
  await onPage(page, 'pages/application/home')

  await openCircle(page, '长三角贸易人', '互动')
  await button(page, '+发布').click()
  await button(page, '提交').click()
  await expect(page.getByText('请输入标题')).toBeVisible()
  await front(page).getByLabel('互助标题').fill('找一辆冷藏车')
  await button(page, '提交').click()
  await expect(page.getByText('请选择分类')).toBeVisible()
  await choose(page, '互助分类', '求助与合作')
  await server.desk('fault', { request: 'addallkind', fate: 'refuse', text: '内容审核中', times: '1' })
  await button(page, '提交').click()
  await expect(page.getByText('内容审核中')).toBeVisible()
  // Stored, though its answer is lost: it isn't published again.
  await server.desk('fault', { request: 'addallkind', fate: 'unheard', times: '1' })
  await button(page, '提交').dblclick()
  await onPage(page, 'pages/quanzih5/huzhuhome')
  await expect(post(page, '找一辆冷藏车')).toHaveCount(1)
  await expect(post(page, '找一辆冷藏车')).toContainText('林小雨')

  await post(page, '找一辆冷藏车').click()
  await onPage(page, 'pages/quanzih5/hudongdetail')
  const today = new Intl.DateTimeFormat('sv', { timeZone: 'Asia/Shanghai' }).format(new Date())
  await expect(front(page).getByText(today, { exact: true })).toBeVisible()
  await expect(front(page).getByText('请选择')).toHaveCount(0)

  await page.evaluate(() => (location.hash = '#/pages/application/home'))
  await openCircle(page, '设计师下午茶', '互动')
  await expect(post(page, '找一位会做包装打样的朋友')).toHaveCount(1)
  await expect(post(page, '找一辆冷藏车')).toHaveCount(0)
  await page.goBack()
  await page.goBack()
  await post(page, '找一辆冷藏车').click()
  await onPage(page, 'pages/quanzih5/hudongdetail')
})

test('an activity gets a category of its own, and is found by it', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await openCircle(page, '长三角贸易人', '活动')
  await button(page, '创建活动').click()
  await choose(page, '活动分类', '添加分类')
  await front(page).getByLabel('分类名称').fill('晨跑')
  await server.desk('fault', { request: 'allkindClass', fate: 'refuse', text: '分类已满', times: '1' })
  await button(page, '确认').click()
  await expect(page.getByText('分类已满')).toBeVisible()
  await server.desk('fault', { request: 'allkindClass', fate: 'unheard', times: '1' })
  await button(page, '确认').click()
  await expect(front(page).getByRole('dialog')).toHaveCount(0)
  await choose(page, '活动分类', '晨跑')

  await front(page).getByLabel('活动标题').fill('滨江晨跑 & 早餐')
  await front(page).getByText('活动地点').click()
  await button(page, '确定').click()
  await front(page).getByText('详细地址').click()
  await button(page, '选择该位置').click()
  await front(page).getByRole('textbox', { name: '简要描述' }).fill('五公里，慢跑')
  await front(page).locator('[contenteditable=true]').fill('六点半在码头集合')
  await button(page, '提交').click()
  await onPage(page, 'pages/quanzih5/huodong')

  await button(page, '所有分类').click()
  await button(page, '晨跑').click()
  await expect(front(page).locator('.circle-post')).toHaveCount(1)
  await post(page, '滨江晨跑 & 早餐').click()
  await expect(front(page).getByText('六点半在码头集合')).toBeVisible()
  await expect(front(page).getByText('北京市')).toBeVisible()
})

test('a post from past the editor runs nothing, and a refused comment stays in its field', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  const [title, picture] = ['外来内容', `${server.url}/admin/static/moments/booth.svg`]
  const content = `<script>window.hurt = 1</script><img src="x" onerror="window.hurt = 1"><IMG width="40" src="${picture}">`
  await fetch(`${server.url}/admin${adminPaths.addallkind}`, {
    method: 'POST',
    body: new URLSearchParams({ quanId: '1', flag: '2', classN: '7', creId: '2', title, content }),
  })
  await openCircle(page, '长三角贸易人', '资讯')
  await post(page, title).click()
  const shown = front(page).locator(`img[src="${picture}"]`)
  await expect.poll(async () => (await shown.boundingBox())?.width).toBeGreaterThan(300)
  expect(await page.evaluate(() => 'hurt' in window)).toBe(false)

  await server.desk('fault', { request: 'addallkindDiscuss', fate: 'refuse', text: '评论已关闭', times: '1' })
  const field = front(page).getByLabel('发评论')
  await field.fill('谢谢分享')
  await button(page, '发送').click()
  await expect(page.getByText('评论已关闭')).toBeVisible()
  await expect(field).toHaveValue('谢谢分享')
  await server.desk('fault', { request: 'addallkindDiscuss', fate: 'unheard', times: '1' })
  await button(page, '发送').dblclick()
  await expect(written(page)).toHaveCount(1)
  await expect(written(page)).toContainText('陈晓岚')
  await expect(field).toHaveValue('')

  await button(page, '选项').click()
  await front(page).getByRole('menuitem', { name: '分享' }).click()
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await front(page).getByText('复制链接').click()
  const copied = () => page.evaluate(() => navigator.clipboard.readText())
  await expect.poll(copied).toMatch(/\/#\/pages\/quanzih5\/zixundetail\?id=\d+$/)
})

test('an album takes twenty pictures, and is found among one’s own', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await openCircle(page, '长三角贸易人', '我的')
  await front(page).getByText('我创建的相册').click()
  await button(page, '+创建').click()
  const files = Array.from({ length: 9 }, (_, index) => ({
    name: `${index}.svg`,
    mimeType: 'image/svg+xml',
    buffer: Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h${index}v9"/></svg>`,
    ),
  }))
  for (const count of [9, 18, 20]) {
    await chooseFiles(button(page, '添加图片'), files)
    await expect(front(page).getByText(`图片上传 ${count}/20`)).toBeVisible()
  }
  await expect(button(page, '添加图片')).toHaveCount(0)
  await front(page).getByLabel('相册标题').fill('新仓开业')
  await choose(page, '相册分类', '活动照片')
  await button(page, '提交').click()
  await expect(front(page).locator('.circle-post')).toHaveCount(2)
  await front(page).getByPlaceholder('搜索活动标题').fill('新仓')
  await expect(front(page).locator('.circle-post')).toHaveCount(1)
  await post(page, '新仓开业').click()
  await expect(front(page).locator('.van-swipe-item')).toHaveCount(20)
  await expect(button(page, '选项')).toHaveCount(0)
})
