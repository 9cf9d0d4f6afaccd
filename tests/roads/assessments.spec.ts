import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, tab, test } from '../road'

const area = 'pages/application/assessment'

async function openAssessments(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, /员工考核/).click()
  await onPage(page, 'user_assessment')
}
const type = (page: Page, name: string) =>
  page.evaluate((route) => void (location.hash = `/${route}`), `${area}/${name}`)

test('a month is launched once, spares the exempt, and only those with the right reach it', async ({
  signedIn,
  server,
}) => {
  const admin = await signedIn(phones.admin)
  await openAssessments(admin)
  await button(admin, '设置').click()
  await front(admin).getByRole('dialog').getByRole('button').click()
  await front(admin)
    .getByRole('checkbox', { name: /陈晓岚/ })
    .click()
  await button(admin, '确定').click()
  await expect(admin.getByText('设置成功！')).toBeVisible()
  await admin.goBack()

  await server.desk('fault', { request: 'sendMonthCheck', fate: 'unheard', times: '1' })
  for (const answer of ['发布成功', '该月考核任务已经发起过，请勿重复提交']) {
    await button(admin, '发起').click()
    await button(admin, '完成').click()
    await button(admin, '确定').click()
    await expect(admin.getByText(answer)).toBeVisible()
  }
  await button(admin, '确定').click()
  await admin.goBack()
  await expect(front(admin).getByText('需要我填写的考核(0)')).toBeVisible()

  const leader = await signedIn(phones.leader)
  await openAssessments(leader)
  await expect(button(leader, /月考核/)).toHaveCount(2)
  for (const name of ['发起', '设置']) await expect(button(leader, name)).toHaveCount(0)
  for (const [name, refusal] of [
    ['open_assessment', '您没有发起考核的权限'],
    ['set_assessment', '您没有设置考核人员的权限'],
  ] as const) {
    await type(leader, name)
    await expect(front(leader).getByText(refusal)).toBeVisible()
    await expect(button(leader, /完成|确定/)).toHaveCount(0)
  }
})

test('the first of two grades locks the owner, and reads the same everywhere', async ({ signedIn, server }) => {
  const owner = await signedIn(phones.staff)
  await openAssessments(owner)
  await button(owner, /月考核/)
    .last()
    .click()
  await front(owner).getByLabel('完成情况').fill('拜访 14 家客户')
  await button(owner, /个人自评/).click()
  await button(owner, 'C:绩效100%').click()
  await button(owner, '完成').click()
  await expect(owner.getByText('请选择审核人')).toBeVisible()
  await button(owner, /审核人/).click()
  for (const name of [/方圆/, /陈晓岚/]) await front(owner).getByRole('checkbox', { name }).click()
  await button(owner, '确定').click()
  await expect(front(owner).getByLabel('完成情况')).toHaveValue('拜访 14 家客户')
  await server.desk('fault', { request: 'userSubCheckMonth', fate: 'refuse', times: '1' })
  await button(owner, '完成').click()
  await expect(button(owner, /审核人/)).toContainText('陈晓岚、方圆')
  await button(owner, '完成').click()
  await onPage(owner, 'user_assessment')

  const graded = async (phone: string, grade: string) => {
    const reviewer = await signedIn(phone)
    await openAssessments(reviewer)
    await button(reviewer, /需要我考核的/).click()
    await button(reviewer, /林小雨/).click()
    await button(reviewer, '评分').click()
    await button(reviewer, '提交').click()
    await expect(reviewer.getByText('请选择考核等级')).toBeVisible()
    await front(reviewer).getByRole('dialog').getByRole('button', { name: '评分' }).click()
    await button(reviewer, grade).click()
    await button(reviewer, '提交').click()
    await expect(front(reviewer).getByText(`考核分数：${grade[0]}`)).toBeVisible()
    await expect(button(reviewer, '评分')).toHaveCount(0)
    return reviewer
  }
  // It comes while the owner writes on.
  await button(owner, /我已完成的考核/).click()
  await button(owner, /林小雨/)
    .first()
    .click()
  await button(owner, '修改').click()
  await front(owner).getByLabel('完成情况').fill('拜访 15 家客户')
  await graded('13800000104', 'C:绩效100%')
  await button(owner, '完成').click()
  await expect(owner.getByText('审核人已考核，禁止修改提交')).toBeVisible()
  await expect(front(owner).getByText('考核分数：C')).toBeVisible()
  await owner.goBack()
  await expect(front(owner).getByText('考核分数：C')).toBeVisible()
  await expect(front(owner).getByText('等待审核')).toBeVisible()
  await button(owner, '修改').click()
  await button(owner, '完成').click()
  await expect(front(owner).getByText('审核人已考核，禁止修改提交')).toBeVisible()

  const admin = await graded(phones.admin, 'B:绩效110%')
  const id = new URL(admin.url()).hash.split('id=')[1]
  await type(admin, `content_assessment?id=${id}`)
  await expect(front(admin).getByText('C', { exact: true })).toHaveCount(2)
})
