import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, field, front, onPage, phones, signIn, tab, test } from '../road'
import type { TestServer } from '../server'

async function fill(page: Page, values: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(values)) await field(page, label).fill(value)
}

async function smsCode(server: TestServer, phone: string): Promise<string> {
  return /\d{6}/.exec(String(await server.desk('sms', { phone })))![0]
}

async function openRoute(page: Page, route: string): Promise<void> {
  await page.evaluate((hash) => void (location.hash = hash), `/${route}`)
  await onPage(page, route.split('?')[0]!)
}

const passwords = { 设置密码: 'secret99', 确认密码: 'secret99' }

test('a company is registered and approved; a second person joins it by its code and is accepted', async ({
  page,
  server,
}) => {
  const [owner, joiner] = ['13911110001', '13911110002']
  await page.goto('/')
  await button(page, '注册').click()
  await front(page).getByText('创建企业', { exact: true }).click()
  await fill(page, { 企业名称: '新月科技', 管理员姓名: '沈星河', 手机号: owner, ...passwords })
  await button(page, '获取验证码').click()
  await expect(front(page).getByText(/^1\d\dS$/)).toBeVisible()
  await fill(page, { 验证码: await smsCode(server, owner) })
  await field(page, '验证码').press('Enter')
  await expect(front(page).getByText('审核完成后您会收到一条含有公司ID的短信，请留意')).toBeVisible()
  await button(page, '完成').click()
  await onPage(page, 'pages/login/login')
  const comId = String(await server.desk('approveCompany', { phone: owner }))

  await button(page, '注册').click()
  await front(page).getByText('加入企业', { exact: true }).click()
  await front(page).getByRole('button', { name: '手机号加入' }).click()
  await fill(page, { 姓名: '顾南', 手机号: joiner, ...passwords })
  await button(page, '获取验证码').click()
  await expect(front(page).getByText(/^1\d\dS$/)).toBeVisible()
  await fill(page, { 验证码: await smsCode(server, joiner) })
  await button(page, '下一步').click()
  expect(page.url()).not.toContain('secret99')

  // Five digits aren't a code, nor are six of which one was deleted.
  const code = field(page, '邀请码')
  await code.fill(comId.slice(0, 5))
  await button(page, '确认').click()
  await expect(page.getByText('公司账号不能为空')).toBeVisible()
  await code.fill('999999')
  await code.press('Backspace')
  await expect(page.getByText('公司账号不能为空')).toHaveCount(0)
  await button(page, '确认').click()
  await expect(page.getByText('公司账号不能为空')).toBeVisible()
  await code.fill('999999')
  await button(page, '确认').click()
  await expect(page.getByText('公司账号不正确')).toBeVisible()
  await code.fill(`${comId.slice(0, 3)} ${comId.slice(3)}`)
  await button(page, '确认').click()
  await expect(front(page).getByText('管理员同意后会收到短信提示，即可登录')).toBeVisible()
  await button(page, '完成').click()

  await signIn(page, owner, 'secret99')
  await page.evaluate(async (comId) => {
    const user = JSON.parse(localStorage['wenvora.userInfo'])[0]
    const [application] = await (await fetch(`/admin/sys/userApply/list?comId=${comId}`)).json()
    await fetch(`/admin/sys/userApply/audit?id=${application.id}&userId=${user.user_id}`)
  }, comId)
  await openRoute(page, 'pages/personal/system_set')
  await button(page, '退出').click()
  await button(page, '是').click()
  await signIn(page, joiner, 'secret99')
  await button(page, '取消').click()
  await tab(page, '我的').click()
  await expect(front(page).getByText('新月科技')).toBeVisible()

  // Placed only after the sign-in.
  await page.evaluate(async (comId) => {
    const user = JSON.parse(localStorage['wenvora.userInfo'])[0]
    const level = await (await fetch(`/admin/system/company/get?comid=${comId}&pid=&flag=1`)).json()
    await fetch(`/admin/system/appuser/update?userId=${user.user_id}&deptid=${level.result.list[0].id}`)
  }, comId)
  const asked: string[] = []
  page.on('request', (request) => void (request.url().includes('/appuser/list?') && asked.push(request.url())))
  for (const menuAge of [0, 60]) {
    await tab(page, '消息').click()
    await page.evaluate((age) => {
      const key = Object.keys(localStorage).find((name) => name.includes('homelist_my'))!
      localStorage[key] = JSON.stringify({
        ...JSON.parse(localStorage[key]),
        time: Math.round(Date.now() / 1000) - age,
      })
    }, menuAge)
    await tab(page, '我的').click()
  }
  await expect(front(page).getByText('总经办')).toBeVisible()
  expect(asked, 'as often as for the menu').toHaveLength(1)

  // The account is gone, though the answer got lost.
  await openRoute(page, 'pages/personal/code_cancel')
  await fill(page, { 登录密码: 'secret99' })
  await server.desk('fault', { request: 'deleteUser', fate: 'unheard', times: '1' })
  await button(page, '注销账号').click()
  await button(page, '确定').click()
  await expect(front(page)).toHaveAttribute('data-route', 'pages/login/login')
})

test('changing between two accounts needs no password, and none lies in plain storage', async ({ page }) => {
  const enter = async (company: string) => {
    // As it is pasted from a phone's address book.
    await page.getByLabel('手机号').last().fill('\u202d138 0000 0009\u202c')
    await page.getByLabel('密码', { exact: true }).last().fill('wenvora123')
    await button(page, '请选择企业').click()
    await button(page, company).click()
    await button(page, '登录').click()
    await onPage(page, 'pages/news/home')
  }
  const signedInTo = async (company: string) => {
    await onPage(page, 'pages/news/home')
    await tab(page, '我的').click()
    await expect(front(page).getByText(company)).toBeVisible()
    await button(page, '设置').click()
    await button(page, '切换公司').click()
  }
  await page.goto('/')
  await enter('远山贸易')
  await signedInTo('远山贸易')
  await front(page).getByText('切换账号').click()
  await enter('青禾设计')
  await signedInTo('青禾设计')
  await front(page).getByText('账号：wangyifan_ys').click()
  await signedInTo('远山贸易')
  await front(page).getByText('账号：wangyifan_qh').click()
  await signedInTo('青禾设计')
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain('wenvora123')

  // The password was changed on another phone.
  const refusal = { json: { ret: -1, msg: '账号或密码错误' } }
  await page.route('**/system/app/login*', (route) => route.fulfill(refusal), { times: 1 })
  await front(page).getByText('账号：wangyifan_ys').click()
  await button(page, '输入新密码').click()
  await expect(field(page, '手机号')).toHaveValue('wangyifan_ys')
  await expect(front(page).getByText('切换到“远山贸易”')).toBeVisible()
  await page.goBack()

  await button(page, '删除远山贸易的账号').click()
  await button(page, '是').click()
  await expect(front(page).getByText('账号：wangyifan_ys')).toHaveCount(0)
  await expect(front(page).getByText('当前使用')).toBeVisible()
})

test('without WeChat, an account that is bound to it changes by its password', async ({ page }) => {
  await page.addInitScript(() => Object.assign(globalThis, { __WENVORA_SETTINGS__: { standIns: false } }))
  await page.goto('/')
  // The leader's is bound.
  await signIn(page, phones.leader)
  await openRoute(page, 'pages/login/login')
  await signIn(page, phones.staff)
  await openRoute(page, 'pages/login/updatecompany')
  await front(page).getByText(`账号：${phones.leader}`).click()
  await onPage(page, 'pages/news/home')
  await tab(page, '我的').click()
  await expect(button(page, '周明远')).toBeVisible()
})

test('two windows of one browser agree on who is signed in', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const other = await page.context().newPage()
  await other.goto('/')
  await openRoute(other, 'pages/personal/system_set')
  await openRoute(page, 'pages/personal/personal_info')
  await button(other, '退出').click()
  await button(other, '是').click()
  await expect(front(page).getByText('已在另一个窗口退出登录。')).toBeVisible()
  await onPage(page, 'pages/login/login')
  await signIn(other, phones.leader)
  await onPage(page, 'pages/news/home')
  await tab(page, '我的').click()
  await expect(button(page, '周明远')).toBeVisible()
})

test('a forgotten password: wrong and expired codes are refused, the right one sets a new password', async ({
  page,
  server,
}) => {
  // Nobody else's journey signs in with this one.
  const phone = '13800000012'
  await page.goto('/')
  await button(page, '忘记密码?').click()
  await fill(page, { 手机号: '1380000010', 设置新密码: 'fresh-one', 确认新密码: 'fresh-one' })
  await button(page, '获取验证码').click()
  await expect(page.getByText('请输入正确手机号!')).toBeVisible()
  // The server refuses this number: no code, no countdown.
  await fill(page, { 手机号: '12345678901' })
  await button(page, '获取验证码').click()
  await expect(page.getByText('电话号码格式不正确')).toBeVisible()
  await fill(page, { 手机号: phone })
  await button(page, '获取验证码').click()
  await expect(front(page).getByText(/^1\d\dS$/)).toBeVisible()

  const code = await smsCode(server, phone)
  const reset = async (typed: string) => {
    await fill(page, { 验证码: typed })
    await button(page, '重置并登录').click()
  }
  await reset(code === '000000' ? '111111' : '000000')
  await expect(page.getByText('验证码错误，请重新输入！')).toBeVisible()
  await server.desk('expireCode', { phone })
  await reset(code)
  await expect(page.getByText('验证码失效，请重新获取！')).toBeVisible()
  await fetch(`${server.url}/admin/system/company/randomCreate?phone=${phone}`)
  await server.desk('fault', { request: 'updatePassword', fate: 'unheard', times: '1' })
  await reset(await smsCode(server, phone))
  await onPage(page, 'pages/login/login')
  await signIn(page, phone, 'fresh-one')
})

test('the profile keeps what the server has saved, and only that', async ({ signedIn }) => {
  const page = await signedIn('13800000107')
  await tab(page, '我的').click()
  await button(page, '编辑签名').click()
  await front(page).getByPlaceholder('请输入内容').fill('一步 & 一步\n"#100%"')
  await button(page, '确认').click()
  await onPage(page, 'pages/personal/user_info')
  await expect(front(page).getByText('一步 & 一步 "#100%"')).toBeVisible()

  await button(page, '江一帆').click()
  await button(page, /^性别/).click()
  await button(page, '女').click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await page.route('**/system/appuser/update*', (route) => route.fulfill({ json: { ret: 2, msg: '' } }))
  await button(page, /^性别/).click()
  await button(page, '男').click()
  await expect(page.getByText('修改失败')).toBeVisible()
  await expect(button(page, /^性别/)).toContainText('女')
  await page.goBack()
  await onPage(page, 'pages/personal/user_info')
})

test('a new avatar is cut and shown; a refused one leaves the old', async ({ signedIn }) => {
  const page = await signedIn('13800000108')
  await openRoute(page, 'pages/personal/personal_info')
  const choose = async (colour: string) => {
    const picture = await page.evaluate((fill) => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 900, height: 600 })
      const context = canvas.getContext('2d')!
      context.fillStyle = fill
      context.fillRect(0, 0, 900, 600)
      return canvas.toDataURL().split(',')[1]!
    }, colour)
    const buffer = Buffer.from(picture, 'base64')
    await chooseFiles(front(page).getByText('头像'), { name: 'me.png', mimeType: 'image/png', buffer })
    await expect(front(page).locator('.cropper-container')).toBeVisible()
    await button(page, '确定').click()
  }
  const avatar = front(page).locator('.avatar img')
  await choose('#2fa572')
  await expect(page.getByText('上传成功')).toBeVisible()
  await expect(avatar).toHaveJSProperty('naturalWidth', 480)
  const before = await avatar.getAttribute('src')

  await page.route('**/uploadJoint', (route) => route.fulfill({ body: '\\{"ret":-1,"msg":"图片不符合要求"}' }))
  await choose('#e5484d')
  await expect(page.getByText('图片不符合要求')).toBeVisible()
  await expect(avatar).toHaveAttribute('src', before!)
  expect(await page.evaluate(() => localStorage['wenvora.userInfo'])).toContain(new URL(before!).pathname.slice(6))
  await openRoute(page, 'pages/login/updatecompany')
  await expect(front(page).locator('.account img')).toHaveAttribute('src', before!)
})

test('refused, a hand-over and a deletion of the account change nothing and say why', async ({ signedIn }) => {
  const page = await signedIn(phones.otherAdmin)
  await openRoute(page, 'pages/personal/personal_info')
  await front(page).getByText('移交企业管理员').click()
  await button(page, '确认').click()
  await expect(page.getByText('请选择新的管理员')).toBeVisible()
  await front(page).getByRole('checkbox', { name: '何青' }).click()
  await button(page, '确认').click()
  await expect(page.getByText('不能移交给自己')).toBeVisible()
  await page.route('**/coverManager*', (route) => route.fulfill({ json: { ret: -1, msg: '该成员已离职' } }))
  await front(page).getByRole('checkbox', { name: '陆川' }).click()
  await button(page, '确认').click()
  await front(page).locator('.van-dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('该成员已离职')).toBeVisible()

  await openRoute(page, 'pages/personal/code_cancel')
  await fill(page, { 登录密码: 'wrong-one' })
  await button(page, '注销账号').click()
  await expect(page.getByText('密码验证失败')).toBeVisible()
  // As an iPhone fills in what it has kept.
  await field(page, '登录密码').evaluate((input: HTMLInputElement) => {
    input.value = 'wenvora123'
    input.dispatchEvent(new Event('change'))
  })
  await button(page, '注销账号').click()
  await front(page).locator('.van-dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('您是唯一的企业管理员，请先移交企业管理员')).toBeVisible()
  await page.goto('/')
  await tab(page, '我的').click()
  await expect(button(page, '何青')).toBeVisible()
})

test("the company's id is copied by plain HTTP too, where browsers give no clipboard", async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.evaluate(() => Object.defineProperty(navigator, 'clipboard', { value: undefined }))
  await openRoute(page, 'pages/personal/companyID')
  const id = await front(page).locator('b').innerText()
  await button(page, '复制公司ID').click()
  await expect(page.getByText('已复制')).toBeVisible()
  await expect(button(page, '复制公司ID')).toBeFocused()
  await openRoute(page, 'pages/personal/questions')
  await field(page, '联系方式:').press('ControlOrMeta+V')
  await expect(field(page, '联系方式:')).toHaveValue(id)
})

test('web pages in frames reach neither the app nor its storage', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openRoute(page, 'pages/application/university/university_home')
  const frame = front(page).frameLocator('iframe')
  await expect(frame.getByText('userId')).toBeVisible()
  const reach = () => {
    try {
      return String(parent.document.title + localStorage.length)
    } catch (error) {
      return (error as Error).name
    }
  }
  expect(await frame.locator('body').evaluate(reach)).toBe('SecurityError')
})
