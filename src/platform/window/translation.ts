/** The app's text in whose place something is read: a translation or, until that comes, a copy. It stands right behind. */
const textOf = new WeakMap<Node, Text>()

/** What a translator puts a text into. In mails, and where somebody writes, the same element colours letters. */
const byTranslator = 'font:not([color], [face], [size])'

/**
 * A browser's translator takes each text out of the page and puts its own there. The app would go on writing into what is
 * gone, and nobody would see the new amount. So its text comes back, empty, with the translation right behind it.
 */
export function keepTranslated(): void {
  let translated = false
  const observer = new MutationObserver((changes) => {
    // To look at each change would slow long lists down for everybody.
    translated ||= Boolean(document.querySelector(byTranslator))
    if (!translated) return

    const written = new Set(changes.map(({ target }) => target))
    for (const { addedNodes, removedNodes, previousSibling, nextSibling } of changes)
      for (const text of removedNodes) {
        if (!(text instanceof Text)) continue
        const read = nextSibling as ChildNode | null
        const translation = addedNodes[0] ?? previousSibling
        if (read && textOf.get(read) === text) {
          // By the app, which has moved or removed it. For the original, the translator has taken its own away already.
          if (text.parentNode && read.parentNode) text.after(read)
          else read.remove()
        } else if (translation instanceof Element && translation.matches(byTranslator) && !textOf.has(translation)) {
          const source = textOf.get(text)
          textOf.set(translation, source ?? text)
          // A copy may go.
          if (source) continue
          translation.before(text)
          // What the app has written meanwhile takes the translation's place below.
          if (!written.has(text)) text.data = ''
        }
      }

    for (const text of written) {
      const read = text.nextSibling as ChildNode | null
      if (!(text instanceof Text) || !read || textOf.get(read) !== text) continue
      // Not in the same place: what it has seen once, a translator leaves alone.
      const copy = new Text(text.data)
      textOf.set(copy, text)
      read.replaceWith(copy)
      text.data = ''
    }
    // What was written here is no news.
    observer.takeRecords()
  })
  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
}
