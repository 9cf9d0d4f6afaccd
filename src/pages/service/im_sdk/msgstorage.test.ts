// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { EngineMessage } from '@/platform/messaging'
import { clearStore } from '@/platform/store'
import { memoryDatabase } from '../../../../tests/memoryDatabase'
import { deleteAllChats, deleteChat, localChats } from './chatList'
import { _getHistoryMessages } from './engineChat'
import { markRead, saveSenderMsg } from './msgstorage'
import { updataGROUPMembers, updataGROUPMemberspeople } from './partners'
import { closeSqlite, openSqlite } from './sqlLitebase'

vi.mock('@/platform/database', () => ({ openDatabase: memoryDatabase }))

const message = (id: number, senderUserId = '2'): EngineMessage => ({
  type: 'group',
  targetId: 'QZ1',
  messageUId: `a-${id}`,
  senderUserId,
  sentTime: id,
  messageType: 2,
  text: `第${id}条`,
})
const members = [
  { id: 2, name: '周明远', avatar: '/2.svg' },
  { id: 3, name: '林小雨', avatar: '/3.svg' },
]

beforeEach(async () => {
  clearStore()
  await closeSqlite()
  await openSqlite()
})

it('files messages once, counts what others wrote, and remembers the last one after all has been read', async () => {
  updataGROUPMembers('QZ1', '样品间', '', members, 3)
  await saveSenderMsg([message(1), message(2, '3'), message(3)], 3)
  // The app closed before these counted as taken: they come again, with a new one.
  await saveSenderMsg([message(1), message(2, '3'), message(3), message(4)], 3)
  const rows = await _getHistoryMessages(3, 'QZ1')
  expect(rows.map(({ text, direction }) => text + direction)).toEqual(['第4条1', '第3条1', '第2条0', '第1条1'])
  expect(await localChats(3)).toMatchObject([{ username: '样品间', unReadCount: 3, content: '第4条', sentTime: 4 }])

  markRead('QZ1')
  expect(await localChats(3)).toMatchObject([{ unReadCount: 0, content: '第4条' }])
  await saveSenderMsg([message(5, '3')], 3)
  expect(await localChats(3)).toMatchObject([{ unReadCount: 0, content: '第5条' }])
  clearStore()
  updataGROUPMembers('QZ1', '样品间', '', members, 3)
  expect(await localChats(3)).toMatchObject([{ unReadCount: 0, content: '第5条', avatar: '/2.svg,/3.svg' }])
})

it('keeps one entry of a group, the newest, and deletes a chat with all that belongs to it', async () => {
  updataGROUPMembers('QZ1', '样品间', '', members, 3)
  updataGROUPMembers('QZ1', '别的名字', '', [], 3)
  updataGROUPMembers('QZ2', '年会', '', members, 3)
  updataGROUPMemberspeople('QZ1', '青岛样品间', '', members, 3)
  expect((await localChats(3)).map(({ username }) => username)).toEqual(['年会', '青岛样品间'])
  for (const userId of [2, 3]) await saveSenderMsg([message(1, '9')], userId)
  await deleteChat(3, 'QZ1')
  await deleteChat(3, 'QZ2')
  expect(await localChats(3)).toEqual([])
  expect(await _getHistoryMessages(3, 'QZ1')).toEqual([])
  expect(await _getHistoryMessages(2, 'QZ1')).toHaveLength(1)
  // Also one that nobody has on a list.
  for (const userId of [2, 3]) await saveSenderMsg([{ ...message(2, '9'), targetId: 'QZ3' }], userId)
  await deleteAllChats(3)
  expect(await Promise.all([3, 2].map((userId) => _getHistoryMessages(userId, 'QZ3')))).toMatchObject([[], [{}]])
})
