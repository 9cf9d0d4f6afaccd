import { existsSync } from 'node:fs'
import { findChromium } from './chromium.mjs'
import { buildPages, installPackages, run, runPackage } from './run.mjs'

/** Installs what the browser tests need where that is possible, else says what is missing. */
function installBrowser() {
  if (findChromium()) return
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium and fonts …')
    run('apt-get', ['update', '-qq'])
    const packages = ['chromium', 'fonts-noto-cjk', 'fonts-noto-color-emoji']
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], {
      stdio: ['ignore', 'ignore', 'inherit'],
    })
  }
  if (!findChromium()) {
    console.error('No browser found for the tests. Install Chromium, or name one: CHROMIUM=/path/to/chrome npm test')
    process.exit(1)
  }
}

installPackages()
installBrowser()
runPackage('oxlint')
runPackage('prettier', '--check', '--log-level', 'warn', '.')
runPackage('vue-tsc', '--noEmit')
runPackage('vitest', 'run')
buildPages({ gallery: true })
runPackage('playwright', 'test')
