import { Clipboard } from '@capacitor/clipboard'

/** Puts a text on the clipboard; false where the system doesn't allow it. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await Clipboard.write({ string: text })
    return true
  } catch {
    return false
  }
}
