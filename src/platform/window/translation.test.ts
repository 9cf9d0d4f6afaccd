// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { createApp, createVNode, nextTick, shallowRef, Text } from 'vue'
import { translate } from '../../../tests/translate'
import { keepTranslated } from './translation'

it('texts side by side that change, empty, move and go are read as they are, translated and in the original', async () => {
  // The translator goes on for as long as the page stands.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const texts = shallowRef<Record<string, string>>({ a: '周报 1', b: '周报 2' })
  const Texts = () => Object.entries(texts.value).map(([key, text]) => createVNode(Text, { key }, text))
  createApp(Texts).mount(document.body)
  keepTranslated()
  const { showOriginal } = translate()
  const original = () => Object.values(texts.value).join('')
  const translated = () =>
    vi.waitFor(() => expect(document.body.textContent).toBe(original().replaceAll('周报', 'weekly')))

  const changes: Record<string, string>[] = [
    { a: '周报 3', b: '周报 2' },
    { a: '', b: '周报 2' },
    { a: '周报 4', b: '周报 2' },
    { b: '周报 2', a: '周报 4' },
    { b: '周报 5', a: '周报 4' },
    { a: '周报 4', c: '' },
    { a: '周报 4' },
  ]
  for (const asksForOriginal of [false, true])
    for (const next of changes) {
      await translated()
      if (asksForOriginal) showOriginal()
      texts.value = next
      await nextTick()
      if (asksForOriginal) expect(document.body.textContent).toBe(original())
    }
  await translated()
})
