import type { Id } from './people'

export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

/**
 * What was changed in a form since it was filled, on top of what its record holds now: others may have changed the rest
 * meanwhile. Where both changed a list of records, such as a project's customers, each of them counts by itself.
 */
export function withOthersChanges<Form extends object>(form: Form, filled: Partial<Form>, now: Partial<Form>): Form {
  const merged = { ...form }
  for (const field in now) merged[field] = newer(form[field], filled[field], now[field]) as Form[typeof field]
  return merged
}

const isList = (value: unknown): value is { id: Id }[] =>
  Array.isArray(value) && value.every((entry: { id?: Id } | null) => entry?.id !== undefined)

function newer(typed: unknown, before: unknown, now: unknown): unknown {
  if (!differs(typed, before)) return now
  if (!differs(now, before) || !isList(typed) || !isList(before) || !isList(now)) return typed
  const ids = new Set([...now, ...typed].map(({ id }) => String(id)))
  return [...ids].flatMap((own) => {
    const [mine, start, theirs] = [typed, before, now].map((list) => list.find(({ id }) => String(id) === own))
    return (differs(mine, start) ? mine : theirs) ?? []
  })
}
