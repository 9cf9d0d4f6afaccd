// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { type Component, createApp, h, nextTick, shallowReactive } from 'vue'
import { Refusal } from '@/pages/service/request'
import { OpenPage, pageKey } from '@/platform/window/openPage'
import CommentBar from './CommentBar.vue'
import LikeButton from './LikeButton.vue'

/** A control on a page, whose server's answers come when the test wants them. */
function draw(component: Component, fields: Record<string, unknown> = {}) {
  const root = document.createElement('div')
  const asked: unknown[] = []
  let settle = (_refusal?: string) => {}
  const shown = shallowReactive({
    ...fields,
    send: (value: unknown) =>
      new Promise<void>((resolve, reject) => {
        asked.push(value)
        settle = (refusal) => (refusal ? reject(new Refusal(refusal)) : resolve())
      }),
  })
  const app = createApp(() => h(component, shown))
  app.provide(pageKey, new OpenPage({ path: 'pages/test/test' }, {}, undefined)).mount(root)
  // Taps of two minds, not of one finger that taps twice.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0)
  const tap = async () => {
    clock.mockReturnValue(performance.now() + 1000)
    root.querySelector('button')!.click()
    await nextTick()
  }
  const answer = async (refusal?: string) => {
    settle(refusal)
    await new Promise((resolve) => setTimeout(resolve))
  }
  return { root, asked, shown, tap, answer }
}

it('a comment stands in its field until the server has taken it', async () => {
  const { root, asked, tap, answer } = draw(CommentBar)
  const field = root.querySelector('textarea')!
  const type = (text: string) => {
    field.value = text
    field.dispatchEvent(new Event('input'))
  }
  type('  ')
  await tap()
  type('收到')
  await tap()
  await tap()
  expect([asked, field.value]).toEqual([['收到'], '收到'])
  await answer('评论含有不允许的内容')
  expect(field.value).toBe('收到')
  await tap()
  await answer()
  expect([asked, field.value]).toEqual([['收到', '收到'], ''])
})

it('a heart turns over once the server has agreed, and follows the newest figures', async () => {
  const { root, asked, shown, tap, answer } = draw(LikeButton, { liked: false, count: 3 })
  const state = () => [root.querySelector('button')!.getAttribute('aria-pressed'), root.textContent!.trim()].join()
  await tap()
  expect(state()).toBe('false,3')
  await answer('网络错误')
  expect(state()).toBe('false,3')
  await tap()
  await answer()
  expect(state()).toBe('true,4')
  // The page has read its record again before the answer's turn: others have liked it too.
  await tap()
  Object.assign(shown, { liked: true, count: 9 })
  await nextTick()
  Object.assign(shown, { liked: false, count: 8 })
  await nextTick()
  await answer()
  expect([state(), asked]).toEqual(['false,8', [true, true, false]])
})
