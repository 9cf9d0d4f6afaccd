import { settings } from '../../src/app/settings.ts'
import { records, refuse, seedOnce, type Stored } from '../core/index.ts'
import { stamp } from '../core/times.ts'

/** A folder, or a file that lies in the object storage. */
export interface DiskEntry {
  comId: number
  /** The folder that holds it; 0 at the root. */
  pid: number
  name: string
  /** 0 folder, 1 file. */
  flag: 0 | 1
  /** Public address of the file; empty for a folder. */
  discUrl: string
  userId: number
  time: string
}

/** A tree of folders and files. An entry of company 0 stands in every company's. */
export function disk(kind: string) {
  const entries = records<DiskEntry>(kind)
  return {
    entries,
    /** What a folder holds, the folders first; names may have to hold the searched text. */
    inFolder: (comId: number, pid: number, condition = ''): Stored<DiskEntry>[] =>
      entries
        .where(
          (entry) => [0, comId].includes(entry.comId) && entry.pid === pid && entry.name.includes(condition.trim()),
        )
        .toSorted((one, other) => one.flag - other.flag),
    add(entry: Omit<DiskEntry, 'time'> & { id?: number }): Stored<DiskEntry> {
      if (!entry.name.trim()) refuse('请输入文件夹名称')
      // The names of folders become the path under which their files are stored.
      if (!entry.flag && /[/\\]|^\.+$/.test(entry.name)) refuse('文件夹名称不能包含斜杠，也不能只有点')
      return entries.add({ ...entry, time: stamp() })
    },
  }
}

/** The disk that everybody in a company fills. Its first folder receives the pictures of tasks. */
export const sharedDisk = disk('sharedDisk')

seedOnce('sharedDisk', () => {
  const folder = (comId: number, name: string, pid = 0) =>
    sharedDisk.add({ comId, pid, name, flag: 0, discUrl: '', userId: 1 }).id
  sharedDisk.add({
    id: Number(settings.pictureDiscId),
    comId: 0,
    pid: 0,
    name: '任务图片',
    flag: 0,
    discUrl: '',
    userId: 0,
  })
  const products = folder(100001, '产品资料')
  for (const name of ['货架与托盘', '布草', '餐具']) folder(100001, name, products)
  folder(100001, '展会照片')
  folder(100001, '合同模板')
  folder(100002, '项目素材')
})
