import type { PageLoader } from '@/platform/window/types'

const built = import.meta.glob<{ default: never }>(['../pages/**/*.vue', '!../pages/**/parts/**'])

/** Finds a page where its route says; one page answers for all that aren't built yet. */
export const loadPage: PageLoader = (path) => built[`../${path}.vue`] ?? (() => import('./NotBuilt.vue'))
