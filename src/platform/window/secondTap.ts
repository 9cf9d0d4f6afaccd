import { slideTime } from './screen'

/** A control is one thing with its marks, which come and go as it is tapped, such as the tick of a check box. */
const controlOf = (element: Element | null) => element?.closest('button, [role=button], [role=checkbox]') ?? element

let last: PointerEvent | undefined
/** What the last tap has met: its mark may be gone from it by the next. */
let control: Element | null
/** How many taps in a row this is, at one place. */
let count = 0
let stray = false
let pressed = false

function press(event: MouseEvent): void {
  const { detail, timeStamp, clientX, clientY } = event
  const near = last && Math.hypot(clientX - last.clientX, clientY - last.clientY) < 20
  if (!near) count = 1
  // Of a mouse the system tells it, by the user's own speed.
  else if (last!.pointerType === 'mouse') count = detail
  else count = timeStamp - last!.timeStamp < slideTime ? count + 1 : 1
  pressed = true
  stray = count === 2 && !isMet(event.target as Element)
  // A field would take the focus.
  if (stray) event.preventDefault()
}

/** Whether the second tap meets what the first has met, or a neighbour of it that was there already. */
function isMet(now: Element): boolean {
  const { target, clientX, clientY } = last!
  const before = target as Element
  if (before.contains(now) || now.contains(before) || controlOf(now) === control) return true
  return controlOf(document.elementFromPoint(clientX, clientY)) === control
}

function tap(event: PointerEvent): void {
  // Keys click, too, and so does the app itself: neither is a tap.
  if (!event.detail) return
  // A button that leaves the focus alone hears of no press.
  if (!pressed) [count, stray] = [1, false]
  last = event
  control = controlOf(event.target as Element)
  if (!stray) return
  event.preventDefault()
  event.stopPropagation()
}

/**
 * Who taps twice means what the first tap has met. What moves there or opens in between doesn't take the second one: it
 * would choose another year, too, or send the form below a map. Who goes on tapping means it.
 */
export function ignoreStrayTaps(): void {
  // Not every press leads to a click: that of the mouse's other button opens a menu.
  addEventListener('pointerdown', () => (pressed = false), true)
  addEventListener('mousedown', press, true)
  addEventListener('click', tap, true)
}
