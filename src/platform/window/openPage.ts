import {
  type Component,
  type InjectionKey,
  reactive,
  type Ref,
  shallowReactive,
  type ShallowRef,
  shallowRef,
} from 'vue'
import { Actions } from './actions'
import type { Question, RouteRecord, TitleBar, TitleBarButton } from './types'

export interface PageHooks {
  show: () => void
  ready: () => void
  hide: () => void
  unload: () => void
  pullDown: () => void
  reachBottom: () => void
  /** Returns true to consume the press: the page then stays. */
  back: () => boolean | void
}

type NumberedButton = TitleBarButton & { index: number }

interface ButtonUse {
  index: number
  tap: () => unknown
  /** What must be so is so. */
  ready: () => boolean
}

/** One living page: its values, its title bar, its popups and its handlers. */
export class OpenPage {
  private static opened = 0
  readonly key = ++OpenPage.opened
  readonly component: ShallowRef<Component | undefined> = shallowRef()
  readonly bar: TitleBar
  readonly state = reactive({
    /** How the page moves at the moment. */
    motion: 'none' as 'none' | 'enter' | 'leave' | 'replaced',
    /** Nothing of the page can be seen. */
    hidden: false,
    /** Another page has opened above, if only just: a second tap must not open a third. */
    covered: false,
    /** A tap on the left edge goes back, as a swipe from there does. */
    edgeTap: false,
    /** Why the page can't be shown; a tap tries again. */
    fault: '',
    refreshing: false,
    questions: [] as Question[],
    /** Pictures, or a video, shown over the whole page. */
    preview: undefined as { pictures: string[]; start: number } | { video: string } | undefined,
  })
  /** False from the unload on: the page's answers, timers, toasts and navigations then do nothing. */
  alive = true
  mounted = false
  shown = false
  /** What keeps the page from sending its form; see `useObjection`. */
  readonly objections = new Set<() => string | undefined>()
  readonly actions = new Actions()
  /** What the page does with its title-bar buttons. */
  readonly uses = shallowReactive(new Set<ButtonUse>())
  /** While one of these says so, those at the right are kept from the user. */
  readonly withheld = shallowReactive(new Set<() => boolean>())
  /** A title-bar button that was tapped before the page's code had arrived. */
  early: number | undefined
  /** What may open over the page, such as sheets and menus. */
  readonly popups = new Set<Readonly<Ref<boolean>>>()
  /** Hands a result to the page that opened this one. */
  answer: ((result: unknown) => void) | undefined
  private readonly handlers: { [Hook in keyof PageHooks]: PageHooks[Hook][] } = {
    show: [],
    ready: [],
    hide: [],
    unload: [],
    pullDown: [],
    reachBottom: [],
    back: [],
  }

  constructor(
    readonly route: RouteRecord,
    readonly values: Record<string, string>,
    /** Values that never stand in the address: passwords and large records. */
    readonly handover: unknown,
  ) {
    this.bar = reactive({
      kind: route.bar ?? 'native',
      title: route.title ?? '',
      picture: '',
      back: route.back !== false && !route.tab,
      buttons: (route.buttons ?? []).map((button) => ({ ...button })),
    })
  }

  on<Hook extends keyof PageHooks>(hook: Hook, handler: PageHooks[Hook]): void {
    ;(this.handlers[hook] as PageHooks[Hook][]).push(handler)
  }

  raise(hook: 'show' | 'ready' | 'hide' | 'unload' | 'pullDown' | 'reachBottom'): void {
    for (const handler of this.handlers[hook]) handler()
  }

  private usesOf(index: number): ButtonUse[] {
    return [...this.uses].filter((use) => use.index === index)
  }

  /** Title-bar buttons that show: those with a label that the page has a use for at the moment. */
  buttons(): NumberedButton[] {
    const withheld = [...this.withheld].some((rule) => rule())
    return this.bar.buttons
      .map((button, index) => ({ ...button, index }))
      .filter(({ label, left, index }) => {
        const uses = this.usesOf(index)
        // One at the left goes back by itself. What the others do is known once the page's code is there.
        const useful = left || (!withheld && (uses.length || !this.component.value))
        return label.trim() && useful && uses.every((use) => use.ready())
      })
  }

  /** True when the page has a use for the tap, or will once it stands. */
  tapButton(index: number): boolean {
    if (!this.mounted && !this.bar.buttons[index]?.left) {
      this.early = index
      return true
    }
    const uses = this.usesOf(index)
    for (const use of uses) use.tap()
    return uses.length > 0
  }

  /** Asks the handlers from the newest on, so that an open drawer closes before the page does. */
  consumesBack(): boolean {
    return this.handlers.back.toReversed().some((handler) => handler() === true)
  }

  /** Closes whatever a row of back presses would close before the page. */
  closeOpened(): void {
    for (const handler of this.handlers.back.toReversed()) handler()
  }

  off<Hook extends keyof PageHooks>(hook: Hook, handler: PageHooks[Hook]): void {
    const handlers = this.handlers[hook] as PageHooks[Hook][]
    const at = handlers.indexOf(handler)
    if (at >= 0) handlers.splice(at, 1)
  }

  /** What was tapped too early counts as soon as the page offers it, unless the user has turned to something else. */
  tapEarly(): void {
    const early = this.buttons().find(({ index }) => index === this.early)
    if (!this.shown || !early || early.disabled) return
    this.early = undefined
    this.tapButton(early.index)
  }

  setShown(shown: boolean): void {
    if (!this.mounted || this.shown === shown) return
    this.shown = shown
    this.raise(shown ? 'show' : 'hide')
  }

  close(): void {
    if (!this.alive) return
    this.setShown(false)
    this.alive = false
    this.raise('unload')
    this.actions.masks.splice(0)
    for (const question of this.state.questions.splice(0)) question.resolve(-1)
    this.answer?.(undefined)
  }
}

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
/** Whether the popup is open in which a control stands. */
export const openKey: InjectionKey<Readonly<Ref<boolean>>> = Symbol('open')
export const popupsKey: InjectionKey<Readonly<ShallowRef<HTMLElement | null>>> = Symbol('popups')
