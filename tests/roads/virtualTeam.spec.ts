import type { Page } from '@playwright/test'
import { button, expect, field, front, onPage, phones, tab, test } from '../road'

const rows = (page: Page) => front(page).locator('.list-row')

async function openTeam(page: Page): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '虚拟团队').click()
}

test('a group made on the way is chosen for a new member; nothing typed is lost or strays', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.leader)
  await openTeam(page)
  // An edit that was left changes nobody, neither this member nor the next.
  await rows(page).filter({ hasText: '简宁' }).click()
  await button(page, '编辑').click()
  await field(page, '姓名').fill('别人')
  await front(page).getByText('选择分组', { exact: true }).click()
  await rows(page).getByText('媒体').click()
  await page.goBack()
  await expect(front(page).getByText('外部顾问')).toBeVisible()
  await page.goBack()
  await button(page, '新增').click()
  await expect(field(page, '姓名')).toHaveValue('')
  await expect(front(page).getByText('请选择分组')).toBeVisible()

  await field(page, '姓名').fill('叶舟')
  await field(page, '联系方式').fill('13900002000')
  await front(page).getByText('选择分组', { exact: true }).click()
  await button(page, '新增').click()
  await field(page, '分组名称').fill('展会伙伴')
  // Both are stored without an answer, and once.
  for (const request of ['groupsave', 'groupUsersave']) {
    await server.desk('fault', { request, fate: 'unheard', times: '1' })
  }
  await button(page, '确定').click()
  await rows(page).getByText('展会伙伴').click()
  await expect(field(page, '联系方式')).toHaveValue('13900002000')
  await button(page, '完成').click()

  const added = rows(page).filter({ hasText: '叶舟' })
  await expect(added).toContainText('展会伙伴')
  await expect(rows(page).filter({ hasText: '简宁' })).toContainText('外部顾问')
  await added.click()
  await button(page, '编辑').click()
  await field(page, '备注').fill('摊位相邻')
  await button(page, '完成').click()
  await expect(front(page).getByText('摊位相邻')).toBeVisible()
  await button(page, '编辑').click()
  await button(page, '删除').click()
  await onPage(page, 'pages/application/virtual_team/virtual_team_home')
  await expect(added).toHaveCount(0)
})

test('without the right the team is only read', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openTeam(page)
  await expect(button(page, '新增')).toHaveCount(0)
  await front(page).getByPlaceholder('搜索成员').fill('税务 ')
  await expect(rows(page)).toHaveText([/宁致远/])
  await rows(page).click()
  await expect(front(page).getByText('13900001002')).toBeVisible()
  await expect(button(page, '编辑')).toHaveCount(0)
  for (const name of ['virtual_team_add', 'virtual_team_add?id=1', 'virtual_team_type']) {
    await page.goto(`/#/pages/application/virtual_team/${name}`)
    await expect(front(page).getByText('您没有虚拟团队管理权限')).toBeVisible()
    await expect(front(page).getByRole('button')).toHaveCount(1)
  }
})
