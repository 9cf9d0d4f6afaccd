import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, tab, test } from '../road'

/** Opens a page by its address. */
async function visit(page: Page, path: string): Promise<void> {
  await page.evaluate((hash) => void (location.hash = hash), `/pages/public/${path}`)
  await onPage(page, path.split('?')[0]!)
}

async function openHome(page: Page): Promise<void> {
  await tab(page, '通讯录').click()
  await front(page).getByText('公众号', { exact: true }).click()
  await onPage(page, 'public_index')
  // The articles move down when the accounts come.
  await expect(front(page).locator('.tile-grid')).toBeVisible()
}

const meeting = '一小时的会，四十分钟开完'
const meetingId = 12

test('an article is liked and commented on, its account followed; all of it stays, and the counts agree', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.admin)
  await openHome(page)
  await front(page).getByRole('tab', { name: '最新' }).click()
  const card = button(page, new RegExp(meeting))
  for (const count of ['点赞 97', '评论 6']) await expect(card.getByLabel(count)).toBeVisible()
  await card.click()
  await onPage(page, 'article_detail')

  await button(page, '点赞 97').last().click()
  await expect(button(page, '点赞 98')).toHaveCount(2)
  await front(page).getByPlaceholder('发布评论').fill('  ')
  await button(page, '发布').click()
  await expect(page.getByText('请输入评论内容')).toBeVisible()
  await front(page).getByPlaceholder('发布评论').fill('例会从周三的开始试。')
  await button(page, '发布').click()
  await expect(front(page).locator('.comment').first()).toContainText('例会从周三的开始试。')
  await expect(front(page).getByPlaceholder('发布评论')).toHaveValue('')
  await button(page, '已关注').click()
  await expect(button(page, /^关注/)).toBeVisible()

  await page.goBack()
  for (const count of ['点赞 98', '评论 7']) await expect(card.getByLabel(count)).toBeVisible()
  await front(page).getByRole('tab', { name: '关注' }).click()
  await expect(button(page, /FOB、CIF/)).toBeVisible()
  await expect(front(page).getByText(meeting).filter({ visible: true })).toHaveCount(0)
  await button(page, '我关注的公众号').click()
  await expect(front(page).locator('.list-row')).toHaveText(['外贸前线'])
})

test('a like that is answered once its page has closed stands, and nothing is said of it', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openHome(page)
  const card = button(page, /XLOOKUP/)
  await card.click()
  await server.desk('fault', { request: 'userFabulous', fate: 'late', seconds: '1', times: '1' })
  const answered = page.waitForResponse(/userFabulous/)
  await button(page, '点赞 311').last().click()
  await page.goBack()
  await onPage(page, 'public_index')
  await answered
  await page.waitForTimeout(300)
  expect(await page.getByText('已完成').count()).toBe(0)
  await expect(card.getByLabel('点赞 312')).toBeVisible()
})

test('each open vote sends its own choice; where the article still stood open, a second one is refused', async ({
  signedIn,
}) => {
  const [page, other] = [await signedIn(phones.leader), await signedIn(phones.leader)]
  const topic = (on: Page, title: string) => front(on).locator('.vote', { hasText: title })
  for (const each of [page, other]) await visit(each, `article_detail?id=${meetingId}`)
  const [length, minutes] = [topic(page, '通常开多久'), topic(page, '谁写纪要')]
  await length.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请先选择')).toBeVisible()
  await length.getByRole('radio', { name: '半小时以内' }).click()
  await minutes.getByRole('radio', { name: '轮流' }).click()
  await length.getByRole('button', { name: '提交' }).click()
  await expect(length).toContainText('已参与')
  await minutes.getByRole('button', { name: '提交' }).click()
  await expect(minutes).toContainText('已参与')
  await expect(length.getByRole('radio', { checked: true })).toHaveText('半小时以内')
  await expect(minutes.getByRole('radio', { checked: true })).toHaveText('轮流')

  const late = topic(other, '通常开多久')
  await late.getByRole('radio', { name: '没有例会' }).click()
  await late.getByRole('button', { name: '提交' }).click()
  await expect(other.getByText('您已参与过该投票')).toBeVisible()
  await expect(late.getByRole('radio', { checked: true })).toHaveText('半小时以内')
})

test('an article can be closed to likes, and to comments', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await visit(page, 'article_detail?id=6')
  await button(page, '点赞 204').first().click()
  await expect(page.getByText('该文章禁止点赞')).toBeVisible()
  await expect(button(page, '点赞 204')).toHaveCount(2)
  await visit(page, 'article_detail?id=7')
  await expect(button(page, '点赞 120')).toBeVisible()
  await expect(front(page).getByPlaceholder('发布评论')).toHaveCount(0)
})

test('who has no picture follows an account without one', async ({ signedIn }) => {
  const page = await signedIn(phones.noRole)
  await visit(page, `article_detail?id=${meetingId}`)
  const sent = page.waitForRequest(/addFollow/)
  await button(page, /关注$/).click()
  expect((await sent).postDataJSON()).toMatchObject({ headImg: '' })
})

test('the link of an article carries the whole name of its account', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await openHome(page)
  await button(page, '#Q&A#').click()
  await button(page, /催款邮件/).click()
  await button(page, '分享').first().click()
  await page.getByText('复制链接').click()
  const link = () => page.evaluate(() => navigator.clipboard.readText())
  await expect.poll(link).toContain('article_detail')
  await page.goto(await link())
  await expect(page.locator('dd')).toHaveText(['/pages/public/article_detail', /^\d+$/, '#Q&A#'])
})

test('a lost page comes after all, and quick taps leave the last tab with its own articles', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openHome(page)
  const cards = front(page).locator('.article-card').filter({ visible: true })
  await expect(cards.first()).toContainText('FOB')
  for (const name of ['关注', '热度', '最新']) await front(page).getByRole('tab', { name }).click()
  await expect(cards.first()).toContainText(meeting)

  await visit(page, 'public_newsList')
  await expect(cards.first()).toContainText(meeting)
  await server.desk('fault', { request: 'getHomePageArticle', fate: 'lost', times: '1', phone: phones.staff })
  const body = front(page).locator('.page-body')
  const scrollTo = (text: string) =>
    expect(async () => {
      await body.evaluate((element) => element.scrollTo(0, element.scrollHeight))
      await expect(front(page).getByText(text)).toBeVisible({ timeout: 200 })
    }).toPass({ intervals: [50] })
  await scrollTo('点击重试')
  await front(page).getByText('点击重试').click()
  await scrollTo('没有更多')
  await expect(cards).toHaveCount(12)
  const titles = await cards.locator('b').allTextContents()
  expect(new Set(titles).size).toBe(12)
})

test('whoever the address names, the signed-in user acts; banners open web pages only', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  const asked: unknown[] = []
  page.on('request', (request) => {
    const [, name] = /officialaccount\/\w+\/(\w+)/.exec(request.url()) ?? []
    const { userId } = (request.postDataJSON() ?? {}) as { userId?: unknown }
    if (name && userId) asked.push(userId)
  })
  await page.route('**/homeServer/getHome', async (route) => {
    const answer = await route.fetch()
    const body = await answer.json()
    Object.assign(body.data.bannerModelList[0], { link: 'javascript:alert(1)' })
    await route.fulfill({ json: body })
  })
  await visit(page, 'public_index?userId=3&userName=%E6%9E%97%E5%B0%8F%E9%9B%A8')
  await button(page, '外贸前线').first().click()
  await button(page, '已关注').click()
  await expect(button(page, /^关注/)).toBeVisible()
  await page.goBack()
  await button(page, '图片 1').click()
  await page.waitForTimeout(600)
  await onPage(page, 'public_index')
  expect(new Set(asked)).toEqual(new Set(['2']))
  expect(await page.evaluate(() => localStorage.getItem('wenvora.userId'))).toBe('"2"')
})

test('a conversation: the menu answers, what the account writes appears, a failed text comes back', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openHome(page)
  await button(page, '外贸前线').first().click()
  await button(page, /发消息/).click()
  const log = front(page).getByRole('log')
  await expect(log).toContainText('感谢关注')
  await button(page, '读文章').click()
  await page.getByRole('menuitem', { name: '最新文章' }).click()
  await log.getByRole('button', { name: /FOB/ }).click()
  await onPage(page, 'article_detail')
  await page.goBack()

  await button(page, '键盘').click()
  const field = front(page).getByLabel('输入消息')
  await server.desk('fault', { request: 'POST /push/chat/send', fate: 'refuse', times: '1' })
  await field.fill('FCA 怎么报价？')
  await button(page, '发送').click()
  await expect(page.getByText('发送失败，请重试')).toBeVisible()
  await expect(field).toHaveValue('FCA 怎么报价？')
  // Nor does the menu hide it from who comes back.
  await page.reload()
  await expect(field).toHaveValue('FCA 怎么报价？')
  await button(page, '发送').dblclick()
  await expect(log).toContainText('您的留言已收到')
  await expect(log.getByText('FCA 怎么报价？')).toHaveCount(1)
  await expect(button(page, '相册')).toHaveCount(0)

  await server.desk('officialMessage', { account: '2', phone: phones.staff, text: '另一个公众号' })
  await server.desk('officialMessage', { account: '1', phone: phones.staff, text: 'FCA 加指定地点即可。' })
  await expect(log).toContainText('FCA 加指定地点即可。')
  await expect(log).not.toContainText('另一个公众号')
})

test('the message tab marks new articles until they have been looked at', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  const category = button(page, /公众号/)
  const dot = category.locator('.picture > i')
  await expect(category).toContainText(meeting)
  await expect(dot).toBeVisible()
  await category.click()
  await onPage(page, 'public_newsList')
  await page.goBack()
  await expect(dot).toHaveCount(0)
  // Articles carry their time in whole seconds.
  await page.waitForTimeout(1000)
  await server.desk('officialArticle', { account: '2', title: '年底盘点怎么排班', text: '先排人，再排货。' })
  await tab(page, '通讯录').click()
  await tab(page, '消息').click()
  await expect(category).toContainText('年底盘点怎么排班')
  await expect(dot).toBeVisible()
})
