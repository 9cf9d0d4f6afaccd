/** What a statement takes and brings. */
export type SqlValue = string | number | null
export type SqlRow = Record<string, SqlValue>

export interface Database {
  /** Runs statements one at a time, in the order of the calls. Fails with what SQLite says. */
  run<Row = SqlRow>(statement: string, values?: readonly SqlValue[]): Promise<Row[]>
  /** What was asked before still ends. */
  close(): Promise<void>
}

export interface Asked {
  key: number
  /** Without one, the database closes. */
  statement?: string
  values?: readonly SqlValue[]
}

export interface Answered {
  key: number
  rows?: SqlRow[]
  problem?: string
}

/**
 * Opens an SQLite database in the app's own files, creating it when it is missing. All windows of a browser share it.
 * Where the app may keep no files, as in some private windows, each statement fails.
 */
export function openDatabase(path: string): Database {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module', name: path })
  const waiting = new Map<number, { done: (rows: never[]) => void; fail: (error: Error) => void }>()
  let last = 0

  worker.addEventListener('message', ({ data: { key, rows, problem } }: MessageEvent<Answered>) => {
    const call = waiting.get(key)
    waiting.delete(key)
    if (rows) call?.done(rows as never[])
    else call?.fail(new Error(problem))
  })
  // Its code couldn't be fetched or has broken down: nothing will be answered any more.
  let broken: Error | undefined
  worker.addEventListener('error', () => {
    broken = new Error('the database can not be opened')
    for (const { fail } of waiting.values()) fail(broken)
    waiting.clear()
  })

  function ask<Row>(asked: Omit<Asked, 'key'>): Promise<Row[]> {
    const key = ++last
    return new Promise((done, fail) => {
      if (broken) return fail(broken)
      waiting.set(key, { done, fail })
      worker.postMessage({ ...asked, key } satisfies Asked)
    })
  }

  return {
    run: (statement, values = []) => ask({ statement, values }),
    close: async () => {
      await ask({}).catch(() => undefined)
      worker.terminate()
    },
  }
}
