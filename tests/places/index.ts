import { readdirSync } from 'node:fs'
import { toTexts, writeQuery } from '../../src/platform/window/reference'

/** A page as a user finds it: opened with values, or by taps from another page. */
export interface Place {
  route: string
  values?: Record<string, unknown>
  /** What is tapped one after the other; the last tap opens the page, where it isn't open yet. */
  from?: { route: string; values?: Record<string, unknown> }
  taps?: string[]
}

/** What an area's file says of its pages. */
export interface AreaPlaces {
  /** The pages that need more than their address. */
  pages?: Place[]
  /** What opens over a page: sheets, menus and drawers of every kind. */
  opened?: Place[]
  /** Pages that look otherwise to staff: their own applications, and what they may not do. */
  staff?: Place[]
}

const files = readdirSync(import.meta.dirname).filter((file) => file !== 'index.ts')
const areas = await Promise.all(
  files.map(async (file) => ((await import(`./${file}`)) as { default: AreaPlaces }).default),
)
const told = (kind: keyof AreaPlaces) => areas.flatMap((area) => area[kind] ?? [])

export const staffPlaces = told('staff')

export const addressOf = ({ route, values = {} }: Place) => `#/${route}${writeQuery(toTexts(values))}`

/** Every built page, and what opens over some of them. */
export function allPlaces(): Place[] {
  const built = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.vue') && !file.includes('parts'))
    .map((file) => `pages/${file.slice(0, -4)}`)
    .toSorted()
  return [...built.map((route) => told('pages').find((place) => place.route === route) ?? { route }), ...told('opened')]
}
