import type { APIResponse, Locator, Page, Route } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import type { ApprovalApplication, ApprovalStepEntry } from '../../src/pages/application/approve/types'
import { button, chooseFiles, expect, file, front, onPage, phones, test } from '../road'
import type { TestServer } from '../server'

const [boss, applicant, accountant, helper] = [1, 3, 21, 22]
const helperPhone = '13800000102'

/** Asks the server as the app does, to bring an application where a road begins. */
async function ask(server: TestServer, name: keyof typeof adminPaths, values: Record<string, string | number>) {
  const body = new URLSearchParams(Object.entries(values).map(([key, value]) => [key, String(value)]))
  const answer = await fetch(`${server.url}/admin${adminPaths[name]}`, { method: 'POST', body })
  return (await answer.json()).result
}

async function send(server: TestServer, template: string, more: Record<string, string | number> = {}): Promise<number> {
  const { approvaClasslList } = await ask(server, 'approvalProcessShow', { userId: applicant, condition: template })
  const approvalId = approvaClasslList[0].ApprovalList[0].id
  const start = await ask(server, 'approvalConver', { approvalId, userId: applicant })
  const content = `测试${Math.random()}`
  const sent = await ask(server, 'applyApproval', { ...start, approvalId, userId: applicant, content, ...more })
  return sent.applytypeId
}

const show = (server: TestServer, applytypeId: number, userId = applicant): Promise<ApprovalApplication> =>
  ask(server, 'applyProcessDetailShow', { applytypeId, userId })
const pending = async (server: TestServer, id: number): Promise<ApprovalStepEntry[]> =>
  (await show(server, id)).approvalList.filter((entry) => entry.approvalType === 0)
const handlers = async (server: TestServer, id: number) => (await pending(server, id)).map((entry) => entry.name)

async function open(page: Page, name: string): Promise<void> {
  const route = `pages/application/approve/${name}`
  await page.evaluate((address) => void (location.hash = address), `/${route}`)
  await onPage(page, route.split('?')[0]!)
}
const detail = (page: Page, id: number) => open(page, `approve_process_custombyme?applytypeId=${id}&needback=1`)

const row = (page: Page, label: string) => front(page).locator('.van-field', { hasText: label })
const sheet = (page: Page) => front(page).locator('.van-popup:visible')

/** Rests a finger on something for a moment. */
async function hold(page: Page, target: Locator): Promise<void> {
  const { x, y } = (await target.boundingBox())!
  const touch = await page.context().newCDPSession(page)
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 90, y: y + 20 }] })
  await front(page).getByRole('menu').waitFor()
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** Agrees in the opened detail page. */
async function agree(page: Page, reason = ''): Promise<void> {
  await button(page, '同意').click()
  await sheet(page).getByLabel('理由').fill(reason)
  await sheet(page).getByRole('button', { name: '确定' }).click()
}

test('a custom application takes fields of every type, a picture, a document and copies', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  const theme = '仓库照明 & 配电'
  await open(page, 'apply')
  await front(page).getByPlaceholder('搜索流程名称').fill('采购')
  await expect(front(page).getByText('请假申请')).toHaveCount(0)
  await front(page).getByText('采购申请').click()
  await row(page, '流程主题').locator('input').fill(theme)
  await row(page, '物品名称').locator('input').fill('灯管')
  await row(page, '规格说明').locator('textarea').fill('18W & 暖光')
  await row(page, '数量').locator('input').click()
  await button(page, '正负号').click()
  await page.keyboard.type('40')
  await row(page, '期望到货日期').click()
  await sheet(page).getByText('确定').click()
  await row(page, '验收时间').click()
  await sheet(page).getByText('下一步').click()
  await sheet(page).getByText('确定').click()
  await row(page, '付款方式').click()
  await front(page).getByText('现金').click()
  await front(page).getByText('月结').click()
  await button(page, '确定').click()
  await row(page, '用途').click()
  await front(page).getByText('日常办公').click()
  await front(page).getByText('仓储').click()
  await page.goBack()
  await expect(row(page, '用途')).toContainText('日常办公,仓储')
  await chooseFiles(button(page, '添加图片'), file('现场.svg'))
  await chooseFiles(front(page).locator('.documents').getByText('添加'), file('报价单.pdf', 'application/pdf'))
  await row(page, '抄送人').click()
  await button(page, '选择抄送人').click()
  await front(page).getByText('财务部').click()
  await front(page).getByRole('checkbox', { name: '白雪' }).click()
  await button(page, '确定').click()
  await expect(front(page).locator('.van-swipe-cell')).toContainText('白雪')
  await button(page, '返回').click()

  // The values travel joined by "&".
  await button(page, '下一步').click()
  await expect(page.getByText('“规格说明”中不能输入&符号')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await row(page, '规格说明').locator('textarea').fill('18W，暖光')
  await button(page, '下一步').click()
  await onPage(page, 'approve')
  await expect(front(page).locator('.application-row').first()).toContainText('周明远审批中')

  const { newList } = await ask(server, 'myapplyProcessList', { userId: applicant, condition: theme, pageNum: 0 })
  const { applytype, selectSeeUserId } = await show(server, newList[0].applytypeId)
  const values = applytype.map(({ tvalue }) => tvalue)
  expect(values.toSpliced(3, 2)).toEqual(['灯管', '18W，暖光', '-40', '月结', '日常办公,仓储'])
  expect(values[3]).toMatch(/^\d{4}-\d\d-\d\d$/)
  expect(values[4]).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d$/)
  expect(JSON.parse(applytype[0]!.otherUrl!)).toMatchObject([{ fileName: '报价单.pdf' }])
  expect((await page.request.get(applytype[0]!.imgUrl)).status()).toBe(200)
  expect(selectSeeUserId).toHaveLength(1)
})

test('an application goes through its steps, one of them with a chosen approver', async ({ signedIn, server }) => {
  const theme = `货架${Math.random()}`
  const id = await send(server, '采购申请', { theme, value: 'v_0=货架&v_5=月结', seeUserL: accountant })
  const page = await signedIn(phones.leader)
  await open(page, 'needapprove')
  await front(page).getByPlaceholder('主题,申请人').fill(theme)
  await front(page).getByText('需要我审批的(1)').waitFor()
  await front(page).locator('.application-row').click()
  await agree(page, '请文静比价')
  await expect(front(page).getByText('请选择步骤“采购负责人审批”的审批人')).toBeVisible()
  await front(page).getByText('销售部').click()
  await front(page).getByText('蔡文静').click()
  await onPage(page, 'approve_process_custombyme')
  await expect(front(page).getByText('当前处理人：蔡文静')).toBeVisible()
  await expect(front(page).getByText('同意理由：请文静比价')).toBeVisible()
  await expect(button(page, '同意')).toHaveCount(0)
  // Neither a page below nor the list offers the decision once more.
  await page.goBack()
  await onPage(page, 'needapprove')
  await expect(front(page).getByText('没有找到相关流程')).toBeVisible()

  const [entry] = await pending(server, id)
  await ask(server, 'agreeorNotApproval', { applyTypeApprovalId: entry!.id, code: 1, myUserId: helper, userId: '' })
  const last = await signedIn(phones.admin)
  await detail(last, id)
  await agree(last)
  await expect(front(last).getByText('流程结束')).toBeVisible()

  const copied = await signedIn('13800000101')
  await open(copied, 'copytome')
  // A month that was chosen can be taken off again.
  const month = front(copied).locator('.filter-bar button').first()
  await month.click()
  await sheet(copied).getByText('确定').click()
  await expect(month).toHaveText(/^\d{4}-\d\d$/)
  await month.click()
  await copied.goBack()
  await expect(month).toHaveText(/^\d{4}-\d\d$/)
  await month.click()
  await sheet(copied).getByText('全部时间').click()
  await expect(month).toHaveText('选择时间')
  await front(copied).locator('.application-row').first().click()
  await expect(front(copied).getByText(theme)).toBeVisible()
})

test('two approvers side by side both decide before the next step opens', async ({ signedIn, server }) => {
  const id = await send(server, '费用报销')
  const page = await signedIn(phones.leader)
  await detail(page, id)
  await button(page, '添加审批人+').click()
  await page.getByText('跟我并行审批').click()
  await front(page).getByPlaceholder('搜索').fill('文静')
  await front(page).getByText('销售助理').click()
  await expect(front(page).getByText('当前处理人：蔡文静')).toBeVisible()
  await agree(page)
  await expect(front(page).getByText('周明远审批已通过')).toBeVisible()
  expect(await handlers(server, id)).toEqual(['蔡文静'])
  const other = await signedIn(helperPhone)
  await detail(other, id)
  await agree(other)
  await expect(front(other).getByText('当前处理人：刘思源')).toBeVisible()
})

test('of two approvers at the same moment, the later one gets the picker at once', async ({ signedIn, server }) => {
  const id = await send(server, '采购申请')
  const [own] = await pending(server, id)
  const beside = { applytypeId: id, applyTypeApprovalId: own!.id, stepNum: 0, approvalUserId: helper }
  await ask(server, 'approvalTemp', beside)
  const other = (await pending(server, id)).find((entry) => entry.userId === helper)!
  const page = await signedIn(phones.leader)
  await detail(page, id)
  await page.route('**/agreeorNotApproval*', async (route) => {
    await ask(server, 'agreeorNotApproval', { applyTypeApprovalId: other.id, code: 1, myUserId: helper })
    await route.continue()
  })
  await agree(page, '同意')
  await expect(front(page).getByText('请选择步骤“采购负责人审批”的审批人')).toBeVisible()
})

test('a leave application comes back to its applicant, is changed and goes out again', async ({ signedIn, server }) => {
  const times = { beginTime: '2026-05-06 00:00', endTime: '2026-05-07 18:00' }
  const pictures = `${server.url}/static/icon.svg,${server.url}/static/icon.svg?2`
  const id = await send(server, '请假申请', {
    ...times,
    dayCount: 2,
    type: 4,
    imgUrl: pictures,
    seeUserL: `${helper},${boss}`,
  })

  const page = await signedIn(phones.leader)
  await detail(page, id)
  await button(page, '驳回').click()
  await sheet(page).getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请填写理由')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).last().click()
  await sheet(page).getByLabel('理由').fill('天数请改为一天')
  await sheet(page).getByRole('button', { name: '确定' }).click()
  await front(page).getByText('提交申请(林小雨)').click()
  await expect(front(page).getByText('驳回理由：天数请改为一天')).toBeVisible()

  const own = await signedIn(phones.staff)
  await open(own, `approve_process_leavebyme?applytypeId=${id}&chooseback=1&needback=1`)
  await button(own, '已被驳回请修改').click()
  await onPage(own, 'askleave')
  for (const text of ['年假', '2026-05-06', '00:00', '2026-05-07', '18:00']) {
    await expect(front(own).locator('.van-field', { hasText: text }).first()).toBeVisible()
  }
  await expect(front(own).locator('.pictures img')).toHaveCount(2)
  await row(own, '请假天数').locator('input').fill('1')
  await row(own, '提交到').click()
  await front(own).getByText('人事备案').click()
  await expect(own.getByText('请从第一步开始！')).toBeVisible()
  await front(own).getByText('部门主管审批').click()
  await server.desk('fault', { request: 'applyApproval', fate: 'unheard', times: '1' })
  await button(own, '下一步').click()
  await onPage(own, 'approve')

  const { applytype, selectSeeUserId } = await show(server, id)
  expect(applytype[0]).toMatchObject({ ...times, dayCount: '1', typenameId: '4', imgUrl: pictures })
  expect(selectSeeUserId).toHaveLength(2)
  expect(await handlers(server, id)).toEqual(['周明远'])
})

test('in two windows one decision counts, and the second says why', async ({ signedIn, server }) => {
  const id = await send(server, '费用报销')
  const [one, other] = [await signedIn(phones.leader), await signedIn(phones.leader)]
  for (const page of [one, other]) {
    await detail(page, id)
    await button(page, '同意').click()
  }
  await sheet(one).getByRole('button', { name: '确定' }).click()
  await expect(front(one).getByText('当前处理人：刘思源')).toBeVisible()
  await sheet(other).getByRole('button', { name: '确定' }).click()
  await expect(other.getByText('该流程已处理，无需再次审批')).toBeVisible()
  await expect(front(other).getByText('当前处理人：刘思源')).toBeVisible()
  expect(await handlers(server, id)).toEqual(['刘思源'])
})

test('a decision counts though its answers get lost, and is never taken for the next one', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  for (const [next, told] of [
    ['同意', '操作成功！'],
    ['驳回', '上次的提交已生效'],
  ] as const) {
    const id = await send(server, '费用报销')
    await detail(page, id)
    // It arrives, and the network ends.
    const arriving = async (route: Route) => {
      await route.fetch()
      await server.desk('fault', { request: 'applyProcessDetailShow', fate: 'lost' })
      await route.abort()
    }
    await page.route('**/agreeorNotApproval*', arriving, { times: 1 })
    await agree(page, '收到')
    await expect(page.getByText('网络错误')).toBeVisible()
    await server.desk('mend', {})
    await page.goBack()
    await button(page, next).click()
    await sheet(page).getByRole('button', { name: '确定' }).click()
    await expect(page.getByText(told)).toBeVisible()
    await expect(sheet(page)).toHaveCount(0)
    await expect(front(page).getByText('当前处理人：刘思源')).toBeVisible()
    expect(await handlers(server, id)).toEqual(['刘思源'])
  }
})

test('who leaves a slow decision sees in the list that it has been taken', async ({ signedIn, server }) => {
  const theme = `慢${Math.random()}`
  await send(server, '费用报销', { theme })
  const page = await signedIn(phones.leader)
  await page.clock.install()
  await open(page, 'needapprove')
  await front(page).getByPlaceholder('主题,申请人').fill(theme)
  const rows = front(page).locator('.application-row')
  await expect(rows).toHaveCount(1)
  await rows.click()
  let arrive = () => {}
  await page.route('**/agreeorNotApproval*', async (route) => {
    await new Promise<void>((resolve) => (arrive = resolve))
    await route.continue()
  })
  await agree(page)
  await page.clock.fastForward(10_000)
  // The first press closes the sheet with the reason.
  await page.goBack()
  await page.goBack()
  await onPage(page, 'needapprove')
  await expect(rows).toHaveCount(1)
  arrive()
  await expect(rows).toHaveCount(0)
})

test('the second tap of a finger never answers what the first one asked', async ({ signedIn, server }) => {
  const id = await send(server, '费用报销')
  const page = await signedIn(phones.staff)
  await detail(page, id)
  const yes = page.getByRole('button', { name: '确定', exact: true })
  await button(page, '删除').click()
  const { x, y } = (await yes.boundingBox())!
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await expect(yes).toHaveCount(0)
  // Tapped within the page: from outside, a busy machine would make a double tap of it that is none.
  await button(page, '删除').evaluate(
    (remove: HTMLElement, place) => {
      remove.click()
      setTimeout(() => (document.elementFromPoint(place.x, place.y) as HTMLElement).click(), 150)
    },
    { x: x + 20, y: y + 10 },
  )
  await page.waitForTimeout(600)
  await expect(yes).toBeVisible()
  expect(await handlers(server, id)).toEqual(['周明远'])
})

test('whoever neither applied nor decides only looks', async ({ signedIn, server }) => {
  const id = await send(server, '费用报销', { seeUserL: helper })
  const page = await signedIn(helperPhone)
  // The server of a company may name the entry to everybody.
  await page.route('**/applyProcessDetailShow*', async (route) => {
    const json = await (await route.fetch()).json()
    json.result.remorkStep.flag = json.result.approvalList[0].id
    await route.fulfill({ json })
  })
  await detail(page, id)
  await expect(front(page).getByText('流程处于审批阶段')).toBeVisible()
  for (const name of ['撤回', '删除', '同意', '驳回', '催办']) await expect(button(page, name)).toHaveCount(0)
})

test('a damaged address or record leaves the rest of a page standing', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.route('**/myapplyProcessList*', async (route) => {
    const json = await (await route.fetch()).json()
    json.result.newList[0].creteTime = null
    await route.fulfill({ json })
  })
  await open(page, 'approve')
  await expect(front(page).locator('.application-row').nth(1)).toBeVisible()
  await open(page, 'cuschoosehome?value=%7B%22id')
  await expect(front(page).getByText('暂无可选项')).toBeVisible()
  await open(page, 'custom?approvalId=4&itemvalue=%7B%22id')
  await expect(row(page, '流程主题')).toBeVisible()
})

test('an application out of reach stays on the form, and the second try makes one', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  const reason = `借用会议室${Math.random()}`
  await open(page, 'apply')
  await front(page).getByText('通用申请').click()
  await row(page, '申请理由').locator('textarea').fill(reason)
  await row(page, '提交到').click()
  await front(page).getByText('审批人').click()
  await button(page, '下一步').click()
  const choose = async () => {
    await front(page).getByPlaceholder('搜索').fill('文静')
    await front(page).getByText('销售助理').click()
  }
  // The server takes it, but the network ends before its answer.
  await page.route('**/applyApproval*', async (route) => {
    await route.fetch()
    await server.desk('fault', { request: 'myapplyProcessList', fate: 'lost' })
    await route.abort()
  })
  await choose()
  await expect(page.getByText('网络错误')).toBeVisible()
  await page.unroute('**/applyApproval*')
  await server.desk('mend', {})
  await expect(row(page, '申请理由').locator('textarea')).toHaveValue(reason)
  await button(page, '下一步').click()
  await choose()
  await onPage(page, 'approve')
  const { newList } = await ask(server, 'myapplyProcessList', { userId: applicant, pageNum: 0 })
  const sent = await Promise.all(newList.map((one: { id: number }) => show(server, one.id)))
  expect(sent.filter((one: ApprovalApplication) => one.applytype[0]!.content === reason)).toHaveLength(1)
})

test('two windows of one browser each send their own form', async ({ signedIn, server }) => {
  const one = await signedIn(phones.staff)
  const other = await one.context().newPage()
  await other.goto('/')
  const reasons = ['甲', '乙'].map((name) => `${name}${Math.random()}`)
  for (const [index, page] of [one, other].entries()) {
    await open(page, 'apply')
    await front(page).getByText('通用申请').click()
    await row(page, '申请理由').locator('textarea').fill(reasons[index]!)
    await row(page, '提交到').click()
    await front(page).getByText('审批人').click()
    await button(page, '下一步').click()
    await onPage(page, 'shenpi_people')
  }
  await front(one).getByText('销售部').click()
  await front(one).getByText('蔡文静').click()
  await onPage(one, 'approve')
  const { newList } = await ask(server, 'myapplyProcessList', { userId: applicant, pageNum: 0 })
  expect((await show(server, newList[0].id)).applytype[0]!.content).toBe(reasons[0])
})

test('an abandoned draft leaves nothing in the next application', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await open(page, 'apply')
  await front(page).getByText('用章申请').click()
  await row(page, '申请理由').locator('textarea').fill('半途而废')
  await row(page, '印章种类').click()
  await sheet(page).getByText('公章').click()
  await sheet(page).getByRole('button', { name: '确定' }).click()
  await row(page, '抄送人').click()
  await button(page, '选择抄送人').click()
  await front(page).getByPlaceholder('搜索').fill('文静')
  await front(page).getByRole('checkbox').click()
  // Away by the back key, from the picker to the chooser.
  for (const name of ['approve_apply_chaosongList', 'regionalseal', 'apply']) {
    await page.goBack()
    await onPage(page, name)
  }
  await front(page).getByText('用章申请').click()
  await expect(row(page, '申请理由').locator('textarea')).toHaveValue('')
  await expect(row(page, '印章种类')).toContainText('请选择')
  await expect(row(page, '抄送人')).toContainText('0')
})

test('several applications are put aside at once and come back in their list', async ({ signedIn, server }) => {
  const theme = `挂起${Math.random()}`
  for (const content of ['一', '二']) await send(server, '费用报销', { theme, content })
  await send(server, '用章申请')
  const page = await signedIn(phones.leader)
  await open(page, 'needapprove')
  await hold(page, front(page).locator('.application-row').first())
  await front(page).getByRole('menuitem', { name: '批量挂起' }).click()
  // What the search takes from the list isn't put aside with the rest.
  await front(page).getByLabel('选择用章申请').first().click()
  // A server may go on listing what is put aside.
  const listed = new Map<string, APIResponse>()
  await page.route(/approveByMe/, async (route) => {
    const url = route.request().url()
    const response = listed.get(url) ?? (await route.fetch())
    listed.set(url, response)
    await route.fulfill({ response })
  })
  const search = front(page).getByPlaceholder('主题,申请人')
  await search.fill(theme)
  await front(page).getByText('需要我审批的(2)').waitFor()
  await button(page, '批量挂起').click()
  await expect(page.getByText('请选择要挂机的流程！')).toBeVisible()
  for (const box of await front(page).getByLabel('选择费用报销').all()) await box.click()
  await button(page, '批量挂起').click()
  await sheet(page).getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('请选择挂起原因')).toBeVisible()
  await row(page, '挂起原因').click()
  await front(page).getByText('等待预算批复').click()
  await row(page, '恢复时间').click()
  await front(page).getByText('三个月').click()
  await server.desk('fault', { request: 'approvalPendingAdd', fate: 'unheard', times: '1' })
  await sheet(page).getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('操作成功！')).toBeVisible()
  await page.unroute(/approveByMe/)
  for (const text of ['', theme]) await search.fill(text)
  await expect(front(page).getByText('需要我审批的(0)')).toBeVisible()
  await open(page, 'approve_guaqihome')
  await front(page).getByPlaceholder('主题,申请人').fill(theme)
  await expect(front(page).locator('.application-row')).toHaveCount(2)
})
