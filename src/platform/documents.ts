import { isAndroid, isNativeApp } from './device'
import { download } from './http'
import { chooseFiles } from './pictures'

const extensions = ['doc', 'wps', 'docx', 'xls', 'xlsx', 'pdf', 'pptx']
const extensionOf = (name: string) => name.split(/[?#]/)[0]!.split('.').at(-1)!.toLowerCase()

/** Whether a name is that of an office document: nothing else is attached or opened. */
export const isDocument = (name: string) => name.includes('.') && extensions.includes(extensionOf(name))

/** iPhones attach no documents. */
export const canChooseDocuments = !isNativeApp || isAndroid

/** Lets the user choose one office document; undefined when they go back. */
export async function chooseDocument(): Promise<File | undefined> {
  if (!isNativeApp) return (await chooseFiles(extensions.map((name) => `.${name}`).join(), 1))[0]
  const { FilePicker } = await import('@capawesome/capacitor-file-picker')
  const { files } = await FilePicker.pickFiles({ limit: 1, readData: true }).catch(() => ({ files: [] }))
  const [file] = files
  if (!file?.data) return undefined
  const content = Uint8Array.from(atob(file.data), (letter) => letter.charCodeAt(0))
  return new File([content], file.name, { type: file.mimeType })
}

/**
 * Opens a stored document: on a phone in the program for its type, in a browser as a download. Fails when it can't be
 * fetched, or is no office document from the web.
 */
export async function openDocument(address: string, name: string): Promise<void> {
  if (!/^https?:/.test(address) || !(isDocument(name) || isDocument(address))) throw new Error('not a document')
  const content = await download(address)
  if (isNativeApp) await openOnPhone(content, name)
  else saveInBrowser(content, name)
}

function saveInBrowser(content: Blob, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

async function openOnPhone(content: Blob, name: string): Promise<void> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const { FileOpener } = await import('@capacitor-community/file-opener')
  const data = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve((reader.result as string).split(',')[1]!))
    reader.addEventListener('error', () => reject(reader.error))
    reader.readAsDataURL(content)
  })
  const path = `documents/${name.replace(/[/\\]/g, '_')}`
  const { uri } = await Filesystem.writeFile({ path, data, directory: Directory.Cache, recursive: true })
  await FileOpener.open({ filePath: uri, contentType: content.type })
}
