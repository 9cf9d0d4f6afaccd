import type { ItemKind, PositionDetail } from '../types'

export const itemKinds: Record<ItemKind, string> = { 0: '岗位职责', 1: '任职资格' }

/** The items as the server takes them. A "-" within a text would split it, so its twin travels. */
export function joinItems(texts: readonly string[]): { content: string; num: string } {
  const filled = texts.map((text) => text.trim().replaceAll('-', '－')).filter(Boolean)
  return { content: filled.join('-'), num: filled.map((_, index) => index + 1).join('-') }
}

/** The texts of one list, in their order. */
export const itemsOf = (position: PositionDetail, kind: ItemKind): string[] =>
  (position.items ?? [])
    .filter(({ flag }) => Number(flag) === kind)
    .toSorted((one, other) => one.num - other.num)
    .map(({ content }) => content)
