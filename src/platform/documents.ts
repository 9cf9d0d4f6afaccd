import { isWebAddress } from './browser'
import { chooseFiles, readFromPhone, wentBack } from './choosing'
import { isAndroid, isNativeApp } from './device'
import { download, timeLimit } from './http'
import { outsideTheApp } from './returning'
import { pageInFront } from './window'

/** What forms take; what is opened besides. */
const attached = ['doc', 'wps', 'docx', 'xls', 'xlsx', 'pdf', 'pptx']
const kinds = {
  document: [...attached, 'ppt'],
  picture: ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp', 'heic', 'svg'],
  video: ['mp4', 'm4v', 'mov', 'webm', '3gp'],
}
type FileKind = keyof typeof kinds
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

/** Lets the user choose one office document; none when they go back, or are told that it can't be read. */
export async function chooseDocument(): Promise<File | undefined> {
  if (!isNativeApp) return (await chooseFiles(attached.map((name) => `.${name}`).join(), false))[0]
  const { FilePicker } = await import('@capawesome/capacitor-file-picker')
  try {
    const { files } = await outsideTheApp(() => FilePicker.pickFiles({ limit: 1 }))
    const { path, name, mimeType } = files[0]!
    return new File([await readFromPhone(path!)], name, { type: mimeType })
  } catch (error) {
    if (!wentBack(error)) pageInFront()?.toast('none', '文件读取失败')
    return undefined
  }
}

/**
 * Opens a stored document: on a phone in the program for its type, in a browser as a download; nothing when nobody
 * waits for it any more. Fails with a `DocumentProblem` when it may not or can't be opened, else when it can't be fetched.
 */
export async function openDocument(address: string, name: string, awaited = () => true): Promise<void> {
  const fileName = documentName(name, address)
  if (!fileName) throw new DocumentProblem('不支持该文件类型')
  if (isNativeApp) {
    const uri = await downloadToPhone(address, fileName)
    if (awaited()) await openOnPhone(uri)
  } else {
    const content = await download(address)
    if (awaited()) saveInBrowser(content, fileName)
  }
}

function saveInBrowser(content: Blob, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/** Where a phone keeps the documents that were opened. */
async function openedDocuments() {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  return { Filesystem, folder: { path: 'documents', directory: Directory.Cache } }
}

/** Deletes the opened documents from the phone. */
export async function forgetDocuments(): Promise<void> {
  if (!isNativeApp) return
  const { Filesystem, folder } = await openedDocuments()
  // There may be none.
  await Filesystem.rmdir({ ...folder, recursive: true }).catch(() => {})
}

/** Documents go straight into a file: as texts on the way through the pages, large ones would end the app. */
async function downloadToPhone(address: string, name: string): Promise<string> {
  const { Filesystem, folder } = await openedDocuments()
  const file = { ...folder, path: `${folder.path}/${name.replace(/[/\\]/g, '_')}` }
  // It may be there already.
  await Filesystem.mkdir(folder).catch(() => {})
  const url = new URL(address).href
  await Filesystem.downloadFile({ ...file, url, connectTimeout: timeLimit, readTimeout: timeLimit })
  const { data } = await Filesystem.readFile({ ...file, length: 1000 })
  if (isWebPage(atob(data as string))) throw new Error('the server answers a web page')
  return (await Filesystem.getUri(file)).uri
}

/** Office programs also save documents as HTML, which names their own elements. */
const isWebPage = (start: string) =>
  /^\W*<(!doctype html|html)/i.test(start) && !start.includes('schemas-microsoft-com')

async function openOnPhone(filePath: string): Promise<void> {
  const { FileOpener } = await import('@capacitor-community/file-opener')
  // The program is found by the file's extension.
  await FileOpener.open({ filePath }).catch(() => {
    throw new DocumentProblem('没有可以打开该文件的应用')
  })
}
