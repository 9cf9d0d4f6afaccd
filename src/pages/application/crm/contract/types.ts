import type { Id } from '@/pages/service/people'

/** A folder (`flag` 0) or a file (`flag` 1) of a company disk. */
export interface DiskEntry {
  id: Id
  name: string
  /** Also as text. */
  flag: 0 | 1 | '0' | '1'
  /** Address of the stored file; empty for a folder. */
  discUrl: string
}

interface Level {
  pages: number | undefined
  rows: DiskEntry[] | undefined
}

interface NewEntry {
  name: string
  userId: Id
  state: 2
  discUrl: string
  flag: 0 | 1
  /** The folder that holds it; empty at the root. */
  pid: Id
  comid: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** The archive. `flag` is the text "true" for its administrators. */
    discList: {
      sent: { condition: string; discId: Id; userId: Id; comid: Id; pageNum: number }
      body: Level & { flag: string }
    }
    saveDisc: { sent: NewEntry; result: object }
    /** Names those who may see an entry. */
    setingDiscLock: {
      sent: { condition: ''; dictId: Id; userId: Id; flag: Id; userS: string }
      body: string
    }
    /** The disk that everybody fills. */
    publicdiscLIst: {
      sent: { condition: string; discId: Id; comid: Id; pageNum: number }
      result: { discListNew: Level | undefined }
    }
    savePublicDisc: { sent: NewEntry; result: object }
  }
}

/** The folder shown: its id, and the names of the folders down to it, each followed by "/". Both are empty at the root. */
export type FolderValues = { discId?: Id; ossurlname?: string }

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/crm/contract/networkdisk': FolderValues
    'pages/application/crm/contract/gongxiang_disk': FolderValues
    'pages/application/crm/contract/adm_disk': { id?: Id; name?: string }
    /** The entry whose readers are chosen, and its `flag`. */
    'pages/application/crm/contract/setpeople_disk': { id: Id; type: Id }
  }
}
