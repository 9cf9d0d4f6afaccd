import type { Locator, Page, Route } from '@playwright/test'
import { button, expect, front, phones, tab, test } from '../road'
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

/** Most of a screen up; the finger still lies on the map. */
async function dragMap(page: Page): Promise<void> {
  await page.mouse.move(24, 700)
  await page.mouse.down()
  await page.mouse.move(24, 120, { steps: 10 })
  // One that rests doesn't fling the map.
  await page.waitForTimeout(200)
}

const number = async (label: Locator) => Number(/\d+/.exec(await label.innerText())![0])

/** At each hour people stand elsewhere on the map: at some, a pop-up lies where the finger moves it. */
const morning = '2027-05-10 10:00'

test.afterEach(({ server }) => server.desk('attendanceClock', { time: '' }))

test('everybody stands in one of three lists, and those online on the map', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await server.desk('attendanceClock', { time: morning })
  // From far away, too.
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 23.13, longitude: 113.26 })
  await page.route(/getUserTrackAll/, async (route) => {
    await front(page).locator('.map-view').waitFor()
    await dragMap(page)
    await route.continue()
  })
  await openArea(page, '实时位置')
  const pins = front(page).locator('.map-pin')
  const tabs = front(page).getByRole('tab')
  // The people come while a finger moves the map.
  await expect(tabs.nth(0)).toContainText('(')
  await page.mouse.move(24, 100)
  await page.mouse.up()
  await expect(pins.first()).toBeVisible()
  const online = await number(tabs.nth(0))
  await expect(pins).toHaveCount(online)
  await expect(front(page).locator('path[fill="#427cdf"]')).toBeAttached()

  const pin = front(page).locator('.map-pin', { hasText: '胡杨' })
  await expect(pin).toBeInViewport()
  const [ring, face] = [await pin.locator('i').boundingBox(), await pin.locator('img').boundingBox()]
  expect(face).toEqual({ x: ring!.x + 2, y: ring!.y + 2, width: 38, height: 38 })
  await pin.click()
  const popup = front(page).locator('.leaflet-popup')
  await expect(popup).toContainText('上海市')
  // Near an edge, the map makes room for it first.
  await page.waitForTimeout(500)
  // Whoever has read it looks around.
  const place = (await pin.boundingBox())!
  await dragMap(page)
  await page.mouse.up()
  // Another app was in front meanwhile.
  await pin.evaluate((element) => [element.blur(), element.focus({ preventScroll: true })])
  await page.waitForTimeout(500)
  expect(await pin.boundingBox()).toEqual({ ...place, y: place.y - 580 })
  await dragMap(page)
  await page.mouse.up()
  await expect(pin).toBeAttached()
  await page.mouse.wheel(0, -100)
  await page.waitForTimeout(1000)
  await expect(popup).not.toBeInViewport()

  for (const index of [1, 2]) {
    await tabs.nth(index).click()
    await expect(front(page).locator('.list-row:visible')).toHaveCount(await number(tabs.nth(index)))
  }

  await tabs.nth(0).click()
  await front(page).getByRole('button', { name: '在线员工' }).click()
  const people = front(page).getByRole('dialog').locator('.list-row')
  await expect(people).toHaveCount(online)
  // The day of the company's clock, where he has gone a way already.
  await setTime(server, morning, page)
  await people.filter({ hasText: '周明远' }).click()
  await expect(front(page).getByRole('heading', { name: '周明远' })).toBeVisible()
  await expect(front(page).locator('.track-end')).toHaveCount(2)
})

test('the map of people begins at the phone, whatever is known first, and stays where it is moved', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await server.desk('attendanceClock', { time: morning })
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 31.23, longitude: 121.47 })
  const phone = page.locator('path[fill="#427cdf"]')
  const map = front(page).locator('.map-view')
  const pins = front(page).locator('.map-pin')
  const middle = async (element: Locator) => {
    const { x, y, width, height } = (await element.boundingBox())!
    return [x + width / 2, y + height / 2].map(Math.round)
  }
  await page.route(/getUserTrackAll/, async (route) => {
    await phone.waitFor({ state: 'attached' })
    const response = await route.fetch()
    const { result, ...answer } = await response.json()
    const crowd = Array.from({ length: 300 }, (_, userId) => ({ ...result.list0[userId % 9], userId }))
    await route.fulfill({ response, json: { ...answer, result: { ...result, list0: crowd } } })
  })
  await openArea(page, '实时位置')
  await expect(pins.first()).toBeVisible()
  expect(await middle(phone)).toEqual(await middle(map))
  // Those whom the map has no room for.
  const dots = await front(page).locator('path[stroke-width="8"]').getAttribute('d')
  expect(dots!.split('M').length).toBeGreaterThan(100)

  const scale = front(page).locator('.leaflet-control-scale-line')
  const begun = await scale.innerText()
  await map.hover()
  await page.mouse.wheel(0, 400)
  await expect(scale).not.toHaveText(begun)
  const place = await middle(pins.first())
  await front(page).getByRole('tab').last().click()
  // A keyboard opens elsewhere, and closes again.
  const size = page.viewportSize()!
  for (const height of [400, size.height]) await page.setViewportSize({ ...size, height })
  await front(page).getByRole('tab').first().click()
  expect(await middle(pins.first())).toEqual(place)
  const pin = (await pins.first().elementHandle())!
  await front(page).getByRole('tab').first().click()
  // Newer positions have come.
  await expect.poll(() => pin.evaluate((element) => element.isConnected)).toBe(false)
  await expect(scale).not.toHaveText(begun)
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

  // While the page slides in, its markers move too.
  await expect(front(page)).toHaveClass(/\bnone\b/)
  const start = front(page).locator('.track-end.first')
  const place = async (marker: Locator) => (await marker.boundingBox())!.x
  const [origin, goal] = [await place(start), await place(front(page).locator('.track-end.last'))]
  /** How much of the way from the first point to the last lies behind the marker. */
  const gone = async () => ((await place(start)) - origin) / (goal - origin)

  const replay = front(page).getByRole('button', { name: '回放' })
  await replay.click()
  await expect.poll(gone).toBeGreaterThan(0.3)
  // The marker is there for a moment only, so each frame is looked at.
  const begunAgain = start.evaluate(
    (marker, [from, to]) =>
      new Promise<void>((resolve) => {
        const look = () => {
          const part = (marker.getBoundingClientRect().x - from!) / (to! - from!)
          if (part < 0.2) resolve()
          else requestAnimationFrame(look)
        }
        look()
      }),
    [origin, goal],
  )
  await replay.click()
  await begunAgain
  await expect.poll(gone).toBeCloseTo(1)
  await expect(start).toHaveCount(1)

  // An address that comes late leaves the map where it was moved. Maps glide only while the clock goes.
  await page.clock.setSystemTime('2027-03-03T00:04:00+08:00')
  const late = async (route: Route) => {
    await dragMap(page)
    await page.mouse.up()
    await route.continue()
  }
  await page.route(/map\/address/, late, { times: 1 })
  const { x, y, height } = (await front(page).locator('.track-end.last').boundingBox())!
  await page.mouse.click(x + 15, y + height + 6)
  const popup = front(page).locator('.leaflet-popup')
  await expect(popup).toContainText('市')
  await page.waitForTimeout(500)
  await expect(popup).not.toBeInViewport()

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
  // Once the server can be reached again, the day loads by itself.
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

test('a vehicle keeps its photo until it is saved without', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await openArea(page, '车辆管理')
  await front(page).getByText('沪B·9T502').click()
  const photo = front(page).getByRole('button', { name: '查看图片 1' })
  await expect(photo).toBeVisible()

  const takeOff = async () => {
    await front(page).getByText('编辑', { exact: true }).click()
    await front(page).getByRole('button', { name: '删除图片' }).click()
    await button(page, '是').click()
    await expect(photo).toHaveCount(0)
  }
  await takeOff()
  await front(page).getByText('返回', { exact: true }).click()
  await expect(photo.locator('img')).toBeVisible()
  await takeOff()
  await front(page).getByText('完成', { exact: true }).click()
  await expect(front(page).getByText('车辆费用(元)')).toBeVisible()
  await expect(photo).toHaveCount(0)
})

test('costs move the total, and only who may change them can', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await openArea(page, '车辆管理')
  await front(page).getByText('沪D·53817').click()
  const total = front(page).locator('.total b')
  const before = Number(await total.innerText())
  const rises = (by: number) => expect.poll(async () => Number(await total.innerText()) - before).toBeCloseTo(by)
  const write = async (content: string, money: string) => {
    await front(page).getByLabel('费用项目').fill(content)
    await front(page).getByLabel('费用金额').fill(money)
    await front(page).getByRole('button', { name: '确定' }).click()
  }
  const cost = (content: string) => front(page).locator('.swipe-row', { hasText: content })
  await front(page).getByRole('button', { name: '添加' }).click()
  // The company has it, but the phone doesn't hear so.
  await server.desk('fault', { request: 'carMoneySale', fate: 'unheard', times: '1' })
  await write('洗车', '35.5')
  await rises(35.5)
  await cost('洗车').click({ button: 'right' })
  await cost('洗车').getByRole('button', { name: '修改' }).last().click()
  await write('洗车打蜡', '80')
  await rises(80)
  await cost('洗车打蜡').click({ button: 'right' })
  await cost('洗车打蜡').getByRole('button', { name: '删除' }).last().click()
  await rises(0)

  const staff = await signedIn(phones.staff)
  await openArea(staff, '车辆管理')
  await front(staff).getByText('沪A·88N26').click()
  await expect(front(staff).getByRole('button', { name: '添加' })).toBeVisible()
  await expect(front(staff).getByText('编辑', { exact: true })).toHaveCount(0)
  await expect(button(staff, /修改|删除/)).toHaveCount(0)

  // Without a locator it stays a vehicle.
  await front(staff).getByText('最后位置').click()
  await front(staff).getByRole('button', { name: '今日轨迹' }).click()
  await expect(front(staff).getByText('该车辆没有安装定位器')).toBeVisible()
})
