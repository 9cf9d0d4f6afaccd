/*
 * Reads the membership plans on offer and turns a chosen one into an order at the cloud function.
 * The plans come through the shared `ask`, while the order goes out through `sendRequest` to an
 * address built from the settings, so its answer has to be passed to `judge` here.
 */
import { settings } from '@/app/settings'
import { sendRequest } from '@/platform/http'
import type { PaymentMethod } from '@/platform/payment'
import { currentUser } from '@/pages/service/currentUser'
import { multiply, round } from '@/pages/service/decimals'
import { ask, judge, Refusal } from '@/pages/service/request'
import type { MembershipPlan } from './types'

export const plans = async () =>
  ((await ask('salaryBank'))?.recruitmentList ?? []).filter(({ deleted }) => Number(deleted) !== 1)

/** The time, then six digits by chance. */
const orderNumber = () => `${Date.now()}${String(Math.floor(Math.random() * 1_000_000)).padStart(6, '0')}`

/** Prepares the order for a plan; the answer is what the payment needs. */
export async function prepareOrder(plan: MembershipPlan, method: PaymentMethod): Promise<unknown> {
  const { user_id: userId, com_Id: comId } = currentUser()
  // A plan at "19.9" goes out as the number 1990: multiplied by 100, then rounded to whole fen.
  const order = {
    // In fen.
    jine: Number(round(multiply(plan.moneyAll, 100), 0)),
    bianhao: orderNumber(),
    miaoshu: plan.bankName,
    fangshi: method,
    userId,
    comId,
    planId: plan.id,
  }
  const address = `${settings.cloudFunctionUrl}base_function`
  const headers = { 'Content-Type': 'application/json' }
  const { status, body } = await sendRequest(address, { method: 'POST', headers, body: JSON.stringify(order) }).catch(
    () => {
      throw new Refusal('网络错误', 0)
    },
  )
  // The cast in the return below relies on this check for `orderInfo`.
  judge(status, body, {
    refused: '支付失败',
    accept: ({ result }: { result?: { orderInfo?: unknown } }) => Boolean(result?.orderInfo),
  })
  return (body as { result: { orderInfo: unknown } }).result.orderInfo
}
