/*
 * Sells membership plans: lists them, takes orders, prepares their payment, and lets the desk see
 * orders and change prices. An order is checked against the stored plan, saved as unpaid and
 * answered with payment details and an address to which the payment is reported under the order's
 * number. Plan prices are yuan texts and order amounts are fen, so each step between the two
 * converts by 100.
 */
import { multiply, round } from '../../src/pages/service/decimals.ts'
import type { MembershipPlan } from '../../src/pages/application/recharge/types.ts'
import {
  endpoint,
  menuEntry,
  ok,
  people,
  personOf,
  records,
  Refused,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { deskAction, deskList } from '../core/desk.ts'
import { web } from '../core/http.ts'
import { stamp } from '../core/times.ts'

interface Plan {
  name: string
  /** In yuan, as a decimal text. */
  price: string
  days: number
}
interface Order {
  /** Made by the app: the time and six digits. */
  number: string
  userId: number
  comId: number
  planId: number
  /** In fen. */
  amount: number
  method: string
  orderedAt: string
  paid: boolean
}
const plans = records<Plan>('membershipPlans')
const orders = records<Order>('membershipOrders')

menuEntry('membership', { name: '会员充值', icon: 'gem', requestAddr: '/pages/application/recharge/recharge_home' })

/**
 * The yearly plan, 198 over 365 days, gives 0.54 for one day and 16.27 for 30.
 */
const perDays = ({ price, days }: Plan, count: number) => round((Number(price) * count) / days, 2)
const planRecord = (plan: Stored<Plan>): MembershipPlan => ({
  id: plan.id,
  bankName: plan.name,
  moneyAll: plan.price,
  dayMoney: perDays(plan, 1),
  monthMoney: perDays(plan, 30),
  deleted: 0,
})
endpoint('salaryBank', () => ok({ recruitmentList: plans.where().map(planRecord) }))

interface SentOrder {
  jine: number
  bianhao: string
  miaoshu: string
  fangshi: string
  userId: number
  planId: number
}

function order({ jine, bianhao, miaoshu, fangshi, userId, planId }: SentOrder): Stored<Order> {
  const { comId } = personOf(userId)
  const plan = plans.get(planId)
  if (!plan || plan.name !== miaoshu) refuse('该会员类型已调整，请重新选择')
  // The phone only says what it has shown: the price is the plan's.
  if (jine !== Number(multiply(plan.price, 100))) refuse('价格已变动，请确认后再支付')
  // The number must be new because the payment notice finds the order by it alone.
  if (!/^\d{19}$/.test(bianhao) || orders.find({ number: bianhao })) refuse('订单号无效，请重试')
  const made = { number: bianhao, userId: Number(userId), comId, planId: plan.id, amount: jine, method: fangshi }
  return orders.add({ ...made, orderedAt: stamp(), paid: false })
}

// The cloud function that prepares payments.
web.post('/cloud/base_function', async (context) => {
  try {
    const { number, amount } = order(await context.req.json<SentOrder>())
    const notify = `${new URL(context.req.url).origin}/cloud/paid/${number}`
    const weChat = {
      partnerid: '1900000109',
      prepayid: `wx${number}`,
      noncestr: number,
      timestamp: Math.floor(Date.now() / 1000),
      package: 'Sign=WXPay',
      sign: '0C5A',
    }
    return context.json({ result: { orderInfo: { ...weChat, notify, amount: multiply(amount, 0.01) } } })
  } catch (error) {
    // A refusal from order becomes an ordinary JSON answer; any other error is thrown on.
    if (error instanceof Refused) return context.json(error.answer)
    throw error
  }
})
/** Here the payment service tells what has been paid. */
web.post('/cloud/paid/:number', (context) => {
  const found = orders.find({ number: context.req.param('number') })
  if (!found) return context.notFound()
  orders.patch(found.id, { paid: true })
  return context.text('')
})

// The amount is the one fixed at ordering, so a later price change leaves old rows as they were,
// while the plan's name is looked up afresh.
deskList('会员订单', () =>
  orders
    .where()
    .toReversed()
    .map(({ number, userId, planId, amount, method, orderedAt, paid }) =>
      [
        orderedAt,
        number,
        people.get(userId)?.name,
        plans.get(planId)?.name,
        `${multiply(amount, 0.01)}元（${amount}分）`,
        method === 'wxpay' ? '微信支付' : '支付宝',
        paid ? '已支付' : '未支付',
      ].join('　'),
    ),
)
deskAction('membershipPrice', {
  title: '调整会员价格',
  fields: {
    plan: { label: '会员类型', choices: () => Object.fromEntries(plans.where().map(({ id, name }) => [id, name])) },
    price: '价格（元）',
  },
  run({ plan, price }) {
    if (!plans.get(plan)) refuse('没有这个会员类型')
    // '54' and '19.9' pass, '19.999' and '.5' do not; a missing price is tested as empty text and
    // refused.
    if (!/^\d+(\.\d{1,2})?$/.test(price ?? '')) refuse('价格须为数字，最多两位小数')
    // The next order is already held to the new price: a phone still showing the old one is
    // refused until it has loaded the plans again.
    plans.patch(plan!, { price: price! })
  },
})

seedOnce('membershipPlans', () => {
  plans.add({ name: '月度会员', price: '19.9', days: 30 })
  plans.add({ name: '季度会员', price: '54', days: 90 })
  plans.add({ name: '年度会员', price: '198', days: 365 })
  plans.add({ name: '企业三年会员', price: '499', days: 1095 })
})
