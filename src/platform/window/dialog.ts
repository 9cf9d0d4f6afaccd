import { computed, nextTick, onBeforeUnmount, provide, type Ref, useId, watch } from 'vue'
import { openKey } from './openPage'

const reachable = 'button, input, textarea, select, a[href], [tabindex]:not([tabindex="-1"])'

/**
 * What a popup is bound to (`v-bind`), so that screen readers and keys find a dialog: it has a name, the focus comes
 * into it, stays there while it is open, and returns to where it came from. A field with `autofocus` takes the keyboard
 * each time it opens.
 */
export function useDialog(show: Readonly<Ref<boolean>>, name: () => string | undefined) {
  const id = useId()
  const element = () => document.getElementById(id)
  let opener: Element | null = null
  provide(openKey, show)

  async function enter(): Promise<void> {
    opener = document.activeElement
    await nextTick()
    const dialog = element()
    // Vant's dialogs hand on few keys only.
    dialog?.addEventListener('keydown', keepWithin)
    // A field of its own may have the focus already.
    if (dialog?.contains(document.activeElement)) return
    const first = dialog?.querySelector<HTMLElement>('[autofocus]') ?? dialog
    first?.focus({ preventScroll: true })
  }

  function leave(): void {
    const focused = document.activeElement
    if (!(focused instanceof HTMLElement) || !element()?.contains(focused)) return
    focused.blur()
    // A field would open the keyboard again.
    if (opener instanceof HTMLElement && !opener.matches('input, textarea, [contenteditable]'))
      opener.focus({ preventScroll: true })
  }

  function keepWithin(event: KeyboardEvent): void {
    if (event.key !== 'Tab') return
    const all = [...element()!.querySelectorAll<HTMLElement>(reachable)].filter((one) => one.offsetParent)
    const end = event.shiftKey ? all[0] : all.at(-1)
    const focused = document.activeElement
    if (focused !== end && !(event.shiftKey && focused === element())) return
    event.preventDefault()
    ;(event.shiftKey ? all.at(-1) : all[0])?.focus()
  }

  watch(show, (open) => (open ? void enter() : leave()), { immediate: true, flush: 'post' })
  onBeforeUnmount(leave)

  return computed(() => ({
    id,
    'aria-label': name() || undefined,
    'aria-modal': true,
    // What lies behind is no button of its own: a back press closes the dialog.
    overlayProps: { role: undefined, tabindex: undefined } as object,
  }))
}
