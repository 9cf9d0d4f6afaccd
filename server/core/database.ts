import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'

/** Where the server keeps its file; without a folder (as in unit tests) everything stays in memory. */
export const dataDir = process.env.DATA_DIR ?? ''

if (dataDir) mkdirSync(dataDir, { recursive: true })

export const database = new Database(dataDir ? join(dataDir, 'wenvora.db') : ':memory:')
// Each server answers from its own copies in memory: a second one on the same file would undo what the first writes.
database.exec('PRAGMA locking_mode = EXCLUSIVE')
database.exec('PRAGMA journal_mode = WAL')
database.exec('PRAGMA synchronous = NORMAL')
database.exec(`
  CREATE TABLE IF NOT EXISTS records (
    kind TEXT NOT NULL,
    id INTEGER NOT NULL,
    data TEXT NOT NULL,
    PRIMARY KEY (kind, id)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS lastIds (
    numbers TEXT PRIMARY KEY,
    id INTEGER NOT NULL
  ) WITHOUT ROWID;
  INSERT OR IGNORE INTO lastIds SELECT kind, max(id) FROM records GROUP BY kind`)

const rollbacks: (() => void)[] = []

/** What must forget its copies of the file when a transaction is undone. */
export function onRollback(forget: () => void): void {
  rollbacks.push(forget)
}

let waiting: (() => void)[] = []

/** Tells others of what is being written only once it stands in the file, and never when it was undone. */
export function afterwards(tell: () => void): void {
  if (database.inTransaction) waiting.push(tell)
  else tell()
}

/**
 * All or nothing: what `work` wrote is undone when it throws. Calls may nest; the outermost decides. `work` can't wait
 * for anything, because other requests would write into its transaction.
 */
export function transaction<T>(work: () => T): T {
  if (database.inTransaction) return work()
  database.exec('BEGIN IMMEDIATE')
  waiting = []
  let result: T
  try {
    result = work()
    if (result instanceof Promise) throw new Error('a transaction must not wait')
    database.exec('COMMIT')
  } catch (error) {
    // On a full disk SQLite has taken everything back by itself.
    if (database.inTransaction) database.exec('ROLLBACK')
    for (const forget of rollbacks) forget()
    throw error
  }
  for (const tell of waiting) tell()
  return result
}
