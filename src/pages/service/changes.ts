import type { Id } from './people'
import { written } from './texts'

/** Whether two values say different things; a form's proxies don't matter. */
export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

/**
 * What was changed in a form since it was filled, on top of what its record holds now: others may have changed the rest
 * meanwhile. Where both changed a list, such as a project's customers or its payments, each entry counts by itself, and
 * of a line each field. Doing it twice changes nothing more.
 */
export function withOthersChanges<Form extends object>(
  form: Form,
  filled: Partial<Form>,
  now: Partial<Form>,
  merge = mergedField,
): Form {
  const merged = { ...form }
  for (const field in now) merged[field] = merge(form[field], filled[field], now[field]) as Form[typeof field]
  return merged
}

function mergedField(typed: unknown, before: unknown, now: unknown): unknown {
  if (!differs(typed, before)) return now
  if (!Array.isArray(typed) || !differs(now, before)) return typed
  return mergedList(typed, listOf(before), listOf(now))
}

/** Of a line, somebody who was chosen counts as one thing, but not what it groups, such as the times of a day. */
function mergedInLine(typed: unknown, before: unknown, now: unknown): unknown {
  const isGroup = isLine(typed) && !Array.isArray(typed) && !('id' in typed) && differs(typed, before)
  return isGroup ? mergedLine(typed, before, now) : mergedField(typed, before, now)
}

function mergedLine(typed: object, before: unknown, now: unknown): object {
  return isLine(now) ? { ...now, ...withOthersChanges(typed, Object(before) as object, now, mergedInLine) } : typed
}

/** Where a record has no entries, a form may hold nothing. */
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** Of an entry that has been added: it had no place before. */
const added = Infinity

/**
 * For each typed and each stored entry it first finds the one that it was when the form was filled. Then it places the
 * typed entries among the stored ones, and merges each pair.
 *
 *     filled  A   B  C
 *     typed   A'     C     D    the user has changed A, deleted B and added D
 *     stored  A   B  C  E       a colleague has added E
 *     merged  A'     C  E  D
 */
function mergedList(typed: unknown[], filled: unknown[], stored: unknown[]): unknown[] {
  // A form may begin with an open line, and some servers keep those.
  const before = filled.filter(saysSomething)
  const now = stored.filter(saysSomething)
  const ownOrigins = originsOf(typed, before)
  // What was typed may stand there already, from a try whose answer got lost.
  const origins = originsOf(now, before, (entry) => ownOrigins[typed.findIndex((own) => isSame(own, entry))])
  const entries = now.map((entry, at): { origin: number; typed?: unknown; now?: unknown } => ({
    origin: origins[at]!,
    now: entry,
  }))
  let next = 0
  for (const [at, entry] of typed.entries()) {
    const origin = ownOrigins[at]!
    let place = entries.findIndex(
      (other) => other.origin === origin && (origin !== added || (!('typed' in other) && isSame(entry, other.now))),
    )
    if (place >= 0) entries[place]!.typed = entry
    else {
      // What others have added there stands first.
      for (place = next; entries[place]?.origin === added;) place++
      entries.splice(place, 0, { origin, typed: entry })
    }
    next = place + 1
  }
  return entries.flatMap(({ origin, typed, now }) => mergedEntry(typed, before[origin], now) ?? [])
}

/** What one deletes and the other corrects stays. */
function mergedEntry(typed: unknown, before: unknown, now: unknown): unknown {
  if (typed === undefined) return before !== undefined && agrees(before, now) ? undefined : now
  if (now === undefined) return differs(typed, before) ? typed : undefined
  if (before === undefined && isSame(typed, now)) return now
  return isLine(typed) ? mergedLine(typed, before, now) : typed
}

/** For each entry of a list the place that it had before. */
function originsOf(
  list: unknown[],
  before: unknown[],
  known: (entry: unknown) => number | undefined = () => undefined,
): number[] {
  const places = new Map([...byIdentity(before).keys()].map((key, place) => [key, place]))
  const origins = [...byIdentity(list).keys()].map((key) => places.get(key))
  const left = new Set(before.keys())
  for (const origin of origins) left.delete(origin!)
  const settle = (find: (entry: unknown, at: number) => number | undefined) =>
    list.forEach((entry, at) => {
      if (origins[at] !== undefined) return
      const origin = find(entry, at)
      if (origin !== added && !left.delete(origin!)) return
      origins[at] = origin
    })
  settle(known)
  // A line without an id is the same if it still says half of what it said, or stands after the same neighbour.
  const byShare = (share: number) => (entry: unknown) =>
    [...left].find((place) => shareKept(before[place], entry) >= share)
  settle(byShare(1))
  settle(byShare(0.5))
  settle((entry, at) => {
    const place = at ? origins[at - 1]! + 1 : 0
    return shareKept(before[place], entry) >= 0 ? place : undefined
  })
  return origins.map((origin) => origin ?? added)
}

/** How much of what a line said it still says; below 0 where it can't be the same. */
function shareKept(before: unknown, entry: unknown): number {
  if (!isLine(before) || !isLine(entry) || idOf(before)) return -1
  const said = Object.keys(before).filter((field) => field !== 'id' && saysSomething(before[field], field))
  return said.filter((field) => agrees(before[field], entry[field] ?? null)).length / said.length
}

/** Whether two people have added the same. */
function isSame(one: unknown, other: unknown): boolean {
  if (idOf(one) && idOf(other)) return idOf(one) === idOf(other)
  return isLine(one) ? shareKept(one, other) === 1 : agrees(one, other)
}

const isLine = (entry: unknown): entry is Record<string, unknown> => typeof entry === 'object' && entry !== null
const idOf = (entry: unknown): string => (isLine(entry) ? written(entry.id) : '')

/**
 * What a picker sends that replaces a whole list: who was ticked and unticked since `before`, on top of the list as it is
 * `now`. Others may have changed it meanwhile, and it may hold people whom the picker doesn't show.
 */
export function choiceOnto<Person extends { id: Id }>(
  now: readonly Person[],
  before: readonly { id: Id }[],
  select: readonly Person[],
): Person[] {
  const [stood, chosen, stands] = [before, select, now].map((list) => new Set(list.map(({ id }) => String(id))))
  const kept = now.filter(({ id }) => chosen!.has(String(id)) || !stood!.has(String(id)))
  return [...kept, ...select.filter(({ id }) => !stood!.has(String(id)) && !stands!.has(String(id)))]
}

/** Entries are known by their ids; those without one, such as pictures and new lines, by what they say. */
export function byIdentity<Entry>(list: readonly Entry[]): Map<string, Entry> {
  const entries = new Map<string, Entry>()
  for (const entry of list) {
    let key = idOf(entry) || JSON.stringify(entry)
    // Two lines may say the same, such as two payments of one day.
    while (entries.has(key)) key += '+'
    entries.set(key, entry)
  }
  return entries
}

/**
 * Whether a stored record, or the row that stands for it in a list, says what was sent. It may show less, or more, and
 * writes numbers, days and missing values in its own way.
 */
export function agrees(sent: unknown, shown: unknown): boolean {
  if (sent === undefined || shown === undefined) return true
  if (Array.isArray(sent)) {
    const left = Array.isArray(shown) ? shown.filter(saysSomething) : []
    const found = sent.filter(saysSomething).every((entry) => {
      const at = left.findIndex((other) => agrees(entry, other))
      return at >= 0 && left.splice(at, 1)
    })
    return found && !left.length
  }
  if (sent && shown && typeof sent === 'object') {
    const found = shown as Record<string, unknown>
    // The picture beside somebody's name isn't stored with it, and lists write its address differently.
    const looks = 'id' in sent ? 'avatar' : undefined
    return Object.entries(sent).every(([name, value]) => name === looks || agrees(value, found[name]))
  }
  const [one, other] = [sent, shown].map(plain)
  return one === other || (one !== '' && other !== '' && Number(one) === Number(other))
}

/** What a value says however a server writes it: nothing may be 0.00 or "false" there, a day may have its midnight. */
function plain(value: unknown): string {
  // Signs that join lists are stored as their full-width twins.
  const text = written(value)
    .normalize('NFKC')
    .replace(/^(\d{4}-\d\d-\d\d) 00:00(:00)?$/, '$1')
    .replace(/(\d\d:\d\d):00$/, '$1')
  return text === 'false' || Number(text) === 0 ? '' : text
}

/** Lines that nobody has filled in aren't stored. A name may well be 0, such as that of an option. */
const saysSomething = (value: unknown, field?: unknown): boolean =>
  isLine(value)
    ? Object.entries(value).some(([name, entry]) => saysSomething(entry, name))
    : (field === 'name' ? written(value) : plain(value)) !== ''
