import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { RouteName } from '../../src/platform/window/types.ts'
import type { Person, RoleName } from './company.ts'
import { type MenuKey, menuPlaces } from './menuPlan.ts'
import type { Stored } from './records.ts'

export interface MenuEntry {
  name: string
  simpleName?: string
  /** File name of an icon of the Lucide set, without ".svg": the server draws its tile. */
  icon: string
  /** Route of the entry page; empty for none. */
  requestAddr: '' | `${'' | '/'}${RouteName}${'' | `?${string}`}`
  /** Who sees the entry; everybody with a role when left out. */
  roles?: RoleName[]
  /** Right codes by who has them, such as { CDBH00001001: ['admin'] }. */
  rights?: Record<string, RoleName[]>
}

const entries = new Map<MenuKey, MenuEntry>()
/** Where the signs lie that the server draws. */
export const icons = join(import.meta.dirname, '../../node_modules/lucide-static/icons')

/** Adds an area's entry to the menus that the server sends for a role, at its place in the plan. */
export function menuEntry(key: MenuKey, entry: MenuEntry): void {
  if (entries.has(key)) throw new Error(`two areas have the menu entry ${key}`)
  if (!existsSync(join(icons, `${entry.icon}.svg`))) throw new Error(`${key} names an unknown icon: ${entry.icon}`)
  entries.set(key, entry)
}

/** The entries of one tab that this person sees, in their order. */
export function menuOf(person: Stored<Person>, topflag: number) {
  return [...menuPlaces].flatMap(([key, place]) => {
    const entry = entries.get(key)
    const seen = place.topflag === topflag && (!entry?.roles || entry.roles.includes(person.role))
    return entry && seen ? [{ ...entry, ...place }] : []
  })
}

/** The right codes that this person has under a menu entry. */
export function rightsOf(person: Stored<Person>, entryId: string): string[] {
  const [key] = [...menuPlaces].find(([, { id }]) => String(id) === entryId) ?? []
  const rights = (key && entries.get(key)?.rights) ?? {}
  return Object.keys(rights).filter((code) => rights[code]?.includes(person.role))
}

/** Whether the person has the right under any menu entry. */
export function hasRight(person: Stored<Person>, code: string): boolean {
  return [...entries.values()].some((entry) => entry.rights?.[code]?.includes(person.role))
}

/** What waits unseen for a user: one category of the message tab and the badge of one menu entry. */
interface UnreadEntry {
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
