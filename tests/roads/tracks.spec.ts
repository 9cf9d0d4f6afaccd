import type { Locator, Page } from '@playwright/test'
import { expect, front, phones, tab, test } from '../road'
import type { TestServer } from '../server'

/** Sets the clocks of the company and of the phone to a time in Shanghai. */
async function setTime(server: TestServer, time: string, page: Page): Promise<void> {
  await server.desk('attendanceClock', { time })
  await page.clock.setFixedTime(`${time.replace(' ', 'T')}:00+08:00`)
}

async function openArea(page: Page, name: string): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByRole('button', { name, exact: true }).click()
}

const number = async (label: Locator) => Number(/\d+/.exec(await label.innerText())![0])

test.afterEach(({ server }) => server.desk('attendanceClock', { time: '' }))

test('everybody stands in one of three lists, and those online on the map', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openArea(page, '实时位置')
  const pins = front(page).locator('.map-pin')
  const tabs = front(page).getByRole('tab')
  await expect(pins.first()).toBeVisible()
  const online = await number(tabs.nth(0))
  await expect(pins).toHaveCount(online)

  await front(page).locator('.map-pin', { hasText: '胡杨' }).click()
  await expect(front(page).locator('.leaflet-popup')).toContainText('上海市')

  for (const index of [1, 2]) {
    await tabs.nth(index).click()
    await expect(front(page).locator('.list-row:visible')).toHaveCount(await number(tabs.nth(index)))
  }

  await tabs.nth(0).click()
  await front(page).getByRole('button', { name: '在线员工' }).click()
  const people = front(page).getByRole('dialog').locator('.list-row')
  await expect(people).toHaveCount(online)
  await people.filter({ hasText: '周明远' }).click()
  await expect(front(page).getByRole('heading', { name: '周明远' })).toBeVisible()
  await expect(front(page).locator('.track-end')).toHaveCount(2)
})

test('a day is played from its first point to its last, and others are chosen by the calendar', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  // So early, today has three points.
  await setTime(server, '2027-03-03 00:04', page)
  await openArea(page, '轨迹记录')
  await front(page).getByText('林小雨').click()

  const start = front(page).locator('.track-end.first')
  const place = async (marker: Locator) => (await marker.boundingBox())!.x
  const [origin, goal] = [await place(start), await place(front(page).locator('.track-end.last'))]
  /** How much of the way from the first point to the last lies behind the marker. */
  const gone = async () => ((await place(start)) - origin) / (goal - origin)

  const replay = front(page).getByRole('button', { name: '回放' })
  await replay.click()
  await expect.poll(gone).toBeGreaterThan(0.3)
  await replay.click()
  await expect.poll(gone, { intervals: [50] }).toBeLessThan(0.2)
  await expect.poll(gone).toBeCloseTo(1)
  await expect(start).toHaveCount(1)

  const choose = async (day: string) => {
    await front(page).getByRole('button', { name: '文本' }).click()
    await front(page).getByRole('button', { name: '历史轨迹' }).click()
    await front(page).getByRole('dialog').getByRole('button', { name: day, exact: true }).click()
  }
  await choose('1')
  await expect(front(page).getByRole('listitem').filter({ hasText: '停留' }).first()).toContainText('上海市')
  await server.stop()
  await choose('2')
  await expect(front(page).getByText('网络错误')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(0)
  await server.start()
  await setTime(server, '2027-03-07 15:00', page)
  await front(page).getByRole('button', { name: '重新加载' }).click()
  await expect(front(page).getByRole('listitem').first()).toBeVisible()

  // A Saturday.
  await choose('6')
  await expect(front(page).getByText('当天没有轨迹')).toBeVisible()
  await front(page).getByRole('button', { name: '地图' }).click()
  await expect(front(page).locator('.map-view')).toBeVisible()
  await expect(front(page).locator('.track-end')).toHaveCount(0)
  await choose('7')
  await front(page).getByRole('button', { name: '地图' }).click()
  await expect(start).toBeVisible()
})
