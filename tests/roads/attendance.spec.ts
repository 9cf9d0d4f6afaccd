import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'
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
  await onPage(page, 'pages/application/user_attence')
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
  // A punch whose answer gets lost is made all the same.
  await server.desk('fault', { request: 'checkworkStorage', fate: 'unheard', times: '1' })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(row(page, '下午上班')).toContainText('迟到:13:41')
  await expect(dialog).toBeHidden()
  await expect(page.getByText(/网络错误|该时段已不能打卡/)).toHaveCount(0)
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
  const dialog = front(page).getByRole('dialog')
  await expect(dialog).toContainText('请在浏览器的网站设置中允许')
  await button(page, '确定').click()
  // As by plain HTTP, where no setting helps.
  await page.evaluate(() => Object.defineProperty(globalThis, 'isSecureContext', { value: false }))
  await signIn.click()
  await expect(dialog).toContainText('浏览器只向 https 网页提供位置信息')
  await button(page, '确定').click()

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

test('a page left open follows the hours and the days, and its question ends with its row', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await stand(page, office)
  await page.clock.install({ time: '2027-03-05T10:59:00+08:00' })
  await setTime(server, '2027-03-05 10:59')
  await openCheckIn(page)
  const dialog = front(page).getByRole('dialog')
  await row(page, '上午上班').getByRole('button', { name: '签到' }).click()
  await dialog.getByRole('textbox').fill('陪客户看样品')
  // Who has begun to explain a punch may finish.
  await page.clock.fastForward('00:02:00')
  await setTime(server, '2027-03-05 11:01')
  await expect(row(page, '上午上班')).toContainText('已过期')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(row(page, '上午上班')).toContainText('迟到:11:01')

  await row(page, '上午下班').getByRole('button', { name: '签退' }).click()
  await expect(dialog).toBeVisible()
  await page.clock.fastForward('03:59:00')
  await expect(dialog).toBeHidden()
  await page.goBack()

  // From a Friday, with its four punches, to a Saturday without any.
  await page.clock.fastForward('08:50:00')
  await openCheckIn(page)
  await expect(front(page).getByText('星期五')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(4)
  await page.context().setGeolocation({ ...customer, accuracy: 9000 })
  await row(page, '下午下班').getByRole('button', { name: '签退' }).click()
  const asOutside = front(page).getByText('按范围外打卡')
  await expect(asOutside).toBeVisible()
  await page.clock.fastForward('08:00:00')
  await expect(front(page).getByText('星期六')).toBeVisible()
  // Friday's punch isn't made on Saturday.
  await asOutside.click()
  await expect(page.getByText('该时段已不能打卡')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(2)
  await expect(row(page, '上午上班')).toContainText('无考勤')

  // A day that can't be loaded is no day of rest.
  await server.stop()
  await page.clock.fastForward('24:00:00')
  await expect(front(page).getByText('网络错误请重试')).toBeVisible()
  await expect(front(page).getByRole('listitem')).toHaveCount(0)
  await front(page).getByRole('button', { name: '重新加载' }).click()
  await server.start()
  await expect(async () => {
    // It also loads by itself, once the server can be reached.
    await page.clock.fastForward('00:00:30')
    await expect(front(page).getByRole('listitem')).toHaveCount(2, { timeout: 1000 })
  }).toPass()
})

test('an out-of-range punch needs reason and photo, and the leader decides on it', async ({ signedIn, server }) => {
  test.slow()
  const page = await signedIn(phones.staff)
  const leader = await signedIn(phones.leader)
  await stand(page, customer)
  await setTime(server, '2027-03-08 08:15', page, leader)
  await openCheckIn(page)
  const dialog = front(page).getByRole('dialog')
  const confirm = () => dialog.getByRole('button', { name: '确定' }).click()
  const punch = (name: string) => row(page, name).getByRole('button', { name: /签/ }).click()
  const takePhoto = async () => {
    await chooseFiles(dialog.getByLabel('添加图片'), 'public/static/img/app/shezhi1.png')
    await expect(dialog.getByLabel('删除图片')).toBeVisible()
  }

  // Cancelled, then in time from the office: nothing of the first try goes out.
  await punch('上午上班')
  await dialog.getByRole('textbox').fill('在客户公司')
  await takePhoto()
  await dialog.getByRole('button', { name: '取消' }).click()
  await stand(page, office)
  const sent = page.waitForRequest('**/checkwork/storage*')
  await punch('上午上班')
  const { searchParams } = new URL((await sent).url())
  expect([searchParams.get('describe'), searchParams.get('imgurl')]).toEqual(['', ''])
  await expect(row(page, '上午上班')).toContainText('已签到:08:15')

  await stand(page, customer)
  await setTime(server, '2027-03-08 12:05', page)
  await reload(page)
  await punch('上午下班')
  await expect(dialog.getByRole('textbox')).toHaveValue('')
  await confirm()
  await expect(page.getByText('请填写范围外打卡理由！')).toBeVisible()
  await dialog.getByRole('textbox').fill('拜访客户')
  await confirm()
  await expect(page.getByText('请上传范围外打卡图片！')).toBeVisible()
  await takePhoto()
  // The punch arrives, its review doesn't: the row offers it.
  await page.route('**/saveRangeUser*', (route) => route.abort(), { times: 1 })
  await confirm()
  await expect(page.getByText('网络错误，审核未提交')).toBeVisible()
  await row(page, '上午下班').getByText('未提交审核').click()
  await dialog.getByRole('button', { name: '提交审核' }).click()
  await expect(row(page, '上午下班')).toContainText('审核中')
  await expect(dialog).toBeHidden()

  await leader.evaluate(() => void (location.hash = '/pages/application/kaoqingshenhe_home'))
  const item = front(leader).getByRole('article').filter({ hasText: '林小雨' })
  await expect(item).toContainText('拜访客户')
  await expect(item.getByLabel('查看图片 1')).toBeVisible()
  const opinion = front(leader).getByRole('dialog')
  await item.getByRole('button', { name: '同意' }).click()
  await opinion.getByRole('textbox').fill('已和客户核实')
  await opinion.getByRole('button', { name: '取消' }).click()
  // Why somebody agrees is no reason to refuse.
  await item.getByRole('button', { name: '拒绝' }).click()
  await opinion.getByRole('button', { name: '确定' }).click()
  await expect(leader.getByText('请填写拒绝理由')).toBeVisible()
  await opinion.getByRole('textbox').fill('没有报备')
  await opinion.getByRole('button', { name: '确定' }).click()
  await expect(item).toHaveCount(0)

  await page.evaluate(() => void (location.hash = '/pages/system/notice'))
  await expect(front(page).getByText('2027-03-08 12:05 上午下班：没有报备')).toBeVisible()
  await page.goBack()
  await expect(row(page, '上午下班')).toContainText('范围外签退:12:05')
  await row(page, '上午下班').getByText('审核未通过').click()
  await expect(dialog.getByText('没有报备')).toBeVisible()
})

const field = (page: Page, label: string) => front(page).locator('.van-field, .van-cell').filter({ hasText: label })
const bar = (page: Page, name: string) => front(page).locator('.title-bar').getByRole('button', { name }).click()

/** Takes what the open wheels show, after turning the hour's to the given one. */
async function chooseTime(page: Page, label: string, hour?: string): Promise<void> {
  await field(page, label).click()
  const sheet = front(page).locator('.van-picker').filter({ visible: true })
  if (hour) await sheet.locator('.van-picker-column').first().getByText(hour, { exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

async function newPlan(page: Page): Promise<void> {
  await page.evaluate(() => void (location.hash = '/pages/application/attence/attence_set'))
  await front(page).getByText('新建考勤').click()
  await onPage(page, 'pages/application/attence/new_attence_sethome')
}

test('a new plan starts empty after an edit that was given up', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await newPlan(page)
  await field(page, '特殊日期管理').click()
  await front(page).getByText('添加').click()
  await front(page).locator('.van-picker').getByRole('button', { name: '确定' }).click()
  await bar(page, '完成')
  await expect(field(page, '特殊日期管理')).toContainText('已设置')
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).click()
  await onPage(page, 'pages/application/attence/attence_set')
  await newPlan(page)
  await expect(field(page, '特殊日期管理')).toContainText('未设置')
})

test('a plan is made, saved despite a stopped server, and reopens as it was', async ({ signedIn, server }) => {
  test.slow()
  const page = await signedIn(phones.admin)
  await stand(page, office)
  await newPlan(page)
  await field(page, '考勤方案名称').getByRole('textbox').fill('展会&外勤 #1')
  await field(page, '参与考勤成员').click()
  await expect(front(page).getByText('暂无成员，请添加...')).toBeVisible()
  await bar(page, '添加')
  await front(page).getByRole('checkbox', { name: /安然/ }).click()
  await bar(page, '确认')
  await expect(front(page).getByRole('button', { name: '安然' })).toBeVisible()
  await page.goBack()
  await expect(field(page, '参与考勤成员')).toContainText('1人')

  await field(page, '考勤位置').click()
  await expect(front(page).getByText('上海市黄浦区人民大道100号')).toBeVisible()
  await front(page).getByRole('button', { name: '选择该位置' }).click()
  await expect(field(page, '考勤位置')).toContainText('上海市黄浦区人民大道10...')

  await field(page, '考情时间').click()
  for (const label of ['上午上班', '上午下班', '下午上班', '下午下班']) await chooseTime(page, label)
  await bar(page, '确定')
  await expect(page.getByText('请设置考核日期')).toBeVisible()
  // The times are kept all the same: the server then takes the usual work days.
  await page.goBack()
  await expect(field(page, '考情时间')).toContainText('已设置')
  await field(page, '考情时间').click()
  await expect(front(page).getByText('切换到一天两次打卡')).toBeVisible()
  await field(page, '时期').click()
  for (const name of ['每周一', '每周三']) await front(page).getByRole('checkbox', { name }).click()
  await front(page).getByText('每周三').click()
  await expect(front(page).locator('h1')).toHaveText('星期三')
  await front(page).getByText('切换到一天两次打卡').click()
  await chooseTime(page, '上午上班', '10')
  await bar(page, '确定')
  // A day with times of its own keeps them while others are ticked.
  await front(page).getByRole('checkbox', { name: '每周五' }).click()
  await bar(page, '确定')
  await bar(page, '确定')
  await expect(field(page, '考情时间')).toContainText('已设置')

  await field(page, '特殊日期管理').click()
  // The same date can't have punches and have none.
  for (const tab of ['打卡日期', '不打卡日期']) {
    await front(page).getByRole('tab', { name: tab, exact: true }).click()
    await front(page).getByText('添加', { exact: true }).click()
    const sheet = front(page).locator('.van-picker').filter({ visible: true })
    await sheet.getByRole('button', { name: '确定' }).click()
    await expect(sheet).toHaveCount(0)
  }
  await expect(front(page).getByText('删除')).toHaveCount(0)
  await bar(page, '完成')

  const meter = field(page, '考勤范围').getByRole('textbox')
  for (const refused of ['3001', '-5']) {
    await meter.fill(refused)
    await bar(page, '完成')
    await expect(page.getByText('请输入小于3000米的考勤范围')).toBeVisible()
    await expect(page.getByText('请输入小于3000米的考勤范围')).toHaveCount(0)
  }
  await meter.fill('3000')
  await server.stop()
  await bar(page, '完成')
  await expect(page.getByText('网络错误')).toBeVisible()
  await expect(field(page, '考勤方案名称').getByRole('textbox')).toHaveValue('展会&外勤 #1')
  await server.start()
  await bar(page, '完成')

  await front(page).getByText('展会&外勤 #1').click()
  await field(page, '考情时间').click()
  await expect(front(page).locator('section').filter({ hasText: '星期三' })).toContainText('10:01')
  await expect(front(page).locator('section').filter({ hasText: '星期五' })).toContainText('一天四次打卡')
  await page.goBack()
  await bar(page, '修改')
  await field(page, '特殊日期管理').click()
  await expect(front(page).getByText('删除')).toHaveCount(1)
})

test('only those with the right keep plans, however they reach the pages', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openCheckIn(page)
  await expect(row(page, '上午上班')).toBeVisible()
  await expect(front(page).getByRole('button', { name: '管理' })).toHaveCount(0)
  await page.evaluate(() => void (location.hash = '/pages/application/attence/new_attence_sethome'))
  await expect(front(page).getByText('您没有考勤管理权限')).toBeVisible()
  await expect(front(page).getByRole('button', { name: '完成' })).toHaveCount(0)
  await page.evaluate(() => void (location.hash = '/pages/application/attence/attence_dateset'))
  await expect(front(page).getByText('您没有日期管理权限')).toBeVisible()
})

test('the numbers of a month lead to as many punches', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await tab(page, '应用').click()
  await front(page).getByRole('button', { name: '打卡统计' }).click()
  await front(page).getByRole('tab', { name: '月度考勤' }).click()
  await front(page).getByRole('button', { name: '林小雨' }).click()
  for (const [name, title] of [
    ['迟到', '上班迟到'],
    ['未签退', '下班未签退'],
  ] as const) {
    const tile = front(page).getByRole('button', { name })
    const count = Number(/\d+/.exec(await tile.innerText())![0])
    await tile.click()
    await expect(front(page).locator('h1')).toHaveText(title)
    await expect(front(page).locator('.van-cell')).toHaveCount(count)
    await expect(front(page).getByRole('heading', { name: /^林小雨 \d+年\d+月$/ })).toBeVisible()
    await page.goBack()
  }
  await page.evaluate(() => void (location.hash = '/pages/application/attence/month_plan'))
  await expect(front(page).getByRole('paragraph').first()).toHaveText(/实际出勤\d+天/)
})
