import { records } from './records.ts'

/** How far each user has looked through a list that grows: what came later is new to them. */
export function lastSeen(kind: string) {
  const seen = records<{ upTo: number }>(`${kind}Seen`)
  const upTo = (userId: number) => seen.get(userId)?.upTo ?? 0
  return {
    isNew: (userId: number, record: { id: number }) => record.id > upTo(userId),
    /** The user has the list before them, whose newest record this is. */
    look(userId: number, newest: number | undefined): void {
      if (newest !== undefined && newest > upTo(userId)) seen.add({ id: userId, upTo: newest })
    },
  }
}
