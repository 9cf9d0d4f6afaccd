import { settings } from '../../src/app/settings.ts'
import { gone, type Person, records, refuse, seedOnce, type Stored } from '../core/index.ts'
import { monthFromNow, stamp } from '../core/times.ts'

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
  /** Who sees it, with all that lies in it; everybody while nobody is named. */
  seenBy?: number[]
}

/** A tree of folders and files. An entry of company 0 stands in every company's. */
export function disk(kind: string) {
  const entries = records<DiskEntry>(kind)
  const find = (comId: number, id: number) => {
    const entry = entries.get(id)
    return entry && [0, comId].includes(entry.comId) ? entry : undefined
  }
  return {
    entries,
    find,
    /** What a folder holds, the folders first and the newest before the others; names may have to hold a text. */
    inFolder: (comId: number, pid: number, condition = ''): Stored<DiskEntry>[] =>
      entries
        .where(
          (entry) => [0, comId].includes(entry.comId) && entry.pid === pid && entry.name.includes(condition.trim()),
        )
        .toSorted((one, other) => one.flag - other.flag || other.id - one.id),
    add(entry: Omit<DiskEntry, 'time'> & { id?: number }): Stored<DiskEntry> {
      if (!entry.name.trim()) refuse('请输入文件夹名称')
      // The names of folders become the path under which their files are stored.
      if (!entry.flag && /[/\\]|^\.+$/.test(entry.name)) refuse('文件夹名称不能包含斜杠，也不能只有点')
      if (entry.pid && find(entry.comId, entry.pid)?.flag !== 0) gone('该文件夹不存在')
      return entries.add({ ...entry, time: stamp() })
    },
  }
}

/** The disk that everybody in a company fills. Its first folder receives the pictures of tasks. */
export const sharedDisk = disk('sharedDisk')

/** The company's archive: its administrators fill it, and say who sees what. */
export const archive = disk('archive')
export const keepsArchive = (person: Person) => person.role === 'admin'

/** Whether somebody sees an entry of the archive: nothing in a folder shows to those who don't see the folder. */
export function seesInArchive(person: Stored<Person>, id: number): boolean {
  if (!id) return true
  const entry = archive.find(person.comId, id)
  if (!entry) return false
  const { seenBy = [], pid } = entry
  return keepsArchive(person) || ((!seenBy.length || seenBy.includes(person.id)) && seesInArchive(person, pid))
}

/** What lies in a folder, the last the newest: files by their names with their addresses, folders with their contents. */
interface Contents {
  [name: string]: string | Contents
}

function fill(disk: typeof archive, comId: number, contents: Contents, pid = 0): void {
  for (const [name, held] of Object.entries(contents)) {
    const file = typeof held === 'string'
    const entry = disk.add({ comId, pid, name, flag: file ? 1 : 0, discUrl: file ? held : '', userId: 1 })
    if (!file) fill(disk, comId, held, entry.id)
  }
}

const files = {
  page: '/admin/static/contracts/signed.svg',
  licence: '/admin/static/suppliers/licence.svg',
  plan: '/admin/static/notices/floor-plan.svg',
  warehouse: '/admin/static/moments/warehouse.svg',
  booth: '/admin/static/moments/booth.svg',
  document: '/admin/static/courses/handout.pdf',
  film: '/admin/static/courses/lesson.mp4',
  slides: '/admin/static/disks/fair-plan.pptx',
  sheet: '/admin/static/mail/rack-quote.xlsx',
  roster: '/admin/static/notices/duty-roster.docx',
}

seedOnce('sharedDisk', () => {
  const id = Number(settings.pictureDiscId)
  sharedDisk.add({ id, comId: 0, pid: 0, name: '任务图片', flag: 0, discUrl: '', userId: 0 })
  fill(sharedDisk, 100001, {
    合同模板: { '值班表模板.docx': files.roster },
    展会照片: { '展位.jpg': files.booth, '仓库.jpg': files.warehouse },
    产品资料: { 餐具: {}, 布草: {}, 货架与托盘: { '货架报价.xlsx': files.sheet, '货架安装.mp4': files.film } },
  })
  fill(sharedDisk, 100002, { 项目素材: {} })
})

seedOnce('archive', () => {
  const scans = Array.from({ length: 26 }, (_, index) => {
    const kind = index % 2 ? '销售合同' : '采购合同'
    return [`${monthFromNow(Math.floor(index / 2) - 12)} ${kind}扫描件.jpg`, files.page]
  })
  fill(archive, 100001, {
    人事档案: { '员工登记表.docx': files.roster },
    'A#1 仓库': { '消防平面图.jpg': files.plan, '库区照片.jpg': files.warehouse },
    资质证书: { '营业执照.jpg': files.licence },
    展会资料: {
      '展位效果图.jpg': files.booth,
      '参展商手册.Pdf': files.document,
      '春季展会方案.ppt': files.slides,
      '布展流程.mp4': files.film,
    },
    合同档案: { 历年合同: {}, 近一年合同: Object.fromEntries(scans) },
  })
  fill(archive, 100002, { 设计合同: {} })
  // Personnel files are for the head of sales alone, beside the administrators.
  archive.entries.patch(archive.entries.find({ name: '人事档案' })!.id, { seenBy: [2] })
})
