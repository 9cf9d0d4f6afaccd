import './platform/older'
import { createApp } from 'vue'
import App from './App.vue'
import { loadPage } from './app/pages'
import { routes } from './app/routes'
import { tabBar } from './app/tabBar'
import './app/theme.css'
import { getUserStorageSync } from './pages/service/currentUser'
import mainApp from './pages/service/mainApp'
import { mayOpen } from './pages/service/session'
import { isNativeApp, onBackKey, putAppAway, showKeyboardBar } from './platform/device'
import { openStore } from './platform/store'
import { followTextSize } from './platform/textSize'
import { confirmResources } from './platform/updates'
import { openFirst, pressBack, startWindow } from './platform/window'

async function start(): Promise<void> {
  await openStore()
  // The first page's code comes while the app gets ready.
  void loadPage(getUserStorageSync() ? 'pages/news/home' : 'pages/login/login')?.()
  startWindow({ routes, tabBar, load: loadPage, mayOpen, ...(isNativeApp && { leaveApp: putAppAway }) })
  void onBackKey(pressBack)
  void showKeyboardBar()
  followTextSize()
  createApp(App).mount('#app')
  mainApp.launch()
  await openFirst()
  void confirmResources()
}

void start()
