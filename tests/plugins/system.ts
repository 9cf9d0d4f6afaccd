import type { Plugin } from '.'
import { PluginError } from './answers'

export const App: Plugin = {
  minimizeApp: (_, { system }) => {
    if (system === 'ios') throw new PluginError('not implemented', 'UNIMPLEMENTED')
  },
}

export const Clipboard: Plugin = { write: () => {} }
export const ScreenOrientation: Plugin = { lock: () => {} }

export const NativeSettings: Plugin = {
  open: () => ({ status: true }),
  openAndroid: (_, { system }) => {
    if (system === 'ios') throw new PluginError('not implemented', 'UNIMPLEMENTED')
    return { status: true }
  },
}
