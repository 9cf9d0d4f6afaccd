import { onScopeDispose, shallowReactive } from 'vue'
import { pictureAddress } from './pictures'
import { Refusal } from './request'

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
  store: (file: File) => Promise<string>
  stored?: (item: Attachment) => void
  failed: (error: unknown) => void
}

let lastKey = 0

/** The files of a form: stored at once when chosen, each with its own progress, kept in the order of the choice. */
export function useFiles({ store, stored, failed }: Storing) {
  const items = shallowReactive<Attachment[]>([])
  const files = new Map<number, File>()
  const running = new Map<number, Promise<void>>()
  onScopeDispose(() => items.forEach(forget))

  function add(file: File): void {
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
  }

  /** Sends the file, or sends it again after a failure. */
  function send(item: Attachment): void {
    item.state = 'running'
    const work = store(files.get(item.key)!)
      .then(
        (address) => {
          item.address = address
          item.state = 'stored'
          if (items.includes(item)) stored?.(item)
        },
        (error: unknown) => {
          item.state = 'failed'
          if (items.includes(item)) failed(error)
        },
      )
      .finally(() => running.delete(item.key))
    running.set(item.key, work)
  }

  function forget(item: Attachment): void {
    files.delete(item.key)
    if (item.local.startsWith('blob:')) URL.revokeObjectURL(item.local)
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
      .filter(({ address }) => address.trim())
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

  /** Waits for what is under way; refuses while a file has failed, so that a record never lacks one unnoticed. */
  async function settled(): Promise<void> {
    while (running.size) await Promise.all(running.values())
    if (items.some((item) => item.state === 'failed')) throw new Refusal('有文件上传失败，请重试或删除后再提交')
  }

  return { items, add, send, drop, fill, settled }
}
