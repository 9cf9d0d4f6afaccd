import { shallowReactive, shallowRef } from 'vue'
import type { OpenPage } from './openPage'
import type { TabBarEntry, ToastState } from './types'

/** How long a page may take to slide in or out before it counts as arrived, animation or not. */
export const slideTime = 400

/** What is on screen: the kept tab pages, and above them the pages in the order of their opening. */
export const view = {
  tabBar: [] as readonly TabBarEntry[],
  tabs: shallowReactive<OpenPage[]>([]),
  tab: shallowRef<OpenPage>(),
  /** Closed pages stay here until they have slid away. */
  pages: shallowReactive<OpenPage[]>([]),
  toast: shallowRef<ToastState>(),
  /** Nothing can be tapped for the moment. */
  resting: shallowRef(false),
}

/** The open pages above the tab, the lowest first. */
export const stack = () => view.pages.filter((page) => page.alive)

/** The page that the user sees. */
export function topPage(): OpenPage | undefined {
  return stack().at(-1) ?? view.tab.value
}

/** Hides pages that lie wholly below others; what can be seen while a page slides stays visible. */
export function cover(): void {
  let seen = true
  let covered = false
  for (const page of view.pages.toReversed()) {
    page.state.hidden = !seen
    page.state.covered = covered
    const opaque = page.state.motion === 'none' && !page.route.seeThrough
    if (page.alive && opaque) seen = false
    if (page.alive) covered = true
  }
  for (const page of view.tabs) {
    page.state.hidden = !seen || page !== view.tab.value
    page.state.covered = covered
  }
}

/** Shows what lies below the page while a finger drags it away. */
export function uncover(page: OpenPage): void {
  const below = view.pages[view.pages.indexOf(page) - 1] ?? view.tab.value
  if (below) below.state.hidden = false
}

/** Lets a page slide in or out. */
export function move(page: OpenPage, motion: 'enter' | 'leave' | 'replaced'): void {
  page.state.motion = motion
  // One that has only just come may be leaving by then.
  setTimeout(() => page.state.motion === motion && arrive(page), slideTime)
}

/** Called when a page has finished sliding. */
export function arrive(page: OpenPage): void {
  if (page.state.motion === 'none') return
  if (page.state.motion === 'enter') page.state.motion = 'none'
  else drop(page)
  cover()
}

export function drop(page: OpenPage): void {
  const at = view.pages.indexOf(page)
  if (at >= 0) view.pages.splice(at, 1)
}

/**
 * Shows a text for a moment; it outlives the page that says it, so "saved" can be read after the page has closed. An
 * empty text takes the one that shows away.
 */
export function showToast(toast: ToastState, duration: number): void {
  view.toast.value = toast.title ? toast : undefined
  setTimeout(() => {
    if (view.toast.value === toast) view.toast.value = undefined
  }, duration)
}

let resting: ReturnType<typeof setTimeout> | undefined

/**
 * Takes no taps until all stands still after a change: the second tap of a finger that tapped twice would land on the
 * row or the page that has moved there.
 */
export function rest(): void {
  clearTimeout(resting)
  view.resting.value = true
  resting = setTimeout(() => (view.resting.value = false), slideTime)
}
