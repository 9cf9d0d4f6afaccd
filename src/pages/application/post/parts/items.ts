import type { ItemKind, PositionDetail, PositionItems } from '../types'

export const itemKinds: Record<ItemKind, string> = { 0: '岗位职责', 1: '任职资格' }

/** The items as the server takes them. A "-" within a text would split it, so its twin travels. */
export function joinItems(items: PositionItems['items']): { content: string; num: string } {
  const filled = items.map(({ content }) => content.trim().replaceAll('-', '－')).filter(Boolean)
  return { content: filled.join('-'), num: filled.map((_, index) => index + 1).join('-') }
}

/** One list, in its order; nothing where the server doesn't tell the items. */
export const itemsOf = ({ items }: PositionDetail, kind: ItemKind): PositionItems['items'] | undefined =>
  items
    ?.filter(({ flag }) => Number(flag) === kind)
    .toSorted((one, other) => one.num - other.num)
    .map(({ content }) => ({ content }))
