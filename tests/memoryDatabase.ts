import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import type { Database, SqlRow } from '../src/platform/database'

/** The same database as a phone's, in memory: for unit tests, which have no private file system. */
export function memoryDatabase(): Database {
  const opened = sqlite3InitModule().then(({ oo1 }) => new oo1.DB())
  return {
    async run<Row>(statement: string, values: readonly (string | number | null)[] = []) {
      const rows: SqlRow[] = []
      const bind = values.length ? [...values] : undefined
      ;(await opened).exec({ sql: statement, bind, rowMode: 'object', resultRows: rows })
      return rows as Row[]
    },
    close: async () => void (await opened).close(),
  }
}
