import { usePage } from '@/platform/window'
import { Overtaken } from './action'
import { agrees, byIdentity, differs } from './changes'
import { Refusal } from './request'

type Rows<Row> = readonly Row[] | null | undefined

/** How a new record is stored, and where its writer finds it again. */
export interface Addition<Fields, Row = unknown, One = Fields> {
  add: (fields: Fields) => Promise<unknown>
  /** "unseen" where its writer can't read back what was stored. */
  listed: Listed<Fields, Row, One> | 'unseen'
}

export interface Listed<Fields, Row = unknown, One = Fields> {
  /** Reads the rows among which the new one then stands: only the user's own, where they name an author. */
  rows: (fields: Fields) => Promise<Rows<Row> | { rows: Rows<Row> }>
  /** The rows that the page shows already: nothing is read before the first one is sent. */
  atHand?: () => Rows<Row>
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

/**
 * Stores a new record once, though an answer gets lost and the user taps again. It has arrived when a row stands in the
 * list that wasn't there before the first try and tells what was sent. Where that can't be known, the user decides.
 */
export function useStoreOnce<Fields, Row, One>({
  add,
  listed,
}: Addition<Fields, Row, One>): (fields: Fields) => Promise<void> {
  const page = usePage()
  /** The first try that got no answer. */
  let lost: Try<Fields> | undefined
  let atHand = listed === 'unseen' ? undefined : listed.atHand?.()

  async function read(fields: Fields): Promise<Map<string, Row> | undefined> {
    if (listed === 'unseen') return undefined
    const answer = await listed.rows(fields)
    return byIdentity((answer && 'rows' in answer ? answer.rows : answer) ?? [])
  }

  /** Undefined where it can't be known. */
  async function arrived({ fields, before }: Try<Fields>): Promise<boolean | undefined> {
    if (listed === 'unseen' || !before) return undefined
    try {
      const added = [...(await read(fields))!].filter(([key]) => !before.has(key))
      const shown = await Promise.all(added.map(([, row]) => listed.shows(row)))
      if (shown.some((row) => Object.values(row).every((value) => value === undefined))) return undefined
      return (listed.each?.(fields) ?? [fields]).every((record) => {
        const at = shown.findIndex((row) => agrees(record, row))
        return at >= 0 && shown.splice(at, 1)
      })
    } catch (error) {
      if (error instanceof Refusal) return undefined
      throw error
    }
  }

  /** Whether the lost try has brought all that the user wants. */
  async function isStored(fields: Fields): Promise<boolean> {
    const found = await arrived(lost!)
    if (found === false) return false
    if (found && !differs(lost!.fields, fields)) return true
    const message = found ? '上次提交的内容已保存，是否再提交一条？' : '上次提交的内容可能已保存，是否再次提交？'
    if (!(await page.confirm({ message, confirmText: '提交' }))) throw new Overtaken()
    lost = undefined
    return false
  }

  async function send(fields: Fields): Promise<void> {
    const known = atHand ? byIdentity(atHand) : undefined
    const before = lost ? lost.before : (known ?? (await read(fields).catch(passRefusal)))
    try {
      await add(fields)
    } catch (error) {
      if (!(error instanceof Refusal && error.unsure)) throw error
      lost = { fields: JSON.parse(JSON.stringify(fields)) as Fields, before }
      if (!(await arrived(lost))) throw error
    }
  }

  return async (fields) => {
    if (!lost || !(await isStored(fields))) await send(fields)
    lost = atHand = undefined
  }
}

/** Who can't reach the server hasn't sent anything yet; one that refuses the list may still take a new record. */
function passRefusal(error: unknown): undefined {
  if (!(error instanceof Refusal) || error.offline) throw error
}
