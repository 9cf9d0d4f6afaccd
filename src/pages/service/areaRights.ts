import { type ShallowRef, shallowRef } from 'vue'
import { type RouteName, usePage } from '@/platform/window'
import { rightCodes } from './rights'
import { menuEntryOf } from './roleMenu'

/** The user's right codes in an area, as `useRights` names it. Fails when the server can't be asked. */
export const fetchRights = async (entryPage: RouteName, menuEntry?: string): Promise<ReadonlySet<string>> =>
  rightCodes(menuEntry || (await menuEntryOf(entryPage)))

/**
 * The user's rights in an area; undefined until the server has told them. `entryPage` is the page that the role menu
 * opens, and `menuEntry` the id that it handed on: a page opened without one looks it up. Each title-bar button named
 * in `buttons` stays blank and dead until and unless the user has its right.
 *
 *     const rights = useRights('pages/…/home', page.values.buttonid, { 1: 'CDBH00010001' })
 *     … v-if="rights?.has('CDBH00010002')"
 */
export function useRights(
  entryPage: RouteName,
  menuEntry?: string,
  buttons: Record<number, string> = {},
): Readonly<ShallowRef<ReadonlySet<string> | undefined>> {
  const page = usePage()
  const rights = shallowRef<ReadonlySet<string>>()
  const guarded = Object.entries(buttons).map(([index, code]) => ({ index: Number(index), code }))
  for (const { index } of guarded) page.offerButton(index, false)

  async function load(): Promise<void> {
    const codes = await fetchRights(entryPage, menuEntry).catch(() => new Set<string>())
    for (const { index, code } of guarded) page.offerButton(index, codes.has(code))
    rights.value = codes
  }

  void load()
  return rights
}
