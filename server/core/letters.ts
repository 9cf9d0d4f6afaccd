import { pinyin } from 'pinyin-pro'

/** The capital letter under which a name stands; "#" for names that begin with no letter. */
function letterOf(name: string): string {
  const [first = ''] = pinyin(name, { pattern: 'first', toneType: 'none', type: 'array', surname: 'head' })
  return /^[a-z]/i.test(first) ? first[0]!.toUpperCase() : '#'
}

/** Named records in groups by their letter: A to Z, the others last. */
export function byLetter<T extends { name: string }>(all: T[]): [letter: string, group: T[]][] {
  const groups = new Map<string, T[]>()
  for (const record of all) {
    const letter = letterOf(record.name)
    groups.set(letter, [...(groups.get(letter) ?? []), record])
  }
  const rank = (letter: string) => (letter === '#' ? 'ZZ' : letter)
  return [...groups].toSorted(([one], [other]) => (rank(one) < rank(other) ? -1 : 1))
}
