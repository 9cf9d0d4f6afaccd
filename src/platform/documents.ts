import { isWebAddress } from './browser'
import { isAndroid, isNativeApp } from './device'
import { download } from './http'
import { chooseFiles } from './pictures'

/** What forms take; what is opened besides. */
const attached = ['doc', 'wps', 'docx', 'xls', 'xlsx', 'pdf', 'pptx']
const kinds = {
  document: [...attached, 'ppt'],
  picture: ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp', 'heic', 'svg'],
  video: ['mp4', 'm4v', 'mov', 'webm', '3gp'],
}
export type FileKind = keyof typeof kinds
const extensionOf = (name: string) => /\.([^./\\]+)$/.exec(name)?.[1]!.toLowerCase() ?? ''
const pathOf = (address: string) => (URL.canParse(address) ? new URL(address).pathname : address)
const isOpened = (name: string) => kinds.document.includes(extensionOf(name))

/** Whether a name is that of an office document: nothing else is attached. */
export const isDocument = (name: string) => attached.includes(extensionOf(name))

/** How a stored file is opened: by its extension, else its address's. Files without any are mostly pictures. */
export function fileKind(name: string, address: string): FileKind | undefined {
  const kindOf = (extension: string) =>
    (Object.keys(kinds) as FileKind[]).find((kind) => kinds[kind].includes(extension))
  const extension = extensionOf(pathOf(address))
  return kindOf(extensionOf(name)) ?? (extension ? kindOf(extension) : 'picture')
}

/**
 * The name under which a stored document is opened; undefined when it is no office document from the web. Older records
 * hold shortened names, which take their extension from the address.
 */
export function documentName(name: string, address: string): string | undefined {
  if (!isWebAddress(address) || !URL.canParse(address)) return undefined
  if (isOpened(name)) return name
  const path = pathOf(address)
  return isOpened(path) ? `${name}.${extensionOf(path)}` : undefined
}

/** Why a document can't be opened; its message is for the user. */
export class DocumentProblem extends Error {}

/** iPhones attach no documents. */
export const canChooseDocuments = !isNativeApp || isAndroid

/** Lets the user choose one office document; undefined when they go back. Fails when it can't be read. */
export async function chooseDocument(): Promise<File | undefined> {
  if (!isNativeApp) return (await chooseFiles(attached.map((name) => `.${name}`).join(), false))[0]
  const { Capacitor } = await import('@capacitor/core')
  const { FilePicker } = await import('@capawesome/capacitor-file-picker')
  // The plugin reports a closed chooser as a failure.
  const { files } = await FilePicker.pickFiles({ limit: 1 }).catch(() => ({ files: [] }))
  const [file] = files
  if (!file?.path) return undefined
  return new File([await download(Capacitor.convertFileSrc(file.path))], file.name, { type: file.mimeType })
}

/**
 * Opens a stored document: on a phone in the program for its type, in a browser as a download; nothing when nobody
 * waits for it any more. Fails with a `DocumentProblem` when it may not or can't be opened, else when it can't be fetched.
 */
export async function openDocument(address: string, name: string, awaited = () => true): Promise<void> {
  const fileName = documentName(name, address)
  if (!fileName) throw new DocumentProblem('不支持该文件类型')
  const content = await download(address)
  if (!awaited()) return
  if (isNativeApp) await openOnPhone(content, fileName)
  else saveInBrowser(content, fileName)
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
  // The program is found by the file's extension.
  await FileOpener.open({ filePath: uri }).catch(() => {
    throw new DocumentProblem('没有可以打开该文件的应用')
  })
}
