// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { drawInPage } from '../../../tests/inPage'
import BottomSheet from '@/components/BottomSheet.vue'
import { useAction } from '@/pages/service/action'
import LongTextRow from './LongTextRow.vue'
import ModelRow from './ModelRow.vue'
import NumberRow from './NumberRow.vue'
import TextRow from './TextRow.vue'

it('nothing is sent while a number that somebody typed can’t be read', async () => {
  const [amount, rate, open] = [ref('约 30 万'), ref(''), ref(true)]
  const sent = vi.fn(async () => {})
  const Form = defineComponent(() => {
    const save = useAction(sent, { mask: true })
    const row = (label: string, model: typeof amount) =>
      h(NumberRow, { label, modelValue: model.value, 'onUpdate:modelValue': (text) => (model.value = String(text)) })
    return () => [
      row('金额', amount),
      h(BottomSheet, { show: open.value }, () => row('税率', rate)),
      h('button', { onClick: () => save() }, '保存'),
    ]
  })
  const { root, tap } = drawInPage(Form, () => ({}))
  const type = async (field: number, text: string) => {
    const input = root.querySelectorAll('input')[field]!
    input.value = text
    input.dispatchEvent(new Event('input'))
    await nextTick()
  }
  const saves = async () => {
    sent.mockClear()
    await new Promise((resolve) => setTimeout(resolve, 400))
    await tap('保存')
    return sent.mock.calls.length
  }

  // What an older record holds goes back as it came.
  expect([await saves(), amount.value]).toEqual([1, '约 30 万'])
  await type(0, '1,5')
  expect([await saves(), amount.value, root.textContent]).toEqual([
    0,
    '1,5',
    expect.stringContaining('请填写正确的数字'),
  ])
  await type(0, '1.5')
  expect(await saves()).toBe(1)
  await type(1, '-5')
  expect(await saves()).toBe(0)
  // Who closes the sheet has given up what was typed there.
  open.value = false
  await nextTick()
  expect(await saves()).toBe(1)
})

it('a number field of a company’s own keeps the zeros of an account’s number', async () => {
  const account = ref('')
  const { root } = drawInPage(ModelRow, () => ({
    kind: 'number',
    label: '收款账号',
    modelValue: account.value,
    'onUpdate:modelValue': (typed: string) => (account.value = typed),
  }))
  const input = root.querySelector('input')!
  input.value = '0200 0492 0920 0012 345'
  input.dispatchEvent(new Event('input'))
  await nextTick()
  input.dispatchEvent(new Event('blur'))
  expect(account.value).toBe('0200049209200012345')
})

it('a stored text that is longer than may be typed stays whole', async () => {
  const changed = vi.fn()
  const { root } = drawInPage(TextRow, () => ({
    label: '名称',
    modelValue: '远山贸易',
    maxlength: 2,
    'onUpdate:modelValue': changed,
  }))
  await nextTick()
  const input = root.querySelector('input')!
  expect([input.value, input.maxLength]).toEqual(['远山贸易', 2])
  expect(changed).not.toHaveBeenCalled()
})

it.each([
  ['input', TextRow],
  ['textarea', LongTextRow],
])('blanks alone are no text in an %s, and stay before the words that follow', async (field, row) => {
  const text = ref('')
  const { root } = drawInPage(row, () => ({
    label: '申请理由',
    modelValue: text.value,
    'onUpdate:modelValue': (typed: string) => (text.value = typed),
  }))
  const input = root.querySelector<HTMLInputElement>(field)!
  const type = async (typed: string, kept = input.value) => {
    input.value = kept + typed
    input.dispatchEvent(new Event('input'))
    await nextTick()
    return text.value
  }
  expect([await type(' '), await type('\u3000')]).toEqual(['', ''])
  // An iPhone takes the letters away before it brings the word.
  input.dispatchEvent(new Event('compositionstart'))
  await type('huilaojia')
  await type('', ' \u3000')
  await type('回老家')
  input.dispatchEvent(new Event('compositionend'))
  expect(text.value).toBe(' \u3000回老家')
  // What the page puts in itself, such as a message that comes back unsent, takes the blanks' place for good.
  await type(' ', '')
  for (const put of ['请假', '']) {
    text.value = put
    await nextTick()
  }
  expect(input.value).toBe('')
})
