import { type Id, same } from '../types'

/** Who was chosen before, but for the members of this department: of them those who are ticked follow. */
export function joinedCopies(
  before: readonly string[],
  members: readonly { id: Id }[],
  ticked: ReadonlySet<string>,
): string {
  const others = before.filter((id) => !members.some((member) => same(member.id, id)))
  return [...others, ...members.map(({ id }) => String(id)).filter((id) => ticked.has(id))].join()
}
