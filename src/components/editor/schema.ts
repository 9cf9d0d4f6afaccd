import { Extension, mergeAttributes, Mark, Node } from '@tiptap/core'
import { Image } from '@tiptap/extension-image'
import { Plugin } from '@tiptap/pm/state'
import { StarterKit } from '@tiptap/starter-kit'
import { BehindPasted } from './behind'
import { colourStyle, isBox } from './colours'

/** Alignment and direction of a paragraph or heading. */
const BlockLook = Extension.create({
  name: 'blockLook',
  addGlobalAttributes: () => [
    {
      types: ['paragraph', 'heading'],
      attributes: {
        align: {
          default: null,
          parseHTML: (element) => element.style.textAlign || element.getAttribute('align'),
          renderHTML: ({ align }) => (align ? { style: `text-align: ${align as string}` } : {}),
        },
        direction: {
          default: null,
          parseHTML: (element) => element.getAttribute('dir') || element.style.direction || null,
          renderHTML: ({ direction }) => (direction ? { dir: direction as string } : {}),
        },
      },
    },
  ],
})

/** Letters set below or above the line. */
const Script = Mark.create({
  name: 'script',
  addAttributes: () => ({
    value: { default: 'sub', parseHTML: (element) => (element.tagName === 'SUP' ? 'super' : 'sub'), rendered: false },
  }),
  parseHTML: () => [{ tag: 'sub' }, { tag: 'sup' }],
  renderHTML: ({ mark, HTMLAttributes }) => [
    mark.attrs.value === 'super' ? 'sup' : 'sub',
    mergeAttributes(HTMLAttributes),
    0,
  ],
})

/** Colours of a text within `data-coloured`: its red lines stay red where it is answered. What is typed has none. */
const Colours = Mark.create({
  name: 'colours',
  inclusive: false,
  addAttributes: () => ({
    style: { default: null, parseHTML: ({ style }) => colourStyle(style.color, style.backgroundColor) },
  }),
  parseHTML: () => [
    { tag: '[data-coloured] span', getAttrs: ({ style }) => (style.color || style.backgroundColor) !== '' && null },
  ],
  renderHTML: ({ HTMLAttributes }) => ['span', HTMLAttributes, 0],
  // Else the browser goes on in the colours of what has been deleted, and an input method's first letter would stay.
  addProseMirrorPlugins() {
    const { type } = this
    return [
      new Plugin({
        appendTransaction([change], { doc: before }, { doc, selection: { $from }, storedMarks, tr }) {
          const gone = before.content.size - doc.content.size
          const coloured = gone > 0 && before.rangeHasMark($from.pos, $from.pos + gone, type)
          return coloured && !storedMarks && !change!.getMeta('composition') ? tr.setStoredMarks($from.marks()) : null
        },
      }),
    ]
  },
})

/** A box with a ground of its own, such as the head of an answered mail. */
const Box = Node.create({
  name: 'box',
  group: 'block',
  content: 'block+',
  addAttributes: () => ({ style: { default: null } }),
  parseHTML: () => [{ tag: 'div', getAttrs: (element) => isBox(element) && null }],
  renderHTML: ({ HTMLAttributes }) => ['div', HTMLAttributes, 0],
})

/** A table of a loaded text: it stays as it is, or goes as a whole. Its HTML has been cleaned with the text. */
const Table = Node.create({
  name: 'table',
  group: 'block',
  atom: true,
  addAttributes: () => ({
    html: { default: '', parseHTML: (element) => element.outerHTML, rendered: false },
  }),
  parseHTML: () => [{ tag: 'table' }],
  renderHTML: ({ node }) => {
    const holder = document.createElement('template')
    holder.innerHTML = node.attrs.html as string
    return holder.content.firstElementChild!
  },
})

/** What a text may hold. Links stay where a loaded text has them; typing makes none. */
export const schema = [
  StarterKit.configure({
    link: { openOnClick: false, autolink: false, linkOnPaste: false, protocols: ['http', 'https'] },
  }),
  Image.configure({
    resize: {
      enabled: true,
      directions: ['bottom-right'],
      minWidth: 48,
      minHeight: 48,
      alwaysPreserveAspectRatio: true,
    },
  }),
  BlockLook,
  Script,
  Colours,
  Box,
  Table,
  BehindPasted,
]
