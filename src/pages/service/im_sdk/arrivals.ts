import { shallowReactive } from 'vue'
import { connectMessaging, EngineFailure, type EngineMessage, type MessagingEngine } from '@/platform/messaging'
import { onUnload } from '@/platform/window'
import { currentUser } from '../currentUser'
import { keepUp } from '../keepUp'
import type { Id } from '../people'
import { Refusal } from '../request'
import { saveSenderMsg } from './msgstorage'
import { addMembers } from './partners'
import { openSqlite, StoreError } from './sqlLitebase'

/**
 * Brings the messages of the older chats onto the phone: what has come since the last time, and what comes while the
 * page is open. `read` shows them. The state tells when there may be more than shows: without a network, or where a
 * browser keeps no files for the app.
 */
export function useArrivals(read: () => Promise<unknown>) {
  const { user_id: userId } = currentUser()
  const arrivals = shallowReactive({ state: 'loading' as 'loading' | 'ready' | 'failed', connect })
  let engine: MessagingEngine | undefined
  let closed = false
  let reached = true

  const take = keepUp(async () => {
    reached = true
    await engine?.take((messages) => file(messages, userId)).catch(waitForNext)
    // Another window of the browser may have filed them.
    await read()
  })

  async function connect(): Promise<void> {
    arrivals.state = 'loading'
    try {
      await openSqlite()
    } catch (error) {
      if (!(error instanceof StoreError)) throw error
      if (error.code !== -1402) return void (arrivals.state = 'failed')
    }
    await read()
    engine?.disconnect()
    engine = await connectMessaging(String(userId), () => void take())
    if (closed) return engine?.disconnect()
    await take()
    arrivals.state = reached ? 'ready' : 'failed'
  }

  /** Without a network, or room on the phone, the messages wait at the engine. */
  function waitForNext(error: unknown): void {
    if (![EngineFailure, Refusal, StoreError].some((known) => error instanceof known)) throw error
    reached = false
  }

  onUnload(() => {
    closed = true
    engine?.disconnect()
  })
  void connect()
  return arrivals
}

/** Files messages chat by chat, once it is known whom each chat is with. */
async function file(messages: readonly EngineMessage[], userId: Id): Promise<void> {
  for (const targetId of new Set(messages.map((message) => message.targetId))) {
    const chat = messages.filter((message) => message.targetId === targetId)
    // One that the admin server has closed or never known keeps its messages; it only has no name.
    await addMembers(targetId, userId, chat[0]!.type).catch((error: unknown) => {
      if (!(error instanceof Refusal && error.answered)) throw error
    })
    await saveSenderMsg(chat, userId)
  }
}
