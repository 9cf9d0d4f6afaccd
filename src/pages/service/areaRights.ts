import { type Ref, shallowRef } from 'vue'
import { listen } from '@/platform/events'
import { onReturn, onUnload, type RouteName, usePage } from '@/platform/window'
import { currentUser } from './currentUser'
import type { Id } from './people'
import { rightCodes } from './rights'
import { menuEntryOf } from './roleMenu'

interface OpenedPage {
  path: string
  values: Readonly<Record<string, string | undefined>>
}

/**
 * A right of the user, declared once by its area. It guards a whole page (`GuardedContent`), a title-bar button
 * (`onTitleButton`) or, by `use`, any part of a page.
 */
export class Right {
  constructor(
    /** What those without it read. */
    readonly refusal: string,
    /** Asks the server; fails without an answer. */
    readonly ask: (page: OpenedPage) => Promise<boolean>,
  ) {}

  /** For the setup of a page: asks for it there. */
  onPage(): () => Promise<boolean> {
    const { route: path, values } = usePage()
    return () => this.ask({ path, values })
  }

  /** Whether the user has it; false until the server has said so. */
  use(): Readonly<Ref<boolean>> {
    return useAllowed(this.onPage())
  }
}

/**
 * Whether the server allows something; false until it has said so. It is asked again when the user comes back to the page
 * and when the network is back: an answer may have got lost.
 */
export function useAllowed(ask: () => Promise<boolean>): Readonly<Ref<boolean>> {
  const allowed = shallowRef(false)
  const find = async () => void (allowed.value = await ask().catch(() => allowed.value))
  onReturn(find)
  onUnload(listen('com.vexo.reconnected', find))
  void find()
  return allowed
}

/** The pages that the role menu opens: they have the id of its entry as `id`, the other pages as `buttonid`. */
const entryPages = new Set<string>()
const entryName = (path: string) => (entryPages.has(path) ? 'id' : 'buttonid')
const folder = (path: string) => path.slice(0, path.lastIndexOf('/'))

/**
 * A right that stands under an entry of the role menu: the one that opens `entryPage`, or that with the given id.
 *
 *     export const manageTaxes = areaRight('pages/…/taxes_home', 'CDBH00024001', '您没有纳税管理权限')
 */
export function areaRight(entryPage: RouteName, code: string, refusal: string, entryId?: string): Right {
  if (!entryId) entryPages.add(entryPage)
  /** Who had it a moment ago: the pages of an area follow one another quickly. */
  let known = { user: '' as Id, until: 0 }

  return new Right(refusal, async ({ path, values }) => {
    const { user_id: user } = currentUser()
    if (known.user === user && Date.now() < known.until) return true
    const opened = folder(path) === folder(entryPage) ? values[entryName(path)] : undefined
    const has = (await rightCodes(entryId || opened || (await menuEntryOf(entryPage)))).has(code)
    if (has) known = { user, until: Date.now() + 60_000 }
    return has
  })
}

/** The pages of an area hand the id of its menu entry on to one another; one that is opened without it looks it up. */
export const handMenuEntryOn = ({ path, values }: OpenedPage, to: string) =>
  folder(path) === folder(to) ? { [entryName(to)]: values[entryName(path)] } : {}
