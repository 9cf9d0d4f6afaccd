// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { EngineFailure, type MessagingEngine } from '@/platform/messaging'
import { memoryDatabase } from '../../../../tests/memoryDatabase'
import { localChats } from './chatList'
import { type EngineChatPage, sendMsg } from './engineChat'
import { updataGROUPMembers } from './partners'
import { type LocalMessageRow, openSqlite } from './sqlLitebase'

vi.mock('@/platform/database', () => ({ openDatabase: memoryDatabase }))
const send = vi.fn<MessagingEngine['send']>()
vi.mock('@/platform/messaging', async (original) => ({
  ...(await original<object>()),
  connectMessaging: async () => ({ send, disconnect() {} }),
}))

it('shows a sent message at once, and sends it again only once to an engine that has forgotten the user', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await openSqlite()
  updataGROUPMembers('QZ1', '样品间', '', [], 3)
  let shown: LocalMessageRow[] = []
  const page: EngineChatPage = { heid: 'QZ1', user_id: 3, gethistorygetMsgList: (rows) => (shown = rows) }
  send.mockRejectedValue(new EngineFailure(-1))
  const sending = sendMsg(' 在吗 ', 'group', page)
  await vi.waitFor(() => expect(shown).toMatchObject([{ text: ' 在吗 ', direction: '0' }]))
  await vi.advanceTimersByTimeAsync(5000)
  await sending
  expect(send).toHaveBeenCalledTimes(2)

  send.mockImplementation(async (to, content) => {
    return { ...to, ...content, messageUId: 'a', senderUserId: '3', sentTime: Date.now() + 1000 }
  })
  await sendMsg('好', 'group', page)
  await sendMsg('  ', 'group', page)
  expect(shown.map(({ text }) => text)).toEqual(['好', ' 在吗 '])
  expect(await localChats(3)).toMatchObject([{ content: '好', unReadCount: 0 }])
})
