import type { Component, Ref } from 'vue'

export interface TitleBarButton {
  /** Shown text, or a sign that stands for an icon. A blank label hides the button and makes it dead. */
  label: string
  left?: boolean
  accent?: boolean
  /** Shows faint and takes no tap, such as "发表" while there is nothing to publish. */
  disabled?: boolean
}

/** A page's path with the settings of the window it opens in. */
export interface RouteRecord {
  path: string
  tab?: boolean
  title?: string
  /** `native` when left out; `transparent` lies over the page's top until the page scrolls. */
  bar?: 'native' | 'transparent' | 'none'
  /** The arrow at the left of the bar that goes back one page; on unless turned off. */
  back?: boolean
  /** Left and right buttons share one numbering, in this order, from 0. */
  buttons?: readonly TitleBarButton[]
  pullDown?: boolean
  /** How near the end of the page counts as its bottom, in pixels. */
  reachBottom?: number
  /** The page lies over the page below like a dialog. */
  seeThrough?: boolean
  swipeBack?: boolean
}

export interface TabBarEntry {
  path: RouteName
  label: string
  icon: string
  selectedIcon: string
}

/** Filled by the route table, so that a misspelt route doesn't compile. */
export interface KnownRoutes {}
export type RouteName = keyof KnownRoutes & string

/** What a page hands to the page it opens. Texts and numbers arrive as texts; a record or list as its JSON. */
export type RouteValues = Record<string, unknown>

/**
 * The values that a page is opened with, declared by the area that the page belongs to. Who opens it is checked against
 * them, and the page reads them by `usePage<'pages/…'>()`.
 *
 *     declare module '@/platform/window/types' {
 *       interface PageValues {
 *         'pages/news/chatroom': { username: Partner }
 *       }
 *     }
 */
export interface PageValues {}

/** What a page answers to the one that opened it by `page.choose`; declared beside its values. */
export interface PageAnswers {}
export type AnswerOf<Route> = Route extends keyof PageAnswers ? PageAnswers[Route] : unknown

export type ValuesOf<Route extends RouteName> = Route extends keyof PageValues ? PageValues[Route] : RouteValues
/** What stands behind the route in a navigation: only values that all may be missing can be left out. */
export type OpenedWith<Route extends RouteName> =
  Partial<ValuesOf<Route>> extends ValuesOf<Route>
    ? [values?: ValuesOf<Route>, handover?: unknown]
    : [values: ValuesOf<Route>, handover?: unknown]

/** What a window shows in its title bar at the moment. */
export interface TitleBar {
  kind: 'native' | 'transparent' | 'none'
  title: string
  /** A small round picture before the title. */
  picture: string
  back: boolean
  buttons: TitleBarButton[]
}

/** What a title-bar button does, and what must be so before the user gets it. */
export interface TitleButtonUse {
  tap: () => unknown
  /** The user has this right; a page that needs to know it elsewhere too gives the answer. */
  right?: { use: () => Readonly<Ref<boolean>> } | Readonly<Ref<boolean>>
  /** This record has arrived. */
  after?: { readonly state: string }
  /** Anything else. */
  when?: () => boolean
}

/** No mark but the text alone, a spinner, or a tick. */
export type ToastIcon = 'none' | 'loading' | 'right'

export interface ToastState {
  icon: ToastIcon
  title: string
  mask: boolean
  /** In the middle of the screen when left out. */
  position?: 'bottom' | undefined
}

/** A dialog or a sheet that waits for the user. */
export interface Question {
  title: string
  message: string
  /** The answers to choose from; a sheet shows them as a list, a dialog has one or two. */
  options: string[]
  form: 'dialog' | 'sheet'
  /** Takes the number of the chosen answer, or -1 when the user closed the question. */
  resolve: (choice: number) => void
}

/** Finds the component of a route's page; nothing for a page that isn't built. */
export type PageLoader = (path: string) => (() => Promise<{ default: Component }>) | undefined
