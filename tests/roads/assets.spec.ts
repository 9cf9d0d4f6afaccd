import type { Page } from '@playwright/test'
import { button, expect, front, phones, test } from '../road'

const area = '/#/pages/application/assets'
const record = (page: Page, text: string) => front(page).locator('.list-row').filter({ hasText: text })
const fact = (page: Page, label: string) => front(page).locator('.detail-row').filter({ hasText: label })

test('an asset is registered, filed, changed and deleted', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await page.goto('/#/pages/application/home')
  await front(page).getByText('固定资产', { exact: true }).click()
  await button(page, '新增').click()
  await button(page, '完成').click()
  await expect(page.getByText('请输入资产名称', { exact: true })).toBeVisible()
  await front(page).getByLabel('资产名称').fill('备用投影幕布')
  await server.desk('fault', { request: 'assetSave', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await expect(record(page, '备用投影幕布')).toHaveCount(1)
  await record(page, '备用投影幕布').click()
  await expect(fact(page, '资产类别')).toHaveText('资产类别')

  await server.desk('fault', { request: 'assetReceivableDetial', fate: 'error', times: '1' })
  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await expect(front(page).getByText('网络错误')).toBeVisible()
  await expect(button(page, '完成')).toHaveCount(0)
  await button(page, '重新加载').click()
  await front(page).getByText('资产类别').click()
  for (const name of ['办公家具', '收纳', '文件柜'])
    await front(page).getByRole('menuitemradio', { name, exact: true }).click()
  await button(page, '完成').click()
  await expect(fact(page, '资产类别')).toContainText('文件柜')

  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await button(page, '清除资产类别').click()
  await button(page, '完成').click()
  await expect(fact(page, '资产类别')).toHaveText('资产类别')

  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(record(page, '投影仪')).toBeVisible()
  await expect(record(page, '备用投影幕布')).toHaveCount(0)
})

test("two people who change an asset keep each other's changes", async ({ signedIn }) => {
  const phone = [await signedIn(phones.admin), await signedIn(phones.leader)] as const
  const changes = [
    ['存放地点', '无锡中转仓'],
    ['资产状态', '已借出'],
  ] as const
  for (const page of phone) {
    await page.goto(`${area}/assets_home`)
    await record(page, '手动液压搬运车').click()
    await button(page, '选项').click()
    await page.getByRole('menuitem', { name: '修改' }).click()
    await expect(front(page).getByLabel('存放地点')).toHaveValue('苏州一号仓')
  }
  for (const [index, [label, value]] of changes.entries()) {
    await front(phone[index]!).getByLabel(label).fill(value)
    await button(phone[index]!, '完成').click()
    await expect(fact(phone[index]!, label)).toContainText(value)
  }
  await expect(fact(phone[1], '存放地点')).toContainText('无锡中转仓')
})

test('without the right, assets are only read', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.goto(`${area}/assets_home`)
  await record(page, '投影仪').click()
  await expect(fact(page, '资产编码')).toContainText('ZC')
  await expect(button(page, '选项')).toHaveCount(0)
  await page.goto(`${area}/Warehousing`)
  await expect(front(page).getByText('您没有资产管理权限')).toBeVisible()
})
