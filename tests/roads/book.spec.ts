import { button, expect, front, onPage, phones, tab, test } from '../road'

test('a colleague is found by search, starred, and stands among the starred ones', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await tab(page, '通讯录').click()
  await front(page).getByPlaceholder('搜索').fill('唐诗')
  await front(page).getByRole('button', { name: '唐诗' }).click()
  await expect(front(page).getByRole('heading', { name: '唐诗' })).toBeVisible()
  await expect(front(page).getByRole('button', { name: '管理' })).toHaveCount(0)
  await front(page).getByLabel('收藏').click()
  await expect(page.getByText('关注成功')).toBeVisible()
  await page.goBack()
  await front(page).getByPlaceholder('搜索').fill('')
  await expect(front(page).locator('.favourites').getByRole('button', { name: '唐诗' })).toBeVisible()
})

test('an administrator changes departments; one that is in use is not deleted', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await tab(page, '通讯录').click()
  await front(page).getByText('公司通讯录').click()
  const add = front(page).getByRole('button', { name: '新建部门' })
  // A tap has no effect while the page still slides in.
  await expect(async () => {
    await front(page).getByRole('button', { name: '编辑部门' }).click({ timeout: 1000 })
    await expect(add).toBeVisible({ timeout: 1000 })
  }).toPass()
  await add.click()
  await page.getByLabel('部门名称').fill('法务部')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(front(page).getByText('法务部')).toBeVisible()
  const remove = async (name: string) => {
    await front(page).getByRole('button', { name: '编辑部门' }).click()
    const row = front(page).locator('.van-swipe-cell', { hasText: name })
    await row.click({ button: 'right' })
    await row.getByRole('button', { name: '删除' }).last().click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await remove('法务部')
  await expect(front(page).getByText('法务部')).toHaveCount(0)
  await remove('销售部')
  await expect(page.getByText('该部门下有部门或成员，禁止删除！')).toBeVisible()
  await expect(front(page).getByText('销售部')).toBeVisible()
})

test('an accepted applicant is placed in a department, and leaves again with a hand-over', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await tab(page, '通讯录').click()
  await front(page).getByText('成员申请').click()
  const application = front(page).locator('.application', { hasText: '温如言' })
  await application.getByRole('button', { name: '接受' }).click()
  await expect(page.getByText('审核通过！')).toBeVisible()
  await expect(application).toHaveCount(0)
  await button(page, '返回').click()

  await front(page).getByText('公司通讯录').click()
  await front(page).getByRole('button', { name: '温如言 未分配部门' }).click()
  // Departments that haven't come are not said to be missing.
  await server.desk('fault', { request: 'deptPartChile', fate: 'refuse', times: '1' })
  await front(page).getByText('部门', { exact: true }).dblclick()
  await button(page, '重新加载').click()
  await page.locator('.department', { hasText: '财务部' }).getByRole('button', { name: '选择' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(button(page, /^部门 财务部/)).toBeVisible()
  await page.goBack()
  await page.goBack()

  await front(page).getByPlaceholder('搜索').fill('温如言')
  await front(page).getByRole('button', { name: '温如言' }).click()
  await front(page).getByRole('button', { name: '管理' }).click()
  await front(page).getByText('离职').click()
  await page.getByRole('button', { name: '确定' }).click()
  const scroll = (top: number) =>
    front(page)
      .locator('.scroller')
      .last()
      .evaluate((list, y) => list.scrollTo(0, y), top)
  await expect(front(page).getByRole('button', { name: '安然' })).toBeVisible()
  await scroll(99_999)
  await front(page).getByRole('button', { name: '温如言' }).click()
  await expect(page.getByText('不能将工作移交给离职成员本人')).toBeVisible()
  await scroll(0)
  await front(page).getByRole('button', { name: '安然' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await onPage(page, 'pages/book/home')
  await front(page).getByPlaceholder('搜索').fill('温如言')
  await expect(front(page).getByText('没有找到相关成员')).toBeVisible()
})

test('the present role is marked, and only an answer of 0 says that another is saved', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await page.evaluate(() => void (location.hash = '/pages/book/usersetrole?id=3'))
  await expect(front(page).getByRole('radio', { name: '普通员工' })).toBeChecked()
  await page.route('**/updateUserRole*', (route) => route.fulfill({ json: { ret: 2, msg: '' } }))
  await front(page).getByText('部门主管').click()
  await front(page).getByRole('button', { name: '完成' }).click()
  await expect(page.getByText('修改失败')).toBeVisible()
  await onPage(page, 'pages/book/usersetrole')
})

test('a route typed by hand changes nothing without the right', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  for (const route of ['usersethome?id=2&name=周明远', 'usersetrole?id=2', 'changeuser?id=2', 'member_apply']) {
    await page.evaluate((hash) => void (location.hash = hash), `/pages/book/${route}`)
    await expect(front(page).getByText('您没有成员管理权限')).toBeVisible()
    await page.goBack()
  }
  // Nor does the right reach the members of other companies.
  const manager = await signedIn(phones.admin)
  await manager.evaluate(() => void (location.hash = '/pages/book/usersetrole?id=51'))
  await expect(front(manager).getByText('您没有成员管理权限')).toBeVisible()
})

test('somebody outside the company becomes a friend once', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await tab(page, '通讯录').click()
  await front(page).getByText('新的朋友').click()
  await front(page).getByRole('button', { name: '陆川' }).click()
  await front(page).getByRole('button', { name: '添加到通讯录' }).click()
  await expect(page.getByText('添加好友成功')).toBeVisible()
  await front(page).getByRole('button', { name: '添加到通讯录' }).click()
  await expect(page.getByText('已经是好友')).toBeVisible()
  await page.goBack()
  await expect(front(page).getByRole('button', { name: '陆川' })).toHaveCount(0)
  await page.goBack()
  await front(page).getByText('其他朋友').click()
  await expect(front(page).getByRole('button', { name: '陆川' })).toBeVisible()
})
