/** A style of these colours alone; what the browser doesn't take for a colour stays out. */
export function colourStyle(letters: string, ground: string): string {
  const { style } = document.createElement('span')
  style.color = letters
  style.backgroundColor = ground
  return style.cssText
}

/** A link and a quote look like themselves, whatever colour the text around them has. */
const ownLook = /^(A|BLOCKQUOTE)$/
/** What the browser says of `background: none` and the like. */
const none = /^(currentcolor|inherit|initial|transparent|unset|rgba\(.*, 0\)|)$/
/** The colour that shows: an element's own, or that of what is around it. */
const shown = (own: string, around = '') => (none.test(own) ? around : own)

/** A block with a ground of its own, such as the head of an answered mail. */
export const isBox = ({ tagName, style }: HTMLElement): boolean =>
  tagName === 'DIV' && (shown(style.backgroundColor) !== '' || style.backgroundImage.includes('('))

function paint(element: Node, letters = '', ground = ''): void {
  for (const part of Array.from(element.childNodes)) {
    if (part instanceof Text) {
      const style = colourStyle(letters, ground)
      if (!style) continue
      const span = document.createElement('span')
      span.setAttribute('style', style)
      // Blanks that begin a line stay beside its break: by that the editing library leaves them out.
      const text = part.previousSibling?.nodeName === 'BR' ? part.splitText(part.data.search(/[^ \t\n]|$/)) : part
      text.replaceWith(span)
      span.append(text)
    } else if (part instanceof HTMLElement) {
      const { style, tagName } = part
      const color = style.color || part.getAttribute('color') || ''
      const inner = !color && ownLook.test(tagName) ? '' : shown(color, letters)
      const below = shown(style.backgroundColor || part.getAttribute('bgcolor') || '', ground)
      if (isBox(part)) {
        // It keeps its own colours.
        paint(part, inner === color ? '' : inner)
      } else if (tagName === 'TABLE') {
        // It stays as it is, and looks as it did.
        style.color = inner
        style.backgroundColor = below
      } else {
        paint(part, inner, below)
        style.color = style.backgroundColor = ''
      }
    }
  }
}

/**
 * Gives each text its colours in a plain `span` of its own, wherever they stood. So the editor still knows them where an
 * input method has just written, which leaves the elements around as they were or takes them apart.
 */
export function ownColours(html: string): string {
  const holder = document.createElement('template')
  holder.innerHTML = html
  paint(holder.content)
  return holder.innerHTML
}
