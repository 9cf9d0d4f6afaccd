import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, tab, test } from '../road'

const talk = (page: Page, name: string) => front(page).locator('.talk', { hasText: name })
const messages = (page: Page) => front(page).getByRole('log').locator('.message')

async function openGroups(page: Page): Promise<void> {
  await tab(page, '通讯录').click()
  await front(page).getByText('群聊', { exact: true }).click()
  await onPage(page, 'pages/book/book_chatlist')
}

test('an older group shows its messages page by page and keeps up in every window', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openGroups(page)
  await expect(talk(page, '青岛样品间筹备').locator('b')).toHaveText('37')
  await talk(page, '青岛样品间筹备').click()
  // Older ones come before somebody gets there, so how many a page opens with depends on its height.
  await expect(messages(page)).not.toHaveCount(0)
  expect(await messages(page).count()).toBeLessThan(45)
  await expect(async () => {
    await front(page)
      .getByRole('log')
      .evaluate((area) => (area.scrollTop = -area.scrollHeight))
    await expect(messages(page)).toHaveCount(45, { timeout: 500 })
  }).toPass()
  await expect(messages(page).first()).toContainText('陈晓岚')

  const other = await page.context().newPage()
  await other.goto('/')
  await openGroups(other)
  await expect(talk(other, '青岛样品间筹备').locator('b')).toHaveCount(0)
  await server.desk('olderGroup', { phone: phones.leader, group: 'QZ5f0c2b7e41d84a9c', text: '客户到了' })
  await expect(messages(page)).toHaveCount(46)
  await expect(talk(other, '青岛样品间筹备')).toContainText('客户到了')
})

test('an older group takes a new name, and keeps the old one when that is refused', async ({ signedIn }) => {
  const page = await signedIn('13800000111')
  await openGroups(page)
  await talk(page, '年会节目组').click()
  await expect(messages(page)).toHaveCount(7)
  await front(page).getByRole('button', { name: '选项' }).click()
  await expect(front(page).getByText('3人')).toBeVisible()
  await front(page).getByText('修改群名称').click()
  const rename = async (name: string) => {
    await page.getByPlaceholder('输入群聊名称').fill(name)
    await page.getByRole('button', { name: '确认' }).click()
  }
  await page.route('**/groupUpdateFriendAll*', (route) => route.abort(), { times: 1 })
  await rename('年会 & 抽奖')
  await expect(page.getByText('网络错误')).toBeVisible()
  await expect(front(page).getByText('年会节目组')).toBeVisible()
  await rename('年会 & 抽奖')
  await expect(page.getByText('修改成功')).toBeVisible()
  await page.goBack()
  await expect(front(page).getByRole('heading', { name: '年会 & 抽奖' })).toBeVisible()
  await page.goBack()
  await expect(talk(page, '年会 & 抽奖')).toContainText('那就说定了')
})

test('the message tab takes over the older groups of somebody whose own list is empty', async ({ signedIn }) => {
  const page = await signedIn('13800000103')
  await expect(front(page).getByText('暂无聊天')).toBeVisible()
  await openGroups(page)
  await expect(talk(page, '青岛样品间筹备')).toBeVisible()
  await page.goBack()
  await page.route('**/saveChatListForMe', (route) => route.abort(), { times: 1 })
  await tab(page, '消息').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await tab(page, '通讯录').click()
  await tab(page, '消息').click()
  await talk(page, '青岛样品间筹备').click()
  await expect(messages(page).filter({ hasText: '倪红' }).first()).toBeVisible()

  // Opened without an answer about its members, the group's settings still know them all.
  await page.goBack()
  await page.route('**/groupDetial*', (route) => route.abort())
  await talk(page, '青岛样品间筹备').click()
  await expect(messages(page).filter({ hasText: '群成员' }).first()).toBeVisible()
  await page.unroute('**/groupDetial*')
  await front(page).getByRole('button', { name: '选项' }).click()
  await expect(front(page).getByText('6人')).toBeVisible()
})

test('what the message list has not taken enters it the next time', async ({ signedIn, server }) => {
  const page = await signedIn('13800000112')
  await expect(front(page).getByText('暂无聊天')).toBeVisible()
  await tab(page, '通讯录').click()
  // Two colleagues, with whom the phone has older chats.
  await page.evaluate(() => {
    const keep = (key: string, value: unknown) => (localStorage[`wenvora.${key}`] = JSON.stringify(value))
    const partner = (userId: number, userName: string) => {
      keep(`rendered_${userId}`, [
        { body: { content: `${userName}，回头见`, msgtype: 2, sentTime: 1780000000000 + userId } },
      ])
      return { type: 1, userId, userName, avatar: '' }
    }
    keep('32_member', [partner(28, '孔令宇'), partner(29, '刘思源')])
  })
  await server.desk('fault', { request: 'imGroupChatSaveINIt', fate: 'refuse', times: '1' })
  await tab(page, '消息').click()
  await expect(front(page).locator('.talk', { hasText: '回头见' })).toHaveCount(2)

  await server.desk('fault', { request: 'imGroupChatSaveINIt', fate: 'refuse', times: '1' })
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '发起群聊' }).click()
  await front(page).locator('.person', { hasText: '陈晓岚' }).click()
  await front(page).getByRole('button', { name: '确定' }).click()
  await onPage(page, 'pages/news/chatroomall')
  await page.goBack()
  await expect(talk(page, '陈晓岚')).toBeVisible()
})

test('a call rings, is taken and hung up, and no tone plays on', async ({ signedIn }) => {
  const [caller, callee] = [await signedIn(phones.staff), await signedIn(phones.leader)]
  for (const page of [caller, callee]) {
    await page.evaluate(() => {
      const { play } = HTMLMediaElement.prototype
      const sounds = ((globalThis as never as { sounds: HTMLMediaElement[] }).sounds = [] as HTMLMediaElement[])
      HTMLMediaElement.prototype.play = function () {
        sounds.push(this)
        return play.call(this)
      }
    })
  }
  const playing = (page: Page) =>
    page.evaluate(
      () => (globalThis as never as { sounds: HTMLMediaElement[] }).sounds.filter((sound) => !sound.paused).length,
    )
  await talk(caller, '周明远').click()
  const call = async (kind: string) => {
    await front(caller).getByLabel('更多').click()
    await front(caller).getByRole('button', { name: '视频' }).click()
    await caller.getByText(kind).click()
    await expect(callee.getByText(`邀请你${kind}...`)).toBeVisible({ timeout: 15_000 })
    expect([await playing(caller), await playing(callee)]).toEqual([1, 1])
  }
  const isOver = async () => {
    await onPage(caller, 'pages/news/chatroom')
    await onPage(callee, 'pages/news/home')
    expect([await playing(caller), await playing(callee)]).toEqual([0, 0])
  }
  // The callee's phone listens a moment after its start.
  await callee.waitForTimeout(2500)
  await call('语音通话')
  await callee.getByRole('button', { name: '接听' }).click()
  await expect(front(caller).getByText('通话中')).toBeVisible()
  await expect(front(callee).getByText('通话中')).toBeVisible()
  expect([await playing(caller), await playing(callee)]).toEqual([0, 0])
  await caller.goBack()
  await expect(front(caller).getByText('通话中')).toBeVisible()
  await front(caller).getByRole('button', { name: '取消' }).click()
  await isOver()

  await call('视频通话')
  await callee.getByRole('button', { name: '拒绝' }).click()
  await isOver()
})
