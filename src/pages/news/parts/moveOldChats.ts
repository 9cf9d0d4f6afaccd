import { ConversationType } from '@/pages/service/chats'
import { currentUser } from '@/pages/service/currentUser'
import { localChats } from '@/pages/service/im_sdk/chatList'
import { removePartner } from '@/pages/service/im_sdk/partners'
import { openSqlite, StoreError } from '@/pages/service/im_sdk/sqlLitebase'
import { pictureAddress } from '@/pages/service/pictures'
import { imsUpdateChatList, messageFrom, saveListEntry } from './chatroomMy'

/**
 * Moves the list of the older chats from the phone to the server's list; their messages stay here. What the server
 * hasn't taken moves the next time, and a chat without a message has nothing to move.
 */
export async function getChatList_old(): Promise<void> {
  const user = currentUser()
  await openSqlite().catch((error: unknown) => {
    if (!(error instanceof StoreError)) throw error
  })
  const rows = await localChats(user.user_id)
  const moves = rows.map(async ({ id, type, username, avatar, content: text, msgtype, sentTime }) => {
    const conversationType = type === 1 ? ConversationType.private : ConversationType.group
    const page = {
      heid: id,
      hename: username,
      heface: type === 1 ? pictureAddress(avatar) : avatar,
      user_id: user.user_id,
      user_name: user.user_name,
      myface: user.user_avatar,
    }
    const record = messageFrom(page, { text, remote: '', conversationType, msgtype, sendTime: sentTime })
    if (sentTime) {
      await saveListEntry(record, id, conversationType)
      await imsUpdateChatList(user.user_id, id, 0, '', '', '', '')
    }
    removePartner(user.user_id, id)
  })
  await Promise.all(moves)
}
