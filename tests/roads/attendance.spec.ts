import type { Page } from '@playwright/test'
import { expect, front, phones, tab, test } from '../road'
import type { TestServer } from '../server'

const office = { latitude: 31.2306, longitude: 121.4739 }
const customer = { latitude: 31.1957, longitude: 121.4363 }

/** Sets the clocks of the company and of the phones to a time in Shanghai. */
async function setTime(server: TestServer, time: string, ...pages: Page[]): Promise<void> {
  await server.desk('attendanceClock', { time })
  for (const page of pages) await page.clock.setFixedTime(`${time.replace(' ', 'T')}:00+08:00`)
}

async function stand(page: Page, place: typeof office): Promise<void> {
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation(place)
}

async function openCheckIn(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByRole('button', { name: '考勤' }).click()
  await expect(front(page)).toHaveAttribute('data-route', 'pages/application/user_attence')
}

const row = (page: Page, name: string) => front(page).getByRole('listitem').filter({ hasText: name })
const reload = async (page: Page) => {
  await page.reload()
  await expect(row(page, '上午上班')).toBeVisible()
}

test.afterEach(({ server }) => server.desk('attendanceClock', { time: '' }))

test('a punch in time takes one tap; a late one needs a reason; one day follows the other', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await stand(page, office)
  await setTime(server, '2027-03-03 08:21', page)
  await openCheckIn(page)
  await row(page, '上午上班').getByRole('button', { name: '签到' }).click()
  await expect(row(page, '上午上班')).toContainText('已签到:08:21')

  await setTime(server, '2027-03-03 13:41', page)
  await reload(page)
  await row(page, '下午上班').getByRole('button', { name: '签到' }).click()
  const dialog = front(page).getByRole('dialog')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请填写迟到或早退理由！')).toBeVisible()
  await dialog.getByRole('textbox').fill('体检')
  await server.stop()
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText(/网络错误/)).toBeVisible()
  await expect(dialog.getByRole('textbox')).toHaveValue('体检')
  await server.start()
  await setTime(server, '2027-03-03 13:41', page)
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(row(page, '下午上班')).toContainText('迟到:13:41')
  await expect(dialog).toBeHidden()
  await row(page, '下午上班').getByText('迟到').click()
  await expect(front(page).getByText('体检')).toBeVisible()
})

test('without a position there is a clear way on', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await page.clock.install({ time: '2027-03-04T08:20:00+08:00' })
  await setTime(server, '2027-03-04 08:20')
  await openCheckIn(page)
  const signIn = row(page, '上午上班').getByRole('button', { name: '签到' })
  await signIn.click()
  await expect(front(page).getByRole('dialog')).toContainText('没有定位权限')
  await front(page).getByRole('button', { name: '确定' }).click()

  const answerWith = (code: number) =>
    page.evaluate((code) => {
      navigator.geolocation.getCurrentPosition = (_, fail) => {
        if (code) fail?.({ code } as GeolocationPositionError)
      }
    }, code)
  await answerWith(2)
  await signIn.click()
  await expect(page.getByText('请开启定位服务')).toBeVisible()

  await answerWith(0)
  await signIn.click()
  await expect(front(page).getByText('数据加载中……')).toBeVisible()
  await page.clock.fastForward(20_000)
  await expect(front(page).getByRole('button', { name: '重试' })).toBeVisible()
  await expect(front(page).getByText('数据加载中……')).toHaveCount(0)
})

test('a page left open overnight shows the new day', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  // From a Friday, with its four punches, to a Saturday without any.
  await page.clock.install({ time: '2027-03-05T23:50:00+08:00' })
  await setTime(server, '2027-03-05 23:50')
  await openCheckIn(page)
  await expect(front(page).getByText('星期五')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(4)
  await page.clock.fastForward('08:00:00')
  await expect(front(page).getByText('星期六')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(2)
  await expect(row(page, '上午上班')).toContainText('无考勤')
})
