import { Extension } from '@tiptap/core'
import { Plugin, Selection, TextSelection, type Transaction } from '@tiptap/pm/state'

/** Puts the cursor behind a picture or table that has just come, so that the next letter spares it. */
export function goBehind(change: Transaction): Transaction {
  const { doc, selection } = change
  // In the middle of a line the cursor stands before the rest of it by now.
  if (selection instanceof TextSelection) return change
  const behind = selection.to
  if (!doc.nodeAt(behind)?.isTextblock) change.insert(behind, doc.type.schema.nodes.paragraph!.create())
  return change.setSelection(TextSelection.create(change.doc, behind + 1)).scrollIntoView()
}

export const BehindPasted = Extension.create({
  name: 'behindPasted',
  addProseMirrorPlugins: () => [
    new Plugin({
      appendTransaction(changes, _, { selection, tr }) {
        const paste = changes.find((change) => change.getMeta('paste'))
        if (!paste || selection instanceof TextSelection) return null
        // Where another picture or table follows, that one is selected by now.
        paste.mapping.maps
          .at(-1)
          ?.forEach((_from, _to, _start, end) => tr.setSelection(Selection.near(tr.doc.resolve(end), -1)))
        return goBehind(tr)
      },
    }),
  ],
})
