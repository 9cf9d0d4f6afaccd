import type { Page } from '@playwright/test'
import { button, chooseFiles, expect, front, onPage, phones, tab, test } from '../road'

const area = 'pages/application/task'
const content = (page: Page) => front(page).getByLabel('任务详情')

async function openTasks(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, /任务/).click()
  await onPage(page, 'task_home')
}

/** Opens a department of the picker. */
async function enter(page: Page, name: string): Promise<void> {
  await front(page).getByText(name, { exact: true }).first().click()
  await expect(front(page).getByRole('heading', { name })).toBeVisible()
}

test('members from several departments come back to the form; one marks the task done; its creator sees how', async ({
  signedIn,
  server,
}) => {
  const creator = await signedIn(phones.leader)
  const member = await signedIn(phones.staff)
  await openTasks(creator)
  await button(creator, '新增').click()
  await content(creator).fill('布置展位，周五 17:00 前完成')
  const entered = creator.waitForResponse(/savePublicDisc/)
  await chooseFiles(button(creator, '添加图片'), 'public/static/img/app/shezhi1.png')
  expect(new URL((await entered).url()).searchParams.get('name')).toBe('shezhi1.png')

  await button(creator, '添加成员').click()
  await enter(creator, '销售部')
  await front(creator).getByText('林小雨').click()
  await creator.goBack()
  await enter(creator, '采购部')
  await front(creator).getByText('方圆').click()
  await creator.goBack()
  await front(creator).getByRole('searchbox').fill('丁磊')
  await front(creator).getByRole('checkbox', { name: /丁磊/ }).click()
  await button(creator, '确定').click()
  await onPage(creator, 'build_task')
  await expect(content(creator)).toHaveValue('布置展位，周五 17:00 前完成')
  for (const name of ['林小雨', '方圆', '丁磊']) await expect(front(creator).getByText(name)).toBeVisible()
  await button(creator, '移除成员').click()
  await button(creator, '移除方圆').click()

  await server.desk('fault', { request: 'addTask', fate: 'refuse', times: '1' })
  await button(creator, '完成').click()
  await expect(content(creator)).toHaveValue(/布置展位/)
  await button(creator, '完成').click()
  await onPage(creator, 'task_home')

  await openTasks(member)
  await button(member, /布置展位/).click()
  await expect(front(member).getByText('林小雨、丁磊')).toBeVisible()
  await expect(front(member).getByLabel(/^查看图片/)).toHaveCount(1)
  await expect(button(member, '修改')).toHaveCount(0)
  await button(member, '增加计划').click()
  await front(member).getByRole('dialog').getByRole('textbox').fill('上午先搭架子')
  await button(member, '提交').click()
  await expect(front(member).getByText('上午先搭架子')).toBeVisible()
  await button(member, '完成任务').click()
  await button(member, '确定').click()
  await expect(button(member, '改为未完成')).toBeVisible()
  await button(member, '返回').click()
  await onPage(member, 'task_home')
  await expect(button(member, /布置展位/)).toContainText('已完成')

  await button(creator, '我发布的').click()
  await button(creator, '普通任务').click()
  await button(creator, /布置展位/).click()
  await front(creator).getByRole('tab', { name: '历史动态' }).click()
  await expect(front(creator).getByText('将任务标记完成')).toBeVisible()
  await creator.reload()
  await button(creator, '返回').click()
  await onPage(creator, 'memake_task_List')
})

test('an edit given up in the picker leaves the next task empty, and no finished form lies below', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.leader)
  await openTasks(page)
  await button(page, '我发布的').click()
  await button(page, '普通任务').click()
  await button(page, /康禾养老院/).click()
  await button(page, '修改').click()
  await expect(content(page)).toHaveValue(/康禾养老院/)
  await button(page, '添加成员').click()
  await onPage(page, 'task_needpeople')
  await page.evaluate((route) => void (location.hash = `/${route}`), `${area}/build_task`)
  await expect(content(page)).toHaveValue('')
  await expect(button(page, /^移除/)).toHaveCount(0)
  for (let below = 0; below < 2; below++) await page.goBack()
  await onPage(page, 'build_task')

  await content(page).fill('样品改为后天寄出')
  await button(page, '清除截止时间').click()
  await button(page, '完成').click()
  await onPage(page, 'task_details')
  await expect(front(page).getByText('样品改为后天寄出')).toBeVisible()
  await expect(front(page).getByText('暂无', { exact: true })).toBeVisible()
  await page.goBack()
  await onPage(page, 'memake_task_List')
  await button(page, /样品改为后天寄出/).click()
  await button(page, '修改').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await onPage(page, 'memake_task_List')
  await expect(button(page, /样品改为后天寄出/)).toHaveCount(0)
})
