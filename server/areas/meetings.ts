/*
 * Answers the app's requests about meetings, from the first draft to the last signature. A meeting
 * starts as a draft that its creator can change or delete; publishing fixes it and notifies its
 * members, then the results are issued once, and after that each member can sign once. The state
 * is read from the record itself: published holds a time or nothing, and results is absent until
 * they are issued. Signatures and reading marks are kept apart for each user.
 */
import {
  type MeetingEntry,
  type MeetingFields,
  type MeetingRecord,
  roles,
} from '../../src/pages/application/meeting/types.ts'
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
  personOf,
  push,
  refuse,
  type Stored,
  unreadCounter,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import {
  createdBy,
  hasRead,
  hasSigned,
  markRead,
  mayIssue,
  type Meeting,
  meetings,
  membersOf,
  receivedBy,
  signatures,
  takesPart,
} from './meetings/store.ts'
import './meetings/seeds.ts'

/**
 * An unknown person leaves an empty name, so the names stay in step with the ids that are sent
 * beside them.
 */
const namesOf = (ids: number[]) => ids.map((id) => people.get(id)?.name ?? '').join()

/**
 * What a list shows of a meeting, as one user sees it: code is 0 for unsigned, 1 for signed and 2
 * for somebody without a role, and rcode is 1 once they have opened it.
 */
function entry(meeting: Stored<Meeting>, userId: number): MeetingEntry {
  const { id, creId, title, addr, beginTime, endTime } = meeting
  const { name = '', avatar = '' } = people.get(creId) ?? {}
  // Who only prepares a meeting doesn't sign it.
  const code = takesPart(meeting, userId) ? Number(hasSigned(id, userId)) : 2
  const rcode = Number(hasRead(id, userId))
  return { id, name, avatar, title, addr, beginTime, endTime, hostName: namesOf(meeting.roles[0]!), code, rcode }
}

endpoint('meetListForMe', (call) => {
  const { id } = personOf(call.text('userId'))
  const { rows, pages } = pageOf(receivedBy(id), call.number('pageNumber'))
  return ok({ meetList: rows.map((meeting) => entry(meeting, id)), page: { pages } })
})

endpoint('meetListForMeSend', (call) => {
  const { id } = personOf(call.text('userId'))
  const { rows, pages } = pageOf(createdBy(id), call.number('pageNumber'))
  // Drafts are listed here too, so codev tells the app which meetings are published.
  const meetList = rows.map((meeting) => ({ ...entry(meeting, id), codev: Number(Boolean(meeting.published)) }))
  return ok({ meetList, page: { pages } })
})

const noResults = { mettingResult: '', mettingResultImg: '', mettingResultUrl: '' }

endpoint('meetDetial', (call) => {
  const reader = personOf(call.text('userId'))
  const meeting = meetings.get(call.text('meetDetialId'))
  if (!meeting) gone('该会议不存在')
  const { id, title, addr, beginTime, endTime, content, published, results } = meeting
  // The creator can open a meeting at any stage, the members only after its publication.
  if (meeting.creId !== reader.id && !(published && takesPart(meeting, reader.id))) refuse('您不是该会议的参会人员')
  // Opening a draft leaves no mark, so its creator doesn't count as having read what is published
  // later.
  if (published) markRead(id, reader.id)

  const members = membersOf(meeting)
  // An empty array makes flatMap() skip members who haven't signed. Name and picture stay together
  // here, so groupName and groupImg below keep the same order.
  const signed = members.flatMap(({ id: userId, name }) => {
    const signature = signatures.find({ meetingId: id, userId })
    return signature ? { name, picture: signature.imgurl } : []
  })
  const open = members.filter(({ id: userId }) => !hasSigned(id, userId))
  const { mettingResult, mettingResultImg, mettingResultUrl } = results ?? noResults
  // Gives each role two fields, one with ids and one with names. A role is found in the stored
  // meeting by its position, so reordering roles would hand the people of saved meetings to other
  // roles.
  const byRole = Object.fromEntries(
    roles.flatMap(({ ids, names }, role) => [
      [ids, meeting.roles[role]!.join()],
      [names, namesOf(meeting.roles[role]!)],
    ]),
  ) as Pick<MeetingRecord, (typeof roles)[number]['ids' | 'names']>
  // code says whether this reader may issue results, and codeA whether there are any. signFlag is
  // 0 only for a member who hasn't signed; a creator without a role gets 1.
  const record: MeetingRecord = {
    ...byRole,
    id,
    title,
    addr,
    beginTime,
    endTime,
    content,
    imgUrl: call.withAddresses(meeting.imgUrl),
    otherUrl: call.withAddresses(meeting.otherUrl),
    code: Number(Boolean(published) && mayIssue(meeting, reader.id)),
    codeA: Number(Boolean(results)),
    signFlag: Number(!open.some(({ id: userId }) => userId === reader.id)),
    mettingResult,
    mettingResultImg: call.withAddresses(mettingResultImg),
    mettingResultUrl: call.withAddresses(mettingResultUrl),
    groupImg: signed.map(({ picture }) => picture).join(),
    groupName: signed.map(({ name }) => name).join(),
    groupAwatar: open.map(({ avatar }) => avatar).join(),
    groupNoName: open.map(({ name }) => name).join(),
  }
  return ok({ meetList: [record] })
})

/** What a form sends; people of other companies don't count. */
function fields(call: Call<keyof MeetingFields>, comId: number) {
  const colleagues = new Set(colleaguesOf(comId).map(({ id }) => id))
  const [title, addr, content] = [call.text('title'), call.text('addr'), call.text('content')]
  const [beginTime, endTime] = [call.text('beginTime'), call.text('endTime')]
  const [imgUrl, otherUrl] = [call.text('imgUrl'), call.text('otherUrl')]
  // Makes one list of ids for each role, in the order of roles. Text that is no number becomes
  // NaN, which is not in the set, and drops out as well.
  const chosen = roles.map(({ written }) =>
    call
      .list(written)
      .map(Number)
      .filter((id) => colleagues.has(id)),
  )
  return { title, addr, content, beginTime, endTime, imgUrl, otherUrl, roles: chosen }
}

endpoint('meetsave', (call) => {
  const { id: creId, comId } = personOf(call.text('creId'))
  // Without a time in published the meeting is a draft, and nobody is told about it yet.
  meetings.add({ ...fields(call, comId), creId, published: '' })
  return ok()
})

/**
 * Fetches a meeting that may still be changed; a deleted or published one ends the request here.
 */
function draft(id: string): Stored<Meeting> {
  const meeting = meetings.get(id)
  if (!meeting) gone('该会议已删除')
  if (meeting.published) refuse('该会议已发布，不能修改或删除')
  return meeting
}

endpoint('meetupdateMeet', (call) => {
  const { id, creId } = draft(call.text('id'))
  const editor = personOf(call.text('creId'))
  if (creId !== editor.id) refuse('只有创建人可以修改会议')
  // A change replaces all fields of the form at once, while the creator and the published state
  // stay as they are.
  if (call.number('deleted') === 1) meetings.remove(id)
  else meetings.patch(id, fields(call, editor.comId))
  return ok({ id })
})

/**
 * The creator is left out, even with a role in the meeting.
 */
function tell(meeting: Meeting, title: string): void {
  for (const { id } of membersOf(meeting)) if (id !== meeting.creId) push(id, { title, content: meeting.title })
}

endpoint('meetupdateMeetCode', (call) => {
  const meeting = meetings.get(call.text('meetingId'))
  if (!meeting) gone('该会议已删除')
  // Who asks again has missed the first answer.
  if (meeting.published) return ok()
  // The stamp is set before anybody is told, so that a member who follows the notice finds the
  // meeting open.
  meetings.patch(meeting.id, { published: stamp() })
  tell(meeting, '会议通知')
  return ok()
})

endpoint('ensureMeet', (call) => {
  const meeting = meetings.get(call.text('meetingId'))
  if (!meeting?.published) gone('该会议不存在')
  // Results are issued once, so nobody's signature ends up under a text that was replaced later.
  if (meeting.results) refuse('会议成果已经签发')
  const [mettingResult, mettingResultImg] = [call.text('mettingResult'), call.text('mettingResultImg')]
  const results = { mettingResult, mettingResultImg, mettingResultUrl: call.text('mettingResultUrl') }
  meetings.patch(meeting.id, { results })
  tell(meeting, '会议成果待签名')
  return ok()
})

endpoint('saveSignMeeter', (call) => {
  const { id: userId } = personOf(call.text('signMeeters'))
  const meeting = meetings.get(call.text('meetingId'))
  // The checks build on each other: a role in a published meeting, then results to sign, then no
  // earlier signature, and last the picture of the new one.
  if (!meeting?.published || !takesPart(meeting, userId)) refuse('您不是该会议的参会人员')
  if (!meeting.results) refuse('会议成果还未签发')
  if (hasSigned(meeting.id, userId)) refuse('您已签名')
  if (!call.has('imgurl')) refuse('请先完成签名')
  signatures.add({ meetingId: meeting.id, userId, imgurl: call.text('imgurl') })
  return ok()
})

unreadCounter(({ id }) => {
  const received = receivedBy(id)
  // A meeting can count twice in its life: until it is opened, and again from the issue of its
  // results until the member signs.
  const waiting = received.filter((one) => !hasRead(one.id, id) || (one.results && !hasSigned(one.id, id)))
  // When nothing waits, the first received meeting is shown, with a size of 0.
  const latest = waiting[0] ?? received[0]
  return [
    {
      type: 14,
      size: waiting.length,
      title: '会议',
      content: latest?.title ?? '暂无会议',
      img: '/menu/tile/presentation.png',
      time: '',
      timeLone: latest ? new Date(latest.published.replace(' ', 'T')).getTime() : 0,
      idValue: menuId('meetings'),
    },
  ]
})

// The counter above asks menuId() for this same key, so the two have to change together.
menuEntry('meetings', {
  name: '会议',
  icon: 'presentation',
  requestAddr: '/pages/application/meeting/meetingList',
})
menuEntry('meetingSignatures', {
  name: '会议签字',
  icon: 'clipboard-signature',
  requestAddr: '/pages/application/meeting/weiqianzimeetlist',
})
