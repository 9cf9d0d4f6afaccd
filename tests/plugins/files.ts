import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { PluginError } from './answers'

interface Place {
  path: string
  directory?: 'CACHE' | 'EXTERNAL' | 'DATA'
}

const folders = {
  android: {
    CACHE: '/data/user/0/com.wenvora.app/cache',
    DATA: '/data/user/0/com.wenvora.app/files',
    EXTERNAL: '/storage/emulated/0/Android/data/com.wenvora.app/files',
  },
  ios: {
    CACHE: '/var/mobile/Containers/Data/Application/7/Library/Caches',
    DATA: '/var/mobile/Containers/Data/Application/7/Documents',
    EXTERNAL: '/var/mobile/Containers/Data/Application/7/Documents',
  },
}

export const addressOf = (path: string) => `file://${path.split('/').map(encodeURIComponent).join('/')}`
/**
 * Takes a plain path too, as long as it holds no percent sign.
 */
export const pathOf = (address: string) => decodeURIComponent(address.replace('file://', ''))

export const folder = (phone: StandInPhone, name: keyof typeof folders.android) => folders[phone.system][name]

/**
 * With a directory the path is relative and taken literally; without one it is a full path or an
 * address, and gets decoded.
 */
const fullPath = ({ path, directory }: Place, phone: StandInPhone) =>
  directory ? `${folder(phone, directory)}/${path}` : pathOf(path)

const missing = (method: string) =>
  new PluginError(`'${method}' failed because file does not exist.`, 'OS-PLUG-FILE-0008')

export const Filesystem: Plugin = {
  getUri: (place: Place, phone) => ({ uri: addressOf(fullPath(place, phone)) }),
  readFile: (options: Place & { offset?: number; length?: number }, phone) => {
    const file = phone.files.get(fullPath(options, phone))
    if (!file) throw missing('readFile')
    // `subarray` stops at the end: of 10 bytes, offset 8 and length 4 give 2, and offset 10 gives
    // an empty text, not an error.
    const { offset = 0, length = file.length } = options
    return { data: file.subarray(offset, offset + length).toString('base64') }
  },
  writeFile: (options: Place & { data: string }, phone) => {
    const path = fullPath(options, phone)
    phone.files.set(path, Buffer.from(options.data, 'base64'))
    return { uri: addressOf(path) }
  },
  deleteFile: (place: Place, phone) => {
    if (!phone.files.delete(fullPath(place, phone))) throw missing('deleteFile')
  },
  mkdir: (place: Place, phone) => {
    const path = fullPath(place, phone)
    if (phone.folders.has(path)) throw new PluginError('Directory already exists.', 'OS-PLUG-FILE-0010')
    phone.folders.add(path)
  },
  rmdir: (place: Place, phone) => {
    const path = fullPath(place, phone)
    phone.folders.delete(path)
    // The slash spares neighbours: removing `/a/b` leaves `/a/bc.txt` alone.
    for (const file of phone.files.keys()) if (file.startsWith(`${path}/`)) phone.files.delete(file)
  },
  downloadFile: async (options: Place & { url: string; progress?: boolean; readTimeout?: number }, phone) => {
    const { url, progress, readTimeout = 600_000 } = options
    const path = fullPath(options, phone)
    // A bad status, a broken connection and a timeout all end here, before anything is stored, so
    // an older file at this path survives.
    const content = await receive(phone, url, readTimeout).catch((error) => {
      throw new PluginError(`Error downloading file: ${error}`, phone.system === 'ios' ? 'DOWNLOAD' : undefined)
    })
    const parent = path.slice(0, path.lastIndexOf('/'))
    // An iPhone makes the folders on the way, Android only the one that the system gives to the app.
    if (phone.system === 'android' && parent !== folder(phone, 'CACHE') && !phone.folders.has(parent)) {
      throw new PluginError(`Error downloading file: ${path}: open failed: ENOENT (No such file or directory)`)
    }
    phone.files.set(path, content)
    const length = content.length
    // Told once, with the full length, and awaited before the answer.
    if (progress) await phone.raise('Filesystem.progress', { url, bytes: length, contentLength: length })
    return { path: phone.system === 'ios' ? addressOf(path) : path }
  },
}

/** Fetches a file; `patience` is how long the server may be silent between its parts. */
async function receive(phone: StandInPhone, url: string, patience: number): Promise<Buffer> {
  // Each part gets a timer of its own, so with a patience of 10 seconds three parts 9 seconds
  // apart still arrive. Clearing it keeps a finished wait from holding the process open.
  const inTime = <Result>(part: Promise<Result>) => {
    let timer: ReturnType<typeof setTimeout>
    const late = new Promise<never>((_, reject) => (timer = setTimeout(() => reject(new Error('timeout')), patience)))
    return Promise.race([part, late]).finally(() => clearTimeout(timer))
  }
  const response = await inTime(phone.request(new URL(url).href))
  // The status becomes the message, so a 404 reads `Error downloading file: Error: 404`.
  if (!response.ok) throw new Error(`${response.status}`)
  const parts: Uint8Array[] = []
  const reader = response.body!.getReader()
  for (let next = await inTime(reader.read()); !next.done; next = await inTime(reader.read())) parts.push(next.value)
  return Buffer.concat(parts)
}

export const FileOpener: Plugin = {
  /** On an iPhone the answer comes when the user has closed the document. */
  open: ({ filePath }: { filePath: string }, phone) => {
    if (!phone.files.has(pathOf(filePath))) throw new PluginError('File not found', '9')
  },
}
