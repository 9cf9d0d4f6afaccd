import type { Page } from '@playwright/test'
import { button, expect, front, onPage, phones, test } from '../road'

const area = '/#/pages/application/stock'
const record = (page: Page, text: string) => front(page).locator('.list-row').filter({ hasText: text })
const field = (page: Page, label: string) => front(page).locator('.van-field').filter({ hasText: label })

async function startForm(page: Page, verb: '入库' | '出库'): Promise<void> {
  await page.goto(`${area}/stock_allhome`)
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: verb }).click()
  await onPage(page, verb === '入库' ? 'stock_ruku' : 'stock_chuku')
}

async function chooseFrom(page: Page, label: string, name: string): Promise<void> {
  await field(page, label).click()
  await expect(front(page).locator('.van-field')).toHaveCount(0)
  await front(page).getByText(name, { exact: true }).click()
  await expect(field(page, label)).toContainText(name)
}

/** Counts a commodity of the picker, and prices it where it comes in. */
async function take(page: Page, name: string, quantity: string, price?: string): Promise<void> {
  await front(page).getByRole('searchbox').fill(name)
  await expect(front(page).locator('.list-row')).toHaveCount(1)
  await record(page, name)
    .getByRole('textbox', { name: /选择..数量/ })
    .fill(quantity)
  if (price) await record(page, name).getByLabel('单价').fill(price)
}

/** Fills in all of a form but its lines. */
async function fillIn(page: Page, verb: '入库' | '出库', warehouse: string): Promise<void> {
  await startForm(page, verb)
  await chooseFrom(page, '仓库', warehouse)
  await chooseFrom(page, `${verb}人`, '安然')
  await chooseFrom(page, '库存管理员', '丁磊')
  await field(page, `${verb}商品`).click()
}

async function expectStock(page: Page, warehouse: string, name: string, quantity: string): Promise<void> {
  await page.goto(`${area}/stock_cangkuhome`)
  await record(page, warehouse).click()
  await expect(record(page, name)).toContainText(quantity)
}

test('goods come in once, to a warehouse and of a kind that are new', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)

  // A new warehouse and a new commodity, both made on the way.
  await startForm(page, '入库')
  await field(page, '仓库').click()
  await button(page, '编辑').click()
  await button(page, '新建仓库').click()
  await front(page).getByLabel('仓库名称').fill('展会临时仓')
  await button(page, '确定').click()
  await front(page).getByText('展会临时仓', { exact: true }).click()
  await chooseFrom(page, '入库人', '安然')
  await chooseFrom(page, '库存管理员', '丁磊')
  await field(page, '入库商品').click()
  await button(page, '新增').click()
  await expect(front(page).getByLabel('商品编号')).toHaveValue(/^KC\d{4}$/)
  await front(page).getByLabel('商品名称').fill('易拉宝,双面')
  await button(page, '完成').click()
  await onPage(page, 'stock_rukucommoditylist')

  // Lines of two searches; nothing is guessed from what is no price.
  await take(page, '易拉宝', '10', '2,50')
  await button(page, '确定').click()
  await expect(page.getByText('请输入商品入库单价！')).toBeVisible()
  await record(page, '易拉宝').getByLabel('单价').fill('2.50')
  await take(page, '气泡膜', '4.5', '1.35')
  await button(page, '确定').click()
  await expect(field(page, '入库商品')).toContainText('易拉宝,双面,气泡膜')

  // The answer gets lost: the document is booked once all the same.
  await server.desk('fault', { request: 'saveStockProject', fate: 'unheard', times: '1' })
  await button(page, '提交').click()
  await expect(page.getByText('入库完成')).toBeVisible()
  await page.goto(`${area}/stock_singleall`)
  await button(page, '仓库').click()
  await button(page, '展会临时仓').click()
  await expect(front(page).locator('.list-row')).toHaveCount(1)
  await front(page).locator('.list-row').click()
  await expect(front(page).getByText('金额小计(元)：31.08')).toBeVisible()
  await expectStock(page, '展会临时仓', '易拉宝', '10')
})

test('two phones want the same goods, and no more go out than there are', async ({ signedIn }) => {
  const [page, other] = [await signedIn(phones.staff), await signedIn(phones.leader)]
  for (const phone of [page, other]) {
    await fillIn(phone, '出库', '苏州一号仓')
    await take(phone, '骨瓷餐盘', '500')
    await button(phone, '确定').click()
  }
  await button(other, '提交').click()
  await expect(other.getByText('出库成功')).toBeVisible()
  await field(page, '说明').getByRole('textbox').fill('第二天补货')
  await button(page, '提交').click()
  await expect(page.getByText('骨瓷餐盘库存不足，现有250')).toBeVisible()
  await expect(field(page, '说明').getByRole('textbox')).toHaveValue('第二天补货')

  // What there is now shows in the picker, which takes no more.
  await field(page, '出库商品').click()
  await take(page, '骨瓷餐盘', '500')
  await expect(record(page, '骨瓷餐盘').getByRole('textbox')).toHaveValue('250')

  // The goods are gone: the way they came in can't be taken back.
  await page.goto(`${area}/stock_singleall`)
  await record(page, '吴桐').filter({ hasText: '丁磊' }).click()
  await button(page, '作废').click()
  await button(page, '确认').click()
  await expect(page.getByText('骨瓷餐盘库存不足，现有250')).toBeVisible()
  await expectStock(page, '苏州一号仓', '骨瓷餐盘', '250')
})

test('a voided document gives back what it took, once', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await page.goto(`${area}/stock_singleallchu`)
  const num = (await record(page, '彭程').first().locator('b').textContent())!
  await expectStock(page, '苏州一号仓', '田字塑料托盘', '310')
  const other = await signedIn(phones.leader)
  for (const phone of [page, other]) {
    await phone.goto(`${area}/stock_singleallchu`)
    await record(phone, num).click()
    await button(phone, '作废').click()
  }
  await server.desk('fault', { request: 'deleteStockProject', fate: 'unheard', times: '1' })
  await button(page, '确认').click()
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(record(page, num)).toHaveCount(0)
  await button(other, '确认').click()
  await expect(other.getByText('该单据已作废')).toBeVisible()
  await expectStock(page, '苏州一号仓', '田字塑料托盘', '400')

  await page.goto(`${area}/stock_zuofei`)
  await record(page, num).click()
  await expect(front(page).getByText('田字塑料托盘')).toBeVisible()
  await expect(button(page, '作废')).toHaveCount(0)
})

test('a form belongs to its kind and its warehouse', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await fillIn(page, '出库', '苏州一号仓')
  await take(page, '浴巾', '5')
  await button(page, '确定').click()
  await chooseFrom(page, '仓库', '苏州一号仓')
  await expect(field(page, '出库商品')).toContainText('加厚浴巾')
  await chooseFrom(page, '仓库', '无锡中转仓')
  await expect(field(page, '出库商品')).toContainText('请选择')

  // Left by the phone's own key, with a picker open.
  await field(page, '出库商品').click()
  await onPage(page, 'stock_rukucommoditylist')
  await page.goBack()
  await onPage(page, 'stock_chuku')
  await page.goBack()
  await onPage(page, 'stock_allhome')
  await startForm(page, '入库')
  await expect(field(page, '仓库')).toContainText('请选择')
  await expect(field(page, '库存管理员')).toContainText('请选择')
  await button(page, '提交').click()
  await expect(page.getByText('请选择仓库', { exact: true })).toBeVisible()
})

test('a commodity is changed, and goes only when nothing of it is left', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.goto(`${area}/stock_cangkuhome`)
  await record(page, '总部小仓').click()
  await record(page, '热敏标签纸').click()
  await button(page, '修改').click()
  await front(page).getByLabel('商品名称').fill('热敏标签纸（大卷）')
  await button(page, '完成').click()
  await expect(front(page).getByText('热敏标签纸（大卷）')).toBeVisible()
  await button(page, '修改').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(page.getByText('该商品还有库存，不能删除')).toBeVisible()

  await fillIn(page, '出库', '总部小仓')
  await take(page, '热敏标签纸', '999')
  await button(page, '确定').click()
  await button(page, '提交').click()
  await onPage(page, 'stock_allhome')
  await page.goto(`${area}/stock_cangkuhome`)
  await record(page, '总部小仓').click()
  await record(page, '热敏标签纸').click()
  await button(page, '修改').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await onPage(page, 'stock_home')
  await expect(record(page, '复印纸')).toBeVisible()
  await expect(record(page, '热敏标签纸')).toHaveCount(0)
})
