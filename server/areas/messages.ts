/*
 * Serves chats between two people and in groups. A message goes in through say; histories are read
 * from the messages table by chat, while the chat list comes from entries, which hold an owner, a
 * target, the last content and an unread count. Marking a chat as read or deleting its entry
 * therefore leaves the messages alone. A target is the id of a person or of a group, and isGroup
 * tells them apart. An application's group is found again by the application's id, other groups by
 * their own.
 */
import { randomUUID } from 'node:crypto'
import type { ChatListRecord, ServerChatMessage } from '../../src/pages/news/types.ts'
import { type ConversationKind, ConversationType, MESSAGE_TYPE } from '../../src/pages/service/chats.ts'
import {
  ask,
  type Call,
  colleaguesOf,
  endpoint,
  ok,
  people,
  type Person,
  personOf,
  refuse,
  type Stored,
} from '../core/index.ts'
import {
  chatOf,
  entries,
  faces,
  type Group,
  groupOf,
  groups,
  isGroup,
  listed,
  messages,
  say,
} from './messages/chats.ts'
import './messages/seeds.ts'

const historyPage = 20
const listPage = 15

/** Pictures of people travel with their whole address. */
const addressFor = (call: Call) => (path: string) => (path.startsWith('/') ? `${call.origin}/admin${path}` : path)

endpoint('imChatSave', (call) => {
  // The target stays a text because a group's id begins with QL. A message sent without a type
  // counts as text, one without a time as sent now.
  const id = say(
    personOf(call.text('userId')),
    call.text('targetId'),
    {
      text: call.text('text'),
      remote: call.text('remote'),
      msgtype: call.number('msgtype', MESSAGE_TYPE.TEXT),
      sendTime: call.number('sendTime', Date.now()),
    },
    addressFor(call),
  )
  return ok({ id })
})

endpoint('imChatgetMsgChatList', (call) => {
  const reader = personOf(call.text('userId'))
  const target = call.text('otherUserId')
  // Refuses a reader who is not in the group before any message is read. A private chat needs no
  // such check, since its key is made with the reader's own id.
  if (isGroup(target)) groupOf(target, reader)
  const all = messages.where({ chat: chatOf(reader.id, target) })
  const end = all.length - call.number('pageCurrent') * historyPage
  // Pages count back from the newest message. With 50 messages page 2 ends at 10 and gives the ten
  // oldest. Page 3 would end at -10, and without the clamp slice(0, -10) would return 40 messages
  // instead of none.
  const page = all.slice(Math.max(0, end - historyPage), Math.max(0, end))
  const address = addressFor(call)
  const msgList = page.map(({ id, sender, text, remote, msgtype, sendTime }): ServerChatMessage => {
    // A message whose sender is not found is still shown, with an empty name and picture.
    const person = people.get(sender)
    return {
      text,
      remote,
      msgtype,
      sendTime,
      userId: sender,
      senderUserId: sender,
      direction: sender === reader.id ? 0 : 1,
      messageUId: id,
      targetId: target,
      conversationType: isGroup(target) ? ConversationType.group : ConversationType.private,
      sendUserName: person?.name ?? '',
      userIdAvatar: address(person?.avatar ?? ''),
      userName: '',
      avatar: '',
      channelId: '',
      offLine: '',
      pushOptions: '',
      sentStatus: '',
      groupReadReceiptInfo: '0',
      receivedTime: '',
      receivedStatus: '0',
      duration: '',
    }
  })
  return ok({ noticeList: { msgList } })
})

// The chat list

endpoint('imselectSignNoticeList', (call) => {
  const owner = personOf(call.text('userId')).id
  const from = call.number('pageCurrent') * listPage
  const newest = entries.where({ owner }).toSorted((one, other) => other.time - one.time)
  const address = addressFor(call)
  const chatList = newest.slice(from, from + listPage).map(({ target, unread, ...entry }): ChatListRecord => {
    // A group's name and faces are read from the group itself, so a new name reaches the members'
    // lists without touching their entries.
    const group = groups.find({ groupId: target })
    return {
      type: entry.type,
      time: entry.time,
      username: group?.name ?? entry.username,
      avatar: group ? faces(group).join() : address(entry.avatar),
      content: entry.content,
      unReadCount: unread,
      msgtype: entry.msgtype,
      otherText: '',
      userId: owner,
      id: target,
      usernameFace: '',
      avatarFace: '',
    }
  })
  return ok({ noticeList: { chatList } })
})

endpoint('imGroupChatSaveINIt', (call) => {
  const owner = personOf(call.text('userId')).id
  // allList is JSON text. The id is made a text because entries are searched by it that way, and
  // time a number because the list is sorted by subtraction.
  for (const record of JSON.parse(call.text('allList')) as ChatListRecord[]) {
    listed(owner, String(record.id), {
      type: Number(record.type) as ConversationKind,
      username: record.username,
      avatar: record.avatar,
      content: record.content,
      msgtype: Number(record.msgtype),
      time: Number(record.time),
      unread: Number(record.unReadCount),
    })
  }
  return ok()
})

// A chat that was read comes with empty texts: they change nothing.
endpoint('imsUpdateChatList', (call) => {
  // A chat without an entry is no error, and none is created for it.
  const entry = entries.find({ owner: call.number('userId'), target: call.text('id') })
  if (!entry) return ok()
  const texts = (['avatar', 'content'] as const).filter((name) => call.has(name)).map((name) => [name, call.text(name)])
  const numbers = (['msgtype', 'time'] as const)
    .filter((name) => call.has(name))
    .map((name) => [name, call.number(name)])
  // The unread count is written on each call, the other fields only when they are sent.
  entries.patch(entry.id, { unread: call.number('unReadCount'), ...Object.fromEntries([...texts, ...numbers]) })
  return ok()
})

endpoint('deleteGroupReids', (call) => {
  // Only this owner's list loses the chat; the messages and the other side's list remain.
  entries.removeWhere({ owner: call.number('userId'), target: call.text('id') })
  return ok()
})

// Groups

const answerOf = (group: Group) => ok({ ret: { groupId: group.groupId, userList: faces(group) } })

/** Who takes part in an application: who sent it and who decides on it. Refuses whoever may not see it. */
async function participants(applytypeId: string, userId: number): Promise<number[]> {
  // Asking the approvals endpoint reuses its rule on who may see the application; its refusal is
  // passed on with the same message.
  const { ret, msg, result } = await ask('applyProcessDetailShow', { applytypeId, userId })
  if (ret === -1) refuse(msg)
  const { applytype, approvalList } = result as Record<string, { userId: number }[]>
  const ids = [...applytype!, ...approvalList!].map((row) => Number(row.userId))
  return [...new Set([...ids, userId])].filter((id) => people.get(id))
}

/** Every opening of an application's group comes here: it keeps its name and members, and takes in who opens it. */
async function applicationGroup(applytypeId: string, name: string, opener: Stored<Person>): Promise<Group> {
  const known = groups.find({ applytypeId })
  if (known?.members.includes(opener.id)) return known
  // Needed even when the group exists, because this call refuses an opener who may not see the
  // application. For a known group the returned list is not used: only the opener is added.
  const members = await participants(applytypeId, opener.id)
  if (!known) return groups.add({ groupId: `QL${applytypeId}`, name, members, applytypeId })
  return groups.patch(known.id, { members: [...known.members, opener.id] })
}

endpoint('imsCreatGroupList', async (call) => {
  const actor = personOf(call.text('creId'))
  const [applytypeId, groupId] = [call.text('applytypeId'), call.text('groupId')]
  if (applytypeId && !groupId) return answerOf(await applicationGroup(applytypeId, call.text('groupName'), actor))

  const colleagues = new Set(colleaguesOf(actor.comId).map((person) => person.id))
  // Ids from other companies are dropped silently and duplicates merged; a refusal follows only
  // when nobody is left.
  const members = [...new Set(call.list('userId').map(Number))].filter((id) => colleagues.has(id))
  if (!members.length) refuse('请选择群聊成员')
  const name = call.text('groupName')
  if (!groupId) {
    // Longer than the id of an application's group: by that the app tells them apart.
    return answerOf(groups.add({ groupId: `QL${randomUUID()}`, name, members, applytypeId: '' }))
  }
  const group = groupOf(groupId, actor)
  // The sent list replaces the members instead of adding to them, and with an applytypeId the
  // group keeps its name.
  return answerOf(groups.patch(group.id, applytypeId ? { members } : { members, name }))
})

endpoint('groupListForUserId', (call) => {
  const group = groupOf(call.text('id'))
  const useList = group.members.map((userId) => {
    const person = people.get(userId)
    return { userId, userName: person?.name ?? '', avatar: person?.avatar ?? '' }
  })
  return ok({ ret: { groupId: group.groupId, useList } })
})

endpoint('groupDetial', (call) => {
  const group = groupOf(call.text('groupId'))
  const { name: groupName, members, applytypeId: applyTyppeId } = group
  return ok({ groupName, userIdS: members.join(), userImg: faces(group).join(), applyTyppeId })
})

/** Colleagues by their ids, for who knows nothing else of them. */
endpoint('appuseruserList', (call) => {
  const found = call.list('userIdList').map((id) => people.get(id))
  return ok({ data: found.filter((person) => person !== undefined).map(({ name, avatar }) => ({ name, avatar })) })
})

endpoint('groupUpdateFriend', (call) => {
  const group = groupOf(call.text('groupId'))
  const added = call.list('userIdList').map((id) => personOf(id).id)
  // Adds to the members instead of replacing them; the Set keeps those already there from
  // appearing twice.
  groups.patch(group.id, { members: [...new Set([...group.members, ...added])] })
  return ok()
})

endpoint('groupUpdateFriendAll', (call) => {
  const group = groupOf(call.text('groupId'), personOf(call.text('creId')))
  // An empty name keeps the present one.
  groups.patch(group.id, { name: call.text('userNameList') || group.name })
  return ok({ groupId: group.groupId })
})
