import sqlite3InitModule, { type OpfsSAHPoolDatabase, type SAHPoolUtil } from '@sqlite.org/sqlite-wasm'
import type { Answered, Asked, SqlRow } from './index'

/**
 * Runs SQLite on the browser's private file system, whose files only one window can hold. So each window lets go of them
 * when another one wants them, and takes them again with its next statement.
 */
const path = `/${self.name}`
const files = `wenvora ${self.name}`
let pool: SAHPoolUtil | undefined
let database: OpfsSAHPoolDatabase | undefined
let release = () => {}

const others = new BroadcastChannel(files)
others.addEventListener('message', () => void inTurn(letGo))

let turn: Promise<unknown> = Promise.resolve()
/** Statements run one after the other, also while the files are on their way from another window. */
function inTurn<Result>(work: () => Result): Promise<Awaited<Result>> {
  const result = turn.then(work)
  turn = result.catch(() => undefined)
  return result as Promise<Awaited<Result>>
}

async function open(): Promise<OpfsSAHPoolDatabase> {
  if (database) return database
  const granted = new Promise<void>((resolve) => {
    void navigator.locks.request(files, () => {
      resolve()
      return new Promise<void>((done) => (release = done))
    })
  })
  // Whoever lets go before this request stands in line may take the files again, and would hear of it no more.
  await navigator.locks.query()
  others.postMessage('wanted')
  await granted
  try {
    pool = await takeFiles()
    database = new pool.OpfsSAHPoolDb(path)
    // Nobody else can change the files: what has been read stays true.
    database.exec('PRAGMA locking_mode = EXCLUSIVE')
    return database
  } catch (error) {
    letGo()
    throw error
  }
}

async function takeFiles(): Promise<SAHPoolUtil> {
  const { installOpfsSAHPoolVfs } = await sqlite3
  const options = {
    name: files,
    directory: path,
    // What can't be opened now may be whole all the same: nothing is ever deleted for it.
    preserveOnInitFailure: true,
    forceReinitIfPreviouslyFailed: true,
  }
  for (let attempt = 1; ; attempt++) {
    try {
      return await (pool ? pool.unpauseVfs() : installOpfsSAHPoolVfs(options))
    } catch (error) {
      // The files of a window that has just closed are free a moment later. Browsers name that differently.
      if (attempt === 5 || !/NoModificationAllowed|InvalidState/.test(String(error))) throw error
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
  }
}

function letGo(): void {
  database?.close()
  database = undefined
  pool?.pauseVfs()
  release()
}

async function run({ key, statement, values = [] }: Asked): Promise<Answered> {
  try {
    if (!statement) {
      letGo()
      return { key, rows: [] }
    }
    const rows: SqlRow[] = []
    const bind = values.length ? [...values] : undefined
    ;(await open()).exec({ sql: statement, bind, rowMode: 'object', resultRows: rows })
    return { key, rows }
  } catch (error) {
    return { key, problem: String(error) }
  }
}

const sqlite3 = sqlite3InitModule()
self.addEventListener('message', async ({ data }: MessageEvent<Asked>) => {
  self.postMessage(await inTurn(() => run(data)))
})
