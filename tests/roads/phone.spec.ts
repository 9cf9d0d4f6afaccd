import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import { cancelled, photo } from '../plugins/choosers'
import { PluginError, silence } from '../plugins/answers'
import { addressOf, folder } from '../plugins/files'
import { button, expect, field, front, onPage, phones, signIn, tab, test } from '../road'
import { standInPhone, type System } from '../standInPhone'

const bubbles = (page: Page) => front(page).locator('.message')
const openChat = (page: Page) => front(page).locator('.talk', { hasText: '江一帆' }).click()

async function tool(page: Page, name: string): Promise<void> {
  await front(page).getByLabel('更多', { exact: true }).last().click()
  await front(page).getByRole('button', { name, exact: true }).click()
}

for (const system of ['android', 'ios'] satisfies System[]) {
  test(`${system}: the session outlasts a restart, and passwords lie only in the protected store`, async ({
    page,
    server,
  }) => {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(error.message))
    const phone = await standInPhone(page, system, server.url)
    await page.goto('/')
    await phone.signIn(phones.staff)
    await page.reload()
    await tab(page, '我的').click()
    await expect(front(page).getByText('销售代表')).toBeVisible()

    expect([...phone.kept.Preferences.values()].join()).not.toContain('wenvora123')
    expect([...phone.kept.SecureStorage]).toEqual([['capacitor-storage_password.3', '"wenvora123"']])
    expect(await page.evaluate(() => ({ ...localStorage }))).toEqual({})
    expect(faults).toEqual([])
  })

  test(`${system}: a chat sends photos and a recording, and leaves none of them on the phone`, async ({
    page,
    server,
  }) => {
    const phone = await standInPhone(page, system, server.url)
    await page.goto('/')
    await signIn(page, phones.staff)
    await openChat(page)
    await expect(bubbles(page)).not.toHaveCount(0)
    const before = await bubbles(page).count()

    const { getPhoto } = phone.plugins.Camera!
    phone.plugins.Camera!.getPhoto = cancelled
    await tool(page, '拍摄')
    await expect.poll(() => phone.asked('Camera.getPhoto')).toHaveLength(1)
    await page.waitForTimeout(100)
    await expect(page.locator('.toast')).toHaveCount(0)
    for (const [failure, told] of [
      ['Unable to process image', '图片读取失败'],
      ["Device doesn't have a camera available", '相机无法使用'],
    ]) {
      phone.plugins.Camera!.getPhoto = () => {
        throw new PluginError(failure!)
      }
      await tool(page, '拍摄')
      await expect(page.locator('.toast')).toHaveText(told!)
    }
    phone.plugins.Camera!.getPhoto = getPhoto!
    phone.permissions.camera = 'denied'
    await tool(page, '拍摄')
    await page.getByRole('button', { name: '设置' }).click()
    const settings = () => [...phone.asked('NativeSettings.openAndroid'), ...phone.opened]
    await expect.poll(settings).toEqual([system === 'ios' ? 'app-settings:' : { option: 'application_details' }])
    phone.permissions.camera = 'granted'

    await tool(page, '拍摄')
    await expect(bubbles(page)).toHaveCount(before + 1)
    await tool(page, '相册')
    await expect(page.getByText('图片处理中……')).toBeVisible()
    await expect(bubbles(page)).toHaveCount(before + 2)
    await front(page).getByLabel('语音', { exact: true }).click()
    await front(page).getByText('按住 说话').hover()
    const { startRecording } = phone.plugins.CapacitorAudioRecorder!
    phone.plugins.CapacitorAudioRecorder!.startRecording = () => {
      throw new PluginError('Recording failed to start.')
    }
    await page.mouse.down()
    await expect(page.locator('.toast')).toHaveText('麦克风无法使用')
    await page.mouse.up()
    phone.plugins.CapacitorAudioRecorder!.startRecording = startRecording!
    // The second press comes while the first still starts.
    await page.mouse.down()
    await page.mouse.up()
    await page.mouse.down()
    await expect(front(page).getByText('手指上滑 取消发送')).toBeVisible()
    await page.mouse.up()
    await expect(bubbles(page)).toHaveCount(before + 3)
    await expect(front(page).getByText('未发送')).toHaveCount(0)
    const sent = phone.asked('CapacitorHttp.request').map(({ data }) => JSON.stringify(data))
    expect(sent).toContainEqual(expect.stringMatching(/voice\d+\.m4a.*"audio\/mp4"/))
    await expect.poll(() => [...phone.files.keys()]).toEqual([])
  })
}

test('Android keeps no connection of what an action sends, and those of what pages read', async ({ page, server }) => {
  const phone = await standInPhone(page, 'android', server.url)
  await page.goto('/')
  await phone.signIn(phones.staff)
  await page.reload()
  await openChat(page)
  await expect(bubbles(page)).not.toHaveCount(0)
  expect(phone.apart.join()).toContain(adminPaths.loginapi)
  expect(phone.apart.join()).not.toContain(adminPaths.imChatgetMsgChatList)
  await field(page, '输入消息').fill('马上到')
  await button(page, '发送').click()
  await expect(bubbles(page).last()).toContainText('马上到')
  expect(phone.apart.join()).toContain(adminPaths.imChatSave)
})

test('what an iPhone has read or stored before goes to the server again', async ({ page, server, signedIn }) => {
  await standInPhone(page, 'ios', server.url)
  await page.goto('/')
  await signIn(page, phones.staff)
  const openPost = async (person: Page) => {
    await tab(person, '我的').click()
    await front(person).getByText('朋友圈').click()
    return front(person).locator('.post', { hasText: '把小事做好' })
  }
  const post = await openPost(page)
  for (const last of [/林小雨$/, /刘思源$/, /林小雨$/]) {
    await post.getByLabel('赞或评论').click()
    await front(page).getByRole('group', { name: '操作' }).getByRole('button').first().click()
    await expect(post.locator('.likes')).toHaveText(last)
  }
  const seen = await openPost(await signedIn(phones.leader))
  await page.reload()
  for (const view of [seen, post]) await expect(view.locator('.likes')).toHaveText(/林小雨$/)
})

test("a picture whose answer an iPhone can't read is no picture", async ({ page, server }) => {
  const phone = await standInPhone(page, 'ios', server.url)
  const address = `http://localhost:${new URL(server.url).port}/admin${adminPaths.uploadJoint}`
  const headers = { 'Content-Type': 'application/json' }
  phone.sites.set(address, () => new Response('\\{"ret":0,"result":{"awart":"/me.png"}}', { headers }))
  await page.goto('/')
  await signIn(page, phones.staff)
  await page.evaluate(() => (location.hash = '#/pages/personal/personal_info'))
  const avatar = front(page).locator('.avatar img')
  const before = await avatar.getAttribute('src')
  await front(page).getByText('头像').click()
  await page.getByText('拍照', { exact: true }).click()
  await button(page, '确定').click()
  await expect(page.getByText('上传失败')).toBeVisible()
  await expect(avatar).toHaveAttribute('src', before!)
})

test("an iPhone keeps the company's picture, however large, and forgets nobody over it", async ({ page, server }) => {
  const phone = await standInPhone(page, 'ios', server.url)
  phone.room = 300_000
  const large = Buffer.concat([photo, Buffer.alloc(phone.room)])
  phone.sites.set(
    `http://localhost:${new URL(server.url).port}/admin/static/splash/yuanshan.jpg`,
    () => new Response(large, { headers: { 'Content-Type': 'image/jpeg' } }),
  )
  await page.goto('/')
  await phone.signIn(phones.staff)
  await page.reload()
  await expect.poll(() => phone.files.size).toBe(1)
  await page.reload()
  await expect(page.getByAltText('公司内部启动页')).toBeVisible()
  await expect(page.getByAltText('公司内部启动页')).toHaveCount(0)
  await tab(page, '我的').click()
  await front(page).getByRole('button', { name: '设置' }).click()
  await front(page).getByRole('button', { name: '退出' }).click()
  await front(page).getByRole('button', { name: '是' }).click()
  await onPage(page, 'pages/login/login')
  await expect.poll(() => phone.files.size).toBe(0)
})

test('a document goes from an Android phone to an iPhone, where it goes with its reader', async ({
  browser,
  server,
}) => {
  const open = async (system: System, person: string) => {
    const context = await browser.newContext({ baseURL: server.url })
    const phone = await standInPhone(await context.newPage(), system, server.url)
    await phone.page.goto('/')
    await signIn(phone.page, person)
    return phone
  }
  const colleague = '13800000107'
  const sender = await open('android', phones.staff)
  const chosen = 'content://com.android.providers.downloads/document/12'
  sender.files.set(chosen, Buffer.from('草稿'))
  sender.plugins.FilePicker!.pickFiles = () => ({
    files: [{ name: '合同 草稿.docx', path: chosen, mimeType: 'application/msword', size: 6 }],
  })
  await openChat(sender.page)
  await tool(sender.page, '文件')
  await expect(front(sender.page).getByText('合同_草稿.docx')).toBeVisible()

  const receiver = await open('ios', colleague)
  await front(receiver.page).locator('.talk', { hasText: '[文件]' }).click()
  const document = front(receiver.page).getByText('合同_草稿.docx')
  await document.click()
  await expect.poll(() => receiver.asked('FileOpener.open')).toHaveLength(1)
  const [{ url }] = receiver.asked('Filesystem.downloadFile') as [{ url: string }]
  expect([...receiver.files.values()].map(String)).toEqual(['草稿'])

  receiver.sites.set(url, () => new Response('\n<!DOCTYPE html><title>Wi-Fi</title>'))
  await document.click()
  await expect(receiver.page.getByText('网络错误')).toBeVisible()
  receiver.sites.delete(url)
  receiver.plugins.FileOpener!.open = () => {
    throw new PluginError('Failed to open the file preview', '8')
  }
  await document.click()
  await expect(receiver.page.getByText('没有可以打开该文件的应用')).toBeVisible()
  expect(receiver.asked('FileOpener.open')).toHaveLength(2)

  await server.desk('leave', { phone: colleague })
  try {
    await receiver.page.goBack()
    await onPage(receiver.page, 'pages/login/login')
    await expect.poll(() => receiver.files.size).toBe(0)
  } finally {
    await server.desk('return', { phone: colleague })
  }
  await Promise.all([sender, receiver].map(({ page }) => page.context().close()))
})

test('when Android ends the app behind the camera, the page opens again and says what is lost', async ({
  page,
  server,
}) => {
  const phone = await standInPhone(page, 'android', server.url)
  await page.goto('/')
  await signIn(page, phones.staff)
  await openChat(page)
  phone.plugins.Camera!.getPhoto = () => silence
  await tool(page, '拍摄')
  await expect.poll(() => phone.asked('Camera.getPhoto')).toHaveLength(1)

  const photo = `${folder(phone, 'EXTERNAL')}/Pictures/JPEG_1.jpg`
  phone.files.set(photo, Buffer.of())
  await page.goto('about:blank')
  await page.goto('/')
  await onPage(page, 'pages/news/home')
  const data = { path: addressOf(photo) }
  await phone.raise('App.appRestoredResult', { pluginId: 'Camera', success: true, data }, { keep: true })
  await expect(page.getByText('系统在后台关闭了应用，未保存的内容需要重新填写。')).toBeVisible()
  await expect(front(page).getByRole('heading', { name: '江一帆' })).toBeVisible()
  await expect.poll(() => phone.files.has(photo)).toBe(false)
})
