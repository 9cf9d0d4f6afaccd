import type { Id } from '@/pages/service/people'
import { useSendOnce } from '@/pages/service/sendOnce'
import { type Disk, isFolder } from '../api'
import type { DiskEntry } from '../types'

/**
 * Adds a folder, or a stored file, to a folder of a disk. What got no answer is looked for before it is added again: a
 * file is known by its address, a folder by there being one more of its name.
 */
export function useAddOnce(disk: Disk, pid: Id): (name: string, discUrl?: string) => Promise<void> {
  const tries = new Map<string, { send: ReturnType<typeof useSendOnce>; before: number }>()

  async function count(fits: (entry: DiskEntry) => boolean, name: string): Promise<number> {
    const found = new Set<string>()
    for (let index = 0; ; index++) {
      const { rows, pages } = await disk.contents(index, pid, name)
      for (const entry of rows ?? []) if (fits(entry)) found.add(String(entry.id))
      if (!rows?.length || index >= Number(pages)) return found.size
    }
  }

  return async (name, discUrl) => {
    const fits = (entry: DiskEntry) => (discUrl ? entry.discUrl === discUrl : isFolder(entry) && entry.name === name)
    const key = discUrl ?? name
    const known = tries.get(key) ?? { send: useSendOnce(), before: discUrl ? 0 : await count(fits, name) }
    tries.set(key, known)
    await known.send(
      () => disk.add({ pid, name, discUrl }),
      async () => (await count(fits, name)) > known.before,
    )
    tries.delete(key)
  }
}
