import type { PageLoader } from '@/platform/window/types'
import Messages from '../pages/news/home.vue'

/** Their code comes with the start; the message tab draws with the very first frame. */
const first: Record<string, () => Promise<{ default: never }>> = {
  ...import.meta.glob<{ default: never }>([
    '../pages/login/login.vue',
    '../pages/application/home.vue',
    '../pages/personal/user_info.vue',
  ]),
  '../pages/news/home.vue': () => Promise.resolve({ default: Messages as never }),
}

/** Finds a page where its route says. */
export const loadPage: PageLoader = (path) =>
  first[`../${path}.vue`] ??
  (async () => {
    const { pages } = await import('./pageTable')
    return pages[`../${path}.vue`]!()
  })
