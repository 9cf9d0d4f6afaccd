import { isAndroid, isNativeApp } from './device'
import { download } from './http'
import { chooseFiles } from './pictures'

const extensions = ['doc', 'wps', 'docx', 'xls', 'xlsx', 'pdf', 'pptx']
const extensionOf = (name: string) => /\.([^./\\]+)$/.exec(name)?.[1]!.toLowerCase() ?? ''

/** Whether a name is that of an office document: nothing else is attached or opened. */
export const isDocument = (name: string) => extensions.includes(extensionOf(name))

/**
 * The name under which a stored document is opened; undefined when it is no office document from the web. Older records
 * hold shortened names, which take their extension from the address.
 */
export function documentName(name: string, address: string): string | undefined {
  if (!/^https?:\/\//i.test(address) || !URL.canParse(address)) return undefined
  if (isDocument(name)) return name
  const { pathname } = new URL(address)
  return isDocument(pathname) ? `${name}.${extensionOf(pathname)}` : undefined
}

/** Why a document can't be opened; its message is for the user. */
export class DocumentProblem extends Error {}

/** iPhones attach no documents. */
export const canChooseDocuments = !isNativeApp || isAndroid

/** Lets the user choose one office document; undefined when they go back. Fails when it can't be read. */
export async function chooseDocument(): Promise<File | undefined> {
  if (!isNativeApp) return (await chooseFiles(extensions.map((name) => `.${name}`).join(), false))[0]
  const { Capacitor } = await import('@capacitor/core')
  const { FilePicker } = await import('@capawesome/capacitor-file-picker')
  // The plugin reports a closed chooser as a failure.
  const { files } = await FilePicker.pickFiles({ limit: 1 }).catch(() => ({ files: [] }))
  const [file] = files
  if (!file?.path) return undefined
  return new File([await download(Capacitor.convertFileSrc(file.path))], file.name, { type: file.mimeType })
}

/**
 * Opens a stored document: on a phone in the program for its type, in a browser as a download. Fails with a
 * `DocumentProblem` when it may not or can't be opened, else when it can't be fetched.
 */
export async function openDocument(address: string, name: string): Promise<void> {
  const fileName = documentName(name, address)
  if (!fileName) throw new DocumentProblem('不支持该文件类型')
  const content = await download(address)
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
