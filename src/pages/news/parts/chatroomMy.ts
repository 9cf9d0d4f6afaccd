import { raise } from '@/platform/events'
import { pageInFront } from '@/platform/window'
import type { ConversationKind, MessageType } from '@/pages/service/chats'
import type { Id } from '@/pages/service/people'
import { ask, Refusal } from '@/pages/service/request'
import type { ChatListRecord, ServerChatMessage } from '../types'

/** The open chat as the functions that send see it. */
export interface ChatPageContext {
  /** The partner's user id, or the group's id. */
  heid: Id
  hename: string
  /** Address of the partner's picture; of a group its members' paths, joined by commas. */
  heface: string
  user_id: Id
  user_name: string
  myface: string
  /** Takes over a message that the server has stored. */
  gethistorygetMsgList: (record: ServerChatMessage) => void
  /** Whether the chat holds nothing newer than this message. */
  isNewest: (record: ServerChatMessage) => Promise<boolean>
}

type Partner = Omit<ChatPageContext, 'gethistorygetMsgList' | 'isNewest'>

/** Sends a text; one of blanks only is not sent. */
export async function sendMsg(
  text: string,
  conversationType: ConversationKind,
  messageType: MessageType,
  page: ChatPageContext,
  sendTime?: number,
): Promise<void> {
  if (text.trim()) await saveMsg(text, '', conversationType, messageType, page, sendTime)
}

/** Sends a picture, recording or document that lies in the object storage. */
export async function sendImgMsg(
  url: string,
  conversationType: ConversationKind,
  messageType: MessageType,
  page: ChatPageContext,
): Promise<void> {
  if (url.trim()) await saveMsg('', url, conversationType, messageType, page)
}

/** Stores a message, hands it to the chat and brings the sender's chat list up to date. */
export async function saveMsg(
  text: string,
  remote: string,
  conversationType: ConversationKind,
  msgtype: MessageType,
  page: ChatPageContext,
  sendTime = Date.now(),
): Promise<void> {
  const record = messageFrom(page, { text, remote, conversationType, msgtype, sendTime })
  const answer = await ask('imChatSave', record, { method: 'FORM' })
  if (!answer?.id) throw new Refusal('发送失败，请重试', 200)
  record.messageUId = answer.id
  page.gethistorygetMsgList(record)
  void listSent(record, conversationType, page)
}

/** Brings the user's own list up to date, unless an answer to the message has: that one may still be unread. */
export async function listSent(
  record: ServerChatMessage,
  type: ConversationKind,
  page: ChatPageContext,
): Promise<void> {
  if (await page.isNewest(record)) await saveReceiveMsg(record, page.heid, type)
}

/** A message as its sender posts it. */
export function messageFrom(
  page: Partner,
  said: Pick<ServerChatMessage, 'text' | 'remote' | 'conversationType' | 'msgtype' | 'sendTime'>,
): ServerChatMessage {
  return {
    ...said,
    userId: page.user_id,
    direction: 0,
    channelId: '',
    offLine: '',
    pushOptions: '',
    sentStatus: '',
    groupReadReceiptInfo: '0',
    senderUserId: page.user_id,
    receivedTime: '',
    receivedStatus: '0',
    messageUId: '',
    targetId: page.heid,
    duration: '',
    avatar: page.heface,
    userName: page.hename,
    sendUserName: page.user_name,
    userIdAvatar: page.myface,
  }
}

/** Puts the chat at the top of the user's own list, as read. */
export async function saveReceiveMsg(
  record: ServerChatMessage,
  targetId: Id,
  conversationType: ConversationKind,
): Promise<void> {
  if (await reached(saveListEntry(record, targetId, conversationType))) {
    await imsUpdateChatList(record.userId, targetId, 0, '', '', '', '')
  }
}

/** Stores what the user's own list shows of a chat. */
function saveListEntry(record: ServerChatMessage, targetId: Id, conversationType: ConversationKind) {
  const entry: ChatListRecord = {
    type: conversationType,
    time: record.sendTime,
    username: record.userName,
    avatar: record.avatar,
    content: record.text,
    unReadCount: '0',
    msgtype: record.msgtype,
    otherText: '',
    userId: record.userId,
    id: targetId,
    usernameFace: record.sendUserName,
    avatarFace: record.userIdAvatar,
  }
  const parameters = { userId: record.userId, allList: JSON.stringify([entry]) }
  return ask('imGroupChatSaveINIt', parameters, { method: 'FORM' })
}

/** Puts a chat on the user's list in which nobody has written there yet. */
export async function enterChat(record: ServerChatMessage, type: ConversationKind): Promise<void> {
  await saveListEntry(record, record.targetId, type)
  await imsUpdateChatList(record.userId, record.targetId, 0, '', '', '', '')
}

/** Changes an entry of the chat list; with a count of 0 and empty texts the chat counts as read. */
export async function imsUpdateChatList(
  userId: Id,
  id: Id,
  unReadCount: number,
  avatar: string,
  content: string,
  msgtype: string,
  time: string,
): Promise<void> {
  const parameters = { userId, id, unReadCount, avatar, content, msgtype, time }
  await reached(ask('imsUpdateChatList', parameters, { method: 'FORM' }))
  // Whoever has gone back meanwhile sees the list as it was before.
  if (pageInFront()?.route === 'pages/news/home') raise('com.vexo.unreadspot', '1')
}

/** Any answer counts. Without one nobody needs to hear of it: the messages themselves have arrived by then. */
async function reached(request: Promise<unknown>): Promise<boolean> {
  try {
    await request
    return true
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return !error.offline
  }
}
