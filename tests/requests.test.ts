// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { thisMonth } from '@/pages/service/dates'
import { getUrl } from '@/pages/service/endpoints'
import { invoiceKinds } from '@/pages/application/projectbudget/parts/invoices'
import { setUserStorage } from '@/pages/service/currentUser'
import { drawInPage } from './inPage'

/** What the company's server answers, by endpoint. */
type Answers = Record<string, object>
let answers: Answers
let sent: { url: string; fields: Record<string, string> }[]

vi.stubGlobal('fetch', async (address: string, { body }: RequestInit = {}) => {
  const { origin, pathname, searchParams } = new URL(address)
  const url = origin + pathname
  sent.push({ url, fields: Object.fromEntries(body instanceof URLSearchParams ? body : searchParams) })
  const name = Object.keys(answers).find((one) => getUrl(one) === url)
  return Response.json({ ret: 0, msg: '', result: name ? answers[name] : {} })
})

beforeEach(() => {
  sent = []
  setUserStorage({ id: 3, name: '林小雨', comId: 9 } as never)
})

interface Case {
  form: () => Promise<{ default: Component }>
  properties?: object
  /** What the page is opened with. */
  values?: Record<string, unknown>
  answers: Answers
  /** What the user types, by the field's label, and taps. */
  typed?: Record<string, string>
  tapped?: string[]
  /** What others have changed since the form was opened. */
  later?: Answers
  /** The title bar's button that saves. */
  button?: number
  request: string
  fields: Record<string, string>
}

/** The user has a right of an area, which the role menu lists. */
const allowed = (entry: string, right: string) => ({
  roleForMenueList: { value: [{ menuCladd: [{ id: 12, requestAddr: `/pages/application/${entry}` }] }] },
  userButtonPermission: { buttonLsit: [{ id: right }] },
})

const customer = (...companies: string[]) => ({
  selectCustomerDetialForId: {
    modelId: 4,
    customerMessage: [{ value: 'a.png' }, { filedId: 1, num: 1, name: '姓名', type: 1, value: '许文清' }],
    customerCompanyList: companies.map((name, index) => ({ id: index + 1, name })),
  },
  selectCustomerModelDetial: { customerModel: [{ NAME: '展会' }] },
  ...allowed('crm/customer/customer', 'CDBH00012001'),
})
const target = (type: number, creTime: string) => ({
  targetListDetial: {
    targetListDetail: { targeList: [{ id: 5, name: '展厅', content: '出图', userId: 3, state: 0, type, creTime }] },
  },
})
const items = (...list: [name: string, money: string][]) => ({
  InoutProjectList: { inOutProjectList: list.map(([name, money], index) => ({ id: index + 1, name, money })) },
})

const plannedProject = (record: object, fields: Case['fields']): Case => ({
  form: () => import('@/pages/application/project/new_project_budge.vue'),
  values: { needupdate: 1, value: { id: 7 } },
  answers: {
    projectDetial: { projectList: [{ id: 7, name: '餐具', ...record }] },
    allprojectList: { projectList: [{ id: 7 }], page: { pages: 1 } },
  },
  button: 0,
  request: 'projectCreateUpdate',
  fields,
})

const cases: Record<string, Case> = {
  'what is not invoiced yet has no date, whatever was looked at before': {
    form: () => import('@/pages/application/projectbudget/parts/InvoiceSheet.vue'),
    properties: { settlement: 5, kind: invoiceKinds[1], draft: { money: '3', creTime: '2026-03-01' } },
    answers: {},
    tapped: ['完成'],
    request: 'projectKaiPiaoAdd',
    fields: { futureId: '5', flag: '1', money: '3', creTime: '' },
  },
  ...Object.fromEntries(
    [undefined, 0, '0.00', '方经理'].map((money) => [
      `a project keeps the decision makers whom customer relations has typed, where its money is ${money}`,
      plannedProject(
        { money, projectManager: '许院长', projectBusiness: '方经理' },
        { mainUser: '许院长', money: '方经理' },
      ),
    ]),
  ),
  'an investment that an older record tells in words stays, also where only `money` has it': plannedProject(
    { userName: '3', money: '约 30 万' },
    { mainUser: '3', money: '约 30 万' },
  ),
  'an investment can be taken back': {
    ...plannedProject({ userName: '3', projectBusiness: '86.5', money: 86.5 }, { mainUser: '3', money: '' }),
    typed: { 投资规模: '' },
  },
  'a customer of several companies keeps the first': {
    form: () => import('@/pages/application/crm/customer/BuildCustomer.vue'),
    values: { id: 6 },
    answers: customer('远山贸易', '小满商行'),
    request: 'updateCustomerMessage',
    fields: { customerArray: '1' },
  },
  'a total of 0 is a total, also as a number': {
    form: () => import('@/pages/application/projectbudget/project_budget_budadd.vue'),
    values: { needupdate: 1, projectid: 2, prodelvalue: { id: 8 } },
    answers: {
      projectCreateBudgetDetial: {
        projectDetial: { projectBugeDetial: [{ id: 8, projectBudgetName: '水电', projectBudgetAll: 0 }] },
      },
    },
    button: 0,
    request: 'projectBudgetFutureUpdate',
    fields: { projectBudgetAll: '0', flag: '0' },
  },
  'a position at the top keeps the 0 that its server names above it': {
    form: () => import('@/pages/application/post/post_addnew.vue'),
    values: { postid: 1 },
    answers: {
      ...allowed('post/post_home', 'CDBH00025001'),
      resposibileContentList: {
        resList: [{ responseName: '总经理', pid: 0, responseDescribe: '经营', postDescribe: '十年经验' }],
      },
    },
    button: 0,
    request: 'updaterespose',
    fields: { responsibileId: '1', pid: '0' },
  },
  'a month is no period of the quarterly target that a colleague has made of a monthly one': {
    form: () => import('@/pages/application/target/target_newadd.vue'),
    values: { updatetarget: 1, targetid: 5 },
    answers: target(0, ''),
    typed: { 目标名称: '展厅改造' },
    tapped: ['目标周期', '确定'],
    later: target(1, '2026年第三季度'),
    request: 'updateTarget',
    fields: { targetName: '展厅改造', targetType: '0', creTime: thisMonth() },
  },
  'a changed amount leaves the name that a colleague has just changed': {
    form: () => import('@/pages/finance/capitaldaily/parts/StoredItems.vue'),
    properties: { kind: { flag: 0, noun: '收入' }, time: '2026-03-01' },
    answers: items(['货款', '300'], ['利息', '2']),
    typed: { '金额(元)': '350' },
    later: items(['远山货款', '300'], ['利息', '2']),
    request: 'updateInOutMoney',
    fields: { outInProjectId: '1', names: '远山货款', moneyIds: '350' },
  },
  'the options of an approval model are numbered by their places, whatever the server has kept': {
    form: () => import('@/pages/application/approve/approve_by_assets.vue'),
    values: { Modelid: 9 },
    answers: {
      ...allowed('approve/approve', 'CDBH00003001'),
      moelListByModeId: {
        approvalModelList: [
          {
            name: '付款方式',
            type: 5,
            chooseList: ['现金', ''].map((name) => ({ index: 3, name })),
            modelName: '付款',
          },
        ],
      },
    },
    typed: { 模板名称: '付款申请' },
    request: 'updateModel',
    fields: { data: expect.stringContaining('[{"name":"现金","index":1},{"name":"","index":2}]') as string },
  },
}

const patience = { timeout: 20_000 }

test.each(Object.entries(cases))('%s', async (_, { form, request, fields, button = 1, ...given }) => {
  answers = given.answers
  const texts = Object.entries(given.values ?? {}).map(([name, value]) => {
    return [name, typeof value === 'object' ? JSON.stringify(value) : String(value)]
  })
  const { default: control } = await form()
  const { page, root, tap } = drawInPage(control, () => ({ ...given.properties }), Object.fromEntries(texts))
  await vi.waitFor(() => expect(root.querySelector('input, textarea')).toBeTruthy(), patience)
  for (const [label, text] of Object.entries(given.typed ?? {})) {
    const row = [...root.querySelectorAll('.van-field')].find((one) => one.textContent!.includes(label))!
    const input = row.querySelector('input')!
    input.value = text
    input.dispatchEvent(new Event('input'))
  }
  for (const text of given.tapped ?? []) await tap(text)
  answers = { ...answers, ...given.later }
  page.mounted = true
  page.tapButton(button)
  const found = () => sent.find(({ url }) => url === getUrl(request)) ?? expect.fail(request)
  expect((await vi.waitFor(found, patience)).fields).toMatchObject(fields)
})
