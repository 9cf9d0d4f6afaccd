import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, tab, test } from '../road'

const text = (page: Page, name: string | RegExp) => front(page).getByText(name, { exact: true }).first()
const search = (page: Page) => front(page).getByRole('searchbox')

async function openProjects(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, /项目进度$/).click()
  await onPage(page, 'project_budge')
}

test('a new project shows its managers, dates and money; one of customer relations keeps what it has', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await button(page, '新增').click()
  await front(page).getByLabel('项目名称').fill('样品间 A&B#1')
  await front(page).getByLabel('投资规模').fill('12.5')
  await button(page, '完成').click()
  await expect(page.getByText('请选择项目负责人')).toBeVisible()
  await text(page, '请选择').click()
  for (const name of ['丁磊', '高翔']) await front(page).getByRole('checkbox', { name }).click()
  await button(page, '确定').click()
  await chooseFiles(button(page, '添加图片'), [file('a.svg'), file('b.svg')])
  await server.desk('fault', { request: 'projectCreateAdd', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await onPage(page, 'project_budge')
  const card = button(page, /样品间 A&B#1/)
  await expect(card).toHaveCount(1)
  await expect(card).toContainText(/高翔.*丁磊|丁磊.*高翔/)
  await expect(card).toContainText('12.5万元')
  const prospect = button(page, /康禾养老院/)
  await expect(prospect).toContainText('许院长')
  await expect(prospect).not.toContainText('万元')

  await card.click()
  await text(page, '样品间 A&B#1').click()
  await expect(front(page).getByLabel(/^查看图片/)).toHaveCount(2)
  await button(page, '修改').click()
  await front(page).getByLabel('项目名称').fill('样品间二期')
  await button(page, '完成').click()
  await onPage(page, 'project_budge_detail')
  await expect(text(page, '样品间二期')).toBeVisible()
  await expect(front(page).getByLabel(/^查看图片/)).toHaveCount(2)

  for (let below = 0; below < 2; below++) await page.goBack()
  await prospect.click()
  await text(page, '康禾养老院家具采购').click()
  await button(page, '修改').click()
  await front(page).getByLabel('项目概况').fill('样品已寄出')
  await button(page, '完成').click()
  await expect(text(page, '样品已寄出')).toBeVisible()
  await expect(text(page, '许院长')).toBeVisible()
  for (let below = 0; below < 3; below++) await page.goBack()
  await button(page, /客户项目$/).click()
  await button(page, /康禾养老院/).click()
  await expect(text(page, '财务 方经理')).toBeVisible()
})

test('a milestone with its stages is added, changed and deleted; a refused deletion stays without effect', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await button(page, /华南仓搬迁/).click()
  await text(page, '里程碑/节点进度').click()
  await button(page, '新增').click()
  await front(page).getByLabel('里程碑名称').fill('系统切换')
  await front(page).getByLabel('完成进度').fill('40')
  await button(page, '完成').click()
  await onPage(page, 'project_budge_milepost')
  const entry = button(page, /系统切换/)
  await expect(entry).toContainText('40%')
  await expect(entry).toContainText(/20\d\d-\d\d-\d\d/)
  await page.goBack()
  await expect(entry).toContainText('40%')

  const colleague = await signedIn(phones.admin)
  await openProjects(colleague)
  await button(colleague, /华南仓搬迁/).click()
  for (const one of [colleague, page]) {
    await button(one, /系统切换/).click()
    await button(one, '编辑').click()
  }
  await server.desk('fault', { request: 'projectCreateMileStoneUpdate', fate: 'refuse', times: '1' })
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await front(page).getByLabel('里程碑名称').fill('系统与盘点')
  await button(page, '完成').click()
  await expect(text(page, '系统与盘点')).toBeVisible()
  await expect(text(page, '40%')).toBeVisible()
  await front(colleague).getByLabel('完成进度').fill('60')
  await button(colleague, '完成').click()
  await expect(text(colleague, '60%')).toBeVisible()
  await expect(text(colleague, '系统与盘点')).toBeVisible()

  await button(page, '新增阶段').click()
  await front(page).getByLabel('阶段名称').fill('初盘')
  await button(page, '完成').click()
  await text(page, '初盘').click()
  await button(page, '编辑').click()
  await front(page).getByLabel('阶段名称').fill('复盘')
  await button(page, '完成').click()
  await expect(text(page, '复盘')).toBeVisible()
  await button(page, '编辑').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(text(page, '系统与盘点')).toBeVisible()
  await expect(text(page, '暂无下级进度')).toBeVisible()
  await page.goBack()
  await onPage(page, 'project_budge_look')
  await expect(button(page, /系统与盘点/)).toContainText('60%')
})

test('who works on a node reports and asks for its closing; the approver comes from the messages and agrees', async ({
  signedIn,
  server,
}) => {
  // What arrives without an answer is done, and not asked for again.
  for (const request of ['planManagerSend', 'agreeProject'])
    await server.desk('fault', { request, fate: 'unheard', times: '1' })
  const [worker, approver] = [await signedIn(phones.staff), await signedIn(phones.leader)]
  await openProjects(worker)
  await text(worker, '任务').click()
  await text(worker, '搭建图纸').click()
  for (const [kind, words] of [
    ['汇报', '水电点位已确认'],
    ['销项', '图纸已交搭建商'],
  ] as const) {
    await button(worker, '选项').click()
    await worker.getByRole('menuitem', { name: kind }).click()
    await front(worker).getByLabel('情况说明').fill(words)
    await chooseFiles(button(worker, '添加图片'), file(`${kind}.svg`))
    await button(worker, '提交').click()
    await onPage(worker, 'project_jihuadetail')
    await expect(text(worker, words)).toBeVisible()
  }
  await expect(front(worker).getByLabel(/^查看图片/)).toHaveCount(2)

  await tab(approver, '消息').click()
  await front(approver).locator('.talk', { hasText: '搭建图纸等待您审批' }).click()
  await text(approver, '需要我审批的').click()
  await front(approver).getByRole('tab', { name: '销项审批' }).click()
  await button(approver, /搭建图纸/).click()
  await expect(text(approver, /图纸已交搭建商/)).toBeVisible()
  await button(approver, '驳回').click()
  await button(approver, '确认').click()
  await expect(approver.getByText('请填写驳回理由')).toBeVisible()
  await button(approver, '返回').last().click()
  await button(approver, '通过').click()
  await button(approver, '确认').click()
  await expect(button(approver, '通过')).toHaveCount(0)
  await approver.goBack()
  await expect(button(approver, /搭建图纸/)).toHaveCount(0)

  await worker.goBack()
  await expect(button(worker, /搭建图纸/)).toContainText('已完成')
})

test('typing fast and scrolling show no foreign and no double rows; the chart turns the screen while it is open', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  await openProjects(page)
  await server.desk('fault', { request: 'projectList', fate: 'late', seconds: '2', times: '1' })
  const asked = page.waitForRequest(/projectList.*condition=%E6%98%A5/)
  await search(page).fill('春季')
  const overtaken = (await asked).response()
  await search(page).fill('华南')
  await expect(button(page, /华南仓搬迁/)).toBeVisible()
  await overtaken
  await expect(button(page, /春季展会/)).toHaveCount(0)
  await search(page).fill('')
  const rows = front(page).locator('.record b')
  await expect(rows).not.toHaveCount(1)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(text(page, '佛山展厅翻新')).toBeAttached()
  const names = await rows.allTextContents()
  expect(names.length).toBeGreaterThan(10)
  expect(new Set(names).size).toBe(names.length)

  await button(page, /春季展会/).click()
  const turned = page.locator('html.on-its-side')
  for (const leave of [() => page.goBack(), () => button(page, '返回上一页').click()]) {
    await text(page, '进度甘特图').click()
    await expect(turned).toHaveCount(1)
    await leave()
    await expect(turned).toHaveCount(0)
  }
})

test('both kinds of report stand in one list, and only those on milestones can be changed', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openProjects(page)
  await button(page, /苏州新仓货架与托盘/).click()
  await text(page, '项目汇报').click()
  await text(page, '工作汇报').click()
  await expect(button(page, '修改')).toHaveCount(0)
  await page.goBack()
  await button(page, '新增').click()
  await front(page).getByLabel('上报人').fill('马骏')
  await text(page, '请选择').click()
  await button(page, /验收与培训/).click()
  await front(page).getByLabel('进度描述').fill('培训教材已印好')
  await button(page, '完成').click()
  await button(page, /培训教材已印好/).click()
  await button(page, '修改').click()
  await front(page).getByLabel('进度描述').fill('培训改到下周')
  await button(page, '完成').click()
  await onPage(page, 'project_imagehome')
  await expect(button(page, /培训教材已印好/)).toHaveCount(0)
  await button(page, /培训改到下周/).click()
  await button(page, '修改').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await onPage(page, 'project_imagehome')
  await expect(button(page, /培训改到下周/)).toHaveCount(0)
})
