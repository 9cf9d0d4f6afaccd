import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'

/** Where the server keeps its file; without a folder (as in unit tests) everything stays in memory. */
export const dataDir = process.env.DATA_DIR ?? ''

if (dataDir) mkdirSync(dataDir, { recursive: true })

export const database = new Database(dataDir ? join(dataDir, 'wenvora.db') : ':memory:')
database.exec('PRAGMA journal_mode = WAL')
database.exec('PRAGMA synchronous = NORMAL')
database.exec(`
  CREATE TABLE IF NOT EXISTS records (
    kind TEXT NOT NULL,
    id INTEGER NOT NULL,
    data TEXT NOT NULL,
    PRIMARY KEY (kind, id)
  ) WITHOUT ROWID`)

/** All or nothing: what `work` wrote is undone when it throws. Calls may nest; the outermost decides. */
export function transaction<T>(work: () => T): T {
  if (database.inTransaction) return work()
  database.exec('BEGIN IMMEDIATE')
  try {
    const result = work()
    database.exec('COMMIT')
    return result
  } catch (error) {
    database.exec('ROLLBACK')
    throw error
  }
}
