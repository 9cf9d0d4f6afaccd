import { ConversationType } from '@/pages/service/chats'
import { currentUser } from '@/pages/service/currentUser'
import { localChats, type LocalChatRow } from '@/pages/service/im_sdk/chatList'
import { readPartners, removePartner, writePartners } from '@/pages/service/im_sdk/partners'
import { isOpen, openSqlite, StoreError } from '@/pages/service/im_sdk/sqlLitebase'
import { sameId } from '@/pages/service/people'
import { pictureAddress } from '@/pages/service/pictures'
import { enterChat, messageFrom } from './chatroomMy'

/** From now on the older chats move to the server's list, though that may hold others by the time the last one does. */
export function beginMove(): void {
  const { user_id } = currentUser()
  writePartners(
    user_id,
    readPartners(user_id).map((entry) => ({ ...entry, moving: true })),
  )
}

/**
 * Moves the list of the older chats from the phone to the server's list; their messages stay here. What the server
 * hasn't taken moves the next time. What it lists already, or is without a message, has nothing to move.
 */
export async function getChatList_old(listed: ReadonlySet<string>): Promise<void> {
  const { user_id } = currentUser()
  await openSqlite().catch((error: unknown) => {
    if (!(error instanceof StoreError)) throw error
  })
  const moving = readPartners(user_id).filter((entry) => entry.moving)
  const rows = (await localChats(user_id)).filter(({ id }) => moving.some(({ userId }) => sameId(userId, id)))
  const moves = rows.map(async (row) => {
    // While the phone can't open its messages, nobody knows that there is none.
    if (!row.sentTime && !isOpen()) return
    if (row.sentTime && !listed.has(String(row.id))) await move(row)
    removePartner(user_id, row.id)
  })
  const failed = (await Promise.allSettled(moves)).find(({ status }) => status === 'rejected')
  if (failed) throw (failed as PromiseRejectedResult).reason
}

async function move({ id, type, username, avatar, content: text, msgtype, sentTime }: LocalChatRow): Promise<void> {
  const { user_id, user_name, user_avatar: myface } = currentUser()
  const isPrivate = type === 1
  const conversationType = isPrivate ? ConversationType.private : ConversationType.group
  const heface = isPrivate ? pictureAddress(avatar) : avatar
  const page = { heid: id, hename: username, heface, user_id, user_name, myface }
  const said = { text, remote: '', conversationType, msgtype, sendTime: sentTime }
  await enterChat(messageFrom(page, said), conversationType)
}
