import type { Person, RoleName } from './company.ts'
import type { Stored } from './records.ts'

export interface MenuEntry {
  /** The entry's id: the key of its area's rights. Unique over all areas. */
  id: number | string
  /** 0 applications tab, 1 mine tab, 2 address book. */
  topflag: 0 | 1 | 2
  /** Heading of the group that holds the entry. */
  group: string
  name: string
  simpleName?: string
  /** File name of the icon, without ".svg", in server/static/menu. */
  icon: string
  /** Route of the entry page; empty for none. */
  requestAddr: string
  /** Who sees the entry; everybody with a role when left out. */
  roles?: RoleName[]
  /** Right codes by who has them, such as { CDBH00001001: ['admin'] }. */
  rights?: Record<string, RoleName[]>
}

const entries: MenuEntry[] = []

/** Adds an area's entry to the menu that the server sends for a role. */
export function menuEntry(entry: MenuEntry): void {
  if (entries.some((other) => other.id === entry.id)) throw new Error(`two menu entries have the id ${entry.id}`)
  entries.push(entry)
}

export function menuOf(person: Stored<Person>, topflag: number): MenuEntry[] {
  return entries.filter((entry) => entry.topflag === topflag && (!entry.roles || entry.roles.includes(person.role)))
}

/** The right codes that this person has under a menu entry. */
export function rightsOf(person: Stored<Person>, entryId: string): string[] {
  const rights = entries.find((entry) => String(entry.id) === entryId)?.rights ?? {}
  return Object.keys(rights).filter((code) => rights[code]?.includes(person.role))
}

/** Whether the person has the right under any menu entry. */
export function hasRight(person: Stored<Person>, code: string): boolean {
  return entries.some((entry) => entry.rights?.[code]?.includes(person.role))
}

/** What waits unseen for a user: one category of the message tab and the badge of one menu entry. */
export interface UnreadEntry {
  /** Category 0 to 16 of the message tab. */
  type: number
  size: number
  title: string
  content: string
  img: string
  time: string
  timeLone: number
  /** Id of the menu entry whose tile shows the count (for type 12 a time). */
  idValue: number | string
}

type Counter = (person: Stored<Person>) => UnreadEntry[]
const counters: Counter[] = []

/** Adds an area's unread counts to the answer that feeds the message tab and the badges. */
export function unreadCounter(counter: Counter): void {
  counters.push(counter)
}

export function unreadOf(person: Stored<Person>): UnreadEntry[] {
  return counters.flatMap((counter) => counter(person))
}
