import { initialOf } from '@/platform/pinyin'
import { currentUser } from '@/pages/service/currentUser'
import type { ListPage } from '@/pages/service/pagedList'
import type { Id, PersonLetterGroup } from '@/pages/service/people'
import { ask } from '@/pages/service/request'
import type { ChatListRecord, GroupMember, MessageCategoryEntry, ServerChatMessage } from './types'

const me = () => currentUser().user_id

/** What waits in the business areas; `state` 4 for somebody who has left the company. */
export const categories = () =>
  ask<{ state: number | string; list?: MessageCategoryEntry[] }>(
    'dailNotSeeCount',
    { userId: me(), type: 0 },
    { failed: { 500: '用户错误，请重新登陆' } },
  )

/** One page of the chat list; a page without rows ends it. */
export async function chats(pageCurrent: number): Promise<ListPage<ChatListRecord>> {
  const answer = await ask<{ noticeList?: { chatList?: ChatListRecord[] } }>('imselectSignNoticeList', {
    userId: me(),
    pageCurrent,
  })
  return { rows: answer?.noticeList?.chatList }
}

export const removeChat = (id: Id) =>
  ask('deleteGroupReids', { userId: me(), id }, { offline: '删除失败，请检查网络', failed: '删除失败，请检查网络' })

/** One page of a chat's history, oldest first; page 0 holds the newest messages. */
export async function history(otherUserId: Id, pageCurrent: number): Promise<ServerChatMessage[]> {
  const answer = await ask<{ noticeList?: { msgList?: ServerChatMessage[] } }>(
    'imChatgetMsgChatList',
    { userId: me(), otherUserId, pageCurrent },
    { offline: '网络错误，发送失败' },
  )
  return answer?.noticeList?.msgList ?? []
}

interface GroupRequest {
  /** Empty for a group that colleagues made. */
  applytypeId: Id
  groupName: string
  /** The members' ids, joined by commas. */
  userId: Id
  groupId: string
}

/** Makes a group or changes its members. For an application without `groupId`, finds or makes its one group. */
export async function createGroup(group: GroupRequest): Promise<{ groupId?: Id; userList?: string[] } | undefined> {
  const parameters = { ...group, creId: me(), flag: group.applytypeId ? 1 : 0 }
  const options = { method: 'FORM' } as const
  return (await ask<{ ret?: { groupId?: Id; userList?: string[] } }>('imsCreatGroupList', parameters, options))?.ret
}

export async function groupMembers(id: Id): Promise<GroupMember[]> {
  return (await ask<{ ret?: { useList?: GroupMember[] } }>('groupListForUserId', { id }))?.ret?.useList ?? []
}

export const addToGroup = (groupId: Id, people: readonly Id[]) =>
  ask('groupUpdateFriend', { groupId, userIdList: people.join() })

/** The company's people under their letters. */
export async function colleagues(): Promise<PersonLetterGroup[]> {
  const answer = await ask('getUserInfo', { comId: currentUser().com_Id })
  return (answer?.data ?? []).map((person) => {
    const positionName = [person.deptname, person.responseName].filter(Boolean).join('-')
    return { later: initialOf(person.name), data: [{ ...person, positionName }] }
  })
}
