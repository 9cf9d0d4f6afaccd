/** The app's text that a translation stands for. What the app has written since, yet untranslated, stands for it, too. */
const textOf = new WeakMap<Node, Node>()

/**
 * A browser's translator takes each text out of the page and puts its own there. The app would go on writing into what is
 * gone, and nobody would see the new amount. So its text comes back, empty, with the translation right behind it.
 */
export function keepTranslated(): void {
  const observer = new MutationObserver((changes) => {
    const written = new Set(changes.map(({ target }) => target))
    for (const { addedNodes, removedNodes, previousSibling, nextSibling } of changes)
      for (const text of removedNodes) {
        if (!(text instanceof Text)) continue
        const [before, behind] = [addedNodes[0] ?? previousSibling, nextSibling] as (ChildNode | null)[]
        if (behind && textOf.get(behind) === text) {
          // The app has removed or moved its text. For the original, the translator has taken its own away already.
          if (!behind.parentNode) continue
          if (text.parentNode) text.after(behind)
          else behind.remove()
        } else if (before?.nodeName === 'FONT' && !textOf.has(before)) {
          const source = textOf.get(text) ?? text
          textOf.set(before, source)
          if (source !== text) continue
          before.before(text)
          if (!written.has(text)) text.data = ''
        }
      }

    for (const text of written) {
      const read = text.nextSibling as ChildNode | null
      if (!read || textOf.get(read) !== text) continue
      // Not in the same place: what it has seen once, a translator leaves alone.
      const copy = new Text(text.textContent!)
      textOf.set(copy, text)
      read.replaceWith(copy)
      text.textContent = ''
    }
    // What was written here is no news.
    observer.takeRecords()
  })
  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
}
