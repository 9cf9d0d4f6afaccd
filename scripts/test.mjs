import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { findShell, findTestBrowser } from './chromium.mjs'
import { buildPages, installPackages, root, runPackage } from './run.mjs'

const aptGet = (...args) =>
  spawnSync('apt-get', ['-qq', ...args], { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0
const install = (browser) =>
  aptGet('install', '-y', '--no-remove', '--no-install-recommends', browser, 'fonts-noto-cjk', 'fonts-noto-color-emoji')

/** Installs what the browser tests need where that is possible, else says what is missing. */
function installBrowser() {
  if (process.env.CHROMIUM || findShell()) return
  const found = findTestBrowser()
  // Not every system has the shell: who has a browser is asked to wait for the package server only once.
  const cache = join(root, 'node_modules/.cache')
  const asked = join(cache, 'asked-for-chromium-headless-shell')
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get') && !(found && existsSync(asked))) {
    console.log('Installing Chromium and fonts …')
    aptGet('update')
    if (!install('chromium-headless-shell') && !found) install('chromium')
    mkdirSync(cache, { recursive: true })
    writeFileSync(asked, '')
  }
  if (!findTestBrowser()) {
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
