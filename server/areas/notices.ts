/*
 * Company notices of two kinds, to read and to sign, are published, listed, opened, discussed and
 * signed through these endpoints. Publishing works out the receivers once and hands their ids to
 * the store with the notice. Requests about a single notice first pass one access check. Opening,
 * commenting and signing add to the store, and the lists, the read and signed counts and the
 * number on the message tab are worked out from it on each request.
 */
import {
  type Call,
  colleaguesOf,
  endpoint,
  gone,
  menuEntry,
  menuId,
  ok,
  pageOf,
  people,
  type Person,
  personOf,
  refuse,
  type Stored,
  unreadCounter,
} from '../core/index.ts'
import {
  archivedTo,
  comments,
  entry,
  hasRead,
  Kind,
  markRead,
  mayRead,
  minute,
  type Notice,
  notices,
  publish,
  receivedBy,
  receivers,
  sentBy,
  signatureOf,
  signatures,
  toBeSignedBy,
} from './notices/store.ts'
import './notices/seeds.ts'

/** The named notice, for somebody whom it concerns. */
function noticeFor(call: Call<'noticeId' | 'userId'>): { notice: Stored<Notice>; reader: Stored<Person> } {
  // The person is looked up first, then the notice, then the right to read it. The code after each
  // check relies on gone and refuse not returning.
  const reader = personOf(call.text('userId'))
  const notice = notices.get(call.text('noticeId'))
  if (!notice) gone('该通知不存在')
  if (!mayRead(notice, reader.id)) refuse('您不是该通知的接收人')
  return { notice, reader }
}

/** The fields that a notice's own page shows. */
function texts({ creId, title, content, createtime, imgurl }: Notice) {
  return { title, content, createtime, imgurl, name: people.get(creId)?.name ?? '' }
}

// Notices to read

endpoint('noticelist', (call) => {
  const { id } = personOf(call.text('userId'))
  // The page is cut before the rows are built, so read marks are looked up for the shown notices
  // only.
  const { rows, pages } = pageOf(receivedBy(id, Kind.toRead), call.number('pageCurrent'))
  const NoticeList = rows.map((notice) => ({ ...entry(notice), code: hasRead(notice.id, id) ? 1 : 0 }))
  // signCount covers all notices that still wait for this person's signature, whatever page is
  // shown.
  return ok({ NoticeList, page: { pages }, signCount: toBeSignedBy(id).length })
})

endpoint('Notice', (call) => {
  const { notice, reader } = noticeFor(call)
  // Has to come before the split below, so that a receiver who opens the notice is already among
  // its readers in this very answer.
  markRead(notice.id, reader.id)
  const { done, open } = receivers(notice, (userId) => hasRead(notice.id, userId))
  const named = ({ name: NAME, avatar }: Person) => ({ NAME, avatar })
  const said = comments.comments(notice.id)
  return ok({
    notice: { ...texts(notice), urlHttp: call.withAddresses(notice.urlHttp) },
    discussSize: said.length,
    seeCountNotice: done.length,
    notSeeCountNotice: open.length,
    seeCountNoticeList: done.map(named),
    notSeeCountNoticeList: open.map(named),
    selectNoticeDiscuss: said.map(({ name, avatar, content, time }) => ({
      name,
      avatar,
      content,
      time: time.slice(0, 16),
    })),
  })
})

endpoint('saveDiscuss', (call) => {
  const { notice, reader } = noticeFor(call)
  comments.comment(notice.id, reader.id, call.text('content'))
  return ok()
})

/** The chosen people who are colleagues of the publisher. */
function chosen(call: Call<'signUserIds' | 'placeUserId'>, field: 'signUserIds' | 'placeUserId', comId: number) {
  // The set drops repeated ids, and text that is no number becomes NaN, which matches nobody. The
  // result follows the order of the colleagues, not that of the request.
  const ids = new Set(call.list(field).map(Number))
  return colleaguesOf(comId).flatMap(({ id }) => (ids.has(id) ? id : []))
}

endpoint('noticesave', (call) => {
  const publisher = personOf(call.text('userId'))
  const { comId } = publisher
  const [title, content, imgurl] = [call.text('title'), call.text('content'), call.text('imgUrl')]
  if (!title) refuse('标题不能为空')
  if (call.number('code') === Kind.toSign) {
    const to = chosen(call, 'signUserIds', comId)
    const archive = chosen(call, 'placeUserId', comId)
    // Checked after the choice, so a list that names only people of other companies counts as
    // empty. Unlike a notice to read, this kind needs text even when it has a picture.
    if (!to.length || !archive.length || !content) refuse('通知内容不完整')
    publish(publisher, { kind: Kind.toSign, title, content, imgurl, to, archive })
    return ok()
  }
  if (!content && !imgurl) refuse('内容或图片不能为空')
  // A Level of '2,6,2' becomes the departments 2 and 6. They are compared with each person's own
  // deptId, so a department below a named one isn't included.
  const departments = new Set(call.list('Level').map(Number))
  const whole = call.number('isWhole') === 1
  if (!whole && !departments.size) refuse('请选择要发送的部门')
  const to = colleaguesOf(comId).flatMap(({ id, deptId }) => (whole || departments.has(deptId) ? id : []))
  publish(publisher, { kind: Kind.toRead, title, content, imgurl, to, archive: [] })
  return ok()
})

endpoint('getSendNotices', (call) => {
  const { id } = personOf(call.text('userId'))
  // Any flag other than that of notices to sign gives the notices to read.
  if (call.number('flag') === Kind.toSign) return ok({ notice: sentBy(id, Kind.toSign).map(signEntry) })
  return ok({ notice: sentBy(id, Kind.toRead).map(entry) })
})

// Notices to sign

const signers = (notice: Stored<Notice>) => receivers(notice, (userId) => Boolean(signatureOf(notice.id, userId)))

function signEntry(notice: Stored<Notice>) {
  const { done, open } = signers(notice)
  return { ...entry(notice), signCount: done.length, noSignCount: open.length }
}

/**
 * Serves signers and keepers alike. The counts concern all receivers of a notice, while code and
 * state concern the person asking, so a keeper who needn't sign has state 0.
 */
function signList(all: Stored<Notice>[], userId: number, pageCurrent: number) {
  const { rows, pages } = pageOf(all, pageCurrent)
  const noticeList = rows.map((notice) => ({
    ...signEntry(notice),
    code: hasRead(notice.id, userId) ? 1 : 0,
    state: signatureOf(notice.id, userId) ? 1 : 0,
  }))
  return ok({ noticeList, page: { pages } })
}

endpoint('getSignNoticeList', (call) => {
  const { id } = personOf(call.text('userId'))
  return signList(receivedBy(id, Kind.toSign), id, call.number('pageCurrent'))
})
endpoint('getPlaceNoticeList', (call) => {
  const { id } = personOf(call.text('userId'))
  return signList(archivedTo(id), id, call.number('pageCurrent'))
})

endpoint('signNoticeDetial', (call) => {
  const { notice, reader } = noticeFor(call)
  markRead(notice.id, reader.id)
  const { all, done, open } = signers(notice)
  // Only a receiver without a signature is waiting and gets flag 0; keepers, the publisher and
  // those who have signed get 1.
  const waiting = notice.to.includes(reader.id) && !signatureOf(notice.id, reader.id)
  return ok({
    noticeList: [{ ...texts(notice), signCount: done.length, noSignCount: open.length }],
    flag: waiting ? 0 : 1,
    signNoticeList: all.map(({ id, name, avatar }) => {
      // Somebody who hasn't signed has no record, so the empty defaults apply and state becomes 0.
      const { creTime = '', imgUrl = '' } = signatureOf(notice.id, id) ?? {}
      return { name, avatar, creTime, imgUrl, state: imgUrl ? 1 : 0 }
    }),
  })
})

endpoint('updateSignNotice', (call) => {
  const { notice, reader } = noticeFor(call)
  if (!notice.to.includes(reader.id)) refuse('您不需要签收该通知')
  // Keeps it to one signature per person and notice; the lists look up a single one.
  if (signatureOf(notice.id, reader.id)) refuse('您已签收该通知')
  if (!call.has('imgUrl')) refuse('请先完成签名')
  signatures.add({ noticeId: notice.id, userId: reader.id, imgUrl: call.text('imgUrl'), creTime: minute() })
  return ok()
})

// The message tab and the menu

unreadCounter(({ id }) => {
  const received = receivedBy(id, Kind.toRead)
  // A notice to sign stays in the count after it has been opened, until it is signed. One unread
  // notice and two unsigned ones make 3.
  const fresh = [...received.filter((notice) => !hasRead(notice.id, id)), ...toBeSignedBy(id)]
  // The highest id is taken as the newest. With nothing fresh, the latest notice already read is
  // shown; with none at all this is undefined, and the entry falls back to its placeholder text
  // and time 0.
  const latest = (fresh.length ? fresh : received).toSorted((one, other) => other.id - one.id)[0]
  return [
    {
      type: 1,
      size: fresh.length,
      title: '通知',
      content: latest?.title ?? '暂无通知',
      img: '/menu/tile/bell.png',
      time: '',
      timeLone: latest ? new Date(latest.createtime.replace(' ', 'T')).getTime() : 0,
      idValue: menuId('notices'),
    },
  ]
})

// The unread counter asks for the menu id by this same key, so the two must be renamed together.
menuEntry('notices', { name: '通知', icon: 'bell', requestAddr: '/pages/application/notice/notice' })
menuEntry('signedNotices', {
  name: '签收通知',
  icon: 'signature',
  requestAddr: '/pages/application/notice/qianshou_notice',
})
menuEntry('batteryNotices', {
  name: '电量通知',
  icon: 'battery-low',
  requestAddr: '/pages/application/notice/electric_notice',
})
