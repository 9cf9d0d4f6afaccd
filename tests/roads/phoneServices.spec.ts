import { PluginError, silence } from '../plugins/answers'
import { unheard } from '../plugins/positions'
import { button, expect, front, onPage, phones, signIn, tab, test } from '../road'
import { standInPhone, type System } from '../standInPhone'

test('who stands at the office checks in, however vague the first positions are and whatever the keystore does', async ({
  page,
  server,
}) => {
  const phone = await standInPhone(page, 'android', server.url)
  const keystore = phone.plugins.SecureStorage!
  keystore.internalSetItem = keystore.internalGetItem = () => {
    throw new PluginError('An OS error occurred (-25308)', 'osError')
  }
  const positions = phone.plugins.Geolocation!
  const { getCurrentPosition } = positions
  // Indoors only the web view knows a rough one, some five kilometres away.
  positions.getCurrentPosition = unheard
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 31.1957, longitude: 121.4363, accuracy: 6000 })

  await server.desk('attendanceClock', { time: '2027-05-10 08:21' })
  await page.clock.setFixedTime('2027-05-10T08:21:00+08:00')
  await page.goto('/')
  await signIn(page, phones.staff)
  await tab(page, '应用').click()
  await front(page).getByRole('button', { name: '考勤' }).click()
  const morning = front(page).getByRole('listitem').filter({ hasText: '上午上班' })
  await morning.getByRole('button', { name: '签到' }).click()
  await expect(page.getByText('定位误差约6000米，您可能仍在打卡范围内')).toBeVisible()
  await page.getByRole('button', { name: '开启精确位置' }).click()
  await expect.poll(() => phone.asked('NativeSettings.openAndroid')).toHaveLength(1)

  positions.getCurrentPosition = getCurrentPosition!
  await morning.getByRole('button', { name: '签到' }).click()
  await expect(morning).toContainText('已签到:08:21')
  await server.desk('attendanceClock', { time: '' })
})

for (const system of ['android', 'ios'] satisfies System[]) {
  test(`${system}: a chart turns the screen, web pages open above the app, and WeChat takes an order`, async ({
    page,
    server,
  }) => {
    await page.addInitScript(() => {
      const settings = { weChatAppId: 'wx1', universalLink: 'https://oa.example/' }
      Object.assign(globalThis, { __WENVORA_SETTINGS__: settings })
    })
    const phone = await standInPhone(page, system, server.url)
    await page.goto('/')
    await signIn(page, phones.staff)
    const open = (route: string) => page.evaluate((path) => (location.hash = `#/${path}`), route)

    const upright = page.viewportSize()!
    await open('pages/application/project/project_budge_gantetu?projectid=1')
    await expect.poll(() => page.viewportSize()!.width).toBe(upright.height)
    const app = page.locator('.app-window')
    await expect.poll(async () => (await app.boundingBox())!.width).toBe(upright.height)
    await open('pages/news/home')
    await expect.poll(() => page.viewportSize()).toEqual(upright)

    await open('pages/public/web_index?url=https%3A%2F%2Fnews.example%2F%E6%96%B0%E9%97%BB')
    await expect.poll(() => phone.asked('Browser.open')).toEqual([{ url: 'https://news.example/%E6%96%B0%E9%97%BB' }])
    await phone.raise('Browser.browserFinished')
    await onPage(page, 'pages/news/home')

    await open('pages/application/recharge/recharge_home')
    for (const choice of [/月度会员/, '微信支付']) await front(page).getByRole('radio', { name: choice }).click()
    await button(page, /立即支付/).click()
    await expect(page.getByText('支付成功')).toBeVisible()
  })
}

test('where a phone can hold no conversation with an account, its menu still opens web pages', async ({
  page,
  server,
}) => {
  const phone = await standInPhone(page, 'android', server.url)
  await page.goto('/')
  await signIn(page, phones.staff)
  await page.evaluate(() => (location.hash = '#/pages/public/public_news?id=1'))
  await expect(front(page).getByText('此设备暂不支持与公众号对话')).toBeVisible()
  await button(page, '工具').click()
  // The menu is read again meanwhile, and stays open.
  const read = phone.asked('CapacitorHttp.request').length
  for (const away of [true, false]) await phone.putAway(away)
  await expect.poll(() => phone.asked('CapacitorHttp.request').length).toBeGreaterThan(read)
  await page.waitForTimeout(300)
  await page.getByRole('menuitem', { name: '汇率换算' }).click()
  await onPage(page, 'web_index')
})

test('who comes back from WeChat without its answer can ask it again', async ({ page, server }) => {
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { weChatAppId: 'wx1' } }))
  const phone = await standInPhone(page, 'android', server.url)
  await page.goto('/')
  const { auth } = phone.plugins.CapacitorWechat!
  phone.plugins.CapacitorWechat!.auth = () => silence
  const signIn = front(page).getByRole('button', { name: '微信登录' })
  await signIn.click()
  await expect.poll(() => phone.asked('CapacitorWechat.auth')).toHaveLength(1)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  phone.plugins.CapacitorWechat!.auth = auth!
  await page.getByRole('button', { name: '关闭' }).click()
  await signIn.click()
  await onPage(page, 'pages/news/home')

  // A payment may have gone through.
  phone.plugins.CapacitorWechat!.sendPaymentRequest = () => silence
  await page.evaluate(() => (location.hash = '#/pages/application/recharge/recharge_home'))
  for (const choice of [/月度会员/, '微信支付']) await front(page).getByRole('radio', { name: choice }).click()
  await button(page, /立即支付/).click()
  await expect.poll(() => phone.asked('CapacitorWechat.sendPaymentRequest')).toHaveLength(1)
  for (const away of [true, false]) await phone.putAway(away)
  await expect(page.getByText('未收到支付结果，请先在微信中查看账单')).toBeVisible()
})

test('a link is shared without its picture when WeChat takes none so large', async ({ page, server }) => {
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { weChatAppId: 'wx1' } }))
  const phone = await standInPhone(page, 'android', server.url)
  const { share } = phone.plugins.CapacitorWechat!
  phone.plugins.CapacitorWechat!.share = (options: { thumbUrl?: string }, ...rest) => {
    if (options.thumbUrl) throw new PluginError('Failed to send request to WeChat.')
    return share!(options as never, ...rest)
  }
  await page.goto('/')
  await signIn(page, phones.staff)
  await page.evaluate(() => (location.hash = '#/pages/book/quanzihome?id=1'))
  await button(page, '选项').click()
  await front(page).getByRole('menuitem', { name: '分享' }).click()
  await front(page).getByText('微信', { exact: true }).click()
  await expect(page.getByText('分享成功！')).toBeVisible()
  expect(phone.asked('CapacitorWechat.share')).toHaveLength(2)
})

for (const [system, count] of [
  ['android', 1],
  ['ios', 2],
] as const) {
  test(`${system}: WeChat's sign-in, and Apple's beside it, show only where they can work`, async ({
    page,
    server,
  }) => {
    await standInPhone(page, system, server.url)
    const offered = page.getByRole('button', { name: /(微信|Apple )登录/ })
    await page.goto('/')
    await expect(front(page).getByLabel('手机号')).toBeVisible()
    await expect(offered).toHaveCount(0)
    await page.addInitScript(
      `Object.assign(__WENVORA_SETTINGS__, { weChatAppId: 'wx1', universalLink: 'https://a.example/' })`,
    )
    await page.reload()
    await expect(offered).toHaveCount(count)
  })
}
