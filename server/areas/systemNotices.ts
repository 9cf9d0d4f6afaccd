/*
 * Keeps the system's notices to each user, lists them and counts the unread ones for the message
 * tab. A notice is stored and pushed by sendNotice, which the desk action uses too. Opening the
 * list moves a marker per user to the newest id shown, and the counter compares ids with that
 * marker, so no notice carries a read state of its own.
 */
import {
  endpoint,
  ok,
  pageOf,
  people,
  personOf,
  push,
  records,
  refuse,
  seedOnce,
  unreadCounter,
} from '../core/index.ts'
import { deskAction } from '../core/desk.ts'
import { stamp } from '../core/times.ts'
import { entry, Kind, receivedBy } from './notices/store.ts'

/** Notices from the system itself, other than those of low batteries. */
interface SystemNotice {
  userId: number
  flag: number
  title: string
  content: string
  createtime: string
}
const notices = records<SystemNotice>('systemNotices')
/** The newest notice that each user has seen. */
const seen = records<{ notice: number }>('systemNoticesSeen')

/** Tells a user something that stays to be read. */
export function sendNotice(userId: number, title: string, content: string): void {
  notices.add({ userId, flag: 2, title, content, createtime: stamp() })
  push(userId, { title, content })
}

endpoint('getElecicNoticeList', (call) => {
  const userId = personOf(call.text('userId')).id
  // Flag 1 asks for the battery notices, which come from another store and leave the marker here
  // alone.
  if (call.number('flag') === 1) {
    const { rows, pages } = pageOf(receivedBy(userId, Kind.battery), call.number('pageCurrent'))
    return ok({ NoticeList: rows.map(entry), page: { pages } })
  }
  const { rows, pages } = pageOf(notices.where({ userId, flag: 2 }).toReversed(), call.number('pageCurrent'))
  // The list runs from the newest, so rows[0] is the newest of the page. A later page starts with
  // an older id, and the comparison keeps the marker from moving back. An empty page changes
  // nothing.
  if (rows[0] && rows[0].id > (seen.get(userId)?.notice ?? 0)) seen.add({ id: userId, notice: rows[0].id })
  return ok({ NoticeList: rows, page: { pages } })
})

unreadCounter(({ id }) => {
  const own = notices.where({ userId: id, flag: 2 })
  // Without a marker everything counts: ids 5 and 6 give 2, and with the marker at 5 only 1 is
  // left.
  const fresh = own.filter((notice) => notice.id > (seen.get(id)?.notice ?? 0))
  // Read notices stay reachable from the message tab.
  const last = own.at(-1)
  if (!last) return []
  const { content, createtime } = last
  const timeLone = new Date(createtime).getTime()
  const entry = {
    title: '系统通知',
    content,
    img: '/menu/tile/megaphone.png',
    time: '',
    timeLone,
    idValue: 'systemNotices',
  }
  return [{ type: 11, size: fresh.length, ...entry }]
})

deskAction('notice', {
  title: '发送系统通知',
  fields: { phone: '接收人手机号', title: '标题', content: '内容' },
  run({ phone, title = '', content = '' }) {
    // Several people may be found under one phone number, and each of them gets the notice.
    const receivers = people.where({ phone: phone!, state: 0 })
    if (!receivers.length) refuse('没有这个手机号')
    for (const { id } of receivers) sendNotice(id, title, content)
  },
})

seedOnce('systemNotices', () => {
  const texts = [
    ['欢迎使用Wenvora', '在“应用”中可以打卡、申请审批、写汇报；在“我的”中可以完善个人资料。'],
    ['服务器维护通知', '本周六 23:00 至次日 01:00 进行维护，期间可能无法登录，请提前保存未提交的内容。'],
  ] as const
  for (const { id } of people.where()) {
    // Added directly instead of through sendNotice, so seeding pushes nothing.
    for (const [title, content] of texts) notices.add({ userId: id, flag: 2, title, content, createtime: stamp() })
  }
})
