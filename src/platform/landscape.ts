import { inject, onScopeDispose, type Ref, ref, watch } from 'vue'
import { turnScreen } from './device'
import { pageKey } from './window/openPage'
import { onHide, onShow } from './window/hooks'

/**
 * Turns the screen on its side while the page is in front, for what needs the width, such as a chart. `wanted` does so
 * only while it is true.
 */
export function useLandscape(wanted: Readonly<Ref<boolean>> = ref(true)): void {
  const inFront = ref(inject(pageKey)?.shown ?? false)
  onShow(() => (inFront.value = true))
  onHide(() => (inFront.value = false))
  const turn = (landscape: boolean) => void turnScreen(landscape ? 'landscape' : 'portrait')
  watch(() => inFront.value && wanted.value, turn, { immediate: inFront.value })
  onScopeDispose(() => inFront.value && wanted.value && turn(false))
}
