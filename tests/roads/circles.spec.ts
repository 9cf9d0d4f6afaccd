import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, test } from '../road'

const bar = (page: Page, name: string) => front(page).locator('.circle-tab-bar').getByRole('button', { name })

const picture = (index: number) => ({
  name: `${index}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h${index}v9"/></svg>`),
})

async function openCircle(page: Page, name: string): Promise<void> {
  await page.goto('/#/pages/book/friendsCircle')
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
    await onPage(page, path)
  }
  await expect(front(page).getByRole('heading', { name: '长三角贸易人' })).toBeVisible()
  // What the grid opens lies on the home, and leads back to that one.
  await button(page, '我的').first().click()
  await onPage(page, 'pages/quanzih5/myhome')
  await bar(page, '主楼').click()
  await onPage(page, 'pages/book/quanzihome')
  await page.goBack()
  await onPage(page, 'pages/book/friendsCircle')
})

async function fillCircle(page: Page, name: string): Promise<void> {
  await page.goto('/#/pages/book/friendsCircle')
  await front(page).getByRole('tab', { name: '圈子' }).click()
  await button(page, '新建圈子').click()
  await front(page).getByLabel('圈子名称').fill(name)
}

test('a circle with its pictures is created once', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await fillCircle(page, ' ')
  await button(page, '完成').click()
  await expect(page.getByText('请输入圈子名称')).toBeVisible()
  await front(page).getByLabel('圈子名称').fill('周末骑行 & 露营')
  for (const [index, files] of [[picture(1)], [picture(2), picture(3)]].entries()) {
    await chooseFiles(front(page).getByLabel('添加图片').nth(index), files)
  }
  // Stored, though its answer is lost: it isn't created again.
  await server.desk('fault', { request: 'addCircle', fate: 'unheard', times: '1' })
  await button(page, '完成').dblclick()
  await onPage(page, 'pages/book/friendsCircle')
  await expect(button(page, '周末骑行 & 露营')).toHaveCount(1)
  await button(page, '周末骑行 & 露营').click()
  await expect(front(page).getByLabel('图片 2')).toBeAttached()
})

test('others join a circle, and its creator alone deletes it', async ({ signedIn, server }) => {
  const [anna, bo] = [await signedIn(phones.staff), await signedIn(phones.leader)]
  await fillCircle(anna, '读书会')
  await button(anna, '完成').click()
  await button(anna, '读书会').click()

  await bo.goto('/#/pages/quanzih5/zuzhi')
  await front(bo).getByPlaceholder('搜索').fill('读书')
  const found = front(bo).locator('.logo-row')
  await expect(found).toHaveText([/成员: 1人/])
  await button(bo, '+加入').click()
  await expect(found).toHaveText([/成员: 2人/])
  await expect(button(bo, '+加入')).toHaveCount(0)
  await openCircle(bo, '读书会')
  await button(bo, '选项').click()
  await expect(front(bo).getByRole('menuitem')).toHaveText(['分享'])

  const remove = async () => {
    await button(anna, '选项').click()
    await front(anna).getByText('删除').click()
    await button(anna, '确认').click()
  }
  await server.desk('fault', { request: 'delQuan', fate: 'refuse', text: '稍后再试', times: '1' })
  await remove()
  await expect(anna.getByText('稍后再试')).toBeVisible()
  await remove()
  await onPage(anna, 'pages/book/friendsCircle')
  await expect(button(anna, '读书会')).toHaveCount(0)
})

test('a restricted phone number shows once the cards were exchanged', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await openCircle(page, '长三角贸易人')
  await button(page, '精英录').click()
  await front(page).getByPlaceholder('搜索姓名').fill('周明')
  await expect(front(page).locator('.member')).toHaveCount(1)
  await front(page).getByText('周明远').click()
  await expect(front(page).getByText('东华大学', { exact: true })).toBeVisible()
  await expect(front(page).getByText(phones.leader)).toHaveCount(0)
  await page.goBack()

  await button(page, '+交换名片').click()
  await expect(front(page).getByLabel('问候语')).toBeFocused()
  await server.desk('fault', { request: 'changeUser', fate: 'refuse', text: '对方暂不接受', times: '1' })
  await button(page, '提交请求').click()
  await expect(page.getByText('对方暂不接受')).toBeVisible()
  await button(page, '提交请求').click()
  await expect(button(page, '+交换名片')).toHaveCount(0)
  await front(page).getByText('周明远').click()
  await expect(front(page).getByText(phones.leader, { exact: true })).toBeVisible()

  await page.goto('/#/pages/quanzih5/mymingpian')
  const card = front(page).locator('article', { hasText: '周明远' })
  await card.getByText('删除').click()
  await expect(card).toHaveCount(0)
})

test('a profile that failed to load cannot be saved over, and names its user wherever they act', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  // The page stands before it has read the profile.
  const read = page.waitForResponse(/seleUserDetial/)
  await page.goto('/#/pages/quanzih5/myhome')
  await read
  await server.desk('fault', { request: 'seleUserDetial', fate: 'lost', times: '1' })
  await front(page).getByText('编辑个人资料').click()
  await expect(front(page).getByText('网络错误')).toBeVisible()
  await expect(button(page, '提交')).toHaveCount(0)
  await button(page, '重新加载').click()
  await front(page).getByLabel('用户姓名').fill('小雨')
  await front(page).getByText('联系方式对所有用户公开').click()
  await button(page, '提交').click()
  await onPage(page, 'pages/quanzih5/myhome')
  await expect(front(page).getByText('小雨', { exact: true }).first()).toBeVisible()

  await front(page).getByText('编辑个人资料').click()
  await expect(front(page).getByRole('radio', { checked: true })).toHaveText(['男', '联系方式对所有用户公开'])
  await expect(front(page).getByText('请选择')).toHaveCount(4)
})

test('an enterprise is published with its name alone, and found on the phone', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await page.goto('/#/pages/quanzih5/qiye')
  await button(page, '+添加我的企业').click()
  await button(page, '提交').click()
  await expect(page.getByText('请输入企业名称')).toBeVisible()
  await front(page).getByLabel('企业名称').fill('“山 & 水”茶叶')
  await server.desk('fault', { request: 'addBusiness', fate: 'unheard', times: '1' })
  await button(page, '提交').click()
  await onPage(page, 'pages/quanzih5/qiye')
  await front(page).getByPlaceholder('搜索').fill('茶叶')
  await expect(front(page).locator('.logo-row')).toHaveCount(1)
  await front(page).locator('.logo-row').click()
  await expect(front(page).getByRole('heading', { name: '“山 & 水”茶叶' })).toBeVisible()
  await expect(front(page).getByText('请选择')).toHaveCount(0)
})
