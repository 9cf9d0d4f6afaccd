import { settings } from '@/app/settings'
import { isNativeApp } from './device'
import { sendRequest } from './http'
import { hasWeChat, Unanswered, withWeChat } from './weChat'
import { pageInFront } from './window'

export type PaymentMethod = 'wxpay' | 'alipay'

/** Whether this phone can pay that way. */
export const canPay = (method: PaymentMethod): boolean =>
  isNativeApp ? method === 'wxpay' && hasWeChat : settings.standIns

/**
 * Pays an order that the server has prepared in the form that the payment needs. False when the payment fails or the
 * user cancels it; undefined where nobody tells, and it may have been paid.
 */
export async function pay(method: PaymentMethod, orderInfo: unknown): Promise<boolean | undefined> {
  try {
    const order = typeof orderInfo === 'string' ? JSON.parse(orderInfo) : orderInfo
    if (!isNativeApp) return await standIn(method, order)
    await withWeChat((weChat) => weChat.sendPaymentRequest(weChatOrder(order)))
    return true
  } catch (error) {
    return error instanceof Unanswered ? undefined : false
  }
}

/** WeChat's own orders write all names in small letters, and the time as a number. */
function weChatOrder(order: Record<string, unknown>) {
  const parts = Object.entries(order).map(([name, value]) => [name.toLowerCase(), String(value)])
  const { partnerid, prepayid, noncestr, timestamp, package: kind, sign } = Object.fromEntries(parts)
  return { partnerId: partnerid, prepayId: prepayid, nonceStr: noncestr, timeStamp: timestamp, package: kind, sign }
}

/** Plays the payment service, which tells the server itself what has been paid. */
async function standIn(
  method: PaymentMethod,
  { notify, amount }: { notify: string; amount: string },
): Promise<boolean> {
  const name = method === 'wxpay' ? '微信支付' : '支付宝'
  const choice = await pageInFront()?.pick([`支付${amount}元`, '支付失败'], `开发演示：${name}`)
  return choice === 0 && (await sendRequest(notify, { method: 'POST' })).status === 200
}
