import type { ChosenPerson, Id, PersonLetterGroup } from '@/pages/service/people'

/** A person in a letter list, as the list reports it and as forms keep it. */
export interface LetterEntry extends ChosenPerson {
  /** The letter under which the person stands. */
  key: string
  avatar: string
  deptname: string
  phone: string
  post: string
  /** The place within the letter, from 0. */
  itemIndex: number
  checked: boolean
}

interface LetterSection {
  key: string
  items: LetterEntry[]
}

interface LetterMode {
  /** How many people a tap may mark; without it a tap only reports the person. */
  choice?: 'one' | 'many'
  /** The index bar names all letters of the alphabet, or only those that people stand under. */
  alphabet?: boolean
  /** The index bar begins with an arrow that leads to what stands above the letters. */
  arrow?: boolean
}

/** What differs between the letter lists that pages place. */
export const letterModes = {
  plain: { alphabet: true },
  friends: { alphabet: true, arrow: true },
  book: { alphabet: true, arrow: true, choice: 'many' },
  admin: { alphabet: true, arrow: true, choice: 'one' },
  listdisk: { choice: 'many' },
  listcha: {},
} satisfies Record<string, LetterMode>
export type LetterModeName = keyof typeof letterModes
export const modeOf = (name: LetterModeName): LetterMode => letterModes[name]

export const alphabet = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']

/** The letters that have people, A to Z whatever order they come in; who stands under no letter comes last, under "#". */
export function letterSections(groups: readonly PersonLetterGroup[]): LetterSection[] {
  const sections = new Map<string, LetterSection>([...alphabet, '#'].map((key) => [key, { key, items: [] }]))
  for (const { later, data } of groups) {
    const { key, items } = sections.get(String(later).toUpperCase()) ?? sections.get('#')!
    for (const person of data ?? []) {
      if (!person) continue
      items.push({
        key,
        id: person.id,
        name: person.name ?? '',
        avatar: person.avatar ?? '',
        deptname: person.deptname ?? '',
        phone: person.phone ?? '',
        post: person.positionName ?? '',
        itemIndex: items.length,
        checked: Boolean(person.checked),
      })
    }
  }
  return [...sections.values()].filter((section) => section.items.length > 0)
}

export const idSet = (people: readonly { id: Id }[]): ReadonlySet<string> =>
  new Set(people.map((person) => String(person.id)))

/** The chosen people in the list's order; behind them those who aren't listed, as they have left the company. */
export function inListOrder(sections: readonly LetterSection[], chosen: readonly ChosenPerson[]): ChosenPerson[] {
  const marked = idSet(chosen)
  const listed = sections.flatMap(({ items }) => items).filter(({ id }) => marked.has(String(id)))
  const ids = idSet(listed)
  return [...listed.map((entry) => ({ ...entry, checked: true })), ...chosen.filter(({ id }) => !ids.has(String(id)))]
}
