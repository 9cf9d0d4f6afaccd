import { createApp } from 'vue'
import App from './App.vue'
import { loadPage } from './app/pages'
import { routes } from './app/routes'
import { tabBar } from './app/tabBar'
import './app/theme.css'
import mainApp from './pages/service/mainApp'
import { mayOpen } from './pages/service/session'
import { openStore } from './platform/store'
import { confirmResources } from './platform/updates'
import { openFirst, startWindow } from './platform/window'

await openStore()
startWindow({ routes, tabBar, load: loadPage, mayOpen })
createApp(App).mount('#app')
mainApp.launch()
await openFirst()
void confirmResources()
