import { Clipboard } from '@capacitor/clipboard'

/** Puts a text on the clipboard; false where the system doesn't allow it. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await Clipboard.write({ string: text })
    return true
  } catch {
    return copySelected(text)
  }
}

/** To pages by plain HTTP browsers give no clipboard, but what is selected there can be copied. */
function copySelected(text: string): boolean {
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  const focused = document.activeElement as HTMLElement | null
  field.style.position = 'fixed'
  document.body.append(field)
  field.select()
  // On an iPhone `select` only sets the cursor.
  field.setSelectionRange(0, text.length)
  const copied = document.execCommand('copy')
  field.remove()
  focused?.focus({ preventScroll: true })
  return copied
}
