import type { Page } from '@playwright/test'
import { button, expect, field, front, phones, test } from '../road'

const folder = (page: Page, name: string | RegExp) => front(page).locator('.van-swipe-cell').filter({ hasText: name })
const row = (page: Page, text: string | RegExp) => front(page).locator('.paged-list .row').filter({ hasText: text })
const fact = (page: Page, label: string) => front(page).locator('.detail-row').filter({ hasText: label })

async function open(page: Page, area: '供应商' | '商品'): Promise<void> {
  await page.goto('/#/pages/application/home')
  await front(page).getByText(area, { exact: true }).click()
}

async function choose(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await front(page).getByRole('searchbox').fill(name)
    await row(page, name).click()
  }
  await button(page, '确定').click()
}

test('classes are kept on every level, and one in use stays', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  await open(page, '供应商')
  for (const name of ['仓储设备商', '货架厂', '轻型货架']) await folder(page, name).click()
  await expect(row(page, /./)).toHaveText([/苏州恒立/])

  const swipe = async (name: string, action: '修改' | '删除') => {
    await button(page, '编辑').click()
    await folder(page, name).click({ button: 'right' })
    await folder(page, name).getByRole('button', { name: action }).last().click()
  }
  const remove = async (name: string) => {
    await swipe(name, '删除')
    await button(page, '确定').click()
  }
  await button(page, '编辑').click()
  await button(page, '新建分类').click()
  await field(page, '分类名称').fill('流利架')
  await server.desk('fault', { request: 'addSupplierClass', fate: 'unheard', times: '1' })
  await button(page, '确定').click()
  await expect(folder(page, '流利架')).toHaveCount(1)
  await swipe('流利架', '修改')
  await field(page, '分类名称').fill('辊筒线')
  await button(page, '确定').click()
  await expect(folder(page, /./)).toHaveText([/辊筒线/])
  await remove('辊筒线')
  await expect(folder(page, '辊筒线')).toHaveCount(0)
  for (let above = 0; above < 3; above++) await button(page, '返回').click()
  await remove('仓储设备商')
  await expect(page.getByText('该分类正在使用，不能删除')).toBeVisible()
})

test('a supplier and its commodities show each other, whatever was typed', async ({ signedIn, server }) => {
  const page = await signedIn(phones.leader)
  await open(page, '供应商')
  await folder(page, '家具厂').click()
  await button(page, '新建').click()
  await field(page, '供应商公司名称').fill('常州众合家具')
  await field(page, '供应商地址').fill('湖塘镇花园街7号,B座,3楼')
  await field(page, '姓名').fill('蒋峰')
  await button(page, '完成').click()
  await expect(page.getByText('请输入联系方式', { exact: true })).toBeVisible()
  await button(page, '确定').click()
  await field(page, '联系方式1').fill('13912345678')
  await front(page).getByText('请选择供应商产品').click()
  await choose(page, '升降办公桌', '人体工学办公椅')

  await server.desk('fault', { request: 'supplierSave', fate: 'refuse', text: '该供应商已存在', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('该供应商已存在')).toBeVisible()
  await button(page, '完成').click()
  await row(page, '常州众合家具').click()
  await expect(fact(page, '供应商分类')).toContainText('家具厂')
  await expect(fact(page, '供应商产品')).toContainText('2个')

  // What was chosen before going back counts for nobody.
  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await expect(field(page, '供应商地址')).toHaveValue('湖塘镇花园街7号，B座，3楼')
  await front(page).getByText('请选择供应商产品').click()
  await row(page, 'A4 复印纸').click()
  await page.goBack()
  await expect(front(page).getByText('2个')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await row(page, '佛山乐坐家具厂').click()
  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await button(page, '完成').click()
  await expect(fact(page, '供应商公司名称')).toContainText('佛山乐坐家具厂')
  await expect(fact(page, '供应商产品')).toContainText('2个')

  await open(page, '商品')
  await row(page, '升降办公桌').click()
  await fact(page, '供应商').click()
  await expect(row(page, /./)).toHaveText([/佛山乐坐/, /常州众合家具/])
})

test('a commodity needs a category and a supplier, and is found by both', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await open(page, '供应商')
  await row(page, '义乌万粘胶带').click()
  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '修改' }).click()
  await front(page).getByText('请选择供应商产品').click()

  // A commodity that is missing is added on the way.
  await button(page, '新增').click()
  await field(page, '商品名称').fill('美纹纸胶带')
  await button(page, '完成').click()
  await expect(page.getByText('请选择商品类别')).toBeVisible()
  await button(page, '确定').click()
  await front(page).getByText('商品类别').click()
  for (const name of ['包装耗材', '包装', '胶带与薄膜'])
    await front(page).getByRole('menuitemradio', { name, exact: true }).click()
  await front(page).getByText('供应商', { exact: true }).click()
  await choose(page, '批发部')
  await button(page, '完成').click()
  await choose(page, '美纹纸胶带')
  await expect(front(page).getByText('3个')).toBeVisible()
  await button(page, '完成').click()
  await expect(fact(page, '供应商产品')).toContainText('3个')

  await open(page, '商品')
  await button(page, '商品分类').click()
  for (const name of ['包装耗材', '包装', '胶带与薄膜'])
    await front(page).getByRole('menuitemradio', { name, exact: true }).click()
  await expect(row(page, /./)).toHaveText([/美纹纸胶带/, /手用缠绕膜/, /透明封箱胶带/])
  await row(page, '美纹纸胶带').click()
  await expect(fact(page, '供应商')).toContainText('2个')
  await button(page, '选项').click()
  await page.getByRole('menuitem', { name: '删除' }).click()
  await button(page, '确定').click()
  await expect(row(page, /./)).toHaveCount(2)
})

test('without their right, suppliers and commodities are only read', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  const area = '/#/pages/application/sup'
  for (const route of [
    'supplier/show_suppliers',
    'supplier/supplierDetial?detid=1',
    'commodity/show_commodity',
    'commodity/commoditysupplierprice?id=1',
    'commodity/ChooseSupplier',
  ]) {
    await page.goto(`${area}/${route}`)
    await expect(front(page).getByText(/货架/).first()).toBeVisible()
    await expect(front(page).locator('.title-side.right button')).toHaveCount(0)
  }
  for (const [route, refusal] of Object.entries({
    'supplier/add_suppliers': '您没有供应商管理权限',
    'commodity/add_commodity?id=1': '您没有商品管理权限',
  })) {
    await page.goto(`${area}/${route}`)
    await expect(front(page).getByText(refusal)).toBeVisible()
    await expect(button(page, '完成')).toHaveCount(0)
  }
})

test("what a typed address shows of another company can't be deleted", async ({ signedIn }) => {
  const page = await signedIn(phones.otherAdmin)
  for (const [route, refusal] of Object.entries({
    'sup/supplier/supplierDetial?detid=1': '该供应商不存在',
    'sup/commodity/commoditysupplierprice?id=1': '该商品不存在',
    'crm/client/client_detail?id=1': '该项目不存在',
  })) {
    await page.goto(`/#/pages/application/${route}`)
    await button(page, '选项').click()
    await page.getByRole('menuitem', { name: '删除' }).click()
    await button(page, '确定').click()
    await expect(page.getByText(refusal)).toBeVisible()
  }
})
