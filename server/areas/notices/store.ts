import type { NoticeEntry } from '../../../src/pages/application/notice/types.ts'
import { people, type Person, push, reactions, records, type Stored, transaction } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'

export const Kind = { toRead: 0, toSign: 1, battery: 2 } as const

export interface Notice {
  kind: (typeof Kind)[keyof typeof Kind]
  /** Who published it. */
  creId: number
  title: string
  content: string
  createtime: string
  /** Addresses of the pictures, joined by commas. */
  imgurl: string
  /** JSON text of the documents; empty for none. */
  urlHttp: string
  /** To whom it went: who joins the department later doesn't get it. */
  to: number[]
  /** Who keeps a signed notice. */
  archive: number[]
}

export const notices = records<Notice>('notices')
export const readings = records<{ noticeId: number; userId: number }>('noticeReadings')
export const signatures = records<{ noticeId: number; userId: number; imgUrl: string; creTime: string }>(
  'noticeSignatures',
)
export const comments = reactions('notices')

/** Notices tell minutes. */
export const minute = () => stamp().slice(0, -3)

const newestFirst = (match: (notice: Stored<Notice>) => boolean) => notices.where(match).toReversed()
export const receivedBy = (userId: number, kind: Notice['kind']) =>
  newestFirst((notice) => notice.kind === kind && notice.to.includes(userId))
export const archivedTo = (userId: number) => newestFirst(({ archive }) => archive.includes(userId))
export const sentBy = (userId: number, kind: Notice['kind']) =>
  newestFirst((notice) => notice.kind === kind && notice.creId === userId)

export const mayRead = ({ creId, to, archive }: Notice, userId: number) =>
  creId === userId || to.includes(userId) || archive.includes(userId)

export const hasRead = (noticeId: number, userId: number) => readings.count({ noticeId, userId }) > 0
export function markRead(noticeId: number, userId: number): void {
  if (!hasRead(noticeId, userId)) readings.add({ noticeId, userId })
}

export const signatureOf = (noticeId: number, userId: number) => signatures.find({ noticeId, userId })
export const toBeSignedBy = (userId: number) =>
  receivedBy(userId, Kind.toSign).filter(({ id }) => !signatureOf(id, userId))

/** The receivers who still work here, parted by whether they have done what is asked. */
export function receivers(notice: Stored<Notice>, done: (userId: number) => boolean) {
  const all = notice.to.flatMap((id) => people.get(id) ?? []).filter(({ state }) => state !== 4)
  const finished = new Set(all.flatMap(({ id }) => (done(id) ? id : [])))
  return {
    all,
    done: all.filter(({ id }) => finished.has(id)),
    open: all.filter(({ id }) => !finished.has(id)),
  }
}

export function entry(notice: Stored<Notice>): NoticeEntry {
  const { id, creId, title, content, createtime } = notice
  const { name = '', avatar = '' } = people.get(creId) ?? {}
  const seeNoticecount = receivers(notice, (userId) => hasRead(id, userId)).done.length
  const seeNoticeDiscussCount = comments.comments(id).length
  return { id, creid: creId, name, avatar, title, content, createtime, seeNoticecount, seeNoticeDiscussCount }
}

/** Stores a notice and tells its receivers; its publisher and those named twice get no copy of it. */
export function publish(publisher: Stored<Person>, notice: Omit<Notice, 'creId' | 'createtime' | 'urlHttp'>): void {
  const to = [...new Set(notice.to)].filter((id) => id !== publisher.id || notice.kind === Kind.toSign)
  transaction(() => notices.add({ ...notice, to, creId: publisher.id, createtime: minute(), urlHttp: '' }))
  const title = notice.kind === Kind.toSign ? '签收通知' : '通知'
  for (const id of to) push(id, { title, content: `${publisher.name}：${notice.title}` })
}
