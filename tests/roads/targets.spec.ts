import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, tab, test } from '../road'

const area = 'pages/application/target'

async function openTargets(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '目标').click()
  await onPage(page, 'target_home')
}

test('a quarter target keeps what was typed through its pickers, and is done in the list to which one returns', async ({
  signedIn,
  server,
}) => {
  const leader = await signedIn(phones.leader)
  await openTargets(leader)
  await button(leader, '新增').click()
  await front(leader).getByLabel('目标名称').fill('展厅改造')
  await button(leader, /目标周期/).click()
  await button(leader, '确定').click()
  await expect(button(leader, /目标周期/)).toContainText(/\d{4}-\d{2}/)
  await button(leader, /目标类型/).click()
  await button(leader, '季度目标').click()
  await expect(button(leader, /目标周期/)).toContainText('请选择')

  await button(leader, /负责人/).click()
  await front(leader).getByRole('searchbox').fill('林小')
  await button(leader, /林小雨/).click()
  await onPage(leader, 'target_newadd')
  await front(leader).getByLabel('目标详情').fill('先出图纸，再报预算')
  await button(leader, /抄送者/).click()
  await front(leader).getByText('采购部').click()
  await front(leader).getByText('方圆').click()
  await button(leader, '确定').click()
  await expect(button(leader, /抄送者/)).toContainText('1人')
  await expect(front(leader).getByLabel('目标详情')).toHaveValue('先出图纸，再报预算')
  await button(leader, '完成').click()
  await expect(leader.getByText('请选择目标周期')).toBeVisible()
  await button(leader, /目标周期/).click()
  await button(leader, '确定').click()
  await expect(button(leader, /目标周期/)).toContainText('年第一季度')
  await server.desk('fault', { request: 'targetsave', fate: 'refuse', text: '暂不能发布目标', times: '1' })
  await button(leader, '完成').click()
  await expect(leader.getByText('暂不能发布目标')).toBeVisible()
  await expect(front(leader).getByLabel('目标名称')).toHaveValue('展厅改造')
  // Stored, though its answer is lost: it stands there once.
  await server.desk('fault', { request: 'targetsave', fate: 'unheard', times: '1' })
  await button(leader, '完成').click()
  await onPage(leader, 'target_home')

  const owner = await signedIn(phones.staff)
  await openTargets(owner)
  await expect(button(owner, /展厅改造/)).toHaveCount(1)
  await button(owner, /展厅改造/).click()
  await button(owner, '新增计划').click()
  await front(owner).getByLabel('计划标题').fill('量尺寸')
  await server.desk('fault', { request: 'saveTragetContent', fate: 'unheard', times: '1' })
  await button(owner, '确认').click()
  await expect(front(owner).getByText('量尺寸')).toBeVisible()
  await button(owner, '修改计划').click()
  await server.desk('fault', { request: 'updateTragetContent', fate: 'refuse', times: '1' })
  await button(owner, '删除计划').click()
  await button(owner, '是').click()
  // After a deletion that failed, confirming keeps the plan.
  await front(owner).getByLabel('计划标题').fill('周三量尺寸')
  await button(owner, '确认').click()
  await expect(front(owner).getByText('周三量尺寸')).toBeVisible()
  await button(owner, '完成目标').click()
  await button(owner, '确定').click()
  await expect(button(owner, '改为未完成')).toBeVisible()
  await button(owner, '返回').click()
  await expect(button(owner, /展厅改造/)).toContainText('已完成')
})

test('a changed target stands in its list, a deleted one leaves no page behind; copies are only read', async ({
  signedIn,
}) => {
  const leader = await signedIn(phones.leader)
  await openTargets(leader)
  await button(leader, /我可以查看的目标/).click()
  await button(leader, /^\d{4}-\d{2}月目标/)
    .first()
    .click()
  await front(leader).getByRole('searchbox').fill('林小雨')
  await expect(button(leader, /苏州新仓/)).toHaveCount(0)
  await button(leader, /有效客户/).click()
  await button(leader, '修改').click()
  await expect(button(leader, /抄送者/)).toContainText('1人')
  // Who is responsible changes it at the same moment.
  const owner = await signedIn(phones.staff)
  await openTargets(owner)
  await button(owner, /有效客户/)
    .first()
    .click()
  await button(owner, '修改').click()
  await front(owner).getByLabel('目标详情').fill('至少一家在苏州')
  await button(owner, '完成').click()
  await onPage(owner, 'target_detail')
  await front(leader).getByLabel('目标名称').fill('新增重点客户 3 家')
  await button(leader, '完成').click()
  await onPage(leader, 'target_detail')
  for (const text of ['新增重点客户 3 家', '至少一家在苏州']) await expect(front(leader).getByText(text)).toBeVisible()

  const admin = await signedIn(phones.admin)
  await openTargets(admin)
  for (const list of ['我可以查看的目标', '抄送给我的目标']) {
    await onPage(admin, 'target_home')
    await button(admin, new RegExp(list)).click()
    const period = button(admin, /^\d{4}-\d{2}月目标/).first()
    if (list === '我可以查看的目标') await period.click()
    await button(admin, /新增重点客户 3 家/).click()
    await expect(front(admin).getByText('任务抄送者')).toBeVisible()
    for (const name of ['修改', '新增计划', '完成目标', '修改计划']) await expect(button(admin, name)).toHaveCount(0)
    await admin.evaluate((route) => void (location.hash = `/${route}`), `${area}/target_home`)
  }

  await button(leader, '修改').click()
  await button(leader, '删除').click()
  await button(leader, '确定').click()
  await onPage(leader, 'target_mylist')
  await expect(button(leader, /重点客户/)).toHaveCount(0)
})
