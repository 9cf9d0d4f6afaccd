import type { PageLoader } from '@/platform/window/types'

const first = import.meta.glob<{ default: never }>(['../pages/news/home.vue', '../pages/login/login.vue'])

/** Finds a page where its route says; one page answers for all that aren't built yet. */
export const loadPage: PageLoader = (path) =>
  first[`../${path}.vue`] ??
  (async () => {
    const { pages } = await import('./pageTable')
    return (pages[`../${path}.vue`] ?? (() => import('./NotBuilt.vue')))()
  })
