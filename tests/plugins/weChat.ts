import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { PluginError } from './answers'

/** An order's parts, which must all be texts. */
const parts = ['partnerId', 'prepayId', 'nonceStr', 'timeStamp', 'package', 'sign']

/** iPhones whose WeChat knows the app. */
const known = new WeakSet<StandInPhone>()

/**
 * The user is in WeChat, and comes back with its answer. At the first contact an iPhone's WeChat sends them back at once,
 * without any, and the app opens it again.
 */
async function visitWeChat(phone: StandInPhone): Promise<void> {
  const stay = async (milliseconds: number) => {
    await phone.putAway(true)
    await new Promise((resolve) => setTimeout(resolve, milliseconds))
    await phone.putAway(false)
  }
  if (phone.system === 'ios' && !known.has(phone)) {
    known.add(phone)
    await stay(100)
    await new Promise((resolve) => setTimeout(resolve, 100))
    await stay(3100)
  } else await stay(100)
}

export const CapacitorWechat: Plugin = {
  initialize: ({ appId }: { appId?: string }) => {
    if (!appId) throw new PluginError('Missing appId parameter.')
  },
  auth: async ({ state }: { state: string }, phone) => {
    await visitWeChat(phone)
    return { code: 'demo-bound', state }
  },
  share: (_, phone) => visitWeChat(phone),
  sendPaymentRequest: async (order: Record<string, unknown>, phone) => {
    if (!parts.every((part) => order[part] && typeof order[part] === 'string'))
      throw new PluginError('Invalid or missing arguments.')
    await visitWeChat(phone)
  },
}
