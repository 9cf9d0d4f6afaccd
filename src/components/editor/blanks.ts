/**
 * Elsewhere two blanks show as one, and those that begin a line not at all. So every other one of them becomes a blank
 * that stays; the plain ones between still let a long line break. Tables and code keep theirs.
 */
export function keepBlanks(html: string): string {
  const holder = document.createElement('template')
  holder.innerHTML = html
  const parts = document.createTreeWalker(holder.content, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT, (part) =>
    /^(TABLE|PRE)$/.test(part.nodeName) ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_ACCEPT,
  )
  let before = ' '
  while (parts.nextNode()) {
    const part = parts.currentNode
    if (part instanceof Text) {
      part.data = (before + part.data).replace(/ {2}/g, ' \u00a0').slice(1)
      before = part.data.slice(-1)
    } else if (/^(P|H\d|BR)$/.test(part.nodeName)) before = ' '
  }
  return holder.innerHTML
}
