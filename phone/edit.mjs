import { readFileSync, writeFileSync } from 'node:fs'

/**
 * Changes a file that the Capacitor CLI has written: every pair of a text and its replacement. A text that isn't there
 * ends the command, so that a new version of the CLI can't lose a setting unnoticed.
 */
export function edit(path, changes) {
  let text = readFileSync(path, 'utf8')
  for (const [from, to] of changes) {
    const changed = text.replaceAll(from, to)
    if (changed === text) throw new Error(`${path} has changed its form: it holds no ${from}`)
    text = changed
  }
  writeFileSync(path, text)
}
