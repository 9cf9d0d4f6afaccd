import { computed } from 'vue'
import { canChooseDocuments, chooseDocument, isDocument } from '@/platform/documents'
import { choosePictures, type PictureSource, shrinkPicture } from '@/platform/pictures'
import { usePage } from '@/platform/window'
import { useAction } from './action'
import { type Attachment, useFiles } from './attachedFiles'
import { ask } from './request'
import { type BucketFolder, objectName, storeInBucket, storeOnServer, TooLarge } from './upload'

declare module './endpoints' {
  interface Endpoints {
    delPicture: { sent: { pictureAddr: string }; result: object }
  }
}

interface PictureOptions {
  /** Where pictures go: a folder of the object storage, a path there such as "合同/2021/", or the admin server. */
  to: BucketFolder | { path: string } | 'server'
  /** How many the form may hold. With 1, a new picture takes the place of the old one. */
  max?: number
  /** What the user reads when no more fit; without it the tile that adds pictures goes then. */
  full?: string
  /** How many one choice may bring: 9, or 1 to the admin server. */
  each?: number
  source?: PictureSource
  /** Whether pictures can be removed: a single one only where told. */
  removable?: boolean
  /** Whether a question comes before a picture is removed. */
  askFirst?: boolean
  /** Only the newest picture can be removed. */
  lastOnly?: boolean
  /** What else must succeed before a stored picture counts, such as its entry in the company's disk. */
  record?: (address: string, name: string) => Promise<unknown>
}

/** The pictures of a form. Show them with `PictureField`; await `addresses()` in the save. */
export function usePictures(options: PictureOptions) {
  const page = usePage()
  const onServer = options.to === 'server'
  const { max = Infinity, each = onServer ? 1 : 9 } = options
  const single = max === 1
  /** A folder of a disk takes each picture for itself; a form is saved with all of them. */
  const inFolder = typeof options.to === 'object'
  const files = useFiles({ store, stored, failed, alone: inFolder })
  const { items } = files
  /** Pictures on the server that the saved record may still name: deleted once the changed one is saved. */
  const removed: string[] = []
  /** Where a picture lies already whose record failed: it is tried again under the same address. */
  const unrecorded = new WeakMap<File, string>()
  /** Records on their way: another try waits for the same one. */
  const recording = new WeakMap<File, Promise<unknown>>()

  async function store(file: File, signal: AbortSignal): Promise<string> {
    if (onServer) {
      const small = await shrinkPicture(file).catch(() => {
        throw new TooLarge('图片太大，请重新选择')
      })
      return storeOnServer(small, signal)
    }
    const folder = typeof options.to === 'object' ? options.to.path : options.to
    const address = unrecorded.get(file) ?? (await storeInBucket(file, folder + objectName(file.name), signal))
    unrecorded.set(file, address)
    signal.throwIfAborted()
    const { record } = options
    if (record && !recording.has(file))
      recording.set(
        file,
        record(address, file.name).finally(() => recording.delete(file)),
      )
    await recording.get(file)
    return address
  }

  function stored(item: Attachment): void {
    // Only now does the old picture go: a failed upload leaves the form as it was.
    if (single) items.slice(0, items.indexOf(item)).forEach(take)
    if (onServer || options.record) page.toast('right', '上传成功', 1000)
  }

  // A failed picture stays on the form until the user tries again or takes it off: no save goes on without it.
  function failed(error: unknown, { name }: Attachment): void {
    const problem = error instanceof TooLarge ? error.message : '上传失败...'
    // Who has left the folder must know which one it was.
    if (inFolder) page.toast('none', `${name} ${problem}`, 2500)
    else if (error instanceof TooLarge) void page.alert({ message: problem })
    else page.toast('none', problem)
  }

  const room = () => Math.min(each, single ? 1 : max - items.length)

  async function choose(source = options.source): Promise<void> {
    if (room() <= 0) {
      if (options.full) page.toast('none', options.full)
      return
    }
    const chosen = await choosePictures(room(), source)
    if (!page.alive) return
    const fitting = chosen.slice(0, room())
    // A single picture takes the place of one that is still on its way.
    if (single && fitting.length) items.filter(({ state }) => state !== 'stored').forEach(files.drop)
    fitting.forEach(files.add)
    if (fitting.length < chosen.length) page.toast('none', `最多可添加${fitting.length}张，其余图片未添加`, 2500)
  }

  function take(item: Attachment): void {
    if (onServer && item.address) removed.push(item.address)
    files.drop(item)
  }

  async function deleteOnServer(pictureAddr: string): Promise<void> {
    const release = page.showLoading()
    await ask('delPicture', { pictureAddr }).finally(release)
  }

  const remove = useAction(async (item: Attachment) => {
    // What never arrived is no loss.
    if (!item.address) return files.drop(item)
    if (options.askFirst && !(await page.confirm({ message: '是否删除图片', confirmText: '是', cancelText: '否' })))
      return
    if (onServer && !item.saved) {
      await deleteOnServer(item.address)
      files.drop(item)
    } else take(item)
    if (options.askFirst) page.toast('right', '已删除', 500)
  })

  function removable(item: Attachment): boolean {
    if (item.state !== 'stored') return true
    return (options.removable ?? !single) && (!options.lastOnly || item === items.at(-1))
  }

  return {
    items,
    /** What the form shows: of a single picture and the one that will take its place, the newer. */
    shown: computed(() => (single ? items.slice(-1) : items.slice())),
    choose,
    remove,
    retry: files.send,
    removable,
    more: computed(() => single || items.length < max || Boolean(options.full)),
    single,
    /** Takes over the pictures of a saved record: a list, or the text that joins them. */
    fill: (saved: readonly string[] | string | null | undefined) =>
      files.fill((typeof saved === 'string' ? saved.split(',') : (saved ?? [])).map((address) => ({ address }))),
    /** What the record names: waits for uploads under way, and refuses while one has failed. */
    async addresses(): Promise<string[]> {
      await files.settled()
      return items.map((item) => item.address)
    },
    /** After the record is saved: deletes what it no longer names. */
    async afterSave(): Promise<void> {
      items.forEach((item) => (item.saved = true))
      await Promise.allSettled(removed.splice(0).map((pictureAddr) => ask('delPicture', { pictureAddr })))
    },
  }
}

export type Pictures = ReturnType<typeof usePictures>

/** A document as records keep it. */
export interface DocumentEntry {
  fileUrl: string
  fileName: string
}

/** Older records keep only the beginning of a document's name; its address has the rest, after 13 digits of time. */
function wholeName(fileName: string, fileUrl: string): string {
  if (fileName && !fileName.endsWith('...')) return fileName
  return /\/\d{13}([^/?#]+)$/.exec(fileUrl)?.[1] ?? (fileName || fileUrl.split('/').at(-1)!)
}

/** The documents that a record names, in a list or in its JSON text. */
export function documentEntries(saved: unknown): DocumentEntry[] {
  let list = saved
  try {
    if (typeof saved === 'string') list = JSON.parse(saved)
  } catch {
    return []
  }
  if (!Array.isArray(list)) return []
  return list
    .filter((entry) => entry?.fileUrl)
    .map(({ fileUrl, fileName }) => ({
      fileUrl: String(fileUrl),
      fileName: wholeName(String(fileName ?? ''), String(fileUrl)),
    }))
}

interface DocumentOptions {
  /** Says what is wrong with a name, if anything. */
  refuseName?: (name: string) => string | undefined
  /** Most forms take no documents on an iPhone. */
  iPhoneToo?: boolean
}

/** The office documents of a form. Show them with `DocumentField`; await `entries()` in the save. */
export function useDocuments(options: DocumentOptions = {}) {
  const page = usePage()
  const files = useFiles({
    store: (file, signal) => storeInBucket(file, `applytypeUrl/${objectName(file.name)}`, signal),
    failed: (error) => page.toast('none', error instanceof TooLarge ? error.message : '上传失败...'),
  })

  async function choose(): Promise<void> {
    if (!canChooseDocuments && !options.iPhoneToo) return page.toast('none', 'ios暂时不支持文件上传功能')
    const file = await chooseDocument()
    if (!file || !page.alive) return
    const problem = isDocument(file.name) ? options.refuseName?.(file.name) : '不支持该文件类型'
    if (problem) page.toast('none', problem)
    else files.add(file)
  }

  return {
    items: files.items,
    choose,
    remove: files.drop,
    retry: files.send,
    /** Takes over the documents of a saved record: a list, or its JSON text. */
    fill: (saved: readonly DocumentEntry[] | string | null | undefined) =>
      files.fill(documentEntries(saved).map(({ fileUrl, fileName }) => ({ address: fileUrl, name: fileName }))),
    /** What the record names: waits for uploads under way, and refuses while one has failed. */
    async entries(): Promise<DocumentEntry[]> {
      await files.settled()
      return files.items.map(({ address, name }) => ({ fileUrl: address, fileName: name }))
    },
  }
}

export type Documents = ReturnType<typeof useDocuments>
