import { beforeEach, expect, it, vi } from 'vitest'
import { memoryDatabase } from '../../../../tests/memoryDatabase'
import * as store from './sqlLitebase'

vi.mock('@/platform/database', () => ({ openDatabase: memoryDatabase }))

const chat = store.conversationTableName('3', 'QZ1')
const message = (values: Partial<store.MessageValues>) => ({ ...store.blankMessage, ...values })

beforeEach(async () => {
  await store.closeSqlite()
  await store.openSqlite()
  await store.createTable(chat)
})

it('brings 45 messages in pages of 20, 20 and 5, whole as they were written', async () => {
  const nasty = `it's "quoted"; DROP TABLE x --`
  // Nobody waits for a sent message to be stored: the next reading shows it all the same.
  for (let index = 1; index <= 45; index++) void store.saveMySentMsg(chat, message({ text: `${nasty}${index}` }))
  const pages = await Promise.all([0, 20, 40].map((offset) => store.pullSQL(chat, 'ID', offset)))
  expect(pages.map((page) => page.length)).toEqual([20, 20, 5])
  expect([pages[0]![0]!.ID, pages[2]![4]!.ID]).toEqual([45, 1])
  expect(pages[0]![0]!.text).toBe(`${nasty}45`)
})

it('keeps the chats of users on one phone apart', async () => {
  // Every pair has a name of its own, the same each time; some begin with digits or hold signs.
  const names = Array.from({ length: 60 }, (_, user) => store.conversationTableName(user, 'QZ1'))
  expect(new Set(names).size).toBe(60)
  expect(names.some((name) => /^\d/.test(name)) && names.some((name) => /[+/]/.test(name))).toBe(true)
  expect(store.conversationTableName('key', 'The quick brown fox jumps over the lazy dog')).toBe(
    'gAcHE0Y+d0m5DC3CSRHidQ==',
  )
  for (const name of names) {
    await store.createTable(name)
    await store.saveMySentMsg(name, message({ text: name }))
  }
  await store.dropTable(names[0]!)
  expect((await store.isTbale(names[0]!))[0]!.count).toBe(0)
  for (const name of names.slice(1)) expect(await store.pullSQL(name, 'ID', 0)).toMatchObject([{ text: name }])
})

it('changes, replaces and deletes what some columns pick', async () => {
  for (const text of ['早', '中', '晚']) await store.insertTableData(chat, { text, messageType: '2' })
  await store.updateTableData(chat, { text: '午' }, { text: '中', messageType: '2' })
  await store.insertOrReplaceData(chat, { ID: 3, text: '夜' })
  await store.deleteTableData(chat, { text: '早' })
  expect((await store.selectTableData(chat, {}, 'text')).map(({ text }) => text)).toEqual(['午', '夜'])
})

it('tells what is wrong, and goes on', async () => {
  await expect(store.openSqlite()).rejects.toMatchObject({ code: -1402 })
  await expect(store.pullSQL('none', 'ID', 0)).rejects.toMatchObject({ code: -1404 })
  await expect(store.insertTableData(chat, {})).rejects.toThrow('错误添加')
  await expect(store.selectTableData('')).rejects.toThrow('错误查询')
  await expect(store.deleteTableData('')).rejects.toThrow('错误删除')
  const foreign = { 'text" = 1; --': 'x' } as never
  await expect(store.insertTableData(chat, foreign)).rejects.toThrow('no column')
  await expect(store.selectTableData(chat, foreign)).rejects.toThrow('no column')
  expect(await store.pullSQL(chat, 'ID', 0)).toEqual([])
})
