import { usePage } from '@/platform/window'
import { Overtaken } from './action'
import { agrees, byIdentity, differs } from './changes'
import { type ListPage, rowsOf } from './pagedList'
import { Refusal } from './request'

/** How a new record is stored, and where its writer finds it again. */
export interface Addition<Fields, Row = unknown, One = Fields> {
  add: (fields: Fields) => Promise<unknown>
  /** "unseen" where its writer can't read back what was stored. */
  listed: Listed<Fields, Row, One> | 'unseen'
}

export interface Listed<Fields, Row = unknown, One = Fields> {
  /** Reads the list in which the new one then stands, or its first page; the texts come without blanks around them. */
  rows: (fields: Fields) => Promise<ListPage<Row> | ListPage<Row>['rows']>
  /** The rows that the page shows already: nothing is read before the first one is sent. */
  atHand?: () => readonly Row[] | undefined
  /** Whether a row is the user's own, where rows name an author. */
  own?: (row: Row) => boolean
  /** What a row, or the record behind it, tells of the fields that were sent. */
  shows: (row: Row) => Partial<One> | Promise<Partial<One>>
  /** Where one request stores several: the fields of each, which then has a row of its own. */
  each?: (fields: Fields) => readonly One[]
}

interface Try<Fields> {
  fields: Fields
  /** The rows that stood in the list before; nothing where it couldn't be read. */
  before: ReadonlyMap<string, unknown> | undefined
}

const texts = {
  stored: '上次提交的内容已保存，是否再提交一条？',
  unknown: '上次提交的内容可能已保存，是否再次提交？',
}

/**
 * Stores a new record once, though an answer gets lost and the user taps again. What came of the lost try shows in the
 * list, compared with the rows that it had before:
 *
 * - `stored`: a new row agrees with all that was sent. Nothing is sent again, unless the user has changed the form and
 *   wants a second record.
 * - `lost`: there is no new row, and the list would show it. The record is sent again.
 * - `unknown`: anything else. The user decides.
 */
export function useStoreOnce<Fields, Row, One>({
  add,
  listed,
}: Addition<Fields, Row, One>): (fields: Fields) => Promise<void> {
  const page = usePage()
  /** The first try that got no answer. */
  let lost: Try<Fields> | undefined
  let atHand = listed === 'unseen' ? undefined : listed.atHand?.()

  /** `shows` tells whether a new row would stand among these. */
  async function read(fields: Fields): Promise<{ rows: Map<string, Row>; shows: boolean } | undefined> {
    if (listed === 'unseen') return undefined
    const answer = await listed.rows(trimmed(fields))
    // Some servers send a word in place of an empty list.
    const list = answer instanceof Object && 'rows' in answer ? answer : { rows: answer, pages: 1 }
    const all = rowsOf(list)
    return {
      rows: byIdentity(listed.own ? all.filter(listed.own) : all),
      shows: Number(list.pages ?? Infinity) <= 1 || beginsWithNewest(all),
    }
  }

  async function whatCameOf({ fields, before }: Try<Fields>): Promise<'stored' | 'lost' | 'unknown'> {
    if (listed === 'unseen' || !before) return 'unknown'
    try {
      const { rows, shows } = (await read(fields))!
      const added = [...rows].filter(([key]) => !before.has(key))
      if (!added.length) return shows ? 'lost' : 'unknown'
      const shown = await Promise.all(added.map(([, row]) => listed.shows(row)))
      const found = (listed.each?.(fields) ?? [fields]).every((record) => {
        // A row that tells nothing of what was sent agrees with anything.
        const tells = (row: object) => Object.keys(record as object).some((field) => row[field as never] !== undefined)
        const at = shown.findIndex((row) => tells(row) && agrees(record, row))
        return at >= 0 && shown.splice(at, 1)
      })
      return found ? 'stored' : 'unknown'
    } catch (error) {
      passRefusal(error)
      return 'unknown'
    }
  }

  /** Whether the lost try has brought all that the user wants. */
  async function isStored(fields: Fields): Promise<boolean> {
    const fate = await whatCameOf(lost!)
    const corrected = differs(lost!.fields, fields)
    if (fate === 'stored' && !corrected) return true
    if (fate !== 'lost' && !(await page.confirm({ message: texts[fate], confirmText: '提交' }))) throw new Overtaken()
    // What was corrected may stand in another list: it is read before the next try, as before a first one.
    if (fate !== 'lost' || corrected) lost = undefined
    return false
  }

  async function send(fields: Fields): Promise<void> {
    const known = atHand && byIdentity(atHand)
    // They lack what is sent from now on.
    atHand = undefined
    const before = lost ? lost.before : (known ?? (await read(fields).catch(passRefusal))?.rows)
    try {
      await add(fields)
    } catch (error) {
      if (!(error instanceof Refusal && error.unsure)) throw error
      lost = { fields: JSON.parse(JSON.stringify(fields)) as Fields, before }
      const fate = await whatCameOf(lost).catch(() => 'unknown')
      if (fate !== 'stored') throw error
    }
  }

  return async (fields) => {
    if (!lost || !(await isStored(fields))) await send(fields)
    lost = undefined
  }
}

/** Servers may store a name without the blanks around it, and find none with them. */
const trimmed = <Fields>(fields: Fields) =>
  JSON.parse(JSON.stringify(fields), (_, value) => (typeof value === 'string' ? value.trim() : value)) as Fields

/** Else a new row may stand on a page that wasn't read. */
function beginsWithNewest(rows: readonly unknown[]): boolean {
  const ids = rows.map((row) => Number((row as { id?: unknown }).id))
  return ids.every((id, at) => !at || id < ids[at - 1]!)
}

/** What a web server answers while the admin server behind it starts anew, or its machine does. */
const away: (number | undefined)[] = [502, 503, 504]

/**
 * Nothing is sent to a server that can't be reached, and nobody is asked what only it knows; one that refuses the list
 * may still take a new record.
 */
function passRefusal(error: unknown): undefined {
  if (!(error instanceof Refusal) || error.offline || away.includes(error.status)) throw error
}
