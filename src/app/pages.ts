import type { PageLoader } from '@/platform/window/types'

/** Their code comes with the start. */
const first = import.meta.glob<{ default: never }>([
  '../pages/login/login.vue',
  '../pages/news/home.vue',
  '../pages/application/home.vue',
  '../pages/personal/user_info.vue',
])

/** Finds a page where its route says. */
export const loadPage: PageLoader = (path) =>
  first[`../${path}.vue`] ??
  (async () => {
    const { pages } = await import('./pageTable')
    return pages[`../${path}.vue`]!()
  })
