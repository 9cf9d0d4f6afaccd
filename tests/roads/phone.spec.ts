import { expect, front, phones, signIn, tab, test } from '../road'

// The app takes its ways of a phone here; the plugins answer as they do in browsers.
test('on a phone the session outlasts a restart, and passwords lie only in the protected store', async ({ page }) => {
  const faults: string[] = []
  page.on('pageerror', (error) => faults.push(error.message))
  await page.addInitScript(() => Object.assign(globalThis, { CapacitorCustomPlatform: { name: 'phone', plugins: {} } }))
  await page.goto('/')
  await signIn(page, phones.staff)
  await page.reload()
  await tab(page, '我的').click()
  await expect(front(page).getByText('销售代表')).toBeVisible()

  const stored = await page.evaluate(() => Object.entries({ ...localStorage }))
  const secrets = stored.filter(([, value]) => value.includes('wenvora123'))
  expect(stored.map(([key]) => key)).toContain('CapacitorStorage.userInfo')
  expect(secrets.map(([key]) => key)).toEqual(['capacitor-storage_password.3'])
  expect(faults).toEqual([])
})
