/*
 * Fills the approvals records with sample data, once, under the key 'approvals'. The templates
 * come first, because sending an application reads its template, steps and fields. The
 * applications then go through the same flow functions as real ones, each call run by atTime at a
 * moment in the past. An approver can only act on an entry that already waits for them, so the
 * calls for one application must follow the order of its template's steps.
 */
import { daysBefore, today } from '../../../src/pages/service/dates.ts'
import { seedOnce, type Stored } from '../../core/index.ts'
import { atTime } from './clock.ts'
import * as flow from './flow.ts'
import * as catalogue from './templates.ts'

const yuanshan = 100001
const qinghe = 100002

/** Colleagues who play a part in the seed records. */
const [chen, zhou, lin, cai, liu, ni, ouyang, yang] = [1, 2, 3, 22, 29, 31, 32, 38] as const
const [he, shen, lu] = [51, 52, 53] as const

type Step = [name: string, approver: number | 'leader' | 'anybody']

/**
 * Steps are given in order as a name and an approver: a user id, the applicant's leader, or
 * anybody the sender chooses. The id returned is what send needs.
 */
function template(
  comId: number,
  className: string,
  name: string,
  model: number,
  steps: Step[],
  introduce = '',
): number {
  // Looks for the class before adding it, so that templates naming the same class share one:
  // purchase, seal and general applications all land in 采购与行政.
  const found = catalogue.classes.find({ comId, name: className })
  const classId = (found ?? catalogue.classes.add({ comId, name: className })).id
  // Only leave templates have a standing copy reader, a different person in each of the two
  // companies.
  const seeUsers = name === '请假申请' ? [comId === yuanshan ? ouyang : he] : []
  const { id } = catalogue.templates.add({ comId, classId, name, model, introduce, seeUsers, deleted: false })
  // Places count from 1. In the first company's leave template the second step, given as ouyang,
  // is stored with process 2, flag 1 and approver 32; a step without a fixed person gets approver
  // 0.
  steps.forEach(([step, approver], index) =>
    catalogue.templateSteps.add({
      templateId: id,
      process: index + 1,
      name: step,
      flag: approver === 'leader' ? 0 : approver === 'anybody' ? 2 : 1,
      approver: typeof approver === 'number' ? approver : 0,
    }),
  )
  return id
}

/**
 * The caller picks the id, since templates refer to a model by number; it must stay clear of the
 * fixed models 0, 5, 7 and 8. A leading star marks a required field and is cut from the name:
 * '*数量' becomes 数量 with required true.
 */
function model(id: number, comId: number, name: string, fields: [string, type: number, options?: string[]][]): number {
  catalogue.models.add({ id, comId, name, icon: '/static/img/muban/zidingyi.png' })
  fields.forEach(([label, type, options = []]) =>
    catalogue.fields.add({
      modelId: id,
      name: label.replace('*', ''),
      type,
      required: label.startsWith('*'),
      options: options.map((option, index) => ({ id: index + 1, name: option })),
    }),
  )
  return id
}

function seedTemplates() {
  const purchase = model(101, yuanshan, '采购模板', [
    ['*物品名称', 1],
    ['规格说明', 2],
    ['*数量', 3],
    ['*期望到货日期', 4],
    ['验收时间', 7],
    ['*付款方式', 5, ['对公转账', '现金', '月结']],
    ['用途', 6, ['日常办公', '客户项目', '仓储', '展会']],
  ])
  const trip = model(102, yuanshan, '出差模板', [
    ['*目的地', 1],
    ['*出发日期', 4],
    ['*返回日期', 4],
    ['交通工具', 5, ['高铁', '飞机', '自驾']],
  ])
  const leader: Step = ['部门主管审批', 'leader']
  const leave = '请至少提前一天提交。\n病假可以事后补交，并附上医院证明的照片。\n三天以上的假期需总经理同意。'
  const expense = '报销须附发票照片，金额与发票一致。\n每月25日前提交的报销，当月发放。'
  template(qinghe, '日常', '请假申请', 0, [['负责人审批', shen]], leave)
  template(qinghe, '日常', '通用申请', 8, [['负责人审批', 'anybody']])
  return {
    leave: template(yuanshan, '人事', '请假申请', 0, [leader, ['人事备案', ouyang]], leave),
    trip: template(yuanshan, '人事', '出差申请', trip, [['同行人确认', 'anybody'], leader, ['总经理审批', chen]]),
    expense: template(yuanshan, '财务', '费用报销', 7, [leader, ['财务审核', liu], ['总经理审批', chen]], expense),
    purchase: template(
      yuanshan,
      '采购与行政',
      '采购申请',
      purchase,
      [leader, ['采购负责人审批', 'anybody'], ['总经理审批', chen]],
      '单价超过5000元的物品请附三家报价。',
    ),
    seal: template(yuanshan, '采购与行政', '用章申请', 5, [leader, ['印章保管人', ni]]),
    general: template(yuanshan, '采购与行政', '通用申请', 8, [['审批人', 'anybody']]),
  }
}

const empty: flow.ApplicationForm = {
  theme: '',
  content: '',
  imgUrl: '',
  otherUrl: '[]',
  fields: [],
  typenameId: '',
  beginTime: '',
  endTime: '',
  dayCount: '',
  reimbursement: '',
  orderClassId: '',
  orderUrl: '',
  orderTime: '',
}

/** The morning or afternoon of a day before; today's may be yet to come, and is now then. */
function ago(days: number, hour = 9, minute = 30): Date {
  const time = new Date()
  // setDate accepts zero and negative days and rolls back into the month before: ten days before 3
  // May sets day -7, which is 23 April.
  time.setDate(time.getDate() - days)
  time.setHours(hour, minute, 0, 0)
  return new Date(Math.min(time.getTime(), Date.now()))
}

const dayOf = (days: number) => daysBefore(today(), days)

interface Sent extends Partial<flow.ApplicationForm> {
  by: number
  to?: number
  copies?: number[]
  values?: string[]
}

/**
 * What is left of the last argument after by, to, copies and values is form content laid over the
 * blank form. The values must stand in the order of the model's fields. A template whose first
 * step is open to anybody needs a to, which becomes the approver.
 */
function send(templateId: number, days: number, { by, to, copies = [], values = [], ...form }: Sent) {
  const own = catalogue.templateOf(templateId)
  const data: flow.NewApplication = {
    userId: by,
    templateId,
    stepId: catalogue.stepsOf(templateId)[0]!.id,
    approvers: to ? [to] : [],
    seeUsers: copies,
    form: { ...empty, ...form, fields: flow.fieldValues(catalogue.fieldsOf(own), values) },
  }
  // The minute comes from the sender's id, so it varies but stays within the hour: user 38 sends
  // at 9:48, user 22 at 9:32.
  return atTime(ago(days, 9, 10 + (by % 40)), () => flow.apply(data))
}

/** What a handler does with the entry that waits for them. */
function handle(application: Stored<flow.Application>, days: number, userId: number, act: (entry: number) => void) {
  // The user must be the one the application waits for now. Otherwise nothing is found and reading
  // entry.id throws, which stops the seeding.
  const entry = flow.pendingOf(userId).find((one) => one.applicationId === application.id)!
  // Between 14:20 and 14:49, so an answer on the day of sending still comes after the application.
  atTime(ago(days, 14, 20 + (userId % 30)), () => act(entry.id))
}

/**
 * The list next names the approvers of the following step and is needed where the template leaves
 * that step open.
 */
const agree = (
  application: Stored<flow.Application>,
  days: number,
  userId: number,
  next: number[] = [],
  content = '',
) => handle(application, days, userId, (entry) => flow.agree(entry, userId, next, { content, imgUrl: '' }))

const reject = (application: Stored<flow.Application>, days: number, userId: number, step: string, content: string) =>
  handle(application, days, userId, (entry) => flow.reject(entry, userId, step, [], { content, imgUrl: '' }))

seedOnce('approvals', () => {
  for (const content of ['等待补充材料', '等待预算批复', '等待客户确认', '出差中，暂缓处理']) {
    flow.suspendReasons.add({ content })
  }
  const templates = seedTemplates()

  // Finished ones, enough of them for several pages.
  const reasons = ['家中有事', '陪孩子看牙', '身体不适', '回老家办事', '参加婚礼', '年度体检']
  // Sent 70 days ago down to 34, three days apart. The leave day is two days after sending, so the
  // second approval, one day after sending, still precedes it.
  for (let index = 0; index < 13; index++) {
    const by = [lin, yang, cai][index % 3]!
    const [days, content] = [70 - index * 3, reasons[index % reasons.length]!]
    const date = dayOf(days - 2)
    const times = { beginTime: `${date} 09:00`, endTime: `${date} 18:00`, dayCount: '1' }
    const copies = index % 2 ? [chen] : [lin, zhou]
    const leave = send(templates.leave, days, { by, copies, content, typenameId: String((index % 4) + 1), ...times })
    // The first step goes to the applicant's leader, so zhou has to be the leader of all three
    // senders.
    agree(leave, days, zhou, [], index % 3 ? '' : '同意，注意交接')
    agree(leave, days - 1, ouyang)
  }

  const general = send(templates.general, 20, { by: cai, to: lin, copies: [zhou], content: '申请更换一把办公椅' })
  agree(general, 19, lin, [], '旧椅子确实坏了')

  // Under way, at different steps.
  const sick = { typenameId: '2', content: '感冒发烧，需要休息', dayCount: '2' }
  // Negative counts reach forward: these are tomorrow and the day after, whatever weekday that is.
  const [monday, tuesday] = [dayOf(-1), dayOf(-2)]
  send(templates.leave, 0, { by: lin, ...sick, beginTime: `${monday} 09:00`, endTime: `${tuesday} 18:00` })
  send(templates.general, 1, { by: yang, to: lin, content: '借用投影仪两天，客户来访时使用' })
  // The first step is open, so cai is named here; with no answer given, the trip stays at that
  // step.
  send(templates.trip, 2, { by: yang, to: cai, theme: '宁波客户拜访', values: ['宁波', monday, tuesday, '高铁'] })

  const hotel = send(templates.expense, 3, { by: lin, content: '上海出差住宿费和交通费', reimbursement: '1268.50' })
  agree(hotel, 2, zhou, [], '属实')
  // Two of three steps are agreed, so this one waits for chen, while the hotel bill above waits
  // for liu.
  const dinner = send(templates.expense, 5, { by: cai, content: '接待客户用餐', reimbursement: '860' })
  agree(dinner, 4, zhou)
  agree(dinner, 3, liu, [], '发票已核对')

  const shelves = ['货架', '2米高，承重300公斤', '6', monday, `${tuesday} 10:00`, '对公转账', '仓储']
  const purchase = send(templates.purchase, 6, { by: yang, theme: '仓库添置货架', values: shelves })
  // The second step of a purchase is open, so zhou has to name lin while agreeing; the application
  // then waits there.
  agree(purchase, 5, zhou, [lin], '请小雨确认规格')

  // Sent back: to a step, to the applicant.
  const seal = { orderClassId: '0,1', orderUrl: '远山贸易有限公司', orderTime: monday }
  const contract = send(templates.seal, 8, { by: lin, content: '与华信签订年度供货合同', ...seal })
  agree(contract, 7, zhou)
  // '1' is the process number of the leader's step, to which the second step returns the
  // application.
  reject(contract, 6, ni, '1', '合同附件缺第三页，请主管再核对')
  // 请选择 fills the place of the optional 验收时间, so that 月结 and 日常办公 still fall on their own fields.
  const printer = ['打印机', '彩色激光', '1', monday, '请选择', '月结', '日常办公']
  const returned = send(templates.purchase, 4, { by: lin, theme: '销售部添置打印机', values: printer, copies: [cai] })
  reject(returned, 3, zhou, '', '请写明型号和预算')

  // Put aside.
  const parking = send(templates.general, 9, { by: cai, to: zhou, content: '申请增加一个客户停车位' })
  // Put aside by the person it was sent to, the morning after it was sent.
  atTime(ago(8), () => flow.suspend([parking.id], zhou, 2, 3, ''))
  const signs = send(templates.general, 10, { by: yang, to: chen, content: '更换前台标识' })
  atTime(ago(9), () => flow.suspend([signs.id], chen, 1, 2, ''))

  // What the leader and the administrator apply for themselves.
  const fuel = send(templates.expense, 11, { by: zhou, content: '客户拜访油费', reimbursement: '320' })
  agree(fuel, 10, chen)
  send(templates.general, 2, { by: chen, to: zhou, content: '总经办添置白板' })

  // seedTemplates returns only the first company's ids. Both companies have a template on model 8,
  // so the search needs the company too.
  const qingheGeneral = catalogue.templates.find({ comId: qinghe, model: 8 })!
  send(qingheGeneral.id, 1, { by: lu, to: he, content: '购买字体授权' })
})
