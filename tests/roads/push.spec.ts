import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { expect, front, onPage, phones, signIn, tab, test } from '../road'

interface Shown {
  title: string
  body: string
  icon?: string
}

/** A phone whose notifications can be read and tapped, and which can go to the background. */
async function withNotifications(page: Page) {
  await page.addInitScript(() => {
    const shown: EventTarget[] = []
    class Notification extends EventTarget {
      static permission = 'granted'
      constructor(
        readonly title: string,
        readonly options: object,
      ) {
        super()
        shown.push(this)
      }
      close() {}
    }
    Object.assign(globalThis, { Notification, shown })
  })
  const listening = page.waitForResponse(/\/push\//)
  await page.reload()
  await listening
  return {
    background: (away: boolean) =>
      page.evaluate(
        (state) => {
          Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
          document.dispatchEvent(new Event('visibilitychange'))
        },
        away ? 'hidden' : 'visible',
      ),
    shown: () =>
      page.evaluate(() =>
        (globalThis as unknown as { shown: { title: string; options: Shown }[] }).shown.map(({ title, options }) => ({
          ...options,
          title,
        })),
      ),
    tap: () =>
      page.evaluate(() =>
        (globalThis as unknown as { shown: EventTarget[] }).shown.at(-1)!.dispatchEvent(new Event('click')),
      ),
  }
}

const addressOf = (page: Page) => decodeURIComponent(new URL(page.url()).hash)

test('a message in front only refreshes; in the background it notifies, and a tap opens its chat', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  const phone = await withNotifications(page)
  const message = { phone: phones.leader, title: '林小雨', content: '合同好了', id: '3', avatar: 'http://a/3.png' }
  await server.desk('push', message)
  await page.waitForTimeout(1300)
  expect(await phone.shown()).toEqual([])

  await phone.background(true)
  await server.desk('push', message)
  await expect.poll(phone.shown).toEqual([{ title: '林小雨', body: '合同好了', icon: 'http://a/3.png' }])
  await phone.background(false)
  await phone.tap()
  await onPage(page, 'pages/news/chatroom')
  expect(addressOf(page)).toContain('"targetName":"林小雨","targetId":"3"')
})

test('a packed message whose text holds the mark of the payload arrives whole and opens its group', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  const phone = await withNotifications(page)
  await phone.background(true)
  const text = '看这里,payload:{"id":"QL666","avatar":""}'
  const content = `{title:销售部 & 采购部,content:${text},payload:{"id":"QL42","avatar":""}}`
  await server.desk('push', { phone: phones.admin, title: 'Wenvora', content })
  await expect.poll(phone.shown).toMatchObject([{ title: '销售部 & 采购部', body: text }])
  await phone.background(false)
  await phone.tap()
  await onPage(page, 'pages/news/chatroomall')
  expect(addressOf(page)).toContain('chromalltitle=销售部 & 采购部')
  expect(addressOf(page)).toContain('targetId=QL42')
})

test('a tap after signing out asks for a sign-in; one without a payload shows the messages', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  const phone = await withNotifications(page)
  await phone.background(true)
  await server.desk('push', { phone: phones.staff, title: '系统', content: '今晚维护' })
  await expect.poll(phone.shown).toHaveLength(1)
  await phone.background(false)
  await tab(page, '应用').click()
  await phone.tap()
  await onPage(page, 'pages/news/home')

  await tab(page, '我的').click()
  await front(page).getByRole('button', { name: '设置' }).click()
  await front(page).getByRole('button', { name: '退出' }).click()
  await front(page).getByRole('button', { name: '是' }).click()
  await front(page).getByRole('button', { name: '注册' }).click()
  await onPage(page, 'pages/login/register_mode')
  await phone.tap()
  await onPage(page, 'pages/login/login')
})

test('a form keeps its people while a notice leads to a group and its members; taps pile no chats up', async ({
  signedIn,
  server,
}) => {
  const body = new URLSearchParams({ creId: '2', userId: '2', groupName: '展会群', flag: '0', groupId: '' })
  const made = await fetch(server.url + '/admin' + adminPaths.imsCreatGroupList, { method: 'POST', body })
  const { groupId } = ((await made.json()) as { result: { ret: { groupId: string } } }).result.ret

  const page = await signedIn(phones.leader)
  const phone = await withNotifications(page)
  /** A message without its sender's name, as Android hands over a tapped one. */
  async function tapNotice(id: string): Promise<void> {
    await phone.background(true)
    const before = (await phone.shown()).length
    await server.desk('push', { phone: phones.leader, title: '', content: '在吗', id })
    await expect.poll(async () => (await phone.shown()).length).toBe(before + 1)
    await phone.background(false)
    await phone.tap()
  }
  const route = 'pages/application/notice/qianshou_write'
  await page.evaluate((address) => void (location.hash = address), `/${route}`)
  await front(page).getByRole('button', { name: '选择通知的成员' }).click()
  await front(page).getByRole('checkbox', { name: '林小雨' }).click()

  await tapNotice('3')
  await expect(front(page).locator('.title-bar')).toContainText('林小雨')
  await tapNotice(groupId)
  await expect(front(page).locator('.title-bar')).toContainText('展会群')
  await tapNotice(groupId)
  await front(page).locator('.title-bar button').last().click()
  await front(page).getByRole('button', { name: '讨论组成员' }).click()
  await expect(front(page).locator('footer')).toContainText('周明远')
  for (const place of ['chatroomall_set', 'chatroomall', 'choose_guidang_people', 'qianshou_write']) {
    await page.goBack()
    await onPage(page, place)
  }
  await expect(front(page).getByRole('button', { name: '选择通知的成员' })).toContainText(/成员\s*林小雨$/)
})

test("a company's server hears of phones alone, never of a browser that it can't reach", async ({ page, server }) => {
  const settings = { officialIp: `${server.url}/admin` }
  await page.addInitScript((company) => Object.assign(globalThis, { __WENVORA_SETTINGS__: company }), settings)
  const asked = page.waitForRequest(/app\/login/)
  await page.goto('/')
  await signIn(page, phones.staff)
  expect(new URL((await asked).url()).searchParams.get('clientid')).toBe('')
})
