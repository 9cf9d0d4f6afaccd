import { currentUser } from '@/pages/service/currentUser'
import { allRows, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { ListPage } from '@/pages/service/pagedList'
import type { ChosenPerson, Id } from '@/pages/service/people'
import { ask, request } from '@/pages/service/request'
import { useSendOnce } from '@/pages/service/sendOnce'
import { useStoreOnce } from '@/pages/service/storeOnce'
import type { DiskEntry } from './types'

interface Contents extends ListPage<DiskEntry> {
  /** Whether the user may add to the disk. */
  mayAdd: boolean
}

interface Added {
  pid: Id
  name: string
  /** Address of a stored file; without one a folder is made. */
  discUrl?: string
}

/** A tree of folders and files that the company keeps on its server. */
export interface Disk {
  /** One page of what a folder holds; the root's for the empty text. */
  contents: (page: number, folder: Id, condition: string) => Promise<Contents>
  add: (entry: Added) => Promise<unknown>
}

export const isFolder = (entry: DiskEntry) => Number(entry.flag) === 0
const known = (rows: readonly DiskEntry[] | undefined) =>
  rows
    ?.filter((entry) => /^[01]$/.test(String(entry?.flag)))
    .map((entry) => ({ ...entry, name: entry.name || (isFolder(entry) ? '未命名文件夹' : '未命名文件') }))

function newEntry({ pid, name, discUrl = '' }: Added) {
  const { user_id: userId, com_Id: comid } = currentUser()
  return { name, userId, state: 2, discUrl, flag: discUrl ? 1 : 0, pid, comid } as const
}

const archiveLevel = pagedEndpoint('discList', { page: 'pageNum', pages: 'pages', rows: 'rows', lastIsCount: true })
const sharedLevel = pagedEndpoint('publicdiscLIst', {
  page: 'pageNum',
  pages: 'result.discListNew.pages',
  rows: 'result.discListNew.rows',
  lastIsCount: true,
})

/** Its administrators alone add to it, and say who sees what. */
export const archive: Disk = {
  async contents(page, discId, condition) {
    const { user_id: userId, com_Id: comid } = currentUser()
    const { rows, pages, whole } = await archiveLevel(page, { condition, discId, userId, comid })
    return { rows: known(rows as DiskEntry[]), pages, mayAdd: whole.flag === 'true' }
  },
  add: (entry) => ask('saveDisc', newEntry(entry)),
}

export const sharedDisk: Disk = {
  async contents(page, discId, condition) {
    const { rows, pages } = await sharedLevel(page, { condition, discId, comid: currentUser().com_Id })
    return { rows: known(rows as DiskEntry[]), pages, mayAdd: true }
  },
  add: (entry) => ask('savePublicDisc', newEntry(entry)),
}

/** Adds folders, and files that are stored already, to a folder of a disk: each once, though an answer gets lost. */
export function useAddOnce(disk: Disk, pid: Id): (name: string, discUrl?: string) => Promise<void> {
  const named = (name: string) => allRows((page) => disk.contents(page, pid, name))

  const addFolder = useStoreOnce({
    add: ({ name }: { name: string }) => disk.add({ pid, name }),
    listed: { rows: async ({ name }) => (await named(name)).filter(isFolder), shows: ({ name }) => ({ name }) },
  })

  const addFile = useSendOnce(
    (file: { name: string; discUrl: string }) => disk.add({ pid, ...file }),
    // No two files have one address.
    async ({ name, discUrl }) => (await named(name)).some((entry) => entry.discUrl === discUrl),
  )

  return (name, discUrl) => (discUrl ? addFile({ name, discUrl }) : addFolder({ name }))
}

export const keepsArchive = async () => (await archive.contents(0, '', '')).mayAdd

/** Says who may see a folder or file of the archive. */
export const showTo = (people: readonly ChosenPerson[], dictId: Id, flag: Id) =>
  request(
    'setingDiscLock',
    { condition: '', dictId, userId: currentUser().user_id, flag, userS: people.map(({ id }) => id).join() },
    { refused: '授权失败，请联系管理员！' },
  )
