import type { ChatListRecord } from '../../../src/pages/news/types.ts'
import { type ConversationKind, ConversationType } from '../../../src/pages/service/chats.ts'
import {
  gone,
  people,
  type Person,
  personOf,
  push,
  records,
  refuse,
  type Stored,
  transaction,
} from '../../core/index.ts'
import { providers } from '../../registers/providers.ts'

/** Chats of two colleagues and of groups: who writes reaches the chat list, the count and the phone of all others. */

interface Message {
  /** The group's id, or the ids of both partners. */
  chat: string
  sender: number
  text: string
  remote: string
  msgtype: number
  sendTime: number
}

export interface Group {
  groupId: string
  name: string
  members: number[]
  /** The approval application whose group it is; empty for a group that colleagues made. */
  applytypeId: string
}

type Entry = Pick<ChatListRecord, 'username' | 'avatar' | 'content'> & {
  owner: number
  target: string
  type: ConversationKind
  time: number
  msgtype: number
  unread: number
}

export const messages = records<Message>('chatMessages')
export const groups = records<Group>('chatGroups')
export const entries = records<Entry>('chatEntries')

export const isGroup = (target: string) => target.startsWith('QL')
export const chatOf = (userId: number, target: string) =>
  isGroup(target) ? target : [userId, Number(target)].toSorted((one, other) => one - other).join('-')

/** The group, for somebody who belongs to it. */
export function groupOf(groupId: string, member?: Stored<Person>): Stored<Group> {
  const group = groups.find({ groupId })
  if (!group) gone('该群聊不存在')
  if (member && !group.members.includes(member.id)) refuse('您不在该群聊中')
  return group
}

/** Paths of the members' pictures, as a group's picture is made of them. */
export const faces = (group: Group) => group.members.map((id) => people.get(id)?.avatar ?? '')

export function listed(owner: number, target: string, change: Omit<Entry, 'owner' | 'target'>): void {
  const known = entries.find({ owner, target })
  if (known) entries.patch(known.id, change)
  else entries.add({ owner, target, ...change })
}

const labels: Record<number, string> = { 3: '[语音]', 4: '[图片]', 5: '[文件]' }

/** Stores a message and tells everybody else of it; returns its id. */
export function say(
  sender: Stored<Person>,
  target: string,
  said: Omit<Message, 'chat' | 'sender'>,
  address = (path: string) => path,
): number {
  const group = isGroup(target) ? groupOf(target, sender) : undefined
  // A service provider, who is a friend too, reads elsewhere.
  const partner = () => (providers.get(target) ? [] : [personOf(target).id])
  const readers = group ? group.members.filter((id) => id !== sender.id) : partner()
  return transaction(() => {
    const { id } = messages.add({ ...said, chat: chatOf(sender.id, target), sender: sender.id })
    for (const reader of readers) {
      const entry = group ? target : String(sender.id)
      listed(reader, entry, {
        type: group ? ConversationType.group : ConversationType.private,
        username: group?.name ?? sender.name,
        avatar: group ? faces(group).join() : sender.avatar,
        content: said.text,
        msgtype: said.msgtype,
        time: said.sendTime,
        unread: (entries.find({ owner: reader, target: entry })?.unread ?? 0) + 1,
      })
      const text = labels[said.msgtype] ?? said.text
      push(reader, {
        title: group?.name ?? sender.name,
        content: group ? `${sender.name}：${text}` : text,
        payload: { id: entry, avatar: group ? faces(group).join() : address(sender.avatar) },
      })
    }
    return id
  })
}
