import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The browser that the tests drive: the one that CHROMIUM names, else the first found on PATH. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
  const folders = (process.env.PATH ?? '').split(delimiter)
  // Macs keep their programs elsewhere.
  const apps = ['Chromium', 'Google Chrome'].map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`)
  return [...folders.flatMap((folder) => names.map((name) => join(folder, name))), ...apps].find((path) =>
    existsSync(path),
  )
}
