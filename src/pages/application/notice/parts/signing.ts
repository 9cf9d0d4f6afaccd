import { keepInWindow, readStore, removeStored, writeStore } from '@/platform/store'
import type { Id } from '@/pages/service/people'

const key = () => keepInWindow('noticeid')

/** The notice whose signature page is open. Its own page writes the id anew each time, and never reads it. */
export const noticeBeingSigned = {
  read: () => readStore<Id>(key()),
  write: (id: Id) => writeStore(key(), id),
  clear: () => removeStored(key()),
}
