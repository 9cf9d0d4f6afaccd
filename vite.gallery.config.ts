import { mergeConfig } from 'vite'
import app from './vite.config.ts'

/** The gallery of controls and the pages on which the window layer is tried; never part of the built app. */
export default mergeConfig(app, {
  root: 'gallery',
  publicDir: '../public',
  build: {
    outDir: '../dist-gallery',
    emptyOutDir: true,
    // The bare page is what the benchmark measures the app against; it too comes in one file.
    rolldownOptions: {
      input: ['gallery/index.html', 'gallery/bare.html'],
      output: {
        codeSplitting: {
          groups: [{ name: 'bare', test: /gallery\/Bare\.vue$/, includeDependenciesRecursively: true }],
        },
      },
    },
  },
})
