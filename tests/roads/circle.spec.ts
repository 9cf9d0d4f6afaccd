import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'

const post = (page: Page, text: string) => front(page).locator('.post').filter({ hasText: text })

async function openCircle(page: Page): Promise<void> {
  await tab(page, '我的').click()
  await front(page).getByText('朋友圈').click()
  await expect(front(page).locator('.post').first()).toBeVisible()
}

async function say(page: Page, text: string, comment: string): Promise<void> {
  await post(page, text).getByLabel('赞或评论').click()
  await button(page, '评论').click()
  await front(page).getByPlaceholder('评论').fill(comment)
  await button(page, '发送').click()
}

const picture = (index: number) => ({
  name: `${index}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h${index}v9"/></svg>`),
})

test('a post with nine pictures and a place reaches a colleague once, who likes it and says something', async ({
  signedIn,
  server,
}) => {
  const [anna, bo] = [await signedIn(phones.staff), await signedIn(phones.leader)]
  await openCircle(anna)
  await button(anna, '拍照').click()
  await chooseFiles(
    anna.getByText('从手机相册选择'),
    Array.from({ length: 10 }, (_, index) => picture(index)),
  )
  await expect(front(anna).getByLabel(/^查看图片/)).toHaveCount(9)
  await button(anna, '添加图片').click()
  await expect(anna.getByText('最多可添加9张图片')).toBeVisible()
  await front(anna).getByLabel('这一刻的想法').fill('团建 & 合影 100%')
  await front(anna).getByText('所在位置').click()
  const chooser = front(anna).getByRole('dialog', { name: '选择位置' })
  await expect(chooser).toContainText('上海市黄浦区人民大道100号')
  // Tapped while the map still moves.
  await chooser.hover({ position: { x: 200, y: 200 } })
  await anna.mouse.down()
  await anna.mouse.move(200, 300, { steps: 3 })
  await button(anna, '选择该位置').dispatchEvent('click')
  await anna.mouse.up()
  await expect(front(anna).getByText('所在位置')).toHaveCount(0)

  await server.desk('fault', { request: 'friendsave', fate: 'refuse', text: '内容审核中', times: '1' })
  await button(anna, '发表').click()
  await expect(anna.getByText('内容审核中')).toBeVisible()
  // Stored, though its answer is lost: it isn't published again.
  await server.desk('fault', { request: 'friendsave', fate: 'unheard', times: '1' })
  await button(anna, '发表').dblclick()
  await expect(post(anna, '团建 & 合影 100%')).toHaveCount(1)
  await onPage(anna, 'pages/book/friendsCircle')

  await openCircle(bo)
  const seen = post(bo, '团建 & 合影 100%')
  await expect(seen).toHaveCount(1)
  await expect(seen.getByLabel(/^查看图片/)).toHaveCount(9)
  await expect(seen.locator('.place')).toContainText('附近')
  await expect(seen.getByText('删除')).toHaveCount(0)

  // A refusal leaves the heart as it was, whichever way it turns.
  const heart = front(bo).getByRole('group', { name: '操作' }).getByRole('button')
  for (const [endpoint, before, after] of [
    ['disscussUpdate', '赞', '取消'],
    ['delDiscuss', '取消', '赞'],
  ] as const) {
    await seen.getByLabel('赞或评论').click()
    await server.desk('fault', { request: endpoint, fate: 'refuse', text: '点赞失败', times: '1' })
    await heart.first().click()
    await expect(bo.getByText('点赞失败')).toBeVisible()
    await expect(heart.first()).toHaveText(before)
    await heart.first().click()
    await expect(seen.locator('.likes')).toHaveCount(after === '取消' ? 1 : 0)
  }

  // Who knows the menu doesn't wait for it.
  await seen.getByLabel('赞或评论').click()
  const { x, y } = (await heart.first().boundingBox())!
  await bo.touchscreen.tap(x + 9, y + 9)
  await expect(seen.locator('.likes')).toHaveCount(1)

  // Deleted right after writing, a comment stays gone.
  await server.desk('fault', { request: 'disscussUpdate', fate: 'unheard', times: '1' })
  await say(bo, '团建', '笑得真好')
  await expect(seen.getByText('笑得真好')).toHaveCount(1)
  await say(bo, '团建', '发错了')
  await seen.getByText('发错了').click()
  await button(bo, '删除').click()
  await expect(seen.getByText('发错了')).toHaveCount(0)
  await bo.reload()
  await expect(seen.getByText('笑得真好')).toBeVisible()
  await expect(seen.getByText('发错了')).toHaveCount(0)

  await post(anna, '团建').getByText('删除').click()
  await button(anna, '删除').last().click()
  await expect(post(anna, '团建')).toHaveCount(0)
})

test('each tab keeps its own pages, and no entry shows twice', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await openCircle(page)
  const toEnd = async (rows: string, count: number) => {
    const shown = front(page).getByRole('tabpanel').locator(rows).filter({ visible: true })
    await expect(async () => {
      await front(page)
        .locator('.page-body')
        .evaluate((body) => body.scrollTo(0, body.scrollHeight))
      expect(await shown.count()).toBe(count)
    }).toPass()
    const texts = await shown.allTextContents()
    expect(new Set(texts).size).toBe(texts.length)
  }
  for (let round = 0; round < 2; round++) {
    await toEnd('.post', 24)
    await front(page).getByRole('tab', { name: '职场推荐' }).click()
    await toEnd('.course', 13)
    await front(page).getByRole('tab', { name: '圈子' }).click()
    await toEnd('.circle-post', 5)
    await front(page).getByRole('tab', { name: '同事动态' }).click()
  }
})

test('a course is found, its videos play, also in full screen, and its documents open', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openCircle(page)
  await front(page).getByRole('tab', { name: '职场推荐' }).click()
  await front(page).getByRole('button', { name: '综合' }).click()
  await page.getByText('学习数最高').click()
  await expect(front(page).locator('.course').first()).toContainText('表格函数')
  await front(page).getByPlaceholder('搜索课程').fill('拜访')
  await expect(front(page).locator('.course')).toHaveCount(1)
  await expect(button(page, '综合')).toBeVisible()
  await front(page).locator('.course').click()

  await button(page, '开始学习').click()
  const video = front(page).locator('video')
  const time = () => video.evaluate((player: HTMLVideoElement) => player.currentTime)
  await expect.poll(time).toBeGreaterThan(0.2)
  await button(page, '全屏').click()
  const before = await time()
  await expect.poll(time).toBeGreaterThan(before)
  await page.goBack()
  await expect(button(page, '全屏')).toBeVisible()

  const download = page.waitForEvent('download')
  await front(page).getByText('拜访清单（讲义）').click()
  expect((await download).suggestedFilename()).toBe('拜访清单（讲义）.pdf')

  await front(page).getByRole('tab', { name: '评论' }).click()
  await expect(video).toHaveCount(0)
  // Who writes from far down sees the comment, which stands on top.
  await page.setViewportSize({ width: 360, height: 400 })
  await front(page)
    .locator('.page-body')
    .evaluate((body) => body.scrollTo(0, body.scrollHeight))
  await front(page).getByPlaceholder('评论').fill('很实用')
  await button(page, '发送').click()
  await expect(front(page).locator('.comment').first()).toContainText('很实用')
  await expect(front(page).getByText('很实用')).toBeInViewport()
})

test('the assistant answers each question by itself, and one without an answer stays in sight', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  const messages = front(page).getByRole('log')
  const ask = async (question: string) => {
    await front(page).getByLabel('输入消息').fill(question)
    await button(page, '发送').click()
  }
  await front(page).getByText('WenvoraAI').click()
  await expect(messages.locator('.message')).toHaveCount(1)
  await ask('什么是\ndata: {"a":1}')
  await expect(messages.locator('.message').last()).toContainText('“什么是\ndata: {"a":1}”')

  for (const [fate, told] of [
    ['lost', '网络错误，发送失败'],
    ['error', '暂时无法回答'],
    ['page', '暂时无法回答'],
  ] as const) {
    await server.desk('fault', { request: 'POST /assistant/', fate, times: '1' })
    await ask(`在吗 ${fate}`)
    await expect(page.getByText(told)).toBeVisible()
    await expect(messages.locator('.message').last()).toHaveText(`在吗 ${fate}`)
    await expect(front(page).getByLabel('输入消息')).toHaveValue('')
  }
})

test('a complaint says whom it is about, why, and what proves it', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  const complained = async (...parts: string[]) => {
    const desk = await (await page.request.get('/desk')).text()
    for (const part of parts) expect(desk).toContain(part)
  }

  await front(page).locator('.talk', { hasText: '周明远' }).click()
  await button(page, '选项').click()
  await front(page).getByText('投诉').click()
  await front(page).getByText('冒充他人').click()
  await front(page).getByLabel('内容:').fill('自称财务')
  await front(page).getByLabel('联系方式').fill('13800000003')
  await server.desk('fault', { request: 'helpOrAnswer', fate: 'refuse', text: '稍后再试', times: '1' })
  await button(page, '提交').click()
  await expect(page.getByText('稍后再试')).toBeVisible()
  await button(page, '提交').click()
  await onPage(page, 'pages/news/chatroom_xianqin')
  await complained('投诉对象：周明远（2）', '投诉原因：冒充他人', '投诉内容：自称财务')

  await page.goBack()
  await page.goBack()
  await front(page).locator('.talk', { hasText: '周末徒步小队' }).click()
  await button(page, '选项').click()
  await front(page).getByText('投诉').click()
  await front(page).getByText('存在赌博行为').click()
  await chooseFiles(button(page, '添加图片'), [picture(1), picture(2)])
  await front(page).getByLabel('投诉内容').fill('群里发红包赌大小')
  await button(page, '提交').click()
  await onPage(page, 'pages/news/chatroomall_set')
  await complained('投诉对象：周末徒步小队（QL', '群里发红包赌大小', '/bucket/All/')
})
