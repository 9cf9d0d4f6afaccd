import type { Locator, Page, Route } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, signIn, tab, tapTwice, test } from '../road'

const box = (page: Page) => front(page).getByLabel('输入消息')
const messages = (page: Page) => front(page).getByRole('log')
const talk = (page: Page, name: string) =>
  front(page)
    .locator('.talk')
    .filter({ has: page.getByText(name, { exact: true }) })

async function say(page: Page, text: string): Promise<void> {
  await box(page).fill(text)
  await front(page).getByRole('button', { name: '发送' }).click()
}

/** Opens the chat with a colleague from their card. */
async function write(page: Page, name: string): Promise<void> {
  await tab(page, '通讯录').click()
  await front(page).getByPlaceholder('搜索').fill(name)
  await front(page).locator('.person', { hasText: name }).click()
  await front(page).getByRole('button', { name: '发消息' }).click()
  await expect(box(page)).toBeVisible()
}

/** Decides over the next message of a phone. What waits for `word` goes on once the returned function is called. */
async function nextMessage(page: Page, fate: (route: Route, word: Promise<void>) => Promise<void>) {
  let goOn = () => {}
  const word = new Promise<void>((resolve) => (goOn = resolve))
  await page.route('**/saveChatListForMeSinger', (route) => fate(route, word), { times: 1 })
  return goOn
}

const nasty = `<img src=x onerror=alert(1)> "引号" '单引号' 😀`

test('a message finds its way to a colleague, letter by letter, and the next one appears by itself', async ({
  signedIn,
}) => {
  const [anna, bo] = [await signedIn('13800000106'), await signedIn('13800000107')]
  await write(anna, '江一帆')
  // Emoji that a long message gets stand in sight.
  await box(anna).fill('第一行\n'.repeat(12))
  await button(anna, '表情').click()
  await button(anna, '😃').click()
  const below = (area: HTMLElement) => {
    const { bottom } = area.getBoundingClientRect()
    return bottom - area.closest('.text')!.getBoundingClientRect().bottom
  }
  expect(await box(anna).evaluate(below)).toBeLessThan(1)
  await say(anna, nasty)
  await expect(messages(anna)).toContainText(nasty)
  await expect(box(anna)).toHaveValue('')

  await expect(talk(bo, '胡杨').locator('b')).toHaveText('1')
  await expect(talk(bo, '胡杨')).toContainText(nasty)
  await talk(bo, '胡杨').click()
  await expect(messages(bo)).toContainText(nasty)
  for (const text of ['明天见', '在老地方']) {
    await box(anna).fill(text)
    await tapTwice(button(anna, '发送'))
    await expect(messages(bo)).toContainText(text)
  }
  // The "+" has taken the place of the button.
  await expect(button(anna, '相册')).toHaveCount(0)
  await say(bo, '好')
  await expect(messages(anna)).toContainText('好')
  await bo.goBack()
  await expect(talk(bo, '胡杨')).toContainText('好')
  await expect(talk(bo, '胡杨').locator('b')).toHaveCount(0)
})

test('a long chat scrolls to its beginning without a jump, a doubled or a missing message', async ({
  signedIn,
  server,
}) => {
  const [reader, writer] = ['28', '29']
  for (let index = 1; index <= 300; index++) {
    const said = { userId: writer, targetId: reader, text: `第${index}条`, msgtype: '2', sendTime: String(Date.now()) }
    await fetch(`${server.url}/admin/msg/chat/saveChatListForMeSinger`, {
      method: 'POST',
      body: new URLSearchParams(said),
    })
  }
  const page = await signedIn('13800000108')
  await talk(page, '刘思源').click()
  await expect(messages(page).getByText('第300条')).toBeInViewport()

  await readBack(page, 150)
  await say(page, '路过')
  await expect(messages(page).getByText('路过')).toBeInViewport()
  await readBack(page, 301)
  const texts = await messages(page).locator('.bubble').allTextContents()
  expect(texts).toEqual([...Array.from({ length: 300 }, (_, index) => `第${index + 1}条`), '路过'])
})

/** Scrolls up until so many messages show; what is in sight must move only as far as it is scrolled. */
async function readBack(page: Page, count: number): Promise<void> {
  const jumps = await messages(page).evaluate(async (area, count) => {
    const frame = () => new Promise(requestAnimationFrame)
    const found: number[] = []
    const top = area.getBoundingClientRect().top
    for (let still = 0; still < 100 && area.querySelectorAll('.message').length < count; still++) {
      const seen = [...area.querySelectorAll('.message')].find((row) => row.getBoundingClientRect().bottom > top)!
      const [place, from] = [seen.getBoundingClientRect().top, area.scrollTop]
      area.scrollTop -= 90
      const moved = from - area.scrollTop
      if (moved) still = 0
      await frame()
      await frame()
      const jump = seen.getBoundingClientRect().top - place - moved
      if (Math.abs(jump) > 1) found.push(jump)
    }
    return found
  }, count)
  expect(jumps).toEqual([])
}

test('no text of a colleague stops the message tab or their chat, and a long one can be read whole', async ({
  signedIn,
  server,
}) => {
  const minutes = Array.from({ length: 500 }, (_, index) => `${index}：全体同意。`).join('\n')
  for (const text of [minutes, '（'.repeat(150_000), `a${'\u0301'.repeat(150_000)}`]) {
    const said = { userId: '24', targetId: '38', text, msgtype: '2', sendTime: String(Date.now()) }
    await fetch(`${server.url}/admin/msg/chat/saveChatListForMeSinger`, {
      method: 'POST',
      body: new URLSearchParams(said),
    })
  }
  const page = await signedIn('13800000118')
  await talk(page, '方圆').click()
  const long = messages(page).getByRole('listitem').filter({ hasText: '全体同意' })
  await long.getByRole('button', { name: '显示全文' }).click()
  expect(await long.locator('.bubble').textContent()).toBe(minutes)
})

test('with the server stopped nothing typed, recorded or chosen is lost, and nothing seems sent', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await page.context().grantPermissions(['microphone'])
  await talk(page, '周明远').click()
  const bubbles = messages(page).locator('.message')
  await expect(bubbles.first()).toBeVisible()
  const count = await bubbles.count()
  // A phone has the whole app; a browser fetches the recorder when it is first wanted.
  await front(page).getByLabel('语音').click()
  await page.waitForLoadState('networkidle')
  await front(page).getByLabel('键盘').click()

  await server.stop()
  try {
    await say(page, '报告明天给您')
    await expect(page.getByText('网络错误')).toBeVisible()
    await expect(box(page)).toHaveValue('报告明天给您')
    await box(page).fill('')
    // A tap right after the sending counts as its second one.
    await page.waitForTimeout(350)
    await front(page).getByLabel('更多').click()
    await chooseFiles(front(page).getByRole('button', { name: '相册' }), file('a.png'))
    await expect(front(page).getByText('图片未发送')).toBeVisible()
    await front(page).getByLabel('语音').click()
    const hold = (await front(page).getByText('按住 说话').boundingBox())!
    await page.mouse.move(hold.x + 40, hold.y + 20)
    await page.mouse.down()
    await expect(front(page).getByText('手指上滑 取消发送')).toBeVisible()
    await page.waitForTimeout(600)
    await page.mouse.up()
    await expect(front(page).getByText('语音未发送')).toBeVisible()
    await expect(bubbles).toHaveCount(count)
  } finally {
    await server.start()
  }
  for (const name of ['图片', '语音']) {
    await front(page).locator('.unsent', { hasText: name }).getByRole('button', { name: '重新发送' }).click()
    await expect(front(page).getByText(`${name}未发送`)).toHaveCount(0)
  }
  await expect(bubbles).toHaveCount(count + 2)
})

test('what fails after the user has left the chat waits there', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await talk(page, '江一帆').click()
  await expect(messages(page).getByText('深圳的样品')).toBeVisible()
  let fail = () => {}
  const failed = new Promise<void>((resolve) => (fail = resolve))
  const abort = async (route: Route) => {
    await failed
    await route.abort()
  }
  await page.route('**/saveChatListForMeSinger', abort, { times: 1 })
  await say(page, '到了，在前台')
  await page.goBack()
  await talk(page, '江一帆').click()
  fail()
  await expect(box(page)).toHaveValue('到了，在前台')
  await front(page).getByRole('button', { name: '发送' }).click()
  await expect(messages(page)).toContainText('到了，在前台')
})

test('whatever the network does to them, messages show by themselves and once', async ({ signedIn, server }) => {
  const page = await signedIn('13800000110')
  await write(page, '孔令宇')
  let store = () => {}
  const stored = new Promise<void>((resolve) => (store = resolve))
  const whenStored = async (route: Route) => {
    await stored
    await route.continue()
  }
  await page.route('**/bucket/**', whenStored, { times: 1 })
  await front(page).getByLabel('更多').click()
  await chooseFiles(front(page).getByRole('button', { name: '相册' }), file('a.png'))
  await page.goBack()
  await front(page).getByRole('button', { name: '发消息' }).click()
  await expect(box(page)).toBeVisible()
  store()
  await expect(messages(page).getByLabel('查看图片')).toBeVisible()

  const loseAnswer = async (route: Route) => {
    await route.fetch()
    await route.abort()
  }
  await page.route('**/saveChatListForMeSinger', loseAnswer, { times: 1 })
  await say(page, '收到请回')
  await expect(messages(page).getByText('收到请回')).toHaveCount(1)
  await expect(box(page)).toHaveValue('')

  await page.context().setOffline(true)
  const said = { userId: '28', targetId: '30', text: '你在电梯里吗', msgtype: '2' }
  const body = new URLSearchParams(said)
  await fetch(`${server.url}/admin/msg/chat/saveChatListForMeSinger`, { method: 'POST', body })
  await page.context().setOffline(false)
  await expect(messages(page).getByText('你在电梯里吗')).toBeVisible()
})

test('what is on its way shows to who comes back at once, and outlives the app like what is being written', async ({
  signedIn,
  server,
}) => {
  const [page, colleague] = [await signedIn('13800000109'), await signedIn('13800000108')]
  await write(page, '孔令宇')
  const store = await nextMessage(page, async (route, back) => {
    await back
    await route.fetch()
    await route.abort()
  })
  await say(page, '合同已寄出')
  await page.goBack()
  const read = page.waitForResponse(/getMsgChatList/)
  await front(page).getByRole('button', { name: '发消息' }).click()
  await read
  const onItsWay = messages(page).getByLabel('发送中...')
  await expect(onItsWay).toBeVisible()
  store()
  await expect(onItsWay).toHaveCount(0)
  await expect(messages(page).getByText('合同已寄出')).toHaveCount(1)
  await expect(box(page)).toHaveValue('')

  const phone = '13800000109'
  await server.desk('fault', { request: 'imChatSave', fate: 'unheard', seconds: '60', times: '1', phone })
  await say(page, '单号晚点发您')
  await say(page, '顺丰的')
  await box(page).fill('今天下')
  await expect(talk(colleague, '刘思源')).toContainText('单号晚点发您')
  await page.reload()
  await expect(messages(page).getByText('单号晚点发您')).toHaveCount(1)
  await expect(box(page)).toHaveValue('顺丰的\n今天下')

  // Another user finds nothing of it in the store, its writer finds it again: they may have two accounts.
  for (const next of ['13800000110', phone]) {
    await page.goto('/#/pages/login/login')
    await onPage(page, 'pages/login/login')
    await signIn(page, next)
    await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage).includes('今天下'))).toBe(next === phone)
  }
  await write(page, '孔令宇')
  await expect(messages(page)).toContainText('单号晚点发您')
  await expect(box(page)).toHaveValue('顺丰的\n今天下')
})

test('a message whose answer comes late takes no unread reply off the list', async ({ signedIn }) => {
  const [anna, bo] = [await signedIn('13800000106'), await signedIn('13800000107')]
  await write(bo, '胡杨')
  await write(anna, '江一帆')
  const answer = await nextMessage(anna, async (route, replied) => {
    const response = await route.fetch()
    await replied
    await route.fulfill({ response })
  })
  await say(anna, '几点开会')
  await anna.goBack()
  await anna.goBack()
  await tab(anna, '消息').click()
  await expect(messages(bo)).toContainText('几点开会')
  await say(bo, '三点')
  const entry = talk(anna, '江一帆')
  await expect(entry.locator('b')).toHaveText('1')
  answer()
  await anna.waitForTimeout(1500)
  await anna.reload()
  await expect(entry).toContainText('三点')
  await expect(entry.locator('b')).toHaveText('1')
})

test('what a window still sends stays out of the store once another one has changed the user', async ({ signedIn }) => {
  const page = await signedIn('13800000109')
  await write(page, '孔令宇')
  const lose = await nextMessage(page, async (route, changed) => {
    await changed
    await route.abort()
  })
  await say(page, '只给您看')
  const other = await page.context().newPage()
  await other.goto('/#/pages/login/login')
  await signIn(other, '13800000110')
  lose()
  await onPage(page, 'pages/news/home')
  const stored = await other.evaluate(() => Object.values(localStorage))
  expect(stored.filter((text) => text.includes('只给您看'))).toEqual([])
})

test('a text without an answer is sent once, pictures keep their order for both, and who is offline can write', async ({
  signedIn,
  server,
}) => {
  const [anna, bo] = [await signedIn('13800000106'), await signedIn('13800000108')]
  await write(bo, '胡杨')
  await write(anna, '孔令宇')
  await server.desk('fault', { request: 'imChatSave', fate: 'unheard', times: '1' })
  await server.desk('fault', { request: 'imChatgetMsgChatList', fate: 'lost', phone: '13800000106' })
  await say(anna, '在吗')
  await expect(box(anna)).toHaveValue('在吗')
  await button(anna, '发送').click()
  await expect(box(anna)).toHaveValue('在吗')
  await server.desk('mend', {})
  await button(anna, '发送').click()
  await expect(box(anna)).toHaveValue('')

  await server.desk('fault', { request: 'POST /bucket/', fate: 'late', seconds: '2', times: '1' })
  // Right after "发送" a tap on what stands there now would be its second one.
  await anna.waitForTimeout(400)
  await front(anna).getByLabel('更多').click()
  await chooseFiles(button(anna, '相册'), [file('甲.svg'), file('乙.svg'), file('丙.svg')])
  for (const page of [anna, bo]) {
    const pictures = messages(page).locator('.message img[src*="chatMessages"]')
    await expect(pictures).toHaveCount(3)
    const names = await pictures.evaluateAll((all) =>
      all.map((picture) => decodeURI((picture as HTMLImageElement).src)),
    )
    expect(names.map((name) => /[甲乙丙]/.exec(name)![0])).toEqual(['甲', '乙', '丙'])
    await expect(messages(page).getByText('在吗')).toHaveCount(1)
  }

  await anna.goBack()
  await anna.context().setOffline(true)
  await front(anna).getByRole('button', { name: '发消息' }).click()
  await expect(messages(anna)).toContainText('网络错误')
  await box(anna).fill('电梯里')
  await anna.context().setOffline(false)
  await expect(messages(anna)).toContainText('在吗')
  await expect(box(anna)).toHaveValue('电梯里')
})

test('a recording is dropped when the finger slides up', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await page.context().grantPermissions(['microphone'])
  await talk(page, '刘思源').click()
  const bubbles = messages(page).locator('.message')
  await expect(bubbles).toHaveCount(2)
  await front(page).getByLabel('语音').click()
  const hold = (await front(page).getByText('按住 说话').boundingBox())!
  await page.mouse.move(hold.x + 40, hold.y + 20)
  await page.mouse.down()
  await expect(front(page).getByText('手指上滑 取消发送')).toBeVisible()
  await page.mouse.move(hold.x + 40, hold.y - 60)
  await expect(front(page).getByText('松开手指 取消发送')).toBeVisible()
  await page.mouse.up()
  await expect(front(page).getByText('按住 说话')).toBeVisible()
  await front(page).getByLabel('键盘').click()
  await say(page, '还是打字吧')
  await expect(bubbles).toHaveCount(3)
})

test('colleagues with signs in their names make a group, change its members and share a document', async ({
  signedIn,
  server,
}) => {
  const name = '李&王=1'
  await fetch(`${server.url}/admin/system/appuser/update?userId=30&name=${encodeURIComponent(name)}`)
  const page = await signedIn('13800000111')
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '发起群聊' }).click()
  const confirm = () => front(page).getByRole('button', { name: '确定' }).click()
  await expect(front(page).getByText('陈晓岚')).toBeVisible()
  await confirm()
  await expect(page.getByText('请选择群聊成员')).toBeVisible()
  await front(page).locator('.person', { hasText: '陈晓岚' }).click()
  await front(page).locator('.person', { hasText: name }).click()
  await confirm()
  await expect(front(page).getByRole('heading', { name: `陈晓岚、${name}、倪红` })).toBeVisible()

  await front(page).getByLabel('更多', { exact: true }).last().click()
  await chooseFiles(front(page).getByRole('button', { name: '文件' }), file('a&b.docx', 'application/msword'))
  const download = page.waitForEvent('download')
  await messages(page).getByText('a＆b.docx').click()
  expect((await download).suggestedFilename()).toBe('a＆b.docx')

  await front(page).getByRole('button', { name: '选项' }).click()
  await front(page).getByText('讨论组成员').click()
  await front(page).getByLabel('移除陈晓岚').click()
  await front(page).locator('.person', { hasText: '安然' }).click()
  // A colleague has added somebody meanwhile.
  const [, groupId] = /groupId=([^&]+)/.exec(page.url())!
  await fetch(`${server.url}/admin/system/RongYun/groupUpdateFriend?groupId=${groupId}&userIdList=2`)
  await confirm()
  await expect(front(page).getByRole('heading', { name: `${name}、倪红、周明远、安然` })).toBeVisible()
  await expect(messages(page).getByText('a＆b.docx')).toBeVisible()

  // Nobody else can take the number away that waits there, however soon the removed colleague goes back.
  const removed = await signedIn(phones.admin)
  const left = front(removed).locator('.talk', { hasText: '[文件]' })
  const late = { request: 'groupListForUserId', fate: 'late', seconds: '1', times: '1' }
  await server.desk('fault', { ...late, phone: phones.admin })
  await left.click()
  await onPage(removed, 'pages/news/chatroomall')
  await removed.goBack()
  await expect(left.locator('b')).toHaveCount(0)
  await left.click()
  await expect(front(removed).getByText('您不在该群聊中')).toBeVisible()
  await expect(box(removed)).toHaveCount(0)

  // Who still belongs to it keeps what a refusal has kept out of sight.
  await say(page, '欢迎新同事')
  const added = await signedIn(phones.leader)
  await server.desk('fault', { request: 'imChatgetMsgChatList', fate: 'refuse', phone: phones.leader, times: '1' })
  const entry = front(added).locator('.talk', { hasText: '欢迎新同事' })
  await entry.click()
  await expect(front(added).locator('.refused')).toBeVisible()
  await added.goBack()
  await expect(entry.locator('b')).toHaveText('1')
})

/** Rests a finger on a row until its menu has come. */
async function hold(page: Page, row: Locator): Promise<void> {
  // Right after a question has closed nothing takes a touch.
  await row.click({ trial: true })
  const { x, y } = (await row.boundingBox())!
  const client = await page.context().newCDPSession(page)
  await client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 150, y: y + 30 }] })
  await expect(page.getByRole('menu')).toBeVisible()
  await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a chat is taken off the list after a question, and stays there without a network', async ({ signedIn }) => {
  const page = await signedIn(phones.otherAdmin)
  const remove = async () => {
    await hold(page, talk(page, '沈知夏'))
    await page.getByRole('menuitem', { name: '删除该消息' }).click()
    await expect(page.getByText('确认删除您和沈知夏的聊天吗？')).toBeVisible()
    await page.getByRole('button', { name: '删除', exact: true }).click()
  }
  await page.route('**/deleteGroupReids*', (route) => route.abort())
  await remove()
  await expect(page.getByText('删除失败，请检查网络')).toBeVisible()
  await page.unroute('**/deleteGroupReids*')
  await remove()
  await expect(talk(page, '沈知夏')).toHaveCount(0)
  await expect(talk(page, '陆川')).toBeVisible()
})
