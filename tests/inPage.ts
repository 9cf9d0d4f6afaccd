import { createApp } from 'vue'
import { OpenPage, pageKey } from '../src/platform/window/openPage'

/** Runs what a page's setup would run, on a page that is in front; for unit tests of what pages use. */
export function inPage<Result>(
  setup: () => Result,
  values: Record<string, string> = {},
): { result: Result; page: OpenPage } {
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
  return { result, page }
}
