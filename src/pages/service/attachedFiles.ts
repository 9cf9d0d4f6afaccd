import { onScopeDispose, shallowReactive } from 'vue'
import { usePage } from '@/platform/window'
import { Overtaken } from './action'
import { pictureAddress } from './pictures'
import { Refusal } from './request'
import { written } from './texts'
import { waitedFor } from './waiting'

/** One picture or document of a form, from its choice on. */
export interface Attachment {
  readonly key: number
  readonly name: string
  /** What a thumbnail shows: the chosen file itself, so that nothing is fetched back. */
  readonly local: string
  /** What records name it by; empty until it is stored. */
  address: string
  state: 'running' | 'stored' | 'failed'
  /** Named by the saved record. */
  saved: boolean
}

interface Storing {
  store: (file: File, signal: AbortSignal) => Promise<string>
  stored?: (item: Attachment) => void
  failed: (error: unknown, item: Attachment) => void
  /** Each file counts for itself: it goes on when the page is left. */
  alone?: boolean
}

let lastKey = 0

/**
 * The files of a form: stored at once when chosen, each with its own progress, kept in the order of the choice. At any
 * time one can be taken off or sent again; the try before it then no longer counts.
 */
export function useFiles({ store, stored, failed, alone }: Storing) {
  const page = usePage()
  const items = shallowReactive<Attachment[]>([])
  const files = new WeakMap<Attachment, File>()
  const tries = new WeakMap<Attachment, AbortController>()
  const running = () => items.some((item) => item.state === 'running')
  // A save that still runs waits for its files.
  onScopeDispose(() => items.forEach(page.acting ? forgetPicture : forget))

  function add(file: File): void {
    const item = shallowReactive<Attachment>({
      key: ++lastKey,
      name: file.name,
      local: URL.createObjectURL(file),
      address: '',
      state: 'running',
      saved: false,
    })
    files.set(item, file)
    items.push(item)
    send(item)
  }

  /** Sends the file, or sends it again. */
  function send(item: Attachment): void {
    tries.get(item)?.abort()
    const current = new AbortController()
    tries.set(item, current)
    item.state = 'running'
    const work = () => attempt(item, current.signal)
    void (alone ? page.act(work) : work())
  }

  async function attempt(item: Attachment, signal: AbortSignal): Promise<boolean> {
    try {
      const address = await store(files.get(item)!, signal)
      if (signal.aborted) return false
      Object.assign(item, { address, state: 'stored' })
      stored?.(item)
      return true
    } catch (error) {
      if (signal.aborted) return false
      item.state = 'failed'
      failed(error, item)
      return false
    }
  }

  function forget(item: Attachment): void {
    tries.get(item)?.abort()
    forgetPicture(item)
  }

  function forgetPicture({ local }: Attachment): void {
    if (local.startsWith('blob:')) URL.revokeObjectURL(local)
  }

  function drop(item: Attachment): void {
    const at = items.indexOf(item)
    if (at < 0) return
    items.splice(at, 1)
    forget(item)
  }

  /** Takes over what a saved record names. */
  function fill(saved: readonly { address: string; name?: string }[]): void {
    const known = saved
      .filter(({ address }) => written(address))
      .map(({ address, name }) =>
        shallowReactive<Attachment>({
          key: ++lastKey,
          name: name ?? address.split('/').at(-1)!,
          local: pictureAddress(address),
          address,
          state: 'stored',
          saved: true,
        }),
      )
    items.splice(0, items.length, ...known).forEach(forget)
  }

  /**
   * Waits for what is under way, unless the user would rather go back to the form; refuses while a file has failed, so
   * that a record never lacks one unnoticed.
   */
  async function settled(): Promise<void> {
    if (running() && !(await waitedFor(page, '文件上传中……', () => !running()))) throw new Overtaken()
    if (items.some((item) => item.state === 'failed')) throw new Refusal('有文件上传失败，请重试或删除后再提交')
  }

  return { items, add, send, drop, fill, settled }
}
