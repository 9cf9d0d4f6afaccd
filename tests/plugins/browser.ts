import type { Plugin } from '.'
import { PluginError } from './answers'

/** The browser above the app; the user closes it by `phone.raise('Browser.browserFinished')`. */
export const Browser: Plugin = {
  open: ({ url }: { url: string }, { system }) => {
    if (system === 'ios' && /[^!-~]/.test(url)) throw new PluginError('Must provide a valid URL to open')
  },
}
