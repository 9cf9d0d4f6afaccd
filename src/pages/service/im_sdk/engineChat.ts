import { connectMessaging, type Conversation, EngineFailure, type MessageContent } from '@/platform/messaging'
import { pageInFront } from '@/platform/window'
import { MESSAGE_TYPE } from '../chats'
import type { Id } from '../people'
import { saveReceiveMsg } from './msgstorage'
import {
  blankMessage,
  conversationTableName,
  createTable,
  type LocalMessageRow,
  type MessageValues,
  pullSQL,
  saveMySentMsg,
  StoreError,
} from './sqlLitebase'

/** An open chat as the functions that send see it. */
export interface EngineChatPage {
  /** The partner's user id, or the group's id. */
  heid: Id
  user_id: Id
  /** Takes over the newest page of the history, the newest message first. */
  gethistorygetMsgList: (rows: LocalMessageRow[]) => void
}

/** One page of a chat's history behind so many newer messages; the newest comes first. */
export async function _getHistoryMessages(userId: Id, targetId: Id, offset = 0): Promise<LocalMessageRow[]> {
  const table = conversationTableName(userId, targetId)
  try {
    return await pullSQL(table, 'ID', offset)
  } catch (error) {
    if (!(error instanceof StoreError && error.code === -1404)) throw error
    await createTable(table)
    return []
  }
}

/** Sends a text; one of blanks only is not sent. */
export async function sendMsg(text: string, type: Conversation['type'], page: EngineChatPage): Promise<void> {
  if (!text.trim()) return
  await send({ messageType: MESSAGE_TYPE.TEXT, text }, type, page, {
    text,
    offLine: 'false',
    messageId: '-1',
    conversationType: '1',
    sentStatus: '2',
    receivedStatus: '1',
  })
}

/** Sends a picture, recording or document that lies in the object storage; `name` is a document's own. */
export function _sendMediaMessage(
  content: MessageContent & { remote: string; name?: string },
  type: Conversation['type'],
  page: EngineChatPage,
): Promise<void> {
  const { name = '', ...sent } = content
  return send(sent, type, page, {
    text: name,
    messageId: String(page.user_id),
    messageUId: String(page.user_id),
    conversationType: type === 'group' ? '2' : '1',
    remote: content.remote,
    duration: String(content.duration ?? ''),
  })
}

/** The message shows at once; whether it has arrived is told when the engine answers. */
async function send(
  content: MessageContent,
  type: Conversation['type'],
  page: EngineChatPage,
  values: Partial<MessageValues>,
): Promise<void> {
  const table = conversationTableName(page.user_id, page.heid)
  const created = createTable(table)
  const stored = saveMySentMsg(table, {
    ...blankMessage,
    ...values,
    direction: '0',
    messageType: String(content.messageType),
    sentTime: String(Date.now()),
    senderUserId: String(page.user_id),
    targetId: String(page.heid),
  })
  const delivered = deliver({ type, targetId: String(page.heid) }, content, page)
  await Promise.all([created, stored])
  page.gethistorygetMsgList(await _getHistoryMessages(page.user_id, page.heid))
  await delivered
}

async function deliver(to: Conversation, content: MessageContent, page: EngineChatPage, again = true): Promise<void> {
  try {
    const engine = await connectMessaging(String(page.user_id), () => {})
    if (!engine) throw new EngineFailure(-2)
    const sent = await engine.send(to, content).finally(engine.disconnect)
    saveReceiveMsg(sent, content.messageType === MESSAGE_TYPE.TEXT ? sent.messageUId : String(page.user_id))
  } catch (error) {
    if (!(error instanceof EngineFailure)) throw error
    pageInFront()?.toast('none', `系统有点忙，请重试=${error.code}`)
    if (error.code !== -1 || !again) return
    // The engine had forgotten the user: connected anew, it takes the same message.
    await new Promise((resolve) => setTimeout(resolve, 1000))
    await deliver(to, content, page, false)
  }
}
