import { markRaw } from 'vue'
import type { OpenPage } from './openPage'
import type { PageLoader, RouteName } from './types'

let find: PageLoader = () => undefined
export const loadPagesBy = (loader: PageLoader) => void (find = loader)

/** Fetches the page's code; a failure (no network yet) is shown on the page, which offers another try. */
export async function loadPage(page: OpenPage): Promise<void> {
  const load = find(page.route.path)
  try {
    page.state.fault = ''
    page.early = undefined
    page.component.value = markRaw((await load!()).default)
  } catch (error) {
    fail(page, '页面加载失败', error)
  }
}

/** The page says why it can't be shown, and offers another try. */
export function fail(page: OpenPage, fault: string, error: unknown): void {
  console.error(`${page.route.path}: ${fault}`, error)
  page.component.value = undefined
  page.state.fault = fault
}

const whenIdle = globalThis.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 300))
/** Waits until the phone has nothing else to do. */
export const idle = () => new Promise<void>((resolve) => whenIdle(() => resolve()))

/** Fetches the code of pages that the user is likely to open next, one by one while the phone is idle. */
export async function prefetch(...paths: RouteName[]): Promise<void> {
  for (const path of paths) {
    await idle()
    await find(path)?.().catch(() => {})
  }
}
