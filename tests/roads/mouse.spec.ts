import { button, expect, field, front, onPage, phones, test } from '../road'

test.use({ isMobile: false, hasTouch: false })

test('a mouse pushes pictures aside, its click opens one and closes it, and a double click opens it', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.staff)
  await page.goto('/#/pages/application/product/product_detail')
  await button(page, '图片 1').hover()
  await page.mouse.down()
  await page.mouse.move(20, 200, { steps: 5 })
  await page.mouse.up()
  await expect(button(page, '图片 2')).toBeInViewport({ ratio: 1 })
  await button(page, '图片 2').click()
  const open = page.getByText('2 / 3', { exact: true })
  await expect(open).toBeVisible()
  await front(page).locator('.page-preview').click()
  await expect(open).toBeHidden()
  await button(page, '图片 2').dblclick()
  await page.waitForTimeout(800)
  await expect(open).toBeVisible()
})

test('at a desk the wheel turns a date, a slip still clicks, Escape closes a sheet and Enter sends', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.staff)
  await page.goto('/#/pages/application/approve/askleave?approvalId=3')
  const begin = button(page, /开始日期/)
  // Pulled at, as on a phone, it opens nothing that would lie above the click.
  await begin.hover({ position: { x: 20, y: 20 } })
  await page.mouse.down()
  await begin.hover({ position: { x: 200, y: 20 } })
  await page.mouse.up()
  await begin.click()
  const year = front(page).locator('.van-picker-column').first().locator('[class$=--selected]')
  const shown = Number(await year.textContent())
  await year.hover()
  await page.mouse.wheel(0, -120)
  await expect(year).toHaveText(String(shown - 1))
  const done = button(page, '确定')
  await done.hover({ position: { x: 20, y: 10 } })
  await page.mouse.down()
  await done.hover({ position: { x: 20, y: 30 } })
  await page.mouse.up()
  await expect(year).toBeHidden()
  await expect(begin).toContainText(String(shown - 1))
  await begin.click()
  await expect(year).toBeVisible()
  // The one that gives up a word being composed is no other key in Safari: only its number tells.
  await page.evaluate(() => dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 229 })))
  await page.waitForTimeout(300)
  await expect(year).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(year).toBeHidden()
  await onPage(page, 'askleave')

  const colleague = JSON.stringify({ targetId: '2', targetName: '周明远' })
  await page.goto(`/#/pages/news/chatroom?username=${encodeURIComponent(colleague)}`)
  await front(page).getByLabel('输入消息').click()
  for (const key of ['x', 'Shift+Enter', 'y', 'Enter']) await page.keyboard.press(key)
  await expect(front(page).getByRole('log')).toContainText('x y')
})

test('text is selected without opening its record, and a double click reaches only the page on which it began', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.leader)
  await page.goto('/#/pages/application/assets/assets_home')
  const department = front(page).locator('dd').first()
  await department.hover({ position: { x: 1, y: 10 } })
  await page.mouse.down()
  await department.hover({ position: { x: 40, y: 10 } })
  await page.mouse.up()
  expect(await page.evaluate(() => String(getSelection()))).not.toBe('')
  await page.waitForTimeout(300)
  await onPage(page, 'assets_home')
  const other = front(page).locator('.list-row').nth(1).locator('dd').first()
  await other.hover({ position: { x: 4, y: 10 } })
  await page.mouse.down()
  await other.hover({ position: { x: 9, y: 10 } })
  await page.mouse.up()
  await onPage(page, 'assets_detial')

  await page.goto('/#/pages/application/home')
  await button(page, /^任务/).click()
  await onPage(page, 'task_home')
  await expect(front(page).locator('.rows')).toBeVisible()
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.waitForTimeout(300)
  await onPage(page, 'task_home')
})

test('after two presses of its other button, the mouse still sends and a key still opens', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  const talk = front(page).locator('.talk', { hasText: '刘思源' })
  await talk.click({ trial: true })
  const { x, y } = (await talk.boundingBox())!
  await page.mouse.click(x + 99, y + 9)
  await expect(field(page, '输入消息')).toBeVisible()
  await page.mouse.click(x + 99, y + 9, { button: 'right', clickCount: 2 })
  await field(page, '输入消息').fill('马上到')
  await button(page, '发送').click()
  await expect(front(page).getByRole('log')).toContainText('马上到')

  await page.goto('/#/pages/application/home')
  await button(page, /^审批/).click()
  await onPage(page, 'approve/approve')
  await front(page).getByText('需要我审批的').dblclick({ button: 'right' })
  await page.keyboard.press('Enter')
  await onPage(page, 'approve/needapprove')
})
