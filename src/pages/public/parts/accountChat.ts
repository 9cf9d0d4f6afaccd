import { reactive } from 'vue'
import { listen } from '@/platform/events'
import {
  connectMessaging,
  EngineFailure,
  type EngineMessage,
  type MessageContent,
  type MessagingEngine,
} from '@/platform/messaging'
import { onUnload, usePage } from '@/platform/window'
import type { Chat } from '@/components/chat/chat'
import { type ChatCard, type ChatMessage, useMessages } from '@/components/chat/messages'
import { chatMessagesSrc, MESSAGE_TYPE, type MessageType } from '@/pages/service/chats'
import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import { Refusal } from '@/pages/service/request'
import { shortened } from '@/pages/service/texts'
import { objectName, storeInBucket } from '@/pages/service/upload'
import * as api from '../api'
import type { ArticleCard } from '../types'

/** How many messages of the past a conversation shows. */
const shown = 20

/** What the engine refuses or doesn't answer, in words for the user. */
const inWords = <Answer>(work: Promise<Answer>) =>
  work.catch((error: unknown) => {
    if (!(error instanceof EngineFailure)) throw error
    throw error.code === -2 ? new Refusal('网络错误', 0) : new Refusal('发送失败，请重试', error.code, {})
  })

/** The conversation with an official account, which the messaging engine keeps. */
export function useAccountChat(account: { id: Id; name: string; avatar: string }): Chat {
  const page = usePage()
  const user = currentUser()
  let engine: MessagingEngine | undefined
  let partner: { type: 'private'; targetId: string } | undefined

  async function connect() {
    partner ??= { type: 'private', targetId: await api.messagingId(account.id) }
    if (!engine) {
      engine = await connectMessaging(String(user.user_id), () => {})
      if (!page.alive) engine?.disconnect()
    }
    if (!engine) throw new Refusal('此设备暂不支持与公众号对话')
    chat.ready = true
    return { engine, partner }
  }

  function cardOf({ content }: EngineMessage): ChatCard | undefined {
    if (!content?.id) return undefined
    const { id, name, introduction, subName, subImg, lookNum, zanNum, msgNum } = content as unknown as ArticleCard
    return {
      title: shortened(name, 500),
      text: shortened(introduction, 500),
      picture: subImg,
      note: `${lookNum} 阅读 · ${zanNum} 点赞 · ${msgNum} 评论`,
      open: () => page.navigateTo('pages/public/article_detail', { id, name: subName }),
    }
  }

  function toMessage(message: EngineMessage): ChatMessage {
    const own = sameId(message.senderUserId, user.user_id)
    return {
      id: message.messageUId,
      time: Number(message.saidAt ?? message.sentTime),
      type: Number(message.messageType),
      text: message.text ?? '',
      remote: message.remote ?? '',
      duration: '',
      own,
      name: own ? user.user_name : account.name,
      avatar: own ? user.useravatar : account.avatar,
      card: cardOf(message),
    }
  }

  const list = useMessages(
    async () => {
      const { engine, partner } = await connect()
      return (await inWords(engine.history(partner, undefined, shown))).map(toMessage).toReversed()
    },
    { pageSize: Infinity },
  )

  async function send(content: MessageContent): Promise<void> {
    const { engine, partner } = await connect()
    list.add(toMessage(await inWords(engine.send(partner, content))))
  }

  const chat = reactive({
    key: `${user.user_id} account ${account.id}`,
    list,
    ready: false,
    send: {
      text: (text: string, saidAt: number) => send({ messageType: MESSAGE_TYPE.TEXT, text, saidAt }),
      file: {
        store: (file: File, _: MessageType, signal: AbortSignal) =>
          storeInBucket(file, chatMessagesSrc + objectName(file.name, 'chatMedia'), signal),
        message: (remote: string) => send({ messageType: MESSAGE_TYPE.IMAGE, remote }),
      },
    },
  })

  const stopListening = [
    listen('com.vexo.public', (id) => partner && sameId(id, partner.targetId) && void list.refresh()),
    listen('com.vexo.reconnected', () => void list.refresh()),
  ]
  onUnload(() => {
    engine?.disconnect()
    for (const stop of stopListening) stop()
  })
  void list.refresh()
  return chat
}
