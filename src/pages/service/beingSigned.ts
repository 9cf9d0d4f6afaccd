import { keepInWindow, readStore, removeStored, writeStore } from '@/platform/store'
import type { Id } from './people'

/** The record whose signature page is open. Its own page writes the id anew each time, and never reads it. */
export function recordBeingSigned(name: string) {
  const key = () => keepInWindow(name)
  return {
    read: () => readStore<Id>(key()),
    write: (id: Id) => writeStore(key(), id),
    clear: () => removeStored(key()),
  }
}
export type RecordBeingSigned = ReturnType<typeof recordBeingSigned>
