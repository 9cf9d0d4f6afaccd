import { allRows } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { useSendOnce } from '@/pages/service/sendOnce'
import { useStoreOnce } from '@/pages/service/storeOnce'
import { type Disk, isFolder } from '../api'

/** Adds folders, and files that are stored already, to a folder of a disk: each once, though an answer gets lost. */
export function useAddOnce(disk: Disk, pid: Id): (name: string, discUrl?: string) => Promise<void> {
  const named = (name: string) => allRows((page) => disk.contents(page, pid, name))

  const addFolder = useStoreOnce({
    add: ({ name }: { name: string }) => disk.add({ pid, name }),
    listed: { rows: async ({ name }) => (await named(name)).filter(isFolder), shows: ({ name }) => ({ name }) },
  })

  /** No two files have one address. */
  const tries = new Map<string, ReturnType<typeof useSendOnce>>()
  async function addFile(name: string, discUrl: string): Promise<void> {
    const sendOnce = tries.get(discUrl) ?? useSendOnce()
    tries.set(discUrl, sendOnce)
    await sendOnce(
      () => disk.add({ pid, name, discUrl }),
      async () => (await named(name)).some((entry) => entry.discUrl === discUrl),
    )
    tries.delete(discUrl)
  }

  return (name, discUrl) => (discUrl ? addFile(name, discUrl) : addFolder({ name }))
}
