import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, signIn, tab, tapTwice, test } from '../road'
import { translate } from '../translate'

const open = async (page: Page) => {
  await page.goto('/gallery/')
  await page.getByText('window', { exact: true }).click()
  await expect(front(page).locator('h1')).toHaveText('第 0 层')
}
const tap = (page: Page, name: string) => button(page, name).click()
// A page's content may have a heading of the first rank, too.
const title = (page: Page) => front(page).locator('h1').first()
const log = (page: Page) => page.evaluate(() => (globalThis as { windowLog?: string[] }).windowLog ?? [])

test('the same route opened three times gives three pages with their own text and scroll position', async ({
  page,
}) => {
  await open(page)
  for (const [text, line] of [
    ['一', 20],
    ['二', 40],
  ] as const) {
    await front(page).getByLabel('文字').fill(text)
    await front(page).getByText(`第 ${line} 行`, { exact: true }).scrollIntoViewIfNeeded()
    await tap(page, '打开下一层')
  }
  await expect(title(page)).toHaveText('第 2 层')
  await page.goBack()
  await expect(title(page)).toHaveText('第 1 层')
  await expect(front(page).getByText('第 40 行', { exact: true })).toBeInViewport()
  await expect(front(page).getByLabel('文字')).toHaveValue('二')
  await tap(page, '返回')
  await expect(title(page)).toHaveText('第 0 层')
  await expect(front(page).getByText('第 20 行', { exact: true })).toBeInViewport()
  await expect(front(page).getByLabel('文字')).toHaveValue('一')
})

test('a value with every awkward sign reaches the next page unchanged, also after a reload', async ({ page }) => {
  await open(page)
  const text = `a&b=c#d%25%?"'<b>+ 空格/\\😀`
  await front(page).getByLabel('文字').fill(text)
  await tap(page, '打开下一层')
  await expect(front(page).locator('[data-name=text]')).toHaveText(text)
  await page.reload()
  await expect(title(page)).toHaveText('第 1 层')
  await expect(front(page).locator('[data-name=text]')).toHaveText(text)
  await page.goBack()
  await onPage(page, 'pages/gallery/home')
})

test('a page opened by its address lies above the first tab', async ({ page }) => {
  await page.goto('/gallery/#/pages/gallery/window')
  // A browser's back key leaves an app that nobody has touched.
  await title(page).click()
  await page.goBack()
  await onPage(page, 'pages/gallery/home')
})

test('navigations queue, and hooks come in their order', async ({ page }) => {
  await open(page)
  await tap(page, '连开两层')
  await expect(title(page)).toHaveText('第 2 层')
  await tap(page, '替换')
  await expect(title(page)).toHaveText('第 3 层')
  await tap(page, '返回')
  await expect(title(page)).toHaveText('第 1 层')
  expect(await log(page)).toEqual([
    '0:show',
    '0:ready',
    '0:hide',
    ...(await log(page)).slice(3, -3),
    '3:hide',
    '3:unload',
    '1:show',
  ])
  await tap(page, '结束流程')
  await onPage(page, 'pages/gallery/home')
})

test('a double tap opens one page', async ({ page }) => {
  await open(page)
  await front(page).getByRole('button', { name: '打开下一层' }).dblclick()
  await expect(title(page)).toHaveText('第 1 层')
  await page.goBack()
  await expect(title(page)).toHaveText('第 0 层')
})

for (const reducedMotion of ['no-preference', 'reduce'] as const)
  test(`a finger's second tap reaches neither the page that the first opened nor the one below, motion: ${reducedMotion}`, async ({
    page,
  }) => {
    await page.emulateMedia({ reducedMotion })
    await open(page)
    await tap(page, '打开下一层')
    for (const [name, leadsTo] of [
      ['打开下一层', '第 2 层'],
      ['返回', '第 1 层'],
    ] as const) {
      await tapTwice(front(page).getByRole('button', { name }))
      await expect(title(page)).toHaveText(leadsTo)
    }
  })

test('two neighbours that are tapped at once near their border both take their tap', async ({ page }) => {
  await page.goto('/gallery/#/pages/gallery/recordPicker')
  const rows = front(page).getByRole('checkbox')
  await rows.nth(1).click({ trial: true })
  const { x, y } = (await rows.nth(1).boundingBox())!
  for (const side of [-6, 6]) await page.touchscreen.tap(x + 100, y + side)
  for (const row of [0, 1]) await expect(rows.nth(row)).toBeChecked()
})

test('taps count after the clock of the phone was set back', async ({ page }) => {
  await open(page)
  await page.clock.setFixedTime(Date.now() - 3_600_000)
  await tap(page, '打开下一层')
  await expect(title(page)).toHaveText('第 1 层')
})

test('the second tap on an answer does not reach the page behind the question', async ({ page }) => {
  await page.goto('/gallery/#/pages/gallery/actions')
  await tap(page, '删除')
  const answer = page.getByRole('button', { name: '确定' })
  await answer.click({ trial: true })
  const reached = await answer.evaluate(async (button) => {
    const { x, y, width, height } = button.getBoundingClientRect()
    const hit = () => document.elementFromPoint(x + width / 2, y + height / 2) as HTMLElement
    hit().click()
    await new Promise((resolve) => setTimeout(resolve, 150))
    return Boolean(hit().closest('.page'))
  })
  expect(reached).toBe(false)
  await expect(front(page).locator('[data-name=removed]')).toHaveText('1')
})

test('a title-bar button that was tapped before its page had come counts once the page offers it', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.leader)
  for (const [path, button, leadsTo] of [
    ['personal/changepassword', '完成', '请输入正确的原密码！'],
    // It waits for the server to tell the user's right too.
    ['application/sup/supplier/show_suppliers', '新建', '新建供应商'],
  ] as const) {
    let come = () => {}
    const slow = new Promise<void>((resolve) => (come = resolve))
    await page.route(/assets\/.*\.js/, (route) => slow.then(() => route.continue()))
    await page.evaluate((hash) => void (location.hash = hash), `/pages/${path}`)
    // While the window changes it takes no tap. That may begin a moment late.
    await page.waitForTimeout(500)
    const stands = `body:not(:has(.window-rest)) [data-route="pages/${path}"]`
    await page.waitForFunction((page) => document.querySelector(page), stands)
    // By force: other taps wait for the code.
    await front(page).getByRole('button', { name: button, exact: true }).click({ force: true })
    come()
    await expect(page.getByText(leadsTo)).toBeVisible()
    await page.unrouteAll()
  }
})

test('a page may consume a back press; a question closes before the page does', async ({ page }) => {
  await open(page)
  await front(page).getByLabel('拦住返回').check()
  await page.goBack()
  await page.goBack()
  await expect(title(page)).toHaveText('第 0 层')
  await front(page).getByLabel('拦住返回').uncheck()
  await page.goBack()
  await onPage(page, 'pages/gallery/home')
})

test('a choice returns to the page that asked; going back returns none', async ({ page }) => {
  await open(page)
  await tap(page, '选择')
  await front(page).getByLabel('文字').fill('选中')
  // The second tap doesn't reach the same button of the page below.
  await front(page).getByRole('button', { name: '交回文字' }).dblclick()
  await expect(front(page).locator('[data-name=answer]')).toHaveText('选中')
  await tap(page, '选择')
  await page.goBack()
  await expect(front(page).locator('[data-name=answer]')).toHaveText('没有选择')

  // After a reload nobody waits for the choice any more, and its user hears of it before making one.
  const told = page.getByText('未提交的内容没有保留')
  await tap(page, '选择')
  await expect(title(page)).toHaveText('第 1 层')
  await page.reload()
  await expect(told).toBeVisible()
  await button(page, '确定').click()
  await page.goBack()
  // The address follows a moment after the browser.
  await onPage(page, 'pages/gallery/home')
  await page.reload()
  await onPage(page, 'pages/gallery/home')
  await expect(told).toHaveCount(0)
})

test('a closed page does nothing any more', async ({ page }) => {
  await open(page)
  await tap(page, '关闭后再做事')
  await onPage(page, 'pages/gallery/home')
  await page.waitForTimeout(800)
  await onPage(page, 'pages/gallery/home')
  await expect(page.getByText('迟到的提示')).toHaveCount(0)
  expect(await log(page)).not.toContain('0:late timer')
})

test('a swipe from the left edge goes back, a short one does not', async ({ page }) => {
  await open(page)
  const swipe = async (distance: number) => {
    const client = await page.context().newCDPSession(page)
    const touch = (type: string, x?: number) =>
      client.send('Input.dispatchTouchEvent', {
        type: type as 'touchStart',
        touchPoints: x === undefined ? [] : [{ x, y: 400 }],
      })
    await touch('touchStart', 4)
    for (let x = 4; x <= distance; x += 10) {
      await touch('touchMove', x)
      await page.waitForTimeout(16)
    }
    await touch('touchEnd')
  }
  await swipe(40)
  await page.waitForTimeout(300)
  await expect(title(page)).toHaveText('第 0 层')
  await swipe(300)
  await onPage(page, 'pages/gallery/home')
})

test('every route opens with its title bar; an unknown one opens nothing', async ({ page }) => {
  await page.goto('/')
  await signIn(page, phones.staff)
  const visit = (path: string) => page.evaluate((hash) => void (location.hash = hash), `/${path}`)
  await visit('pages/personal/companyID')
  await expect(title(page)).toHaveText('公司ID')
  await expect(front(page).getByLabel('返回上一页')).toBeVisible()
  await visit('pages/nowhere')
  await onPage(page, 'pages/personal/companyID')
  await visit('pages/personal/changepassword')
  await expect(front(page).getByRole('button', { name: '完成' })).toBeVisible()
  await page.goBack()
  await page.goBack()
  await tab(page, '应用').click()
  await onPage(page, 'pages/application/home')
})

test('on a tab, a back press closes the open menu; the next one leaves the app', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await tab(page, '通讯录').click()
  await front(page).locator('.title-side.right button').click()
  await expect(page.getByRole('menuitem', { name: '邀请加入' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('menuitem', { name: '邀请加入' })).toHaveCount(0)
  await onPage(page, 'pages/book/home')
  await page.waitForTimeout(300)
  await page.goBack().catch(() => undefined)
  await expect(page).toHaveURL('about:blank')
})

test('the address follows the pages again after the browser has refused it for a while', async ({ page }) => {
  await open(page)
  // As Safari does after 100 changes within 30 seconds.
  await page.evaluate(() => {
    const refuse = () => {
      throw new DOMException('too many', 'SecurityError')
    }
    Object.assign(history, { pushState: refuse, replaceState: refuse })
  })
  await tap(page, '打开下一层')
  await expect(title(page)).toHaveText('第 1 层')
  await page.evaluate(() => {
    Reflect.deleteProperty(history, 'pushState')
    Reflect.deleteProperty(history, 'replaceState')
  })
  await tap(page, '打开下一层')
  await expect(title(page)).toHaveText('第 2 层')
  await expect(page).toHaveURL(/depth=2/)
  for (const level of [1, 0]) {
    await page.goBack()
    await expect(title(page)).toHaveText(`第 ${level} 层`)
    await expect(page).toHaveURL(level ? /depth=1/ : /gallery\/window$/)
  }
})

test('on a page that the browser translates, what changes is read and translated, too', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const visit = (path: string) => page.evaluate((hash) => void (location.hash = hash), `/pages/${path}`)
  await page.evaluate(translate)
  await visit('finance/myfinance/myfinance_addnew')
  const toast = page.getByRole('status').locator('font')
  await button(page, '保存').click()
  await expect(toast).toHaveText('请输入人员姓名')
  await front(page).getByLabel('姓名').fill('方圆')
  await button(page, '保存').click()
  await expect(toast).toHaveText('请选择性别')

  // What makes room for a sign of waiting comes back once.
  await visit('personal/code_cancel')
  await front(page).getByLabel('登录密码', { exact: true }).fill('wrong-one')
  await button(page, '注销账号').click()
  await expect(toast).toHaveText('密码验证失败')
  await expect(button(page, '注销账号')).toBeVisible()
})

test('the forward key changes nothing', async ({ page }) => {
  await open(page)
  await tap(page, '打开下一层')
  await tap(page, '返回')
  await expect(title(page)).toHaveText('第 0 层')
  await page.goForward()
  await page.waitForTimeout(500)
  await expect(title(page)).toHaveText('第 0 层')
  await page.goBack()
  await onPage(page, 'pages/gallery/home')
})

test('a page that cannot draw its record says so, offers another try and can be left', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const visit = (path: string) => page.evaluate((hash) => void (location.hash = hash), `/pages/application/${path}`)
  await visit(`recruit/recruit_postdetail?value=${encodeURIComponent('{"name":"会计","positongWelfare":5}')}`)
  await front(page).getByText('页面无法显示').click()
  await expect(front(page).getByText('页面无法显示')).toBeVisible()
  await front(page).getByLabel('返回上一页').click()
  await onPage(page, 'pages/news/home')

  // Here the record comes once the page stands.
  await page.route('**/holidayApprovalList*', (route) =>
    route.fulfill({ json: { ret: 0, msg: '', result: { approvalList: [null] } } }),
  )
  await visit('approve/leavetype')
  await expect(front(page).getByText('内容无法显示')).toBeVisible()
  await page.unroute('**/holidayApprovalList*')
  await tap(page, '重新加载')
  await expect(front(page).getByText('年假')).toBeVisible()
})
