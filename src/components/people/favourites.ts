import { initialOf } from '@/platform/pinyin'

/** Brings people whose names begin alike together: digits first, the others in the order of their first coming. */
export function byInitial<Person extends { name: string }>(people: readonly Person[]): Person[] {
  const groups = new Map<string, Person[]>()
  for (const person of people) {
    const initial = initialOf(person.name)
    groups.set(initial, [...(groups.get(initial) ?? []), person])
  }
  const isDigit = (initial: string) => /^\d$/.test(initial)
  const initials = [...groups.keys()]
  const ordered = [...initials.filter(isDigit).toSorted(), ...initials.filter((initial) => !isDigit(initial))]
  return ordered.flatMap((initial) => groups.get(initial)!)
}
