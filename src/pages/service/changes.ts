import { written } from './texts'

/** Whether two values say different things; a form's proxies don't matter. */
export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

/**
 * What was changed in a form since it was filled, on top of what its record holds now: others may have changed the rest
 * meanwhile. Where both changed a list, such as a project's customers or pictures, each entry counts by itself.
 */
export function withOthersChanges<Form extends object>(form: Form, filled: Partial<Form>, now: Partial<Form>): Form {
  const merged = { ...form }
  for (const field in now) merged[field] = newer(form[field], filled[field], now[field]) as Form[typeof field]
  return merged
}

function newer(typed: unknown, before: unknown, now: unknown): unknown {
  if (!differs(typed, before)) return now
  if (!differs(now, before) || !Array.isArray(typed) || !Array.isArray(before) || !Array.isArray(now)) return typed
  const [mine, start, theirs] = [typed, before, now].map((list) => byIdentity<unknown>(list))
  return [...new Set([...theirs!.keys(), ...mine!.keys()])].flatMap((key) => {
    const [own, old, other] = [mine, start, theirs].map((list) => list!.get(key))
    return (differs(own, old) ? own : other) ?? []
  })
}

/** Entries are known by their ids; those without one, such as pictures and new lines, by what they say. */
export function byIdentity<Entry>(list: readonly Entry[]): Map<string, Entry> {
  const entries = new Map<string, Entry>()
  for (const entry of list) {
    const { id } = Object(entry) as { id?: unknown }
    let key = id === undefined || id === '' ? JSON.stringify(entry) : String(id)
    // Two lines may say the same, such as two payments of one day.
    while (entries.has(key)) key += '+'
    entries.set(key, entry)
  }
  return entries
}

/**
 * Whether a stored record, or the row that stands for it in a list, says what was sent. It may show less, or more, and
 * writes numbers and missing values in its own way.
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
  // Signs that join lists are stored as their full-width twins.
  const [one, other] = [sent, shown].map((value) => written(value).normalize('NFKC'))
  return one === other || (one !== '' && other !== '' && Number(one) === Number(other))
}

/** Lines that nobody has filled in aren't stored. */
const saysSomething = (value: unknown): boolean =>
  value && typeof value === 'object' ? Object.values(value).some(saysSomething) : written(value) !== ''
