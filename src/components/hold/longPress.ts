/** Where a finger rests, within its page. */
export interface PressPoint {
  x: number
  y: number
  width: number
  height: number
}

// There is one finger at a time, and rows may be drawn anew while it rests.
let timer = 0
let start = { x: 0, y: 0 }
let opened = false

/** The finger's release counts as a tap on some phones: neither the row nor what has opened beneath it may take it. */
function ignoreRelease(): void {
  const ignore = (event: MouseEvent) => event.stopPropagation()
  addEventListener('click', ignore, { capture: true, once: true })
  addEventListener('pointerdown', () => removeEventListener('click', ignore, true), { capture: true, once: true })
}

/**
 * Listeners that tell a long press from a tap and a scroll: `v-on="longPress(open)"`. Not every phone reports one by
 * itself, so the time is measured.
 */
export function longPress(open: (point: PressPoint) => void) {
  function report(event: MouseEvent, row: HTMLElement): void {
    clearTimeout(timer)
    if (opened) return
    opened = true
    ignoreRelease()
    const page = (row.closest('.page') ?? document.body).getBoundingClientRect()
    open({ x: event.clientX - page.left, y: event.clientY - page.top, width: page.width, height: page.height })
  }

  return {
    pointerdown(event: PointerEvent) {
      const row = event.currentTarget as HTMLElement
      opened = false
      start = { x: event.clientX, y: event.clientY }
      clearTimeout(timer)
      timer = window.setTimeout(() => report(event, row), 500)
    },
    pointermove(event: PointerEvent) {
      if (Math.hypot(event.clientX - start.x, event.clientY - start.y) > 10) clearTimeout(timer)
    },
    pointerup: () => clearTimeout(timer),
    pointercancel: () => clearTimeout(timer),
    contextmenu(event: MouseEvent) {
      event.preventDefault()
      report(event, event.currentTarget as HTMLElement)
    },
  }
}
