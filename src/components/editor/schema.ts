import { Extension, mergeAttributes, Mark } from '@tiptap/core'
import { Image } from '@tiptap/extension-image'
import { StarterKit } from '@tiptap/starter-kit'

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
]
