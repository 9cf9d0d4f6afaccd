import type { Ref } from 'vue'
import type { OpenPage } from './openPage'
import { cover, uncover } from './screen'
import { pressBack } from './window'

/** A swipe from the left edge drags the page away and goes back, as a native window does. */
export function useEdgeSwipe(page: OpenPage, frame: Readonly<Ref<HTMLElement | null>>) {
  const allowed = !page.route.tab && page.route.swipeBack !== false && !page.route.seeThrough

  function start(down: PointerEvent): void {
    const element = frame.value
    if (!element || down.pointerType === 'mouse') return
    const edge = down.currentTarget as HTMLElement
    edge.setPointerCapture(down.pointerId)
    const width = element.clientWidth
    let distance = 0
    uncover(page)

    const drag = (move: PointerEvent) => {
      distance = Math.max(0, move.clientX - down.clientX)
      element.style.transform = `translateX(${distance}px)`
    }
    const end = (up: Event) => {
      edge.removeEventListener('pointermove', drag)
      edge.removeEventListener('pointerup', end)
      edge.removeEventListener('pointercancel', end)
      const speed = distance / Math.max(1, up.timeStamp - down.timeStamp)
      const tapped = page.state.edgeTap && distance < 10
      const far = up.type === 'pointerup' && (tapped || distance > width / 3 || (distance > 30 && speed > 0.5))
      element.animate([{ transform: `translateX(${distance}px)` }, { transform: 'none' }], far ? 0 : 180)
      element.style.transform = ''
      if (far) {
        // The leaving animation goes on from where the finger let go.
        element.style.setProperty('--dragged', `${distance}px`)
        void pressBack()
      } else {
        setTimeout(cover, 180)
      }
    }
    edge.addEventListener('pointermove', drag)
    edge.addEventListener('pointerup', end)
    edge.addEventListener('pointercancel', end)
  }

  return { allowed, start }
}
