/*
 * Starts the app: it opens the store, hands the window its routes and guards, mounts the root
 * component, launches the main app and then opens the first page. The import below comes first
 * because modules run in import order, so its effects are in place before the others load.
 */
import './platform/older'
import { createApp } from 'vue'
import App from './App.vue'
import { loadPage } from './app/pages'
import { routes } from './app/routes'
import { tabBar } from './app/tabBar'
import './app/theme.css'
import { getUserStorageSync } from './pages/service/currentUser'
import { followDays } from './pages/service/dates'
import mainApp from './pages/service/mainApp'
import { handMenuEntryOn } from './pages/service/areaRights'
import { mayOpen } from './pages/service/session'
import { isNativeApp, onBackKey, putAppAway, showKeyboardBar } from './platform/device'
import { returnToPage } from './platform/returning'
import { openStore } from './platform/store'
import { followTextSize } from './platform/textSize'
import { confirmResources } from './platform/updates'
import { openFirst, pressBack, startWindow } from './platform/window'

async function start(): Promise<void> {
  // All that follows waits for this, including the synchronous look for a stored user.
  await openStore()
  // The sign-in page's code comes while the app gets ready.
  if (!getUserStorageSync()) void loadPage('pages/login/login')?.()
  // Before the pages come to the front again.
  followDays()
  startWindow({
    routes,
    tabBar,
    load: loadPage,
    mayOpen,
    handOn: handMenuEntryOn,
    ...(isNativeApp && { leaveApp: putAppAway }),
  })
  void onBackKey(pressBack)
  void showKeyboardBar()
  followTextSize()
  createApp(App).mount('#app')
  mainApp.launch()
  await openFirst()
  // Begins only once the first page has opened; nothing waits for its end.
  void returnToPage()
  void confirmResources()
}

void start()
