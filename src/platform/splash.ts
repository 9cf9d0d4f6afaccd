import { Capacitor } from '@capacitor/core'
import { isNativeApp } from './device'
import { readStore, removeStored, writeCopy } from './store'

/**
 * The company's picture for the next start. A phone keeps it in a file: an iPhone's preferences drop every write beyond
 * 4 MB in all, and so would forget who is signed in.
 */
const key = 'companyImg'

async function phoneFile() {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  return { Filesystem, file: { path: `${key}.jpg`, directory: Directory.Cache } }
}

/** Keeps a picture that its address holds whole. */
export async function keepSplash(picture: string): Promise<void> {
  if (!isNativeApp) return writeCopy(key, picture)
  const { Filesystem, file } = await phoneFile()
  await Filesystem.writeFile({ ...file, data: picture.split(',')[1]! })
}

/** The kept picture's address; on a phone there may be nothing behind it. */
export async function keptSplash(): Promise<string | undefined> {
  if (!isNativeApp) return readStore<string>(key)
  const { Filesystem, file } = await phoneFile()
  return Capacitor.convertFileSrc((await Filesystem.getUri(file)).uri)
}

export async function forgetSplash(): Promise<void> {
  if (!isNativeApp) return removeStored(key)
  const { Filesystem, file } = await phoneFile()
  await Filesystem.deleteFile(file).catch(() => {})
}

/**
 * Shows a picture over the whole screen and takes it away after a while; no tap closes it. One that can't be shown
 * covers nothing.
 */
export async function showSplash(source: string, milliseconds: number): Promise<void> {
  const picture = new Image()
  picture.src = source
  picture.alt = '公司内部启动页'
  picture.style.cssText =
    'position: absolute; inset: 0; z-index: 9999; width: 100%; height: 100%; background: #fff; object-fit: cover'
  try {
    await picture.decode()
  } catch {
    return
  }
  ;(document.querySelector('.app-window') ?? document.body).append(picture)
  picture.animate([{ opacity: 0 }, { opacity: 1 }], 500)
  setTimeout(() => picture.remove(), milliseconds)
}
