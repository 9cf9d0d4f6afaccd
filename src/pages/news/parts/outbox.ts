import { shallowReactive } from 'vue'
import { usePage } from '@/platform/window'
import { Refusal } from '@/pages/service/request'
import type { MessageType } from '../types'
import type { Chat } from './serverChat'

/** A file that the user has sent off: it leaves this list when its message is stored. */
export interface Sending {
  readonly key: number
  readonly file: File
  readonly type: MessageType
  /** Set once the file itself is stored, so that a second try sends only the message. */
  address?: string
  failed: boolean
}

let lastKey = 0

/** Sends files to a chat. What can't be sent stays here, ready to be sent again. */
export function useOutbox(chat: Chat) {
  const page = usePage()
  const files = shallowReactive<Sending[]>([])

  const drop = (item: Sending) => void files.splice(files.indexOf(item), 1)

  async function send(item: Sending, mask: string, problem: string): Promise<void> {
    item.failed = false
    const release = page.showLoading(mask)
    try {
      item.address ??= await chat.store!(item.file, item.type)
      await chat.sendStored!(item.address, item.type)
      drop(item)
    } catch (error) {
      item.failed = true
      page.toast('none', error instanceof Refusal && !error.offline ? error.message : problem)
    } finally {
      release()
    }
  }

  return {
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
