import type { Page } from '@playwright/test'
import { dayFromNow } from '../../server/core/times'
import { button, expect, field, front, phones, tab, test } from '../road'

const figure = (page: Page, label: string) => front(page).locator('.tile').filter({ hasText: label }).locator('b')
const line = (page: Page, text: string | RegExp) => front(page).getByRole('row').filter({ hasText: text })

async function open(page: Page, area: '应收应付' | '资金日报'): Promise<void> {
  await tab(page, '应用').click()
  await front(page).getByText(area, { exact: true }).click()
}

async function tapSuppliers(page: Page, ...names: string[]): Promise<void> {
  await front(page).getByText('请选择供应商', { exact: true }).click()
  for (const name of names) {
    await front(page).getByRole('searchbox').fill(name)
    await front(page).getByRole('checkbox', { name }).click()
  }
  await button(page, '确定').click()
}

test("a project's receivables keep every line through both pickers, refusals and a change", async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.admin)
  await open(page, '应收应付')
  const totals = async () =>
    Promise.all(['应收', '应付'].map(async (label) => parseFloat((await figure(page, label).textContent())!)))
  await expect(figure(page, '应收')).toHaveText(/\d/)
  const [receivable, payable] = await totals()

  await button(page, '新增').click()
  await field(page, '合同总金额').fill('100')
  await field(page, '已收金额').fill('10.5')
  await button(page, '添加收款').click()
  await field(page, '已收金额').last().fill('20')
  await button(page, '完成').click()
  await expect(page.getByText('请选择项目', { exact: true })).toBeVisible()
  await front(page).getByText('选择项目', { exact: true }).click()
  await front(page).getByText('春季展会').click()
  await tapSuppliers(page, '无锡钢立', '南通锦棉')
  for (const [index, [name, price]] of [
    ['管,3|寸', '5'],
    ['浴袍', '7'],
  ].entries()) {
    await field(page, '商品名称').nth(index).fill(name!)
    await field(page, '应付价格').nth(index).fill(price!)
  }
  await tapSuppliers(page, '南通锦棉', '宁波海曙')
  await expect(field(page, '商品名称')).toHaveCount(2)
  await expect(field(page, '商品名称').first()).toHaveValue('管,3|寸')
  await expect(field(page, '已收金额').last()).toHaveValue('20')

  await server.desk('fault', { request: 'receivableSave', fate: 'refuse', text: '本月已结账', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('本月已结账')).toBeVisible()
  await server.desk('fault', { request: 'receivableSave', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await expect(figure(page, '应收')).toBeVisible()
  await expect.poll(totals).toEqual([receivable! + 69.5, payable! + 5])

  await front(page).getByRole('searchbox').fill('春季')
  await expect(button(page, /^春季展会/)).toHaveCount(1)
  await button(page, /^春季展会/).click()
  await expect(line(page, '管，3｜寸')).toContainText('5')
  await expect(line(page, /^—(10.5|20)$/)).toHaveText([/10.5/, /20/])

  await button(page, '修改').click()
  await button(page, '删除第1条收款').click()
  await server.desk('fault', { request: 'receivableUpdate', fate: 'refuse', text: '本月已结账', times: '1' })
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(page.getByText('本月已结账')).toBeVisible()
  await button(page, '完成').click()
  await expect(line(page, /^—(10.5|20)$/)).toHaveText([/20/])

  await button(page, '修改').click()
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(front(page).getByText('没有找到项目')).toBeVisible()
  await expect.poll(totals).toEqual([receivable, payable])
})

test('a record whose answer gets lost is stored once, also among many of its project', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  const area = '/admin/sys/appReceivable'
  const { result } = await (await page.request.get(`${area}/receivableDetial?receivableId=5`)).json()
  const [{ projectName: project, projectNameV: name }] = result.receivableDetial
  const stored = async () => {
    const answer = await page.request.get(`${area}/receivableList`, {
      params: { comid: 100001, condition: name, pageNum: 1 },
    })
    return (await answer.json()).result.receiveList.length
  }
  for (let count = 0; count < 10; count++)
    await page.request.get(`${area}/receivableSave`, { params: { projectName: project, creId: 1 } })
  expect(await stored()).toBe(1)

  await page.goto('/#/pages/finance/CollectionPay/AddNewCollection')
  await front(page).getByText('选择项目', { exact: true }).click()
  await front(page).getByText(name).click()
  await server.desk('fault', { request: 'receivableSave', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('添加成功')).toBeVisible()
  expect(await stored()).toBe(2)
})

test("two who change the same record or day keep each other's changes", async ({ signedIn }) => {
  const [page, other] = [await signedIn(phones.admin), await signedIn(phones.admin)]
  const fact = (label: string) => front(page).locator('.detail-row').filter({ hasText: label })
  for (const one of [page, other]) {
    await one.goto('/#/pages/finance/CollectionPay/CollectionDetail?id=4')
    await button(one, '修改').click()
  }
  await field(other, '合同编号').fill('HT-7')
  await button(other, '完成').click()
  await expect(button(other, '修改')).toBeVisible()
  await field(page, '付款方式').fill('货到付款')
  await button(page, '完成').click()
  await expect(fact('付款方式')).toContainText('货到付款')
  await expect(fact('合同编号')).toContainText('HT-7')

  // Yesterday is what another journey starts from.
  const day = `time=${dayFromNow(-2)}`
  for (const one of [page, other]) {
    await one.goto(`/#/pages/finance/capitaldaily/Capital_details?${day}`)
    await button(one, '修改').click()
  }
  await field(other, '总部备用金').fill('11')
  await button(other, '完成').click()
  await expect(line(other, '总部备用金')).toHaveText(/11$/)
  await field(page, '苏州仓备用金').fill('22')
  await button(page, '完成').click()
  await expect(line(page, '苏州仓备用金')).toHaveText(/22$/)
  await expect(line(page, '总部备用金')).toHaveText(/11$/)
})

test('accounts are filed once a day, each beside its own balance of the day before', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  const account = (name: string) => front(page).locator('.van-swipe-cell').filter({ hasText: name })
  await open(page, '资金日报')
  await button(page, '设置').click()
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '添加现金流' }).click()
  await field(page, '名称').fill('展会备用金')
  await server.desk('fault', { request: 'saveBlank', fate: 'unheard', times: '1' })
  await button(page, '确定').click()
  await expect(account('展会备用金')).toHaveCount(1)
  await server.desk('fault', { request: 'updateBlank', fate: 'unheard', times: '1' })
  await account('总部备用金').click({ button: 'right' })
  await account('总部备用金').getByRole('button', { name: '删除' }).last().click()
  await expect(account('总部备用金')).toHaveCount(0)
  await button(page, '返回').click()

  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '增加今日余额' }).click()
  await button(page, '填写昨日余额').click()
  await expect(field(page, '苏州仓备用金')).toHaveValue('4800.5')
  await field(page, '展会备用金').fill('300,5')
  await button(page, '完成').click()
  await expect(page.getByText('展会备用金：请填写正确的数字')).toBeVisible()
  await field(page, '展会备用金').fill('300.5')
  await server.desk('fault', { request: 'addTodayBalance', fate: 'error', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('网络错误')).toBeVisible()
  await button(page, '完成').click()

  await button(page, /^期末余额/).click()
  await expect(line(page, '展会备用金')).toHaveText('展会备用金0300.5')
  await expect(line(page, '苏州仓备用金')).toHaveText('苏州仓备用金4800.54800.5')
  await expect(line(page, '总部备用金')).toHaveText('总部备用金126000')
  await button(page, '修改').click()
  await field(page, '展会备用金').fill('-20')
  await button(page, '完成').click()
  await expect(line(page, '展会备用金')).toHaveText('展会备用金0-20')

  await button(page, '返回').click()
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '增加今日余额' }).click()
  await button(page, '完成').click()
  await expect(page.getByText('该日余额日报已经添加，请不要重复提交')).toBeVisible()
})

test('an item that is added or deleted leaves what was typed in the others', async ({ signedIn, server }) => {
  const page = await signedIn(phones.admin)
  const items = front(page)
    .getByRole('row')
    .filter({ hasText: /^(纸箱|胶带|托盘|打包带)/ })
  const fill = async (index: number, name: string, money: string) => {
    await field(page, '支出项目').nth(index).fill(name)
    await field(page, '金额(元)').nth(index).fill(money)
  }
  await open(page, '资金日报')
  await button(page, '新增').click()
  await page.getByRole('menuitem', { name: '增加今日支出' }).click()
  await button(page, '完成').click()
  await expect(page.getByText('请填写支出项目')).toBeVisible()
  await fill(0, '纸箱', '10.5')
  await fill(1, '胶带,宽', '20.5')
  await fill(3, '托盘', '7')
  await server.desk('fault', { request: 'addTodayInProject', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await button(page, /^本期支出/).click()
  await expect(items).toHaveText(['纸箱10.5', '胶带，宽20.5', '托盘7'])

  await button(page, '修改').click()
  await expect(field(page, '支出项目').last()).toHaveValue('托盘')
  const last = await field(page, '支出项目').count()
  await fill(last - 3, '纸箱', '11')
  await button(page, `删除第${last}条支出项目`).click()
  await expect(field(page, '支出项目')).toHaveCount(last - 1)
  await button(page, '添加支出项目').click()
  const sheet = page.getByRole('dialog')
  await sheet.getByLabel('支出项目').fill('打包带')
  await sheet.getByLabel('金额(元)').fill('3')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(field(page, '支出项目').nth(last - 1)).toHaveValue('打包带')
  await server.desk('fault', { request: 'updateInOutMoney', fate: 'refuse', text: '本月已结账', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('本月已结账')).toBeVisible()
  await button(page, '完成').click()
  await expect(items).toHaveText(['纸箱11', '胶带，宽20.5', '打包带3'])
})

test('without the rights the books are only read, also by a typed address', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await open(page, '资金日报')
  await expect(figure(page, '期初余额')).toHaveText(/\d/)
  await expect(button(page, /新增|设置/)).toHaveCount(0)
  for (const route of [
    'capitaldaily/Capital_Set',
    'capitaldaily/Capital_addbalance?updateflag=true',
    'capitaldaily/Capital_addincome',
    'CollectionPay/AddNewCollection?changCollect=1&id=1',
  ]) {
    await page.goto(`/#/pages/finance/${route}`)
    await expect(front(page).getByText(/^您没有.*权限$/)).toBeVisible()
    await expect(front(page).getByRole('button')).toHaveCount(1)
  }
})
