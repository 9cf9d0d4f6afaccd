import { type Component, createApp, h, nextTick } from 'vue'
import { OpenPage, pageKey } from '../src/platform/window/openPage'

/** Runs what a page's setup would run, on a page that is in front; for unit tests of what pages use. */
export function inPage<Result>(
  setup: () => Result,
  values: Record<string, string> = {},
): { result: Result; page: OpenPage; close: () => void } {
  const page = new OpenPage({ path: 'pages/test/test' }, values, undefined)
  let result!: Result
  const app = createApp({
    setup() {
      result = setup()
      return () => null
    },
  })
  app.provide(pageKey, page)
  app.mount(document.createElement('div'))
  page.mounted = true
  page.setShown(true)
  const close = () => {
    page.close()
    app.unmount()
  }
  return { result, page, close }
}

/** Draws a control on a page, with properties that may change; `tap` finds a part by its text or its label. */
export function drawInPage(
  control: Component,
  properties: () => Record<string, unknown>,
  values: Record<string, string> = {},
) {
  const root = document.createElement('div')
  const page = new OpenPage({ path: 'pages/test/test' }, values, undefined)
  createApp({ render: () => h(control, properties()) })
    .provide(pageKey, page)
    .mount(root)
  const parts = (text: string) =>
    [...root.querySelectorAll<HTMLElement>('button, li, .van-cell')].filter(
      (part) => part.textContent!.includes(text) || part.getAttribute('aria-label') === text,
    )
  const tap = async (text: string) => {
    for (let wait = 0; wait < 20 && !parts(text).length; wait++) await new Promise((resolve) => setTimeout(resolve, 5))
    parts(text).at(-1)!.click()
    await nextTick()
  }
  return { page, root, tap }
}
