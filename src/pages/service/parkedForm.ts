import { keepInWindow, readStore, removeStored, writeStore } from '@/platform/store'
import { onShow, onUnload, type OpenedWith, type RouteName, usePage, type ValuesOf } from '@/platform/window'
import { currentUser } from './currentUser'

/**
 * A form's half-filled state under its storage key, for the pages that the form opens: they read it and change their
 * part. It belongs to the user who filled it in and to the flow that is named with it, such as one record's form.
 */
export interface ParkedForm<State extends object> {
  /** The parked state; nothing when there is none or it is another user's, or another flow's than the named one. */
  read(flow?: string): State | undefined
  write(state: State, flow?: string): void
  /** Changes some fields of what is parked; without a parked state it does nothing. */
  merge(change: Partial<State>): void
  clear(): void
}

/** A form whose record doesn't simply lie under one key. */
interface ParkedKeys<State> {
  /** The key ends in the user's id. */
  perUser?: boolean
  /** Fields that lie under keys of their own, as lists that several pages change do. */
  apart?: { [Field in keyof State]?: string }
}

/**
 * Describes where a form is parked. `list` keeps the record as the only element of a list, `plain` as it is; a form with
 * several keys names them:
 *
 *     parkedForm<ProjectForm>('clientList', { apart: { customers: 'check_user_list' } })
 */
export function parkedForm<State extends object>(
  key: string,
  shape: 'list' | 'plain' | ParkedKeys<State> = 'list',
): ParkedForm<State> {
  const { perUser, apart = {} } = typeof shape === 'object' ? shape : {}
  const ownerKey = keepInWindow(`${key}.owner`)
  const userId = () => String(currentUser().user_id)
  const mainKey = () => keepInWindow(perUser ? key + userId() : key)
  const parts = Object.entries(apart).map(
    ([field, name]) => [field as keyof State, keepInWindow(String(name))] as const,
  )

  function store(state: State): void {
    const main = parts.length ? { ...state } : state
    for (const [field, name] of parts) {
      writeStore(name, main[field] ?? null)
      delete main[field]
    }
    writeStore(mainKey(), shape === 'plain' ? main : [main])
  }

  const parked: ParkedForm<State> = {
    read(flow) {
      const owner = readStore<{ user: string; flow: string }>(ownerKey)
      if (owner?.user !== userId() || (flow ?? owner.flow) !== owner.flow) return undefined
      const state = shape === 'plain' ? readStore<State>(mainKey()) : readStore<State[]>(mainKey())?.[0]
      for (const [field, name] of state ? parts : []) state![field] = readStore(name)!
      return state
    },
    write(state, flow = '') {
      writeStore(ownerKey, { user: userId(), flow })
      store(state)
    },
    merge(change) {
      const state = parked.read()
      if (state) store({ ...state, ...change })
    },
    clear() {
      for (const name of [mainKey(), ownerKey, ...parts.map(([, own]) => own)]) removeStored(name)
    },
  }
  return parked
}

/**
 * Parks a page's form while another page chooses something for it:
 *
 *     const form = reactive<TaskFormState>({ … })
 *     const parked = useParkedForm(taskForm, form, page.values.id)
 *     await parked.open('pages/application/task/task_needpeople', {}, { apply: 1 })
 *
 * Once the user is back, the fields that the other page changed are in the form. Apart from that the form lives in
 * memory: a preview or a switch of apps touches nothing, and a fresh form starts without what an abandoned one left.
 */
export function useParkedForm<State extends object>(store: ParkedForm<State>, form: State, record = '') {
  const page = usePage()
  const flow = `${page.route} ${record}`
  let away: { before: State; back: () => void; done: Promise<void> } | undefined

  store.clear()
  onUnload(() => {
    if (store.read(flow)) store.clear()
  })
  onShow(() => {
    if (!away) return
    const { before, back } = away
    away = undefined
    takeUp(form, before, store.read(flow))
    store.clear()
    back()
  })

  return {
    /** Opens a page with the form parked, `change` added; resolves when the user is back and its choice taken up. */
    open<Route extends RouteName>(route: Route, values?: ValuesOf<Route>, change: Partial<State> = {}): Promise<void> {
      // A second tap while the page opens is the same wish.
      if (away) return away.done
      Object.assign(form, change)
      store.write(form, flow)
      let back = () => {}
      const done = new Promise<void>((resolve) => (back = resolve))
      away = { before: store.read(flow)!, back, done }
      void page.choose(route, ...([values] as OpenedWith<Route>))
      return done
    },
  }
}

/** Only what was changed there: an upload that ended meanwhile has changed the form itself. */
function takeUp<State extends object>(form: State, before: State, after: State | undefined): void {
  for (const field in after) {
    if (JSON.stringify(after[field]) !== JSON.stringify(before[field])) form[field] = after[field]
  }
}
