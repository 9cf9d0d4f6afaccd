import { md5 } from 'js-md5'
import { type Database, openDatabase, type SqlValue } from '@/platform/database'
import type { Id } from '@/pages/service/people'

/**
 * The messages of the older chats, which lie on the phone alone: one table for each chat of each user who has signed in
 * here. Statements run in the order in which they were asked for.
 */
const dbName = 'vexo'
const dbPath = `_downloads/${dbName}.db`

/** The columns of a chat's table behind its `ID`, which rises with every message. All hold texts. */
export const columns = [
  'direction',
  'channelId',
  'text',
  'sentTime',
  'offLine',
  'pushOptions',
  'messageId',
  'conversationType',
  'messageType',
  'sentStatus',
  'groupReadReceiptInfo',
  'senderUserId',
  'receivedTime',
  'receivedStatus',
  'messageUId',
  'targetId',
  'remote',
  'duration',
] as const
type Column = (typeof columns)[number] | 'ID'

/** What is stored of a message, but for its `ID`. */
export type MessageValues = Record<(typeof columns)[number], string>
export type LocalMessageRow = MessageValues & { ID: number }
/** For those who fill only some columns. */
export const blankMessage = Object.fromEntries(columns.map((name) => [name, ''])) as MessageValues
type Values = Partial<Record<Column, string | number>>

export const sendMsgDate = ['ID INTEGER PRIMARY KEY AUTOINCREMENT', ...columns.map((name) => `${name} TEXT`)].join(', ')

/** Messages in one page of a chat's history; a page with fewer is the oldest. */
export const chatMsgNum = 20

/** A failure of the message store. */
export class StoreError extends Error {
  constructor(
    message: string,
    /** -1402: the database is open already. -1404: there is no such table. */
    readonly code = -1,
  ) {
    super(message)
  }
}

/** Names the table of a user's chat with somebody or a group; nobody can tell from it who they are. */
export const conversationTableName = (userId: Id, targetId: Id) => md5.hmac.base64(String(userId), String(targetId))

let database: Database | undefined
export const isOpen = () => Boolean(database)

/** Fails where the phone or browser keeps no files for the app. */
export async function openSqlite(): Promise<void> {
  if (database) throw new StoreError(`${dbName} is open already`, -1402)
  database = openDatabase(dbPath)
  await run('SELECT 1').catch(async (error: unknown) => {
    await closeSqlite()
    throw error
  })
}

export async function closeSqlite(): Promise<void> {
  const open = database
  database = undefined
  await open?.close()
}

async function run<Row>(statement: string, values: readonly SqlValue[] = []): Promise<Row[]> {
  if (!database) throw new StoreError(`${dbName} is not open`)
  try {
    return await database.run<Row>(statement, values)
  } catch (error) {
    const { message } = error as Error
    throw new StoreError(message, message.includes('no such table') ? -1404 : undefined)
  }
}

const quoted = (name: string) => `"${name.replaceAll('"', '""')}"`

/** A column's name in a statement. Only those of a chat's table get there, whatever a record holds. */
function column(name: string): string {
  if (name !== 'ID' && !(columns as readonly string[]).includes(name)) throw new StoreError(`no column ${name}`)
  return quoted(name)
}

/** The part of a statement that picks rows by the values of some columns; all rows without any. */
function where(match: Values): [condition: string, values: SqlValue[]] {
  const names = Object.keys(match).map((name) => `${column(name)} = ?`)
  return [names.length ? ` WHERE ${names.join(' AND ')}` : '', Object.values(match)]
}

export async function createTable(table: string, definition = sendMsgDate): Promise<void> {
  await run(`CREATE TABLE IF NOT EXISTS ${quoted(table)} (${definition})`)
}

export async function dropTable(table: string): Promise<void> {
  await run(`DROP TABLE ${quoted(table)}`)
}

async function insert(verb: string, table: string, ...rows: Values[]): Promise<void> {
  const names = Object.keys(rows[0] ?? {}) as Column[]
  if (!table || !names.length) throw new StoreError('错误添加')
  const places = rows.map(() => `(${names.map(() => '?').join(', ')})`).join(', ')
  const values = rows.flatMap((row) => names.map((name) => row[name] ?? null))
  await run(`${verb} INTO ${quoted(table)} (${names.map(column).join(', ')}) VALUES ${places}`, values)
}

export const insertTableData = (table: string, values: Values) => insert('INSERT', table, values)
export const insertOrReplaceData = (table: string, values: Values) => insert('INSERT OR REPLACE', table, values)

/** Adds messages to a chat: all or none. */
export const saveMySentMsg = (table: string, ...messages: MessageValues[]) => insert('INSERT', table, ...messages)

export async function selectTableData(
  table: string,
  match: Values = {},
  order: Column = 'ID',
): Promise<LocalMessageRow[]> {
  if (!table) throw new StoreError('错误查询')
  const [condition, values] = where(match)
  return run(`SELECT * FROM ${quoted(table)}${condition} ORDER BY ${column(order)}`, values)
}

export async function updateTableData(table: string, change: Values, match: Values = {}): Promise<void> {
  const [condition, values] = where(match)
  const changes = Object.keys(change).map((name) => `${column(name)} = ?`)
  await run(`UPDATE ${quoted(table)} SET ${changes.join(', ')}${condition}`, [...Object.values(change), ...values])
}

export async function deleteTableData(table: string, match: Values = {}): Promise<void> {
  if (!table) throw new StoreError('错误删除')
  const [condition, values] = where(match)
  await run(`DELETE FROM ${quoted(table)}${condition}`, values)
}

/** One page of a chat: the newest messages first, behind so many newer ones. */
export const pullSQL = (table: string, order: Column, offset: number) =>
  run<LocalMessageRow>(`SELECT * FROM ${quoted(table)} ORDER BY ${column(order)} DESC LIMIT ${chatMsgNum} OFFSET ?`, [
    offset,
  ])

/** The tables of all chats. */
export const chatTables = async () =>
  (await run<{ name: string }>(`SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'`)).map(
    ({ name }) => name,
  )

/** One row, whose `count` tells whether the chat has a table. */
export const isTbale = (table: string) =>
  run<{ count: number }>(`SELECT count(1) AS count FROM sqlite_master WHERE type = 'table' AND name = ?`, [table])
