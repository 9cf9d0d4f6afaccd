/** What a map's pop-up says: a title and, below it, what else is known. Texts stay texts. */
export function words(title: string, text = ''): HTMLElement {
  const element = document.createElement('div')
  for (const [tag, content] of [
    ['b', title],
    ['p', text],
  ] as const) {
    if (!content) continue
    element.appendChild(document.createElement(tag)).textContent = content
  }
  return element
}
