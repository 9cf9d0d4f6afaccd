import type { Plugin } from '.'
import { PluginError } from './answers'

export const App: Plugin = {
  minimizeApp: (_, { system }) => {
    if (system === 'ios') throw new PluginError('not implemented', 'UNIMPLEMENTED')
  },
}

export const Clipboard: Plugin = { write: () => {} }

export const ScreenOrientation: Plugin = {
  lock: async ({ orientation }: { orientation: string }, { page }) => {
    const sides = Object.values(page.viewportSize()!).toSorted((a, b) => a - b)
    const [height, width] = orientation.startsWith('landscape') ? sides : sides.toReversed()
    await page.setViewportSize({ width: width!, height: height! })
  },
}

export const NativeSettings: Plugin = { openAndroid: () => ({ status: true }) }
