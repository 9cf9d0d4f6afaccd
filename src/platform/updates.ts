import { settings } from '@/app/settings'
import { readFromPhone } from './choosing'
import { isAndroid, isNativeApp } from './device'
import { download } from './http'
import { pageInFront } from './window'

/** Where a download stands: connected, or the percentage received; undefined where the server tells no size. */
export type Progress = 'connected' | number | undefined

export interface DownloadedPackage {
  content: Blob
  /** The file on a phone; empty in a browser. */
  path: string
}

/** After so many milliseconds without a sign of the server a download has failed. */
const silence = 30_000

/** Downloads a package that the admin server names; fails with anything but a complete file. */
export async function downloadPackage(url: string, tell: (progress: Progress) => void): Promise<DownloadedPackage> {
  if (!/^https?:/.test(url)) throw new Error('not a web address')
  if (isNativeApp) return downloadToFile(new URL(url).href, tell)
  const content = await download(url, (received, total) => tell(received ? percentage(received, total) : 'connected'))
  return { content, path: '' }
}

const percentage = (received: number, total: number) =>
  total > 0 ? Math.min(100, Math.floor((received / total) * 100)) : undefined

/** A package is too large to pass through the web view. */
async function downloadToFile(url: string, tell: (progress: Progress) => void): Promise<DownloadedPackage> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const place = { path: isAndroid ? 'update.apk' : 'update.zip', directory: Directory.Cache }
  const listener = await Filesystem.addListener('progress', ({ bytes, contentLength }) =>
    tell(percentage(bytes, contentLength)),
  )
  try {
    await Filesystem.downloadFile({ ...place, url, progress: true, connectTimeout: silence, readTimeout: silence })
  } finally {
    await listener.remove()
  }
  const { uri } = await Filesystem.getUri(place)
  return { content: await readFromPhone(uri), path: uri }
}

/** Hands an Android package to the system's installer, which checks its signer. Fails when that doesn't open. */
export async function openInstaller({ path }: DownloadedPackage): Promise<void> {
  if (!isNativeApp) return standIn('安装程序')
  const { FileOpener } = await import('@capacitor-community/file-opener')
  await FileOpener.open({ filePath: path, contentType: 'application/vnd.android.package-archive' })
}

/** Puts the pages of a checked resource package in the place of the app's own, and starts the app again. */
export async function installResources({ content, path }: DownloadedPackage): Promise<void> {
  if (!isNativeApp) {
    await standIn('资源更新')
    return location.reload()
  }
  // The plugin fetches the file from the phone, and takes it only when it is the one that was checked.
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await content.arrayBuffer()))
  const checksum = [...digest].map((byte) => byte.toString(16).padStart(2, '0')).join('')
  const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
  const { id } = await CapacitorUpdater.download({ url: path, checksum, version: checksum.slice(0, 12) })
  await CapacitorUpdater.set({ id })
}

/** Tells the phone that the pages work; after an update that never says so it returns to those before. */
export async function confirmResources(): Promise<void> {
  if (!isNativeApp || isAndroid || !settings.updateKey) return
  const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
  await CapacitorUpdater.notifyAppReady()
}

async function standIn(what: string): Promise<void> {
  const choice = settings.standIns ? await pageInFront()?.pick(['安装', '安装失败'], `开发演示：${what}`) : undefined
  if (choice !== 0) throw new Error('not installed')
}
