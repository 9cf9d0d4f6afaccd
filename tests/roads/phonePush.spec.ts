import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { expect, front, onPage, phones, signIn, tab, test } from '../road'
import { PluginError } from '../plugins/answers'
import { type StandInPhone, standInPhone, type System } from '../standInPhone'

/** Stands for the push service: hands a phone what the server sends to this token, in the service's own form. */
async function deliver(phone: StandInPhone, serverUrl: string, token: string): Promise<void> {
  const response = await fetch(`${serverUrl}/push/${token}`)
  const lines = response.body!.pipeThrough(new TextDecoderStream())
  for await (const text of lines) {
    const [, sent] = /event: message\ndata: (.*)/.exec(text) ?? []
    if (!sent) continue
    const { title, content: body, payload } = JSON.parse(sent)
    const data = phone.system === 'android' ? { payload: JSON.stringify(payload) } : { payload }
    await phone.raise('PushNotifications.pushNotificationReceived', { title, body, data })
  }
}

const serverHears = (page: Page, token: string) =>
  page.waitForResponse((response) => decodeURIComponent(response.url()).includes(`clientid=${token}`))

for (const system of ['android', 'ios'] satisfies System[]) {
  test(`${system}: messages follow a late token, a tapped notice starts the app with its chat, and a sign-out ends them`, async ({
    page,
    server,
  }) => {
    await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { phonePush: true } }))
    const phone = await standInPhone(page, system, server.url)
    const register = phone.plugins.PushNotifications!.register!
    phone.plugins.PushNotifications!.register = () => {}
    await page.goto('/')
    await signIn(page, phones.staff)
    await page.waitForTimeout(3500)
    // Ends with the server.
    deliver(phone, server.url, 'late').catch(() => {})
    const told = serverHears(page, 'late')
    await phone.raise('PushNotifications.registration', { value: 'late' })
    await told

    const avatar = 'https://pictures.example/周.png'
    phone.sites.set(avatar, () => new Response('a face'))
    const message = { phone: phones.staff, title: '周明远', content: '合同好了', id: '2', avatar }
    await phone.putAway(true)
    await server.desk('push', message)
    await expect
      .poll(() => phone.notices)
      .toMatchObject([{ title: '周明远', body: '合同好了', attachments: system === 'ios' ? [{ id: 'sender' }] : [] }])
    phone.permissions.display = 'denied'
    await server.desk('push', message)
    await page.waitForTimeout(1300)
    expect(phone.asked('LocalNotifications.schedule')).toHaveLength(1)
    phone.permissions.display = 'granted'

    phone.plugins.PushNotifications!.register = register
    const data = { payload: '{"id":2}', 'google.sent_time': 1 }
    const tapped = { actionId: 'tap', notification: { id: '0:1', data } }
    await page.reload()
    await phone.raise('PushNotifications.pushNotificationActionPerformed', tapped, { keep: true })
    await expect(front(page).locator('.title-bar')).toContainText('周明远')
    expect(await page.getByText('请前往 通知管理 开启权限').count()).toBe(0)

    await front(page).getByRole('button', { name: '返回' }).first().click()
    if (system === 'android') {
      // Its list of recent apps starts the app with the same tap again. The app hears of it before it asks for notices.
      const asked = phone.asked('LocalNotifications.requestPermissions').length
      await page.reload()
      await phone.raise('PushNotifications.pushNotificationActionPerformed', tapped, { keep: true })
      await expect.poll(() => phone.asked('LocalNotifications.requestPermissions').length).toBeGreaterThan(asked)
      await page.waitForTimeout(500)
      await onPage(page, 'pages/news/home')
    }
    const { unregister } = phone.plugins.PushNotifications!
    if (system === 'android')
      phone.plugins.PushNotifications!.unregister = () => {
        throw new PluginError('The token could not be deleted.')
      }
    await tab(page, '我的').click()
    await front(page).getByRole('button', { name: '设置' }).click()
    await front(page).getByRole('button', { name: '退出' }).click()
    await front(page).getByRole('button', { name: '是' }).click()
    await onPage(page, 'pages/login/login')
    // The page doesn't wait for that.
    await expect.poll(() => phone.asked('PushNotifications.unregister')).toHaveLength(1)
    // Without a network Android keeps the token.
    phone.plugins.PushNotifications!.unregister = unregister!
    await expect(async () => {
      await page.evaluate(() => dispatchEvent(new Event('online')))
      expect(phone.asked('PushNotifications.unregister')).toHaveLength(system === 'android' ? 2 : 1)
    }).toPass()
    phone.notices.splice(0)
    await phone.putAway(true)
    await phone.raise('PushNotifications.pushNotificationReceived', { title: '周明远', body: '还在吗', data })
    await page.waitForTimeout(1300)
    expect(phone.notices).toEqual([])
    await phone.putAway(false)
    const registered = phone.asked('PushNotifications.register').length
    await page.reload()
    await expect(front(page).getByLabel('手机号')).toBeVisible()
    await page.waitForTimeout(1000)
    expect(phone.asked('PushNotifications.register')).toHaveLength(registered)

    const again = serverHears(page, system === 'android' ? 'token-1' : 'token-0')
    await signIn(page, phones.leader)
    await again
  })
}

test('a sign-in above a running session ends its push token, and changes the user only once no page is open', async ({
  page,
  server,
}) => {
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { phonePush: true } }))
  const phone = await standInPhone(page, 'android', server.url)
  await page.goto('/')
  await signIn(page, phones.staff)
  await tab(page, '我的').click()
  for (const name of ['设置', '切换公司', '切换账号']) await front(page).getByRole('button', { name }).click()

  const keystore = phone.plugins.SecureStorage!
  const { internalSetItem } = keystore
  const users: (string | undefined)[] = []
  keystore.internalSetItem = async (options, own) => {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    users.push(phone.kept.Preferences.get('lastUser'))
    await internalSetItem!(options, own)
  }
  const told = serverHears(page, 'token-1')
  await signIn(page, phones.leader)
  expect(users).toEqual(['"3"'])
  expect(decodeURIComponent((await told).url())).toContain('userId=2&')
})

test('without a push service an open chat looks for news itself, as long as the user sees it', async ({
  page,
  server,
}) => {
  // Android's package has none where only iPhones have been given one.
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { phonePush: true } }))
  const phone = await standInPhone(page, 'android', server.url, ['PushNotifications'])
  await page.clock.install()
  await page.goto('/')
  await signIn(page, phones.staff)
  await front(page).locator('.talk').filter({ hasText: '周明远' }).click()
  await expect(front(page).getByRole('log')).toContainText('辛苦了')
  const say = (text: string) => {
    const body = new URLSearchParams({ userId: '2', targetId: '3', text, msgtype: '2', sendTime: `${Date.now()}` })
    return fetch(server.url + '/admin' + adminPaths.imChatSave, { method: 'POST', body })
  }
  await say('客户来了')
  await page.clock.runFor(31_000)
  await expect(front(page).getByRole('log')).toContainText('客户来了')

  const looks: string[] = []
  const history = encodeURIComponent(adminPaths.imChatgetMsgChatList)
  page.on('requestfinished', (request) => request.url().includes(history) && looks.push('answered'))
  page.on('requestfailed', (request) => request.url().includes(history) && looks.push('lost'))
  await phone.putAway(true)
  await page.clock.runFor(61_000)
  expect(looks).toEqual([])
  await phone.putAway(false)
  await expect.poll(() => looks).toEqual(['answered'])

  // Nobody who reads hears every half minute that there is no network.
  await server.desk('fault', { request: 'imChatgetMsgChatList', fate: 'lost' })
  await page.clock.runFor(31_000)
  await expect.poll(() => looks).toEqual(['answered', 'lost'])
  await page.clock.runFor(100)
  expect(await page.getByText('网络错误').count()).toBe(0)
  await server.desk('mend', {})
})
