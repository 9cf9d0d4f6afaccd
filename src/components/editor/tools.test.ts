// @vitest-environment happy-dom
import { Editor } from '@tiptap/core'
import { expect, test } from 'vitest'
import { schema } from './schema'
import { addPicture } from './tools'

test.each([
  ['in an empty text', '', 1, '图图<p>字</p>'],
  ['before a line', '<p>一行</p>', 1, '图图<p>字一行</p>'],
  ['within a line', '<p>一行</p>', 2, '<p>一</p>图图<p>字行</p>'],
  ['behind a line', '<p>一行</p><p>二行</p>', 3, '<p>一行</p>图图<p>字二行</p>'],
])('two pictures %s: what is typed next stands behind them', (_, content, cursor, result) => {
  const editor = new Editor({ extensions: schema, content })
  editor.commands.setTextSelection(cursor)
  addPicture(editor, '1.png')
  addPicture(editor, '2.png')
  editor.commands.insertContent('字')
  expect(editor.getHTML().replace(/<img[^>]*>/g, '图')).toBe(result)
  editor.destroy()
})
