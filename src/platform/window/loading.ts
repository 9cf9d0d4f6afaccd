import { markRaw } from 'vue'
import { sendRequest } from '../http'
import type { OpenPage } from './openPage'
import { showToast } from './screen'
import type { PageLoader, RouteName } from './types'

let find: PageLoader = () => undefined
export const loadPagesBy = (loader: PageLoader) => void (find = loader)

const replaced = '应用已更新，点击重新加载'

/** Fetches the page's code; a failure (no network yet) is shown on the page, which offers another try. */
export async function loadPage(page: OpenPage): Promise<void> {
  const load = find(page.route.path)
  try {
    page.state.fault = ''
    page.early = undefined
    page.component.value = markRaw((await load!()).default)
  } catch (error) {
    fail(page, (await areReplaced()) ? replaced : '页面加载失败，点击重试', error)
  }
}

/** What a tap does on a page that can't be shown. After a reload, the address brings it back. */
export function tryAgain(page: OpenPage): void {
  if (page.state.fault === replaced) location.reload()
  else void loadPage(page)
}

/** Tells that a part of a page that stands, such as its editor, can't be fetched. */
export async function missPart(page: OpenPage): Promise<void> {
  // What can't be fetched may be the question itself.
  if (page.state.questions.length || !(await areReplaced()))
    return showToast({ icon: 'none', title: '加载失败，请重新打开本页', mask: false }, 2500)
  page.state.questions.push({
    title: '应用已更新',
    message: '重新加载后可继续使用，未保存的内容会丢失。',
    options: ['重新加载', '取消'],
    form: 'dialog',
    resolve: (choice) => choice === 0 && location.reload(),
  })
}

/** Whether newer files have taken the place of those that this window has begun with. */
async function areReplaced(): Promise<boolean> {
  const entryOf = (page: Document) => page.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const { body } = await sendRequest(location.href, { cache: 'no-cache', timeLimit: 5000 })
    const entry = entryOf(new DOMParser().parseFromString(String(body), 'text/html'))
    return Boolean(entry) && entry !== entryOf(document)
  } catch {
    return false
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

/** Fetches what any page may need at once, for a window that stays open while the files on the web server change. */
export async function fetchParts(): Promise<void> {
  await idle()
  await Promise.all([import('./PagePreview.vue'), import('./PageQuestion.vue')]).catch(() => {})
}

/** Fetches the code of pages that the user is likely to open next, one by one while the phone is idle. */
export async function prefetch(...paths: RouteName[]): Promise<void> {
  for (const path of paths) {
    await idle()
    await find(path)?.().catch(() => {})
  }
}
