import { computed, nextTick, provide, type Ref, toValue, useId, watch } from 'vue'
import { openKey } from './openPage'

const reachable = 'button, input, textarea, select, a[href], [tabindex]:not([tabindex="-1"])'

/**
 * What a popup is bound to (`v-bind`), so that screen readers and keys find a dialog: it has a name, the focus comes
 * into it, stays there while it is open, and returns to where it came from.
 */
export function useDialog(show: Readonly<Ref<boolean>>, name: () => string | undefined) {
  const id = useId()
  const element = () => document.getElementById(id)
  let opener: Element | null = null
  provide(openKey, show)

  watch(
    show,
    async (open) => {
      if (open) opener = document.activeElement
      await nextTick()
      const dialog = element()
      if (open) {
        // A field of its own may have the focus already.
        if (!dialog?.contains(document.activeElement)) dialog?.focus({ preventScroll: true })
      } else if (opener instanceof HTMLElement && dialog?.contains(document.activeElement)) {
        // A field would open the keyboard again.
        if (opener.matches('input, textarea, [contenteditable]')) (document.activeElement as HTMLElement).blur()
        else opener.focus({ preventScroll: true })
      }
    },
    { immediate: true, flush: 'post' },
  )

  function onKeydown(event: KeyboardEvent): void {
    if (event.key !== 'Tab') return
    const all = [...element()!.querySelectorAll<HTMLElement>(reachable)].filter((one) => one.offsetParent)
    const end = event.shiftKey ? all[0] : all.at(-1)
    const focused = document.activeElement
    if (focused !== end && !(event.shiftKey && focused === element())) return
    event.preventDefault()
    ;(event.shiftKey ? all.at(-1) : all[0])?.focus()
  }

  return computed(() => ({
    id,
    'aria-label': toValue(name) || undefined,
    'aria-modal': true,
    // What lies behind is no button of its own: a back press closes the dialog.
    overlayProps: { role: undefined, tabindex: undefined } as object,
    onKeydown,
  }))
}
