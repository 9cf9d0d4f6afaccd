import { computed, onScopeDispose, shallowReactive } from 'vue'
import { canChooseDocuments, chooseDocument, isDocument } from '@/platform/documents'
import { choosePictures, type PictureSource, shrinkPicture } from '@/platform/pictures'
import { usePage } from '@/platform/window'
import { useAction } from './action'
import { pictureAddress } from './pictures'
import { ask, Refusal } from './request'
import { type BucketFolder, objectName, storeInBucket, storeOnServer } from './upload'

/** One picture or document of a form, from its choice on. */
export interface Attachment {
  readonly key: number
  readonly name: string
  /** What a thumbnail shows: the chosen file itself, so that nothing is fetched back. */
  readonly local: string
  /** What records name it by; empty until it is stored. */
  address: string
  state: 'running' | 'stored' | 'failed'
  /** Already named by the saved record when the form opened. */
  readonly saved: boolean
}

let lastKey = 0

/** The files of a form: stored at once when chosen, each with its own progress, kept in the order of the choice. */
function useFiles(store: (file: File) => Promise<string>) {
  const items = shallowReactive<Attachment[]>([])
  const files = new Map<number, File>()
  const running = new Map<number, Promise<void>>()
  onScopeDispose(() => items.forEach((item) => item.local.startsWith('blob:') && URL.revokeObjectURL(item.local)))

  function add(file: File): Attachment {
    const item = shallowReactive<Attachment>({
      key: ++lastKey,
      name: file.name,
      local: URL.createObjectURL(file),
      address: '',
      state: 'running',
      saved: false,
    })
    files.set(item.key, file)
    items.push(item)
    send(item)
    return item
  }

  /** Sends the file, or sends it again after a failure. */
  function send(item: Attachment): void {
    item.state = 'running'
    const work = store(files.get(item.key)!).then(
      (address) => {
        item.address = address
        item.state = 'stored'
      },
      () => {
        item.state = 'failed'
      },
    )
    running.set(item.key, work)
  }

  function drop(item: Attachment): void {
    const at = items.indexOf(item)
    if (at >= 0) items.splice(at, 1)
  }

  /** Takes over what a saved record names. */
  function fill(saved: readonly { address: string; name?: string }[]): void {
    const kept = saved.filter(({ address }) => address.trim())
    const known = kept.map(({ address, name }) =>
      shallowReactive<Attachment>({
        key: ++lastKey,
        name: name ?? address.split('/').at(-1)!,
        local: pictureAddress(address),
        address,
        state: 'stored',
        saved: true,
      }),
    )
    items.splice(0, items.length, ...known)
  }

  /** Waits for what is under way; refuses while a file has failed, so that a record never lacks one unnoticed. */
  async function settled(): Promise<void> {
    await Promise.all(running.values())
    if (items.some((item) => item.state === 'failed')) throw new Refusal('有文件上传失败，请重试或删除后再提交')
  }

  return { items, add, send, drop, fill, settled }
}

export interface PictureOptions {
  /** Where pictures go: a folder of the object storage, or the admin server. */
  to: BucketFolder | 'server'
  /** How many the form may hold. */
  max?: number
  /** What the user reads when no more fit. */
  full?: string
  /** How many one choice may bring. */
  each?: number
  source?: PictureSource
  /** Whether a question comes before a picture is removed. */
  askFirst?: boolean
  /** Only the newest picture can be removed. */
  lastOnly?: boolean
}

/** The pictures of a form. Show them with `PictureField`; await `addresses()` in the save. */
export function usePictures(options: PictureOptions) {
  const page = usePage()
  const onServer = options.to === 'server'
  const max = options.max ?? Infinity
  const files = useFiles(async (file) =>
    onServer ? storeOnServer(await shrinkPicture(file)) : storeInBucket(file, options.to + objectName(file.name)),
  )
  const { items } = files
  /** Saved pictures that the user took off: deleted once the changed record is saved. */
  const removed: string[] = []

  const deleteOnServer = (pictureAddr: string) => ask('delPicture', { pictureAddr })

  async function choose(source = options.source): Promise<void> {
    const single = max === 1
    const room = single ? 1 : max - items.length
    if (room <= 0) {
      if (options.full) page.toast('none', options.full)
      return
    }
    const chosen = await choosePictures(Math.min(options.each ?? 9, room), source)
    if (!page.alive || !chosen.length) return
    const replaced = single ? [...items] : []
    chosen.forEach(files.add)
    if (!single) return
    // The old picture stays until the new one is stored.
    const fresh = items.at(-1)!
    await files.settled().catch(() => undefined)
    if (fresh.state === 'stored') replaced.forEach(take)
    else {
      files.drop(fresh)
      page.toast('none', '上传失败...')
    }
  }

  function take(item: Attachment): void {
    files.drop(item)
    if (onServer && item.saved) removed.push(item.address)
  }

  const remove = useAction(async (item: Attachment) => {
    if (options.askFirst && !(await page.confirm({ message: '是否删除图片', confirmText: '是', cancelText: '否' })))
      return
    if (onServer && item.address && !item.saved) await deleteOnServer(item.address)
    take(item)
    if (options.askFirst) page.toast('right', '已删除', 500)
  })

  return {
    items,
    choose,
    remove,
    retry: files.send,
    removable: (item: Attachment) => !options.lastOnly || item === items.at(-1),
    more: computed(() => items.length < max || max === 1),
    single: max === 1,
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
      await Promise.allSettled(removed.splice(0).map(deleteOnServer))
    },
  }
}

export type Pictures = ReturnType<typeof usePictures>

/** A document as records keep it. */
export interface DocumentEntry {
  fileUrl: string
  fileName: string
}

/** The office documents of a form. Show them with `DocumentField`; await `entries()` in the save. */
export function useDocuments(
  options: {
    /** Says what is wrong with a name, if anything. */ refuseName?: (name: string) => string | undefined
  } = {},
) {
  const page = usePage()
  const files = useFiles((file) => storeInBucket(file, `applytypeUrl/${objectName(file.name)}`))

  async function choose(): Promise<void> {
    if (!canChooseDocuments) return page.toast('none', 'ios暂时不支持文件上传功能')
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
    fill: (saved: readonly DocumentEntry[] | null | undefined) =>
      files.fill((saved ?? []).map(({ fileUrl, fileName }) => ({ address: fileUrl, name: fileName }))),
    async entries(): Promise<DocumentEntry[]> {
      await files.settled()
      return files.items.map(({ address, name }) => ({ fileUrl: address, fileName: name }))
    },
  }
}

export type Documents = ReturnType<typeof useDocuments>
