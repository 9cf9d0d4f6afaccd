import { expect, front, phones, signIn, tab, test } from '../road'
import { standInPhone, type System } from '../standInPhone'

for (const system of ['android', 'ios'] satisfies System[]) {
  test(`${system}: the session outlasts a restart, and passwords lie only in the protected store`, async ({
    page,
    server,
  }) => {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(error.message))
    const phone = await standInPhone(page, system, server.url)
    await page.goto('/')
    await signIn(page, phones.staff)
    await page.reload()
    await tab(page, '我的').click()
    await expect(front(page).getByText('销售代表')).toBeVisible()

    expect([...phone.kept.Preferences.keys()]).toContain('userInfo')
    expect([...phone.kept.Preferences.values()].join()).not.toContain('wenvora123')
    expect([...phone.kept.SecureStorage]).toEqual([['capacitor-storage_password.3', '"wenvora123"']])
    expect(await page.evaluate(() => ({ ...localStorage }))).toEqual({})
    expect(faults).toEqual([])
  })
}
