import { database, onRollback, transaction } from './database.ts'

export type Stored<T> = T & { id: number }
type Match<T> = Partial<Stored<T>> | ((record: Stored<T>) => boolean)

const mirrors = new Map<string, Map<number, Stored<object>>>()
/** Kinds whose mirror has gained a record between earlier ones: the next reader puts them in order. */
const unordered = new Set<string>()
onRollback(() => mirrors.clear())

const write = database.prepare('INSERT OR REPLACE INTO records (kind, id, data) VALUES (?, ?, ?)')
const erase = database.prepare('DELETE FROM records WHERE kind = ? AND id = ?')
const lastId = database.prepare('SELECT id FROM lastIds WHERE numbers = ?')
const useId = database.prepare(`
  INSERT INTO lastIds (numbers, id) VALUES (?, ?) ON CONFLICT DO UPDATE SET id = max(id, excluded.id)`)

/**
 * The records of one kind, kept as JSON in the server's one SQLite file and mirrored in memory for reading.
 * Every record handed out is a copy: change it with `patch`, never in place. An id is never given twice, also not
 * after its record has gone; kinds with the same `numbers` share one row of them, so that an id tells its record.
 */
export function records<T extends object>(kind: string, numbers = kind) {
  function load(): Map<number, Stored<T>> {
    // Several areas may ask for the same kind: they see one another's changes.
    let mirror = mirrors.get(kind) as Map<number, Stored<T>> | undefined
    if (!mirror) {
      const rows = database.prepare('SELECT id, data FROM records WHERE kind = ? ORDER BY id').all(kind) as {
        id: number
        data: string
      }[]
      mirror = new Map(rows.map((row) => [row.id, JSON.parse(row.data) as Stored<T>]))
      mirrors.set(kind, mirror)
    }
    return mirror
  }

  function inOrder(): Map<number, Stored<T>> {
    if (unordered.delete(kind)) mirrors.set(kind, new Map([...load()].toSorted(([one], [other]) => one - other)))
    return load()
  }

  function store(record: Stored<T>): Stored<T> {
    const text = JSON.stringify(record)
    write.run(kind, record.id, text)
    load().set(record.id, JSON.parse(text) as Stored<T>)
    return JSON.parse(text) as Stored<T>
  }

  function matches(record: Stored<T>, match: Match<T>): boolean {
    if (typeof match === 'function') return match(record)
    return Object.entries(match).every(([field, value]) => record[field as keyof Stored<T>] === value)
  }

  const copies = {
    /** Adds a record; without an id of its own it gets the next number. */
    add(data: T & { id?: number }): Stored<T> {
      const last = (lastId.get(numbers) as { id: number } | undefined)?.id ?? 0
      const id = data.id ?? last + 1
      return transaction(() => {
        useId.run(numbers, id)
        const stored = store({ ...data, id } as Stored<T>)
        if (id < last) unordered.add(kind)
        return stored
      })
    },
    get(id: number | string | undefined): Stored<T> | undefined {
      const found = load().get(Number(id))
      return found && structuredClone(found)
    },
    find(match: Match<T>): Stored<T> | undefined {
      for (const record of inOrder().values()) if (matches(record, match)) return structuredClone(record)
      return undefined
    },
    /** In the order of their ids. */
    where(match: Match<T> = {}): Stored<T>[] {
      return [...inOrder().values()].filter((record) => matches(record, match)).map((record) => structuredClone(record))
    },
    count(match: Match<T> = {}): number {
      let count = 0
      for (const record of load().values()) if (matches(record, match)) count++
      return count
    },
    patch(id: number | string, change: Partial<T>): Stored<T> {
      const found = load().get(Number(id))
      if (!found) throw new Error(`no record ${id} among ${kind}`)
      return store({ ...found, ...change })
    },
    remove(id: number | string): void {
      erase.run(kind, Number(id))
      load().delete(Number(id))
    },
    removeWhere(match: Match<T>): void {
      transaction(() => copies.where(match).forEach((record) => copies.remove(record.id)))
    },
  }
  return copies
}
