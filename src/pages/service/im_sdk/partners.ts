import { readStore, writeStore } from '@/platform/store'
import type { ConversationType } from '../chats'
import { type Id, sameId } from '../people'
import { ask } from '../request'

/** The colleagues and groups with whom the user has older chats, as their list shows them. */

export interface GroupPerson {
  id: Id
  name: string
  avatar: string
}

export interface ChatMemberEntry {
  /** 1 a colleague, everything else a group. */
  type: number
  /** The colleague's or the group's id. */
  userId: Id
  userName: string
  /** Path of the picture on the admin server; of a group those of its members, joined by commas. */
  avatar: string
  useridlist?: GroupPerson[]
  /** The approval application whose group it is; empty for others. */
  applyTyppeId?: string
  /** It is on its way to the server's list. */
  moving?: boolean
}

declare module '../endpoints' {
  interface Endpoints {
    appuseruserList: { sent: { userIdList: Id }; result: { data: { name: string; avatar: string }[] | undefined } }
    /** Ids and pictures of the members are joined by commas; so are their names, where these are the group's name. */
    groupDetial: {
      sent: { groupId: Id }
      result: { groupName: string; userIdS: string; userImg: string; applyTyppeId: string }
    }
  }
}

const partnersKey = (userId: Id) => `${userId}_member`
export const readPartners = (userId: Id) => readStore<ChatMemberEntry[]>(partnersKey(userId)) ?? []
export const writePartners = (userId: Id, partners: readonly ChatMemberEntry[]) =>
  writeStore(partnersKey(userId), partners)

export const removePartner = (userId: Id, targetId: Id) =>
  writePartners(
    userId,
    readPartners(userId).filter((entry) => !sameId(entry.userId, targetId)),
  )

const groupEntry = (
  groupId: Id,
  userName: string,
  applyTyppeId: string,
  members: readonly GroupPerson[],
): ChatMemberEntry => ({
  type: 3,
  userId: groupId,
  userName,
  avatar: members.map(({ avatar }) => avatar).join(),
  useridlist: members.map(({ id, name, avatar }) => ({ id, name, avatar })),
  applyTyppeId,
})

type Group = [groupId: Id, name: string, applyTyppeId: string, members: readonly GroupPerson[], userId: Id]

/** Puts a group on the list, unless it stands there. */
export function updataGROUPMembers(...[groupId, name, applyTyppeId, members, userId]: Group): void {
  const partners = readPartners(userId)
  if (partners.some((entry) => sameId(entry.userId, groupId))) return
  writePartners(userId, [...partners, groupEntry(groupId, name, applyTyppeId, members)])
}

/** Brings a group's name and members on the list up to date. */
export function updataGROUPMemberspeople(...group: Group): void {
  removePartner(group[4], group[0])
  updataGROUPMembers(...group)
}

/** A partner or group as the admin server knows it; nothing where it knows none. */
export async function askPartner(
  targetId: Id,
  type: keyof typeof ConversationType,
): Promise<ChatMemberEntry | undefined> {
  if (type === 'private') {
    const person = (await ask('appuseruserList', { userIdList: targetId }))?.data?.[0]
    return person && { type: 1, userId: targetId, userName: person.name, avatar: person.avatar }
  }
  const group = await ask('groupDetial', { groupId: targetId })
  if (!group?.userIdS) return undefined
  const [ids, names, faces] = [group.userIdS, group.groupName, group.userImg].map((text) => (text ?? '').split(','))
  const members = ids!.map((id, index) => ({ id, name: names![index]!, avatar: faces![index] ?? '' }))
  if (names!.length !== ids!.length) {
    // The group has a name of its own.
    const known = (await ask('groupListForUserId', { id: targetId }))?.ret?.useList ?? []
    for (const member of members) member.name = known.find(({ userId }) => sameId(userId, member.id))?.userName ?? ''
  }
  return groupEntry(targetId, group.groupName, group.applyTyppeId ?? '', members)
}

/** Brings the entry of a partner or group up to date, or adds it. */
export async function addMembers(targetId: Id, userId: Id, type: keyof typeof ConversationType): Promise<void> {
  const entry = await askPartner(targetId, type)
  if (!entry) return
  const partners = readPartners(userId)
  const at = partners.findIndex((other) => sameId(other.userId, targetId))
  if (at < 0) partners.push(entry)
  else partners[at] = { ...entry, type: entry.type === 1 ? 1 : 2 }
  writePartners(userId, partners)
}
