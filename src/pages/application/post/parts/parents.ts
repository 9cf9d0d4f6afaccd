import { type Id, sameId } from '@/pages/service/people'
import { isPosition } from '../api'
import type { PositionRecord } from '../types'

/** The positions that one may stand under: all but itself and those below it. */
export function possibleParents(list: readonly PositionRecord[], id: Id | undefined): PositionRecord[] {
  const positions = list.filter(isPosition)
  if (id === undefined) return positions
  const below = [id]
  // The list grows while it is walked.
  for (const above of below) {
    for (const { id, pid } of positions)
      if (sameId(pid, above) && !below.some((known) => sameId(known, id))) below.push(id)
  }
  return positions.filter(({ id }) => !below.some((known) => sameId(known, id)))
}
