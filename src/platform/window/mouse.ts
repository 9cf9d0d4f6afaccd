/** Here the mouse needs no finger: it selects text, moves a map, or closes a sheet by a click beside it. */
const ownWays = 'input, textarea, [contenteditable=true], .selectable, .leaflet-container, .van-overlay'

/** What the finger rests on, and where it came down. */
let held: Element | undefined
let start = { x: 0, y: 0 }
let moves = false
/** A control has used the press or the drag: no click follows, as no tap would. */
let used = false
/** The press was on text that can be selected. */
let onText = false
/** How far the mouse's wheel has turned since it chose a date's next day, or the like. */
let turned = 0

function play(type: 'touchstart' | 'touchmove' | 'touchend', { clientX, clientY }: PointerEvent): void {
  const event = new Event(type, { bubbles: true, cancelable: true })
  held!.dispatchEvent(Object.assign(event, { touches: type === 'touchend' ? [] : [{ clientX, clientY }] }))
  used ||= event.defaultPrevented
}

/** How far the mouse is from where it was pressed. */
const way = ({ clientX, clientY }: MouseEvent) => Math.hypot(clientX - start.x, clientY - start.y)

function release(event: PointerEvent): void {
  if (held) play('touchend', event)
  held = undefined
}

const listeners: { [Type in keyof WindowEventMap]?: (event: WindowEventMap[Type]) => void } = {
  pointerdown(event) {
    used = moves = false
    start = event
    const target = event.target as Element
    onText = event.pointerType === 'mouse' && Boolean(target.closest('.selectable'))
    if (event.pointerType !== 'mouse' || event.button || target.closest(ownWays)) return
    held = target
    play('touchstart', event)
  },
  pointermove(event) {
    if (!held) return
    // The browser's own menu takes the release.
    if (!event.buttons) return release(event)
    // A hand that clicks isn't quite still.
    moves ||= way(event) > 15
    if (moves) play('touchmove', event)
  },
  pointerup: release,
  wheel({ target, deltaY }) {
    const column = (target as Element).closest('.van-picker-column')
    const chosen = column?.querySelector('.van-picker-column__item--selected')
    if (!chosen || Math.abs((turned += deltaY)) < 40) return
    const next = turned > 0 ? chosen.nextElementSibling : chosen.previousElementSibling
    turned = 0
    if (next instanceof HTMLElement) next.click()
  },
  // The field whose "x" is clicked keeps the focus.
  mousedown: (event) => used && event.preventDefault(),
  // The browser would take a picture along, instead of moving what holds it.
  dragstart: (event) => held && event.preventDefault(),
  click(event) {
    // Whoever pulls at a list, as on a phone, opens nothing, nor does who selects text to copy it, which takes more than a
    // hand that slips. Keys click, too.
    const selects = onText && way(event) > 8 && getSelection()?.type === 'Range'
    if (!(used || selects || (moves && way(event) > 50)) || !event.detail) return
    event.preventDefault()
    event.stopPropagation()
  },
}

/** Vant's controls know fingers alone: at a desk, also before a touch screen, the mouse plays one. */
export function playFinger(): void {
  for (const [type, listener] of Object.entries(listeners)) addEventListener(type, listener as EventListener, true)
  // Beyond lies what keeps fingers from scrolling the page below a sheet: it would take the click of a hand that slips.
  document.body.addEventListener('touchmove', (event) => event.isTrusted || event.stopPropagation())
}
