import type { Plugin } from '.'
import { PluginError } from './answers'

/** An order's parts, which must all be texts. */
const parts = ['partnerId', 'prepayId', 'nonceStr', 'timeStamp', 'package', 'sign']

export const CapacitorWechat: Plugin = {
  initialize: ({ appId }: { appId?: string }) => {
    if (!appId) throw new PluginError('Missing appId parameter.')
  },
  auth: ({ state }: { state: string }) => ({ code: 'demo-bound', state }),
  sendPaymentRequest: (order: Record<string, unknown>) => {
    if (!parts.every((part) => order[part] && typeof order[part] === 'string'))
      throw new PluginError('Invalid or missing arguments.')
  },
}
