/*
 * Starts the gallery as an app of its own: its pages are found by their files, and the app's
 * routes are listed after them. The order in `start` counts: the store opens before the sign-in,
 * which may keep a user, and the window knows its routes before the app is mounted and the first
 * page opened.
 */
import '@/platform/older'
import { createApp } from 'vue'
import App from '@/App.vue'
import { routes } from '@/app/routes'
import '@/app/theme.css'
import { openStore } from '@/platform/store'
import { signInForPickers } from './staff'
import { openFirst, type RouteName, startWindow } from '@/platform/window'
import type { PageLoader, RouteRecord } from '@/platform/window/types'

declare module '@/platform/window/types' {
  interface KnownRoutes extends Record<`pages/contracts/${'list' | 'detail' | 'form' | 'customers'}`, true> {}
}

/** Pages of controls, and those of an area as an example; each by its route. */
const pages = Object.fromEntries(
  Object.entries(import.meta.glob<{ default: never }>(['./pages/*.vue', './contracts/*.vue'])).map(([file, load]) => [
    file.replace('./pages', 'pages/gallery').replace('./contracts', 'pages/contracts').replace('.vue', ''),
    load,
  ]),
)

const home = 'pages/gallery/home'
/**
 * The title is the last part of the path, such as "home" for pages/gallery/home, which is also the
 * only tab among these.
 */
const own: RouteRecord[] = Object.keys(pages).map((path) => ({
  path,
  title: path.split('/').at(-1)!,
  tab: path === home,
}))
/** The app's own pages have their titles here, and no content. */
const load: PageLoader = (path) => pages[path] ?? (() => import('./Elsewhere.vue'))

async function start(): Promise<void> {
  await openStore()
  await signInForPickers()
  startWindow({
    routes: [...own, ...routes],
    tabBar: [{ path: home as RouteName, label: '全部', icon: 'static/icon.svg', selectedIcon: 'static/icon.svg' }],
    load,
  })
  createApp(App).mount('#app')
  await openFirst()
}

void start()
