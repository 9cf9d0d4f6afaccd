import type { Page } from '@playwright/test'
import { adminPaths } from '../../src/app/endpointPaths'
import type { ApprovalApplication } from '../../src/pages/application/approve/types'
import { button, expect, front, onPage, phones, tapTwice, test } from '../road'
import type { TestServer } from '../server'

const [boss, leader, applicant, accountant] = [1, 2, 3, 29]
const approve = 'pages/application/approve'

async function ask(server: TestServer, name: keyof typeof adminPaths, values: Record<string, string | number>) {
  const body = new URLSearchParams(Object.entries(values).map(([key, value]) => [key, String(value)]))
  const answer = await fetch(`${server.url}/admin${adminPaths[name]}`, { method: 'POST', body })
  return (await answer.json()).result
}

const show = (server: TestServer, applytypeId: number): Promise<ApprovalApplication> =>
  ask(server, 'applyProcessDetailShow', { applytypeId, userId: applicant })

async function decide(server: TestServer, applytypeId: number, myUserId: number, userId: number | '' = '') {
  const { approvalList } = await show(server, applytypeId)
  const entry = approvalList.find((one) => one.userId === myUserId && one.approvalType === 0)
  await ask(server, 'agreeorNotApproval', { applyTypeApprovalId: entry!.id, code: 1, myUserId, userId })
}

/** A saved template with these steps; without approvers they are all the leader's. */
async function create(
  server: TestServer,
  name: string,
  steps: string[],
  approvers: (number | '')[] = steps.map(() => leader),
): Promise<number> {
  await ask(server, 'processApprovalStepAllSave', {
    approvalName: name,
    approvalModel: 8,
    approvalProcessIntroduce: '说明',
    approvalProcessLabel: 1,
    stepName: steps.join(),
    approvalStepUserId: approvers.join(),
    userId: boss,
    comid: 100001,
  })
  return find(server, name)
}

async function find(server: TestServer, name: string): Promise<number> {
  const { approvaClasslList } = await ask(server, 'approvalProcessShow', { userId: applicant, condition: name })
  return approvaClasslList[0]?.ApprovalList[0].id
}

const stepNames = async (server: TestServer, approvaId: number) =>
  (await ask(server, 'processStepListByAll', { approvaId, type: 1 })).approvalList.map(
    ({ name }: { name: string }) => name,
  )

async function open(page: Page, name: string): Promise<void> {
  await page.evaluate((address) => void (location.hash = address), `/${approve}/${name}`)
  await onPage(page, `${approve}/${name.split('?')[0]}`)
}

const text = (page: Page, name: string) => front(page).getByText(name, { exact: true })
const row = (page: Page, label: string) => front(page).locator('.van-field', { hasText: label })
const sheet = (page: Page) => front(page).locator('.van-popup:visible')

/** Types a step's name into the small form and confirms it. */
async function nameStep(page: Page, name: string): Promise<void> {
  await sheet(page).getByLabel('步骤名称').fill(name)
  await sheet(page).getByRole('button', { name: '确认' }).click()
}

async function addStep(page: Page, name: string): Promise<void> {
  await button(page, '添加审批步骤').click()
  await nameStep(page, name)
  await expect(sheet(page)).toHaveCount(0)
}

/** Names that are refused stay in the form. */
async function tryFaultyNames(page: Page): Promise<void> {
  await button(page, '添加审批步骤').click()
  const faults = [
    ['财务,法务', '步骤名称中不能输入英文逗号'],
    ['临时步骤', '步骤名称不能为“临时步骤”'],
    ['', '请输入步骤名称'],
  ] as const
  for (const [name, fault] of faults) {
    await nameStep(page, name)
    await expect(page.getByText(fault, { exact: true })).toBeVisible()
    await expect(sheet(page).getByLabel('步骤名称')).toHaveValue(name)
  }
  await sheet(page).getByRole('button', { name: '取消' }).click()
  await expect(sheet(page)).toHaveCount(0)
}

async function swipeAway(page: Page, name: string): Promise<void> {
  await text(page, name).click({ button: 'right' })
  await front(page).locator('.van-swipe-cell', { hasText: name }).locator('.remove').last().click()
}

test('a new template takes no name that is taken, and no step that would steer the flow', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await open(page, 'approve_admin_name')
  await front(page).getByLabel('流程名称').fill('请假申请')
  await button(page, '下一步').click()
  await expect(page.getByText('该名称已被占用，请重新输入')).toBeVisible()
  await front(page).getByLabel('流程名称').fill('外出登记')
  await button(page, '下一步').click()
  await text(page, '通用模板').click()
  await button(page, '下一步').click()
  await expect(page.getByText('请填写审批步骤')).toBeVisible()
  await tryFaultyNames(page)
})

test('a new template is written back and forth and saved at once', async ({ signedIn, server }) => {
  const name = '合同 & 盖章'
  const page = await signedIn(phones.admin)
  await open(page, 'approve')
  await button(page, '管理').click()
  await text(page, '新建流程').click()
  await front(page).getByLabel('流程名称').fill(name)
  await button(page, '下一步').click()
  await text(page, '通用模板').click()

  await button(page, '添加审批步骤').click()
  await sheet(page).getByLabel('步骤名称').fill('初审')
  await row(page, '审批人').click()
  await text(page, '销售部').click()
  await text(page, '周明远').click()
  await expect(sheet(page)).toContainText('周明远')
  await sheet(page).getByRole('button', { name: '确认' }).click()
  for (const step of ['复审', '经办', '终审']) await addStep(page, step)
  await text(page, '复审').click({ button: 'right' })
  // The row slides shut: there the button stays longest.
  await tapTwice(front(page).locator('.van-swipe-cell', { hasText: '复审' }).locator('.remove').last(), 9 / 10)
  await button(page, '下一步').click()

  await front(page).getByLabel('流程介绍').fill('请附上扫描件')
  await button(page, '完成').click()
  await page.getByText('请选分类标签').waitFor()
  await page.getByRole('button', { name: '确定' }).click()
  await row(page, '分类标签').click()
  await text(page, '财务').click()
  await row(page, '抄送人').click()
  await button(page, '选择抄送人').click()
  await text(page, '财务部').click()
  await front(page).getByRole('checkbox', { name: '白雪' }).click()
  await button(page, '确定').click()
  await button(page, '返回').click()

  // All the way back to the name, and forth again.
  for (const route of ['approve/approve_admin_by', 'crm/case/case', 'approve/approve_admin_name']) {
    await button(page, '上一步').click()
    await onPage(page, `pages/application/${route}`)
  }
  await button(page, '下一步').click()
  await text(page, '通用模板').click()
  await expect(front(page).locator('.van-swipe-cell')).toHaveCount(3)
  await button(page, '下一步').click()
  await expect(front(page).getByLabel('流程介绍')).toHaveValue('请附上扫描件')
  await expect(row(page, '分类标签')).toContainText('财务')
  await expect(row(page, '抄送人')).toContainText('1人')

  await server.desk('fault', { request: 'processApprovalStepAllSave', fate: 'refuse', text: '请稍后再试', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  // Once more it arrives, and the network ends: what then stands under its name is itself.
  await server.desk('fault', { request: 'processApprovalStepAllSave', fate: 'unheard', times: '1' })
  await server.desk('fault', { request: 'approvalProcessAllShow', fate: 'lost', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await button(page, '上一步').click()
  await button(page, '下一步').click()
  await button(page, '完成').click()
  await onPage(page, `${approve}/approve_admin`)
  await expect(text(page, name)).toBeVisible()
  const approvaId = await find(server, name)
  expect(await stepNames(server, approvaId)).toEqual(['初审', '经办', '终审'])
  const [saved] = await ask(server, 'approvalDetail', { approvalId: approvaId })
  expect(saved).toMatchObject({ labeName: '财务', seeUserNum: 1, processIntroduce: '请附上扫描件' })
})

test('an application walks all steps of a new template, one of them without an approver', async ({
  signedIn,
  server,
}) => {
  const name = '合同存档'
  await create(server, name, ['初审', '经办', '终审'], [leader, '', boss])
  const own = await signedIn(phones.staff)
  await open(own, 'apply')
  await text(own, name).click()
  await row(own, '申请理由').locator('textarea').fill('年度合同')
  await row(own, '提交到').click()
  await text(own, '初审').click()
  await button(own, '下一步').click()
  await onPage(own, `${approve}/approve`)
  const { newList } = await ask(server, 'myapplyProcessList', { userId: applicant, condition: name, pageNum: 0 })
  const id = newList[0].applytypeId
  await decide(server, id, leader, accountant)
  await decide(server, id, accountant, boss)
  await decide(server, id, boss)
  const { approvalList } = await show(server, id)
  expect(approvalList.map((entry) => entry.approvalName)).toEqual(['流程结束', '终审', '经办', '初审'])
})

test('the steps of a saved template change at once', async ({ signedIn, server }) => {
  const id = await create(server, '设备报修', ['初审', '终审'])
  const start = await ask(server, 'approvalConver', { approvalId: id, userId: applicant })
  await ask(server, 'applyApproval', { ...start, approvalId: id, userId: applicant, content: '打印机卡纸' })

  const page = await signedIn(phones.admin)
  await open(page, 'approve_admin')
  await text(page, '设备报修').click()
  await row(page, '审批步骤').click()
  await tryFaultyNames(page)
  await button(page, '添加审批步骤').click()
  await row(page, '请选择添加步数').click()
  await text(page, '第1步').click()
  await nameStep(page, '受理')
  await expect(front(page).locator('.van-swipe-cell')).toHaveText([/受理/, /初审/, /终审/])
  await text(page, '受理').click()
  await nameStep(page, '登记')
  await expect(text(page, '登记')).toBeVisible()
  await swipeAway(page, '初审')
  await expect(page.getByText('禁止删除')).toBeVisible()
  await swipeAway(page, '登记')
  await expect(front(page).locator('.van-swipe-cell')).toHaveText([/初审/, /终审/])
  await addStep(page, '存档')
  await button(page, '返回').click()
  await expect(row(page, '审批步骤')).toContainText('3步')
  expect(await stepNames(server, id)).toEqual(['初审', '终审', '存档'])
})

test('the rest of a template changes with "完成", and what is under way outlives it', async ({ signedIn, server }) => {
  const id = await create(server, '车辆维修', ['初审', '终审'])
  const start = await ask(server, 'approvalConver', { approvalId: id, userId: applicant })
  const sent = { ...start, approvalId: id, userId: applicant, content: '换轮胎' }
  const { applytypeId } = await ask(server, 'applyApproval', sent)

  const page = await signedIn(phones.admin)
  await open(page, 'approve_admin')
  await text(page, '车辆维修').click()
  const rename = async (name: string) => {
    await row(page, '名称').click()
    await front(page).getByLabel('流程名称').fill(name)
    await button(page, '完成').click()
  }
  await rename('车辆保养')
  await expect(row(page, '名称')).toContainText('车辆保养')
  // Its old name is still its own.
  await rename('车辆维修')
  await rename('车辆保养')
  await button(page, '取消').click()
  await text(page, '车辆维修').click()
  await rename('车辆保养')
  // What a colleague has changed meanwhile stays.
  const theirs = { processIntroduce: '先报价', seeUserIdL: accountant, classId: 1 }
  await ask(server, 'approvalUpdate', { ...theirs, approvalId: id, processName: '车辆维修', modelType: 8, creid: boss })
  await button(page, '完成').click()
  await text(page, '车辆保养').click()
  await expect(text(page, '先报价')).toBeVisible()
  await expect(row(page, '抄送人')).toContainText('1人')
  await button(page, '删除').click()
  await expect(page.getByText('是否删除该流程')).toBeVisible()
  await server.desk('fault', { request: 'approvalDel', fate: 'unheard', times: '1' })
  await page.getByRole('button', { name: '是', exact: true }).click()
  await onPage(page, `${approve}/approve_admin`)
  await expect(text(page, '车辆保养')).toHaveCount(0)
  expect(await find(server, '车辆保养')).toBeUndefined()

  await decide(server, applytypeId, leader)
  await decide(server, applytypeId, leader)
  expect((await show(server, applytypeId)).approvalList.map((entry) => entry.approvalName)).toEqual([
    '流程结束',
    '终审',
    '初审',
  ])
})

test('a template that could not be loaded can neither be saved nor deleted', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await open(page, 'approve_admin')
  await server.desk('fault', { request: 'approvalDetail', fate: 'lost' })
  await text(page, '费用报销').click()
  await expect(front(page).getByText('网络错误')).toBeVisible()
  await expect(button(page, '完成')).toHaveCount(0)
  await expect(button(page, '删除')).toHaveCount(0)
  await server.desk('mend', {})
  await button(page, /重/).click()
  await expect(row(page, '名称')).toContainText('费用报销')
})

test('a model that is saved again still offers its options', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await page.evaluate(() => void (location.hash = '/pages/application/crm/case/case'))
  await text(page, '自定义模板').click()
  await front(page).getByLabel('模板名称').fill('用车模板')
  await button(page, '添加字段').click()
  await sheet(page).getByLabel('字段名称').fill('车型')
  await row(page, '字段类型').click()
  await text(page, '单选项').click()
  await front(page).getByLabel('选项', { exact: true }).fill('轿车,五座')
  await button(page, '确定').click()
  await expect(page.getByText('选项中不能输入英文逗号和&符号')).toBeVisible()
  await front(page).getByLabel('选项', { exact: true }).fill('轿车')
  await button(page, '返回').click()
  await sheet(page).getByRole('button', { name: '确认' }).click()
  await button(page, '完成').click()

  await button(page, '修改').click()
  await text(page, '通用模板').click()
  await expect(page.getByText('固定模板不可以修改')).toBeVisible()
  await text(page, '用车模板').click()
  await text(page, '车型').click()
  await sheet(page).getByLabel('字段名称').fill('车辆类型')
  await sheet(page).getByRole('button', { name: '确认' }).click()
  await front(page).getByRole('switch').click()
  await button(page, '完成').click()
  await expect(page.getByText('请选择统计类型')).toBeVisible()
  await row(page, '选择统计类型').click()
  await text(page, '出差').click()
  await button(page, '完成').click()
  await onPage(page, 'pages/application/crm/case/case')
  // Some servers tell no options here, by an empty list.
  await page.route('**/moelListByModeId*', async (route) => {
    const json = await (await route.fetch()).json()
    for (const field of json.result.approvalModelList) field.chooseList = []
    await route.fulfill({ json })
  })
  await button(page, '修改').click()
  await text(page, '用车模板').click()
  await button(page, '完成').click()
  await onPage(page, 'pages/application/crm/case/case')

  const { approvalModelList } = await ask(server, 'approvalModelList', { comid: 100001 })
  const id = await create(server, '用车', ['审批'])
  const change = { approvalId: id, processName: '用车', classId: 1, creid: boss }
  await ask(server, 'approvalUpdate', { ...change, modelType: approvalModelList.at(-1).id })
  await open(page, 'apply')
  await text(page, '用车').click()
  await row(page, '车辆类型').click()
  await expect(text(page, '轿车')).toBeVisible()
})

test('labels come and go, and templates outlive theirs', async ({ signedIn, server }) => {
  await create(server, '访客登记', ['审批'])
  const page = await signedIn(phones.admin)
  await open(page, 'approve_admin')
  await text(page, '访客登记').click()
  await row(page, '分类标签').click()
  await button(page, '编辑分类').click()
  await button(page, '添加分类').click()
  await sheet(page).getByLabel('分类名称').fill('前台')
  await sheet(page).getByRole('button', { name: '确定' }).click()
  await text(page, '前台').waitFor()
  await button(page, '完成').click()
  await text(page, '前台').click()
  await button(page, '完成').click()
  await expect(front(page).locator('.form-card', { hasText: '前台' })).toContainText('访客登记')
  await open(page, 'approve_admin_buildlabel')
  await swipeAway(page, '前台')
  await expect(text(page, '前台')).toHaveCount(0)
  await open(page, 'apply')
  await expect(text(page, '访客登记')).toBeVisible()
})

test('staff find no way in, and an address changes nothing', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await open(page, 'approve')
  await expect(front(page).getByText('申请流程')).toBeVisible()
  await expect(button(page, '管理')).toHaveCount(0)
  for (const name of ['approve_admin', 'approve_admin_name', 'approve_admin_updateintroduce?approvalId=3']) {
    await open(page, name)
    await expect(front(page).getByText('您没有流程管理权限')).toBeVisible()
    for (const label of ['完成', '下一步', '删除']) await expect(button(page, label)).toHaveCount(0)
  }
})

test('pickers that carry their flow in the address hand over to the page that follows', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  const cases = [
    ['approve_admin_department', ['财务部', '白雪', '确定'], 'approve_admin_chaosongList', '白雪'],
    ['approve_admin_people?id=4', ['白雪'], 'approve_admin_by', '白雪'],
    [
      'approve_admin_people?id=4&chooseupdateby=1&approvalId=5&contentinput=复核',
      ['白雪'],
      'approve_update_by',
      '白雪',
    ],
    ['approve_admin_people?id=4&torefer=1&approvalId=5', ['白雪'], 'torefer', '部门主管审批'],
    ['approve_department?askflag=1&seeUserIdL=2', ['财务部', '白雪', '确定'], 'approve_update_chaosongList', '周明远'],
    ['approve_admin_chaosongpeople?id=4&table=1', ['白雪', '确定'], 'approve_admin_chaosongList', '白雪'],
  ] as const
  for (const [address, taps, next, shown] of cases) {
    await open(page, address)
    for (const tap of taps) await text(page, tap).last().click()
    await onPage(page, `${approve}/${next}`)
    await expect(text(page, shown)).toBeVisible()
  }
})
