import { createSign, generateKeyPairSync } from 'node:crypto'
import { appVersion } from '../../src/app/configuration'
import { androidPackage } from '../androidPackage'
import { expect, front, onPage, phones, signIn, tab, test } from '../road'
import { standInPhone } from '../standInPhone'

const address = 'http://updates.test/package'
const keys = generateKeyPairSync('ec', { namedCurve: 'P-256' })
const updateKey = keys.publicKey.export({ type: 'spki', format: 'der' }).toString('base64')

function signed(content: string): string {
  const signature = createSign('SHA256').update(content).sign({ key: keys.privateKey, dsaEncoding: 'ieee-p1363' })
  return content + signature.toString('base64')
}

test('an iPhone installs new pages only as the company has signed them, and never older ones', async ({
  page,
  server,
}) => {
  await page.addInitScript((key) => Object.assign(globalThis, { __WENVORA_SETTINGS__: { updateKey: key } }), updateKey)
  const phone = await standInPhone(page, 'ios', server.url)
  await page.goto('/')
  await phone.signIn(phones.staff)
  await server.desk('version', { sys: 'iOS', version: '2.4.005', hot_flag: '0', is_login: '1', updateUrl: address })
  const update = async (answer: () => Response | Promise<Response>) => {
    phone.sites.set(address, answer)
    await page.reload()
    await expect(page.getByText('本次更新小于20M')).toBeVisible()
    await page.getByRole('button', { name: '确定' }).click()
  }
  try {
    for (const content of [
      'new pages9999999999',
      signed('new pages9999999999').replace('new', 'bad'),
      signed('old pages0000000001'),
    ]) {
      await update(() => new Response(content))
      await expect(page.getByText('更新失败')).toBeVisible()
    }
    expect(phone.asked('CapacitorUpdater.download')).toEqual([])
    await update(() => new Response(signed('new pages9999999999')))
    await expect.poll(() => phone.asked('CapacitorUpdater.set')).toHaveLength(1)
  } finally {
    await server.desk('version', { sys: 'iOS' })
  }
})

test('an Android phone opens the installer of a new version', async ({ page, server }) => {
  const phone = await standInPhone(page, 'android', server.url)
  phone.sites.set(address, () => new Response(androidPackage))
  await page.goto('/')
  await phone.signIn(phones.staff)
  await server.desk('version', { sys: 'Android', version: '2.4.005', hot_flag: '1', updateUrl: address })
  try {
    await page.reload()
    await page.getByRole('button', { name: '确认', exact: true }).click()
    await expect.poll(() => phone.asked('FileOpener.open')).toHaveLength(1)
  } finally {
    await server.desk('version', { sys: 'Android' })
  }
})

test('on Android a new version signs out where it must, and only this app is installed', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await server.desk('version', { sys: 'Android', version: '2.4.005', hot_flag: '1', is_login: '1', updateUrl: address })
  const respond = (body: string | Buffer) =>
    page.route(address, (route) => route.fulfill({ body, headers: { 'Access-Control-Allow-Origin': '*' } }))
  try {
    await page.reload()
    await expect(page.getByText('发现新版本，是否更新')).toBeVisible()
    await page.getByRole('button', { name: '取消' }).click()
    await onPage(page, 'pages/login/login')

    await signIn(page, phones.staff)
    await tab(page, '我的').click()
    await front(page).getByRole('button', { name: '设置' }).click()
    const update = async () => {
      await front(page)
        .getByText(/^当前版本/)
        .click()
      await expect(page.getByText('发现新版本，请更新')).toBeVisible()
      await page.getByRole('button', { name: '确认' }).click()
    }
    await respond('<html>not found</html>')
    await update()
    await expect(page.getByText('更新失败')).toBeVisible()
    await respond(androidPackage)
    await update()
    await page.getByText('安装失败').click()
    await expect(page.locator('.toast').getByText('安装失败')).toBeVisible()
    // What is installed already isn't offered again.
    await server.desk('version', { sys: 'Android', version: appVersion, hot_flag: '1', updateUrl: address })
    await front(page)
      .getByText(/^当前版本/)
      .click()
    await expect(page.getByText('您的版本已是最新，请确认')).toBeVisible()
  } finally {
    await server.desk('version', { sys: 'Android' })
  }
})

test("a company's browsers are offered no package, and nobody is signed out for one", async ({ page, server }) => {
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { standIns: false } }))
  await page.goto('/')
  await signIn(page, phones.staff)
  await server.desk('version', { sys: 'Android', version: '2.4.005', hot_flag: '1', is_login: '1', updateUrl: address })
  try {
    const answered = page.waitForResponse(/getmaxversion/)
    await page.reload()
    await answered
    await tab(page, '我的').click()
    await front(page).getByRole('button', { name: '设置' }).click()
    await front(page)
      .getByText(/^当前版本/)
      .click()
    await expect(page.getByText('您的版本已是最新，请确认')).toBeVisible()
  } finally {
    await server.desk('version', { sys: 'Android' })
  }
})
