import { createHash } from 'node:crypto'
import type { Plugin } from '.'
import { PluginError } from './answers'
import { pathOf } from './files'

/** Loads new pages into an iPhone's app. */
export const CapacitorUpdater: Plugin = {
  notifyAppReady: () => ({}),
  download: ({ url, checksum }: { url: string; checksum: string }, { files }) => {
    const content = url.startsWith('file:') ? files.get(pathOf(url)) : undefined
    if (!content || createHash('sha256').update(content).digest('hex') !== checksum) {
      throw new PluginError(`Failed to download from: ${url}`)
    }
    return { id: checksum.slice(0, 10) }
  },
  set: () => {},
}
