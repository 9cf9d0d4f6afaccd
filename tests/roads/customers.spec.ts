import type { Locator, Page } from '@playwright/test'
import { button, chooseFiles, expect, field, file, front, onPage, phones, tab, test } from '../road'

const area = 'pages/application/crm/customer'
const row = (page: Page, name: string): Locator => front(page).locator('.van-cell', { hasText: name })
const heading = (page: Page, name: string) => expect(front(page).getByRole('heading', { name })).toBeVisible()

/** Taps until that shows: what is tapped while a page still moves stays without effect. */
async function tapFor(shown: Locator, tapped: Locator): Promise<void> {
  await expect(async () => {
    if (!(await shown.isVisible())) await tapped.click({ timeout: 1000 })
    await expect(shown).toBeVisible({ timeout: 2000 })
  }).toPass()
}

async function openMenu(page: Page, entry: string): Promise<void> {
  const shown = front(page).getByRole('menuitem', { name: entry })
  await tapFor(shown, button(page, '新增'))
  await shown.click()
}

async function openCustomers(page: Page, ...folders: string[]): Promise<void> {
  await tab(page, '应用').click()
  await button(page, '客户管理').click()
  await onPage(page, 'customer')
  for (const folder of folders) {
    await row(page, folder).click()
    await heading(page, folder)
  }
}

async function newCustomer(page: Page, model: string): Promise<void> {
  await openMenu(page, '新建客户')
  await row(page, model).click()
  await onPage(page, 'BuildCustomer')
}

/** Ticks options of a choice field. */
async function choose(page: Page, name: string, ...options: string[]): Promise<void> {
  await row(page, name).click()
  await onPage(page, 'optionhome')
  for (const option of options) await row(page, option).click()
  await button(page, '确定').click()
  await onPage(page, 'BuildCustomer')
}

async function attribute(page: Page, num: string, name: string, type: string, more?: () => Promise<void>) {
  await button(page, '添加属性').click()
  await field(page, '属性顺序').fill(num)
  await field(page, '属性名称').fill(name)
  await row(page, '表单类型').click()
  await front(page).getByRole('radio', { name: type }).click()
  await more?.()
  await button(page, '确定').click()
  await onPage(page, 'addmodeledit')
  await button(page, '完成').click()
  await onPage(page, 'editkehumodel')
  await expect(front(page).locator('.line').filter({ hasText: name })).toBeVisible()
}

async function openModel(page: Page, name: string): Promise<void> {
  await openMenu(page, '模板管理')
  await onPage(page, 'kehumodel')
  if (name) await row(page, name).click()
  else await button(page, '新建').click()
  await onPage(page, 'editkehumodel')
}

async function saveModel(page: Page): Promise<void> {
  await button(page, '完成').click()
  await onPage(page, 'kehumodel')
  await page.goBack()
  await onPage(page, 'customer')
}

/** Opens a customer's detail from the list and comes back. */
async function shows(page: Page, customer: RegExp, facts: Record<string, string | RegExp>): Promise<void> {
  await button(page, customer).click()
  await tapFor(page.locator(`.page:not([inert])[data-route="${area}/custome_Dteail"]`), row(page, '详情'))
  for (const [name, value] of Object.entries(facts))
    await expect(row(page, name).locator('.van-cell__value')).toHaveText(value)
  await page.goBack()
  await onPage(page, 'Customerdetails')
  await page.goBack()
  await onPage(page, 'customer')
}

test('a company defines its own customers, and sees of each what it asked for', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await openCustomers(page)
  await openModel(page, '')
  await field(page, '模板名称').fill('展会客户')
  const options =
    (...names: string[]) =>
    async () => {
      for (const [index, name] of names.entries()) {
        if (index) await button(page, '添加选项').click()
        await field(page, '选项').nth(index).fill(name)
      }
    }
  await attribute(page, '6', '摊位', '文本')
  await attribute(page, '10', '感兴趣的产品', '多选项', options('货架', '布草'))
  await attribute(page, '9', '到访日', '单选项', options('首日', '次日'))
  await attribute(page, '8', '约定回访', '日期', async () => {
    await row(page, '日期格式').click()
    await front(page).getByText('年-月-日 小时：分钟').click()
  })
  await expect(front(page).locator('.line .van-cell__title')).toHaveText(['摊位', '约定回访', '到访日', '感兴趣的产品'])
  await saveModel(page)

  await row(page, '经销商').click()
  await heading(page, '经销商')
  await newCustomer(page, '展会客户')
  await field(page, '姓名').fill('A,B 贸易行')
  await field(page, '电话').fill('0512-6666 0101')
  await choose(page, '客户级别', '访客')
  await choose(page, '感兴趣的产品', '布草', '货架')
  await choose(page, '到访日', '次日')
  await row(page, '约定回访').click()
  await button(page, '下一步').click()
  await button(page, '确定').click()
  await expect(row(page, '约定回访')).toContainText(/\d{4}-\d\d-\d\d \d\d:\d\d/)
  const visit = /\d{4}-\d\d-\d\d \d\d:\d\d/.exec((await row(page, '约定回访').textContent())!)![0]
  await field(page, '摊位').fill('3号馆 B12')

  const sent: string[] = []
  page.on('request', (request) => request.url().includes('addCustomerForModel') && sent.push(request.url()))
  await button(page, '完成').click()
  await expect(page.getByText('请输入客户意向')).toBeVisible()
  expect(sent).toEqual([])
  await field(page, '客户意向').fill('先要样品')
  await button(page, '完成').dblclick()
  await heading(page, '经销商')
  expect(sent).toHaveLength(1)
  const dialled = page.evaluate(
    () =>
      new Promise((resolve) =>
        navigation.addEventListener(
          'navigate',
          (event) => {
            // A browser without a dialler takes no more taps.
            event.preventDefault()
            resolve(event.destination.url)
          },
          { once: true },
        ),
      ),
  )
  await button(page, '给A，B 贸易行打电话').click()
  expect(await dialled).toBe('tel:0512-66660101')

  await shows(page, /A，B 贸易行 跟进人/, {
    摊位: '3号馆 B12',
    约定回访: new RegExp(visit),
    到访日: '次日',
    感兴趣的产品: '货架\n布草',
    客户级别: '访客',
  })
})

test('what is changed in a model moves no value of its customers', async ({ signedIn }) => {
  const page = await signedIn(phones.leader)
  await openCustomers(page, '仓储物流')
  const [before, after] = [{ 采购品类: '货架与托盘' }, { 下次拜访: /\d{4}-\d\d-\d\d 14:30/ }]
  await shows(page, /徐海峰 跟进人/, { ...before, 结算方式: '款到发货', ...after })
  await openModel(page, '企业客户')
  await row(page, '结算方式').click()
  await field(page, '属性名称').fill('付款方式')
  await button(page, '完成').click()
  await onPage(page, 'editkehumodel')
  await attribute(page, '7', '城市', '文本')
  await saveModel(page)
  await shows(page, /徐海峰 跟进人/, { ...before, 付款方式: '款到发货', 城市: '', ...after })
  await openModel(page, '企业客户')
  await expect(front(page).locator('.line')).toHaveCount(5)
})

test('every picker gives the half-filled form back as it was', async ({ signedIn, server }) => {
  const page = await signedIn(phones.staff)
  await openCustomers(page, '经销商')
  await newCustomer(page, '企业客户')
  await field(page, '姓名').fill('梁小满')
  await field(page, '电话').fill('13760020099')
  await field(page, '客户意向').fill('想看布草')
  await field(page, '客户社会关系人').fill('商会 吴会长')
  await server.desk('fault', { request: 'POST /bucket/', fate: 'late', seconds: '2', times: '1' })
  const upright = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="30" height="60"/>')
  await chooseFiles(button(page, '添加图片'), { ...file('梁小满.svg'), buffer: upright })

  await button(page, '添加跟进人').click()
  await front(page).getByText('安然').click()
  await button(page, '确定').click()
  await row(page, '和本公司关联人').click()
  await heading(page, '请选择本公司关联人')
  await front(page).getByText('白雪').click()
  await front(page).getByText('蔡文静').click()
  await button(page, '确定').click()
  await expect(row(page, '和本公司关联人')).toContainText('2个')
  await row(page, '公司名称').click()
  await button(page, '创建').click()
  await field(page, '公司名称').fill('小满商行')
  await row(page, '公司人数').click()
  await front(page).getByText('1~49 人').click()
  await button(page, '完成').click()
  await onPage(page, 'kehucompany')
  await front(page).getByRole('radio', { name: '小满商行' }).click()
  await page.goBack()
  await expect(row(page, '公司人数')).toContainText('1~49 人')
  await choose(page, '客户级别', '高意向客户')
  await row(page, '采购品类').click()
  await page.goBack()
  await onPage(page, 'BuildCustomer')
  await expect(field(page, '客户意向')).toHaveValue('想看布草')
  await expect(field(page, '客户社会关系人')).toHaveValue('商会 吴会长')
  await expect(front(page).getByLabel('查看图片 1')).toBeVisible()

  await server.desk('fault', { request: 'addCustomerForModel', fate: 'refuse', times: '1' })
  await button(page, '完成').click()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  await server.desk('fault', { request: 'addCustomerForModel', fate: 'unheard', times: '1' })
  await button(page, '完成').click()
  await heading(page, '经销商')
  await expect(button(page, /梁小满 跟进人/)).toHaveCount(1)
  await button(page, /梁小满 跟进人/).click()
  const { width, height } = (await front(page).getByLabel('查看头像').locator('img').boundingBox())!
  expect(height).toBe(width)
  await row(page, '详情').click()
  for (const text of ['安然', '小满商行', '白雪,蔡文静', '商会 吴会长', '林小雨', '高意向客户'])
    await expect(front(page).getByText(text, { exact: true })).toBeVisible()
})

test('a customer that failed to load can’t be saved over; one changed from the top level stays in its folder', async ({
  signedIn,
  server,
}) => {
  const page = await signedIn(phones.staff)
  await openCustomers(page)
  await front(page).getByRole('searchbox').fill('赵一品')
  await button(page, /赵一品 跟进人/).click()
  await server.desk('fault', { request: 'selectCustomerDetialForId', fate: 'error' })
  await button(page, '选项').click()
  await front(page).getByRole('menuitem').click()
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(button(page, '完成')).toHaveCount(0)
  await server.desk('mend', {})
  await button(page, '重新加载').click()
  await field(page, '客户意向').fill('改为六十家门店')
  await button(page, '完成').click()
  await onPage(page, 'Customerdetails')
  await expect(front(page).getByText('改为六十家门店')).toBeVisible()
  await page.goBack()
  await button(page, '取消').click()
  await row(page, '餐饮连锁').click()

  await button(page, /赵一品 跟进人/).click()
  await button(page, '选项').click()
  await front(page).getByRole('menuitem').click()
  await field(page, '客户意向').fill('改为八十家门店')
  await button(page, '清除采购品类').click()
  const sent = page.waitForRequest(/updateCustomerMessage/)
  await button(page, '完成').click()
  const { data, customerClassId } = Object.fromEntries(new URL((await sent).url()).searchParams)
  expect(customerClassId).toMatch(/^\d+$/)
  expect(data).toContain('改为八十家门店')
  expect(data).not.toContain('[')
})

test('of two folders swiped open the one that is tapped goes; the picker stays one in the folders', async ({
  signedIn,
}) => {
  const page = await signedIn(phones.leader)
  await openCustomers(page, '仓储物流')
  const add = async (name: string) => {
    await button(page, '管理').click()
    await button(page, '新建分类').click()
    await field(page, '分类名称').fill(name)
    await button(page, '确定').click()
    await expect(row(page, name)).toBeVisible()
  }
  await add('旧仓')
  await add('新仓')
  await button(page, '管理').click()
  const folders = front(page).locator('.van-swipe-cell')
  for (const name of ['旧仓', '新仓']) await folders.filter({ hasText: name }).click({ button: 'right' })
  await folders.filter({ hasText: '旧仓' }).getByRole('button', { name: '删除' }).last().dispatchEvent('click')
  await expect(front(page).getByText('是否删除该分类')).toBeVisible()
  await button(page, '确定').click()
  await expect(folders).toHaveText([/新仓/])

  await page.evaluate((route) => void (location.hash = `/${route}?clientcustomer=1`), `${area}/customer`)
  await heading(page, '选择客户')
  await row(page, '养老与医疗').click()
  await button(page, /许文清 跟进人/).click()
  await heading(page, '仓储物流')
})

test('a follow-up record is discussed, changed and deleted by its writer alone', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await openCustomers(page, '养老与医疗')
  await button(page, /许文清 跟进人/).click()
  await button(page, /跟进记录\+/).click()
  const text = '报价 A&B #2 "含税" 100%'
  await field(page, '跟进记录').fill(text)
  await button(page, '完成').click()
  await onPage(page, 'Customerdetails')
  await front(page).getByText(text).click()
  await expect(front(page).getByText('林小雨的跟进记录')).toBeVisible()
  await front(page).getByRole('textbox', { name: '评论' }).fill('& 已发 #')
  await button(page, '发送').click()
  await expect(front(page).getByRole('textbox', { name: '评论' })).toHaveValue('')
  await front(page).getByText('& 已发 #').click()
  await button(page, '删除').click()
  await expect(front(page).getByText('& 已发 #')).toHaveCount(0)

  const menu = async (entry: string) => {
    await button(page, '选项').click()
    await front(page).getByRole('menuitem', { name: entry }).click()
  }
  await menu('修改')
  await expect(field(page, '跟进记录')).toHaveValue(text)
  await field(page, '跟进记录').fill('报价已确认')
  await button(page, '完成').click()
  await onPage(page, 'Customerdetails')
  await expect(front(page).getByText(text)).toHaveCount(0)
  await front(page).getByText('报价已确认').click()
  await menu('删除')
  await button(page, '确定').click()
  await onPage(page, 'Customerdetails')
  await expect(front(page).getByText('报价已确认')).toHaveCount(0)

  await front(page).getByText('送去床和柜的样品').click()
  await menu('删除')
  await button(page, '确定').click()
  await expect(page.getByText('只有记录人可以修改或删除跟进记录')).toBeVisible()
  await onPage(page, 'follow_detail')
})
