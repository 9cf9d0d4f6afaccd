import { shallowRef, watch } from 'vue'
import { readStore, writeCopy } from '@/platform/store'
import { onReady, prefetch, type RouteName, usePage } from '@/platform/window'
import { showRefusal } from './action'
import { currentUser } from './currentUser'
import type { Id } from './people'
import { ask, Refusal } from './request'

export interface RoleMenuEntry {
  /** Key of the rights that the user has in the entry's area. */
  id: number | string
  name: string
  simpleName: string
  /** Full address of the icon. */
  url: string
  /** Route of the entry page; may be empty. */
  requestAddr: string | null
}

interface RoleMenuGroup {
  name: string
  /** The entries of the applications tab. */
  menuCladd?: RoleMenuEntry[]
  /** The entries of the mine tab. */
  nameList?: RoleMenuEntry[]
}

/** The groups, or the server's text for a user without a role. */
type RoleMenu = RoleMenuGroup[] | string

declare module './endpoints' {
  interface Endpoints {
    /** `topflag` 0 applications tab, 1 mine tab, 2 address book. */
    roleForMenueList: { sent: { userId: Id; topflag: 0 | 1 | 2 }; result: { value: RoleMenu | undefined } }
  }
}

interface MenuCache {
  allList: RoleMenu
  /** Seconds since the epoch. */
  time: number
}

export const fetchRoleMenu = async (topflag: 0 | 1 | 2): Promise<RoleMenu | undefined> =>
  (await ask('roleForMenueList', { userId: currentUser().user_id, topflag }))?.value

const entriesOf = (menu: RoleMenu | undefined) =>
  (Array.isArray(menu) ? menu : []).flatMap((group) => group.menuCladd ?? group.nameList ?? [])
const routeOf = (entry: RoleMenuEntry) => (entry.requestAddr ?? '').replace(/^\//, '').split('?')[0]

/** Which entry of the role's menu leads to this page: the key of its rights when it was opened without one. */
export async function menuEntryOf(route: string): Promise<number | string | undefined> {
  const menus = await Promise.all([fetchRoleMenu(0), fetchRoleMenu(1)])
  return menus.flatMap(entriesOf).find((entry) => routeOf(entry) === route)?.id
}

/**
 * The menu that the server composes for the user's role, for a tab that shows it: the last one at once, a fresh one
 * when that is older than `maxAge` seconds. `beside` runs as often: it asks for what else the tab shows.
 */
export function useRoleMenu(topflag: 0 | 1, cacheKey: string, maxAge: number, beside?: () => unknown) {
  const page = usePage()
  const userId = currentUser().user_id
  const key = `${cacheKey}${userId}`
  const menu = shallowRef(readStore<MenuCache>(key)?.allList)
  /** Why there is no fresh menu. */
  const problem = shallowRef('')
  let begun = false
  // The tab stands before its first tap: nobody has to wait for what can come until then.
  onReady(() => void (begun || menu.value || load()))
  watch(menu, (shown) => void prefetch(...(entriesOf(shown).map(routeOf) as RouteName[])), { immediate: true })

  /** Waits for the server only while no menu shows. */
  async function load(): Promise<void> {
    begun = true
    const now = Math.round(Date.now() / 1000)
    const cache = readStore<MenuCache>(key)
    if (cache) menu.value = cache.allList
    const age = cache ? now - cache.time : Infinity
    // A time in the future comes from a clock that was set back.
    if (age >= 0 && age <= maxAge) return

    void beside?.()
    const fetched = refresh(now, cache ? undefined : page.showLoading())
    if (!cache) await fetched
  }

  async function refresh(asked: number, release?: () => void): Promise<void> {
    try {
      const fresh = await fetchRoleMenu(topflag)
      if (fresh !== undefined) {
        menu.value = fresh
        // The applications tab dates its menu by the question, the mine tab by the answer.
        writeCopy(key, {
          allList: fresh,
          time: topflag === 0 ? asked : Math.round(Date.now() / 1000),
        } satisfies MenuCache)
      }
      problem.value = ''
    } catch (error) {
      if (error instanceof Refusal) problem.value = error.message
      showRefusal(page, error)
    } finally {
      release?.()
    }
  }

  return { menu, problem, load }
}
