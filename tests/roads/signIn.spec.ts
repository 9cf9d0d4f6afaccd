import { expect, front, onPage, phones, signIn, tab, test } from '../road'

test('the first start asks for a sign-in; a wrong password keeps the fields; a reload stays signed in', async ({
  page,
}) => {
  await page.goto('/')
  await onPage(page, 'pages/login/login')
  for (const place of ['application/home', 'login/updatecompany', 'login/setweixin']) {
    await page.evaluate((route) => void (location.hash = `/pages/${route}`), place)
    await expect(page).toHaveURL(/pages\/login\/login$/)
  }
  await expect(page.locator('.tab-bar')).toHaveCount(0)
  await page.getByLabel('手机号').fill(phones.staff)
  await page.getByLabel('密码', { exact: true }).fill('wrong-password')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByText('账号或密码错误')).toBeVisible()
  await expect(page.getByLabel('手机号')).toHaveValue(phones.staff)
  await expect(page.getByLabel('密码', { exact: true })).toHaveValue('wrong-password')
  await signIn(page, phones.staff)
  await page.reload()
  await onPage(page, 'pages/news/home')
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('wenvora123')
})

test('who finds the browser without any room signs in and works all the same', async ({ page }) => {
  await page.addInitScript(() => {
    for (const place of [localStorage, sessionStorage]) {
      for (let size = 2 ** 22; size >= 1; size /= 2) {
        try {
          place.setItem(`other ${size}`, 'x'.repeat(size))
        } catch {
          // Smaller ones may still fit.
        }
      }
    }
  })
  await page.goto('/')
  await signIn(page, phones.staff)
  await front(page).locator('.talk').filter({ hasText: '周明远', hasNotText: '工作汇报' }).click()
  await expect(front(page).getByRole('log')).toContainText('辛苦了')
  expect(await page.evaluate(() => localStorage.getItem('wenvora.userInfo'))).toBeNull()
})

test('a phone with accounts in two companies chooses one', async ({ page }) => {
  await page.goto('/')
  // As an iPhone fills in what it has kept.
  for (const [label, text] of [
    ['手机号', phones.twoCompanies],
    ['密码', 'wenvora123'],
  ] as const)
    await page.getByLabel(label, { exact: true }).evaluate((field: HTMLInputElement, kept) => {
      field.value = kept
      field.dispatchEvent(new Event('change'))
    }, text)
  await page.getByRole('button', { name: '请选择企业' }).click()
  await page.getByRole('button', { name: '青禾设计' }).click()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await onPage(page, 'pages/news/home')
  await tab(page, '我的').click()
  await expect(front(page).getByText('青禾设计')).toBeVisible()
})

test('the account of the phone number now in the field signs in, however late the answers', async ({ page }) => {
  await page.route('**/user2/userForPhoen*', async (route) => {
    // The answer for the first number comes after the one for the second.
    const slow = route.request().url().includes(phones.twoCompanies)
    await new Promise((resolve) => setTimeout(resolve, slow ? 900 : 100))
    await route.continue()
  })
  await page.goto('/')
  await page.getByLabel('手机号').fill(phones.twoCompanies)
  await page.getByLabel('密码', { exact: true }).focus()
  await page.getByLabel('手机号').fill(phones.leader)
  await page.waitForTimeout(1100)
  await expect(page.getByText('请选择企业')).toHaveCount(0)
  await page.getByLabel('密码', { exact: true }).fill('wenvora123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await tab(page, '我的').click()
  await expect(front(page).getByText('周明远')).toBeVisible()
})

test('WeChat signs in the bound user, refuses the unbound one and offers the QR code when refused', async ({
  page,
}) => {
  await page.goto('/')
  const authorise = async (answer: string) => {
    await page.getByLabel('微信登录').click()
    await page.getByText(answer, { exact: true }).click()
  }
  await authorise('拒绝')
  await page.getByRole('button', { name: '关闭' }).click()
  await authorise('同意（未绑定账号的微信）')
  await expect(page.getByText('用户未绑定登录账号，请用账号密码登录！')).toBeVisible()
  await authorise('同意（已绑定账号的微信）')
  await onPage(page, 'pages/news/home')
})

test("the company's picture covers the second cold start for four seconds", async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const splash = page.getByAltText('公司内部启动页')
  await page.reload()
  await onPage(page, 'pages/news/home')
  await expect(splash).toHaveCount(0)
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('wenvora.companyImg') ?? ''))
    .toContain('data:image/jpeg;base64,')
  await page.reload()
  await expect(splash).toBeVisible()
  await expect(splash).toHaveCount(0)
})
