import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const browsers = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
// Macs keep their programs elsewhere.
const apps = ['Chromium', 'Google Chrome'].map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`)

/** The first of these programs that PATH leads to. */
function onPath(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find((path) => existsSync(path))
}

/** Debian's browser without windows: the journeys take a third less of the processor in it. */
export const findShell = () => onPath('chromium-headless-shell')

/** The one that CHROMIUM names, else a whole browser, which draws as a user's does, where there is one. */
export const findChromium = () =>
  process.env.CHROMIUM || onPath(...browsers) || apps.find((path) => existsSync(path)) || findShell()

/** The browser that the journeys run in. */
export const findTestBrowser = () => process.env.CHROMIUM || findShell() || findChromium()
