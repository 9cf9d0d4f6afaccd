import type { Ref } from 'vue'
import type { OpenPage } from './openPage'

/** A start needs none: a screen reader begins at the top anyway, and the page would be laid out once more for it. */
let started = false

/**
 * Where a screen reader goes on after a navigation: at the title of a new page; where the user left it on one that they
 * come back to.
 */
export function usePageFocus(page: OpenPage, frame: Readonly<Ref<HTMLElement | null>>): void {
  let left: Element | null = null

  page.on('hide', () => (left = document.activeElement))
  page.on('show', () => {
    if (!started) return void (started = true)
    // Until then the page still counts as covered.
    requestAnimationFrame(() => {
      if (!page.shown || frame.value?.contains(document.activeElement)) return
      // A field would open the keyboard.
      const back = frame.value?.contains(left) && !left!.matches('input, textarea, [contenteditable]')
      const place = back ? left : frame.value?.querySelector('h1')
      if (!(place instanceof HTMLElement)) return
      if (!back) place.tabIndex = -1
      place.focus({ preventScroll: true })
    })
  })
}
