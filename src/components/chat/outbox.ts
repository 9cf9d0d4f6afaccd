import { shallowReactive, type ShallowRef, shallowRef } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import type { MessageType } from '@/pages/service/chats'
import { Refusal } from '@/pages/service/request'
import type { Chat } from './chat'

/** A file that the user has sent off: it leaves this list when its message is stored. */
export interface Sending {
  readonly key: number
  readonly file: File
  readonly type: MessageType
  /** Set once the file itself is stored, so that a second try sends only the message. */
  address?: string
  failed: boolean
}

/** What isn't sent yet, by chat: also what fails after the user has left waits there, as long as the app runs. */
const unsent = new Map<string, { text: ShallowRef<string>; files: Sending[] }>()
let lastKey = 0

/** Sends texts and files to a chat. What can't be sent stays, ready to be sent again. */
export function useOutbox(chat: Chat) {
  const page = usePage()
  const { text, files } = unsent.get(chat.key) ?? { text: shallowRef(''), files: shallowReactive([]) }
  unsent.set(chat.key, { text, files })

  const sendText = useAction(
    async () => {
      const sent = text.value
      text.value = ''
      try {
        await chat.send?.text(sent)
      } catch (error) {
        // Given back before whatever has been typed since.
        text.value = sent + text.value
        throw error
      }
    },
    { mask: '发送中...' },
  )

  const drop = (item: Sending) => void files.splice(files.indexOf(item), 1)

  async function send(item: Sending, mask: string, problem: string): Promise<void> {
    item.failed = false
    const release = page.showLoading(mask)
    try {
      item.address ??= await chat.send!.file!.store(item.file, item.type)
      await chat.send!.file!.message(item.address, item.type, item.file)
      drop(item)
    } catch (error) {
      item.failed = true
      page.toast('none', error instanceof Refusal && !error.offline ? error.message : problem)
    } finally {
      release()
    }
  }

  return {
    text,
    sendText,
    files,
    drop,
    add(file: File, type: MessageType, mask: string, problem: string): void {
      const item = shallowReactive<Sending>({ key: ++lastKey, file, type, failed: false })
      files.push(item)
      void send(item, mask, problem)
    },
    again: (item: Sending) => send(item, '发送中...', '网络错误'),
  }
}

export type Outbox = ReturnType<typeof useOutbox>
