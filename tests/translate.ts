/**
 * Does to the page from now on what a browser's translator does, though it knows a single word. What it has seen once, it
 * leaves alone, until the user has asked for the original.
 */
export function translate() {
  let known = new WeakSet<Node>()
  let translated: [HTMLElement, Text, string][] = []

  function run(): void {
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const texts: Text[] = []
    while (walker.nextNode()) texts.push(walker.currentNode as Text)
    for (const text of texts) {
      const left = text.parentElement!.closest('font, script, style, .notranslate')
      if (known.has(text) || !text.data.trim() || left) continue
      known.add(text)
      const font = document.createElement('font')
      font.textContent = text.data.replace('周报', 'weekly')
      translated.push([font, text, text.data])
      text.before(font)
      text.remove()
    }
  }

  function showOriginal(): void {
    for (const [font, text, original] of translated) {
      if (!font.parentNode) continue
      font.replaceWith(text)
      text.data = original
    }
    translated = []
    known = new WeakSet()
  }

  run()
  const changes = { childList: true, characterData: true, subtree: true }
  new MutationObserver(() => setTimeout(run, 50)).observe(document.body, changes)
  return { showOriginal }
}
