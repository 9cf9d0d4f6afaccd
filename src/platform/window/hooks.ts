import { computed, inject, onScopeDispose, type Ref, watch } from 'vue'
import { openKey, type PageHooks, pageKey, popupsKey } from './openPage'
import { rest } from './screen'
import type { TitleBar, TitleBarButton, TitleButtonUse } from './types'

/** Describes the title bar of a page that the route table gives none, or changes it as a whole. */
export function useTitleBar(bar: {
  title?: string
  kind?: TitleBar['kind']
  back?: boolean
  buttons?: TitleBarButton[]
}): void {
  const page = inject(pageKey)
  if (page) Object.assign(page.bar, bar)
}

/** Where a page's popups stand: they cover all of it, wherever they are opened from. */
export const usePopupPlace = () => inject(popupsKey, undefined)

/** Lets a plain tap on the page's left edge go back, as a swipe from there does. */
export function useEdgeTap(): void {
  const page = inject(pageKey)
  if (page) page.state.edgeTap = true
}

function useHook<Hook extends keyof PageHooks>(hook: Hook, handler: PageHooks[Hook]): void {
  const page = inject(pageKey)
  page?.on(hook, handler)
  onScopeDispose(() => page?.off(hook, handler))
}

/** The page's controls stand for the first time. */
export const onReady = (handler: () => void) => useHook('ready', handler)
/** The page comes to the front: after its opening, after the page above has closed, and with the app itself. */
export const onShow = (handler: () => void) => useHook('show', handler)
/** The same without the opening: what the page shows may have changed elsewhere meanwhile. */
export function onReturn(handler: () => void): void {
  let seen = inject(pageKey)?.shown ?? false
  onShow(() => {
    if (seen) handler()
    seen = true
  })
}
export const onHide = (handler: () => void) => useHook('hide', handler)
/** The page closes. Its answers and timers do nothing from here on. */
export const onUnload = (handler: () => void) => useHook('unload', handler)
/** A pull on a page whose route allows it; end it with `stopPullDownRefresh`. */
export const onPullDownRefresh = (handler: () => void) => useHook('pullDown', handler)
export const onReachBottom = (handler: () => void) => useHook('reachBottom', handler)
/** A back press: return true to consume it. The newest handler is asked first. */
export const onBackPress = (handler: () => boolean | void) => useHook('back', handler)

/**
 * What the title bar's buttons do, by their index, and what they wait for. One at the right without a use doesn't show;
 * at the left it goes back.
 */
export function onTitleButton(buttons: Record<number, TitleButtonUse | (() => unknown)>): void {
  const page = inject(pageKey)
  for (const [index, button] of Object.entries(buttons)) {
    const { tap, right, after, when = () => true } = typeof button === 'function' ? { tap: button } : button
    const granted = right && 'use' in right ? right.use() : right
    const ready = () => granted?.value !== false && (!after || after.state === 'ready') && when()
    const use = { index: Number(index), tap, ready }
    page?.uses.add(use)
    onScopeDispose(() => page?.uses.delete(use))
  }
}

/** Keeps the title bar's buttons at the right from the user while `withheld` says so. */
export function withholdButtons(withheld: () => boolean): void {
  const page = inject(pageKey)
  page?.withheld.add(withheld)
  onScopeDispose(() => page?.withheld.delete(withheld))
}

/**
 * Keeps the page from sending its form while `problem` brings a text: a field holds something that can't be read. What
 * was left on a closed popup keeps nobody.
 */
export function useObjection(problem: () => string | undefined): void {
  const page = inject(pageKey)
  const open = inject(openKey, undefined)
  const objection = () => (open?.value === false ? undefined : problem())
  page?.objections.add(objection)
  onScopeDispose(() => page?.objections.delete(objection))
}

/**
 * For what opens over the page, such as a sheet: a back press closes it before it closes the page, and the second tap
 * of the finger that opened or closed it does nothing. What is made only when it opens gives the way to close it. A small
 * menu needn't rest: who knows it chooses at once.
 */
export function closeOnBack(popup: Ref<boolean> | (() => void), { rests = true } = {}): void {
  const page = inject(pageKey)
  const show = typeof popup === 'function' ? computed({ get: () => true, set: popup }) : popup
  if (rests) {
    watch(show, rest)
    // Some are made only when they open.
    if (show.value) rest()
    onScopeDispose(() => page?.alive && show.value && rest())
  }
  page?.popups.add(show)
  onScopeDispose(() => page?.popups.delete(show))
  onBackPress(() => {
    if (!show.value) return false
    show.value = false
    return true
  })
}
