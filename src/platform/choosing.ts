import { Capacitor } from '@capacitor/core'
import { isAndroid } from './device'

/** The browser's chooser. Safari clears away a field that nobody holds, and the choice with it. */
let chooser: { field: HTMLInputElement; end: (files: File[]) => void } | undefined

/** Lets the user choose files in the browser's own chooser; none when they go back. */
export function chooseFiles(accept: string, several: boolean, camera = false): Promise<File[]> {
  // Older browsers say nothing of a chooser that was closed.
  chooser?.end([])
  const field = document.createElement('input')
  field.type = 'file'
  field.accept = accept
  field.multiple = several
  if (camera) field.setAttribute('capture', 'environment')
  return new Promise((end) => {
    chooser = { field, end }
    field.addEventListener('change', () => end([...(field.files ?? [])]))
    field.addEventListener('cancel', () => end([]))
    field.click()
  })
}

/** Whether a plugin failed because the user left its camera or chooser: only its message says so. */
export const wentBack = (error: unknown): boolean => /cancell?ed/i.test((error as Error).message)

/** Reads a file of the phone that a plugin names. */
export async function readFromPhone(uri: string): Promise<Blob> {
  const answer = await fetch(Capacitor.convertFileSrc(uri))
  // An iPhone hands over sounds and videos without a status.
  if (!answer.ok && answer.status !== 0) throw new Error(`the phone answers ${answer.status}`)
  return answer.blob()
}

/** Reads a file that a plugin has made for the app, and deletes it: nobody else does. */
export async function takeFile(uri: string): Promise<File> {
  const content = await readFromPhone(uri).finally(() => void discardFile(uri))
  return new File([content], decodeURIComponent(uri.split('/').at(-1)!), { type: content.type })
}

/** Deletes a file that a plugin has made for the app. */
export async function discardFile(uri: string): Promise<void> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  // By a full address Android may first ask for the right to all of the user's files.
  const [, folder, path] = (isAndroid && /\/(cache|files)\/(.+)$/.exec(decodeURIComponent(uri))) || []
  const directory = folder === 'cache' ? Directory.Cache : Directory.External
  await Filesystem.deleteFile(path ? { path, directory } : { path: uri }).catch(() => {})
}
