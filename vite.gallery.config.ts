import { mergeConfig } from 'vite'
import app from './vite.config.ts'

/** The gallery of controls and the pages on which the window layer is tried; never part of the built app. */
export default mergeConfig(app, {
  root: 'gallery',
  publicDir: '../public',
  build: {
    outDir: '../dist-gallery',
    emptyOutDir: true,
    // The bare page is what the benchmark measures the app against.
    rolldownOptions: { input: ['gallery/index.html', 'gallery/bare.html'] },
  },
})
