import { initialOf } from '@/platform/pinyin'
import { currentUser } from '@/pages/service/currentUser'
import { allRows } from '@/pages/service/pagedEndpoint'
import type { ListPage } from '@/pages/service/pagedList'
import { type ChosenPerson, type Id, type PersonLetterGroup, sameId } from '@/pages/service/people'
import { ask } from '@/pages/service/request'
import type { ChatListRecord, ServerChatMessage } from './types'

// The list of the older chats counts what waits here too.
export { mergeCategories, unreadIn } from './parts/categories'

const me = () => currentUser().user_id

/** What waits in the business areas. */
export const categories = () =>
  ask('dailNotSeeCount', { userId: me(), type: 0 }, { failed: { 500: '用户错误，请重新登陆' } })

/** One page of the chat list; a page without rows ends it. */
export async function chats(pageCurrent: number): Promise<ListPage<ChatListRecord>> {
  const answer = await ask('imselectSignNoticeList', { userId: me(), pageCurrent })
  return { rows: answer?.noticeList?.chatList }
}

/** The ids of all chats on the list. */
export const listedChats = async () => new Set((await allRows(chats)).map(({ id }) => String(id)))

export const removeChat = (id: Id) =>
  ask('deleteGroupReids', { userId: me(), id }, { offline: '删除失败，请检查网络', failed: '删除失败，请检查网络' })

/** One page of a chat's history. */
export async function history(otherUserId: Id, pageCurrent: number): Promise<ServerChatMessage[]> {
  const parameters = { userId: me(), otherUserId, pageCurrent }
  const answer = await ask('imChatgetMsgChatList', parameters)
  return answer?.noticeList?.msgList ?? []
}

export interface GroupRequest {
  /** Empty for a group that colleagues made. */
  applytypeId: Id
  groupName: string
  members: readonly Id[]
  /** Empty for a new group. */
  groupId: Id
}

/** Makes a group or changes its members. */
export async function saveGroup({ applytypeId, groupName, members, groupId }: GroupRequest) {
  const group = { applytypeId, groupName, groupId, userId: members.join(), flag: applytypeId ? 1 : 0 } as const
  return (await ask('imsCreatGroupList', { ...group, creId: me() }, { method: 'FORM' }))?.ret
}

/** The one group of an approval application, which is made when somebody first asks for it. */
export const applicationGroup = (applytypeId: Id, groupName: string) =>
  saveGroup({ applytypeId, groupName, members: [me()], groupId: '' })

export async function groupMembers(groupId: Id): Promise<ChosenPerson[]> {
  const members = (await ask('groupListForUserId', { id: groupId }))?.ret?.useList ?? []
  return members.map(({ userId: id, userName: name, avatar }) => ({ id, name, avatar }))
}

export const addToGroup = (groupId: Id, people: readonly Id[]) =>
  ask('groupUpdateFriend', { groupId, userIdList: people.join() })

/** Renames a group; true once the server has done it for this very group. */
export async function renameGroup(groupId: Id, members: readonly Id[], userNameList: string): Promise<boolean> {
  const group = { groupId, creId: me(), userIdList: members.join(), userNameList }
  return sameId((await ask('groupUpdateFriendAll', group))?.groupId, groupId)
}

/** The company's people under their letters. */
export async function colleagues(): Promise<PersonLetterGroup[]> {
  const answer = await ask('getUserInfo', { comId: currentUser().com_Id })
  return (answer?.data ?? []).map((person) => {
    const positionName = [person.deptname, person.responseName].filter(Boolean).join('-')
    return { later: initialOf(person.name), data: [{ ...person, positionName }] }
  })
}
