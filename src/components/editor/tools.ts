import type { Editor } from '@tiptap/core'
import justify from 'lucide-static/icons/align-justify.svg'
import bold from 'lucide-static/icons/bold.svg'
import eraser from 'lucide-static/icons/trash-2.svg'
import heading from 'lucide-static/icons/heading-1.svg'
import image from 'lucide-static/icons/image.svg'
import italic from 'lucide-static/icons/italic.svg'
import divider from 'lucide-static/icons/minus.svg'
import rtl from 'lucide-static/icons/pilcrow-left.svg'
import redo from 'lucide-static/icons/redo-2.svg'
import subscript from 'lucide-static/icons/subscript.svg'
import superscript from 'lucide-static/icons/superscript.svg'
import center from 'lucide-static/icons/text-align-center.svg'
import right from 'lucide-static/icons/text-align-end.svg'
import left from 'lucide-static/icons/text-align-start.svg'
import underline from 'lucide-static/icons/underline.svg'
import undo from 'lucide-static/icons/undo-2.svg'
import { goBehind } from './behind'

interface Tool {
  name: string
  icon: string
  use: (editor: Editor) => void
  /** Whether what it does is in force at the cursor. */
  on?: (editor: Editor) => boolean
}

const mark = (name: string, icon: string, type: string, attributes = {}): Tool => ({
  name,
  icon,
  use: (editor) => editor.chain().focus().toggleMark(type, attributes).run(),
  on: (editor) => editor.isActive(type, attributes),
})

/** Sets how the whole paragraph or heading looks; a second tap takes it back. */
const look = (name: string, icon: string, attribute: 'align' | 'direction', value: string): Tool => ({
  name,
  icon,
  use: (editor) => {
    const attributes = { [attribute]: editor.isActive({ [attribute]: value }) ? null : value }
    editor.chain().focus().updateAttributes('paragraph', attributes).updateAttributes('heading', attributes).run()
  },
  on: (editor) => editor.isActive({ [attribute]: value }),
})

/** Puts a picture behind what is selected, and the cursor behind the picture: the next letter spares both. */
export const addPicture = (editor: Editor, src: string): boolean =>
  editor
    .chain()
    .insertContentAt(editor.state.selection.to, { type: 'image', attrs: { src, alt: '图像' } })
    .command(({ tr }) => Boolean(goBehind(tr)))
    .run()

export const tools = (insertPicture: () => void): Tool[] => [
  mark('粗体', bold, 'bold'),
  mark('斜体', italic, 'italic'),
  mark('下划线', underline, 'underline'),
  look('左对齐', left, 'align', 'left'),
  look('居中', center, 'align', 'center'),
  look('右对齐', right, 'align', 'right'),
  look('两端对齐', justify, 'align', 'justify'),
  { name: '撤销', icon: undo, use: (editor) => editor.chain().focus().undo().run() },
  { name: '重做', icon: redo, use: (editor) => editor.chain().focus().redo().run() },
  { name: '分割线', icon: divider, use: (editor) => editor.chain().focus().setHorizontalRule().run() },
  { name: '插入图片', icon: image, use: insertPicture },
  {
    name: '标题',
    icon: heading,
    use: (editor) => editor.chain().focus().toggleHeading({ level: 1 }).run(),
    on: (editor) => editor.isActive('heading', { level: 1 }),
  },
  mark('下标', subscript, 'script', { value: 'sub' }),
  mark('上标', superscript, 'script', { value: 'super' }),
  { name: '清空', icon: eraser, use: (editor) => editor.commands.clearContent(true) },
  look('从右向左', rtl, 'direction', 'rtl'),
]
