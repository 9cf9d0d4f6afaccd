import { inject } from 'vue'
import { type OpenPage, pageKey } from './openPage'
import type { AnswerOf, OpenedWith, PageValues, Question, RouteName, RouteValues, ToastIcon, ValuesOf } from './types'
import { readRecord, toTexts } from './reference'
import * as screen from './screen'
import * as window from './window'

/** A value as it arrives: a text. Those that can be one text or another keep their words. */
type Arrived<Value> = [Value] extends [string | null | undefined] ? NonNullable<Value> : string

/** The type argument of `usePage`: a route whose values are declared, or the values as texts. */
type Opened<Values> = Values extends keyof PageValues
  ? PageValues[Values]
  : Values extends RouteName
    ? Record<string, string>
    : Values

export interface PageHandle<Values> {
  /** What the opener handed over, as texts; a missing value is undefined. */
  readonly values: { readonly [Name in keyof Opened<Values>]?: Arrived<Opened<Values>[Name]> }
  /** A value that was handed over as a record or list; undefined when it is missing or damaged. */
  record<Name extends keyof Opened<Values>>(name: Name): Extract<Opened<Values>[Name], object> | undefined
  /** What the opener handed over in memory; gone after a reload. */
  readonly handover: unknown
  readonly route: string
  /** False once the page has closed. */
  readonly alive: boolean
  /** Something that the user has started here still runs. */
  readonly acting: boolean
  /** Changes what the page was opened with, so that a reload finds a record that travelled as it is by now. */
  setValues(values: Partial<Opened<Values>>): void

  navigateTo<Route extends RouteName>(route: Route, ...rest: OpenedWith<Route>): void
  /** Opens a route that a server or a message names, with a query of its own perhaps. */
  openReference(reference: string, values?: RouteValues): void
  redirectTo<Route extends RouteName>(route: Route, ...rest: OpenedWith<Route>): void
  reLaunch<Route extends RouteName>(route: Route, values?: ValuesOf<Route>): void
  switchTab(route: RouteName): void
  navigateBack(count?: number): void
  /** Does what a tap on the title bar's first button does; without one, goes back. */
  leave(): void
  /** Ends a finished flow: closes all pages above the nearest open one of this route, or goes there. */
  unwindTo<Route extends RouteName>(route: Route, values?: ValuesOf<Route>): void
  /** Why the page can't send its form at the moment. */
  objection(): string | undefined
  /** Opens a page that chooses something and waits for its answer; undefined when the user goes back without one. */
  choose<Route extends RouteName>(route: Route, ...rest: OpenedWith<Route>): Promise<AnswerOf<Route> | undefined>
  /** Closes this page and hands the answer to the page that opened it with `choose`. */
  answer(result: AnswerOf<Values>): void

  toast(icon: ToastIcon, title: string, duration?: number, mask?: boolean, position?: 'bottom'): void
  /**
   * Covers the page until the returned function is called; several users count. What may take long, and can be given up
   * without loss, says how: then there is a button for it, and the back key does the same.
   */
  showLoading(title?: string, giveUp?: () => void, word?: string): () => void
  /** A dialog with confirm and cancel; true when confirmed. */
  confirm(question: { title?: string; message: string; confirmText?: string; cancelText?: string }): Promise<boolean>
  /** A dialog that informs, with one button. */
  alert(notice: { title?: string; message: string; confirmText?: string }): Promise<void>

  /** A sheet to choose one of several texts from; the number of the chosen one. */
  pick(options: readonly string[], title?: string): Promise<number | undefined>

  /** Shows pictures over the whole screen, to swipe through from the given one. */
  preview(pictures: readonly string[], start?: number): void
  /** Plays a video over the whole page. */
  play(video: string): void

  setTitle(title: string, picture?: string): void
  /** Sets a title-bar button's label; a blank one hides the button. */
  setButton(index: number, label: string): void
  /** Does what a pull on the page would do. */
  startPullDownRefresh(): void
  stopPullDownRefresh(): void
  /** A timer that the page's end stops. */
  later(work: () => void, milliseconds: number): () => void
  /**
   * Runs what the user has started, for `useAction`: the work tells whether it has succeeded. The page waits for a
   * masked one, and who has left nevertheless hears on the page in front how it ended; of others, only what failed.
   */
  act(work: () => Promise<boolean>): Promise<void>
}

/** The page that a component stands on: what it was opened with, and what it may do to the app. */
export function usePage<Values extends object | RouteName = Record<string, string>>(): PageHandle<Values> {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage works in the setup of a page or of a control on one')
  return handleOf(page) as PageHandle<Values>
}

/** The same for code outside of pages, such as push messages: acts on the page in front. */
export function handleOf(page: OpenPage): PageHandle<Record<string, string>> {
  const alive =
    <Rest extends unknown[]>(effect: (...rest: Rest) => void) =>
    (...rest: Rest) => {
      if (page.alive) effect(...rest)
    }
  const target = (route: string, values?: RouteValues) =>
    // What the page names itself counts, and stands first in the address.
    window.findTarget(`/${route}`, { ...values, ...window.handedOn(page, route), ...values })
  const ask = (question: Omit<Question, 'resolve'>) =>
    page.actions.decide(
      new Promise<number>((resolve) => {
        if (page.alive) page.state.questions.push({ ...question, resolve })
        else resolve(-1)
      }),
    )

  return {
    values: page.values,
    record: (name) => readRecord(page.values[name]) as never,
    handover: page.handover,
    route: page.route.path,
    get alive() {
      return page.alive
    },
    get acting() {
      return page.actions.underWay
    },
    setValues: (values) => {
      Object.assign(page.values, toTexts(values))
      window.updateAddress()
    },
    navigateTo: alive((route: RouteName, values?: RouteValues, handover?: unknown) => {
      void window.open(target(route, values), handover)
    }),
    openReference: alive((reference, values) => void window.open(window.findTarget(reference, values))),
    redirectTo: alive((route: RouteName, values?: RouteValues, handover?: unknown) => {
      void window.replace(target(route, values), handover, page)
    }),
    reLaunch: alive((route, values) => void window.relaunch(target(route, values))),
    switchTab: alive((route) => void window.showTabOf(target(route))),
    navigateBack: alive((count) => void window.back(count, page)),
    leave: alive(() => void (page.tapButton(0) || window.back(1, page))),
    unwindTo: alive((route, values) => void window.unwind(target(route, values), page)),
    objection: () => [...page.objections].map((problem) => problem()).find(Boolean),
    choose: (route: RouteName, values?: RouteValues, handover?: unknown) =>
      page.actions.decide(
        new Promise<undefined>((resolve) => {
          if (!page.alive) return resolve(undefined)
          void window
            .open(target(route, values), handover, (opened) => {
              opened.answer = resolve as (result: unknown) => void
            })
            .then((opened) => opened || resolve(undefined))
        }),
      ),
    answer: alive((result) => {
      page.answer?.(result)
      void window.back(1, page)
      // The second tap of the finger that chose would land on the form below.
      screen.rest()
    }),
    toast: (icon, title, duration, mask = false, position) => {
      // A page that lies below others or has closed has nothing to say any more, except how the user's action ended.
      if (page === screen.topPage()) screen.showToast({ icon, title, mask, position }, duration || 1500)
      else if (page.actions.underWay && title)
        screen.showToast({ icon, title: told(page, title), mask, position }, duration || 2500)
    },
    showLoading: (title = '加载中……', ...rest) => page.actions.cover(title, ...rest),
    confirm: async ({ title = '提示', message, confirmText = '确定', cancelText = '取消' }) =>
      (await ask({ title, message, options: [confirmText, cancelText], form: 'dialog' })) === 0,
    alert: async ({ title = '提示', message, confirmText = '确定' }) => {
      await ask({ title, message, options: [confirmText], form: 'dialog' })
    },
    pick: async (options, title = '') => {
      const choice = await ask({ title, message: '', options: [...options], form: 'sheet' })
      return choice < 0 ? undefined : choice
    },
    preview: alive((pictures, start = 0) => {
      page.state.preview = { pictures: [...pictures], start }
    }),
    play: alive((video) => {
      page.state.preview = { video }
    }),
    setTitle: alive((title, picture) => {
      page.bar.title = title
      if (picture !== undefined) page.bar.picture = picture
    }),
    setButton: alive((index, label) => {
      const button = page.bar.buttons[index]
      if (button) page.bar.buttons[index] = { ...button, label }
    }),
    startPullDownRefresh: alive(() => {
      page.state.refreshing = page.route.pullDown === true
      page.raise('pullDown')
    }),
    stopPullDownRefresh: () => {
      page.state.refreshing = false
    },
    later(work, milliseconds) {
      const timer = setTimeout(() => page.alive && work(), milliseconds)
      return () => clearTimeout(timer)
    },
    async act(work) {
      const { succeeded, masked, left } = await page.actions.run(work)
      if (!succeeded) return
      if (!page.alive && left) {
        // What needs no mask, such as a like, is nothing to tell of.
        if (masked) screen.showToast({ icon: 'none', title: told(page, '已完成'), mask: false }, 2500)
        window.showAgain()
      } else if (masked) screen.rest()
    },
  }
}

/** What a page says while another one is in front. */
const told = (page: OpenPage, text: string) => (page.bar.title.trim() ? `${page.bar.title.trim()}：${text}` : text)
