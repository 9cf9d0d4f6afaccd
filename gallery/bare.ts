/*
 * Mounts the `Bare` component alone, without the window that main.ts starts.
 */
import { createApp } from 'vue'
import Bare from './Bare.vue'

createApp(Bare).mount('#app')
