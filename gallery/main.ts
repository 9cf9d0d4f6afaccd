import { createApp } from 'vue'
import App from '@/App.vue'
import { routes } from '@/app/routes'
import '@/app/theme.css'
import { openStore } from '@/platform/store'
import { signInForPickers } from './staff'
import { openFirst, type RouteName, startWindow } from '@/platform/window'
import type { PageLoader, RouteRecord } from '@/platform/window/types'

const files = import.meta.glob<{ default: never }>('./pages/*.vue')
export const names = Object.keys(files).map((file) => file.replace(/^.*\/|\.vue$/g, ''))

const home = 'pages/gallery/home'
const own: RouteRecord[] = names.map((name) => ({ path: `pages/gallery/${name}`, title: name, tab: name === 'home' }))
const load: PageLoader = (path) =>
  files[path.replace('pages/gallery', './pages') + '.vue'] ?? (() => import('@/app/NotBuilt.vue'))

await openStore()
await signInForPickers()
startWindow({
  routes: [...own, ...routes],
  tabBar: [{ path: home as RouteName, label: '全部', icon: 'static/icon.svg', selectedIcon: 'static/icon.svg' }],
  load,
})
createApp(App).mount('#app')
await openFirst()
