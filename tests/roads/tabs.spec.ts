import { button, expect, front, onPage, phones, tab, test } from '../road'

test('the menu shows its groups and badges and opens the entry pages', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const sizes = new Map([
    ['考勤', 0],
    ['审批', 99],
    ['企业大学', 100],
  ])
  await page.route('**/dailNotSeeCount*', async (route) => {
    const menu = await page.evaluate(() => {
      // The message tab asks too, before there is a menu.
      const [, stored = '{"allList":[]}'] = Object.entries(localStorage).find(([name]) => /homelist\d/.test(name)) ?? []
      return JSON.parse(stored as string).allList as { menuCladd: { id: number; name: string }[] | null }[]
    })
    const entries = menu.flatMap((group) => group.menuCladd ?? [])
    const list = entries.map(({ id, name }) => ({ idValue: String(id), size: sizes.get(name) ?? 0 }))
    await route.fulfill({ json: { ret: 0, msg: '', result: { state: 0, list } } })
  })
  await tab(page, '应用').click()
  const tile = (name: string) => front(page).getByRole('button', { name })
  await expect(tile('企业大学')).toContainText('99+')
  await expect(tile('审批')).toContainText('99')
  await expect(tile('考勤')).toHaveText('考勤')
  await tile('考勤').click()
  await onPage(page, 'pages/application/user_attence')
  await page.goBack()
  await expect(tile('考勤')).toBeVisible()

  await tab(page, '消息').click()
  await page.evaluate(() => {
    const key = Object.keys(localStorage).find((name) => /homelist\d/.test(name))!
    const { allList } = JSON.parse(localStorage[key])
    allList.unshift({ name: '没有应用的分组', menuCladd: null })
    localStorage[key] = JSON.stringify({ allList, time: Math.round(Date.now() / 1000) })
  })
  await tab(page, '应用').click()
  await expect(front(page).getByText('没有应用的分组')).toBeVisible()
  await expect(tile('考勤')).toBeVisible()
})

test('a user without a role sees one line', async ({ signedIn }) => {
  const page = await signedIn(phones.noRole)
  // The offer to fill in the profile covers the tabs too.
  await front(page).getByRole('button', { name: '取消' }).click()
  await tab(page, '应用').click()
  await expect(front(page).getByText('该用户还没给分配角色，请联系管理员分配')).toBeVisible()
  await tab(page, '我的').click()
  await expect(front(page).getByText('许若谷')).toBeVisible()
})

test('with the server stopped the cached menu shows, with a message', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await tab(page, '应用').click()
  await expect(front(page).getByText('考勤', { exact: true })).toBeVisible()
  await server.stop()
  try {
    await tab(page, '消息').click()
    await tab(page, '应用').click()
    await expect(page.getByText('网络错误')).toBeVisible()
    await expect(front(page).getByText('考勤', { exact: true })).toBeVisible()
    await expect(page.getByText('加载中……')).toHaveCount(0)
  } finally {
    await server.start()
  }
})

test('a member who has left is signed out, and nothing of theirs stays on the phone', async ({ signedIn, server }) => {
  const phone = '13800000105'
  const page = await signedIn(phone)
  await tab(page, '我的').click()
  await expect(front(page).getByText('朋友圈')).toBeVisible()
  await page.evaluate(() => (localStorage['wenvora.99_member'] = '[]'))
  await server.desk('leave', { phone })
  try {
    await tab(page, '应用').click()
    await onPage(page, 'pages/login/login')
    const kept = await page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('wenvora.')))
    expect(kept, 'but for the older chats of somebody else').toEqual(['wenvora.99_member'])
  } finally {
    await server.desk('return', { phone })
  }
})

test('a menu that lies open closes when another tab is shown', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await button(page, '新增').click()
  await expect(front(page).getByRole('menuitem', { name: '发起群聊' })).toBeVisible()
  // The menu covers the tabs, but a message that is tapped or an address may lead to one.
  await page.evaluate(() => (location.hash = '#/pages/book/home'))
  await onPage(page, 'pages/book/home')
  await tab(page, '消息').click()
  await onPage(page, 'pages/news/home')
  await expect(front(page).getByRole('menuitem', { name: '发起群聊' })).toBeHidden()
})

test('a screen reader goes on at the title of a new page, within a dialog, and where it came from', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.staff)
  const focused = page.locator(':focus')
  await tab(page, '我的').click()
  const settings = front(page).getByRole('button', { name: '设置' })
  await settings.focus()
  await settings.press('Enter')
  await expect(focused).toHaveText('设置')
  await expect(focused).toHaveRole('heading')
  await front(page).getByRole('button', { name: '退出' }).press('Enter')
  await expect(focused).toHaveRole('dialog')
  await expect(focused).toHaveAccessibleName('是否退出登录')
  for (let step = 0; step < 5; step++) {
    await page.keyboard.press('Tab')
    await expect(page.getByRole('dialog').locator(':focus')).toHaveCount(1)
  }
  await page.getByRole('button', { name: '否' }).press('Enter')
  await expect(focused).toHaveText('退出')
  await page.goBack()
  await expect(focused).toHaveText('设置')
  await expect(focused).toHaveRole('button')
})
