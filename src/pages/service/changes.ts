import type { Id } from './people'

export const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

interface Line {
  id: Id
}
const isLines = (value: unknown): value is Line[] =>
  Array.isArray(value) && value.every((line: Partial<Line> | null) => line?.id !== undefined)

/**
 * What was changed in a form since it was `loaded`, on top of what the server has `now`: others may have changed the same
 * record meanwhile. Where both changed a list of records, such as a project's customers, each record counts by itself.
 */
export function withChanges<State extends object>(form: State, loaded: Partial<State>, now: Partial<State>): State {
  const merged = { ...form }
  for (const field in now) merged[field] = newer(form[field], loaded[field], now[field]) as State[typeof field]
  return merged
}

function newer(typed: unknown, before: unknown, now: unknown): unknown {
  if (!differs(typed, before)) return now
  if (!differs(now, before) || !isLines(typed) || !isLines(before) || !isLines(now)) return typed
  const ids = new Set([...now, ...typed].map(({ id }) => String(id)))
  return [...ids].flatMap((own) => {
    const [mine, start, theirs] = [typed, before, now].map((lines) => lines.find(({ id }) => String(id) === own))
    return (differs(mine, start) ? mine : theirs) ?? []
  })
}
