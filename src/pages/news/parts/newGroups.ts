import { readStore, writeStore } from '@/platform/store'
import { ConversationType, MESSAGE_TYPE } from '@/pages/service/chats'
import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import { Refusal } from '@/pages/service/request'
import { enterChat, messageFrom } from './chatroomMy'

interface NewGroup {
  id: Id
  name: string
  /** Paths of its members' pictures, joined by commas. */
  avatar: string
}

const key = () => `newgroups${currentUser().user_id}`
/** The user's groups that the server's list hasn't taken yet. */
export const newGroups = () => readStore<NewGroup[]>(key()) ?? []
const without = ({ id }: NewGroup) => newGroups().filter((group) => !sameId(group.id, id))

/** Puts a group that nobody has written to yet on the user's chat list: otherwise they couldn't find it again. */
export async function listNewGroup(group: NewGroup): Promise<void> {
  writeStore(key(), [...without(group), group])
  try {
    await enter(group)
  } catch (error) {
    // The list tries again when it shows.
    if (!(error instanceof Refusal)) throw error
  }
}

/** Enters those that the list lacks. */
export async function listNewGroups(listed: ReadonlySet<string>): Promise<void> {
  for (const group of newGroups()) {
    if (listed.has(String(group.id))) writeStore(key(), without(group))
    else await enter(group)
  }
}

async function enter(group: NewGroup): Promise<void> {
  const { user_id, user_name } = currentUser()
  const page = { heid: group.id, hename: group.name, heface: group.avatar, user_id, user_name, myface: '' }
  const said = { text: '', remote: '', conversationType: ConversationType.group, msgtype: MESSAGE_TYPE.TEXT }
  await enterChat(messageFrom(page, { ...said, sendTime: Date.now() }), ConversationType.group)
  writeStore(key(), without(group))
}
