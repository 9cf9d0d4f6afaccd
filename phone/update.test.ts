/*
 * Runs the packing script as a child process in a temporary folder, then reads its output with the
 * app's own package check, so both must agree on signature and ZIP layout.
 */
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { isSigned, readEntry } from '../src/platform/packageCheck'

it('packs the pages into an update that the app accepts', { timeout: 60_000 }, async () => {
  const folder = mkdtempSync(join(tmpdir(), 'wenvora-update-'))
  const [key, settings, output] = ['key.pem', 'company.json', 'update.zip'].map((name) =>
    join(folder, name),
  ) as string[]
  const run = () =>
    spawnSync(process.execPath, ['phone/update.mjs', key!, output!], {
      env: { ...process.env, WENVORA_SETTINGS: settings },
      encoding: 'utf8',
    }).stderr
  try {
    writeFileSync(settings!, '{}')
    // With empty settings the first run makes the key, then stops and names the public half on
    // stderr. The second finds that key and the matching setting, so it goes on to write the
    // package.
    const updateKey = /"updateKey": "(.+)"/.exec(run())![1]!
    writeFileSync(settings!, JSON.stringify({ updateKey }))
    run()
    const content = new Uint8Array(readFileSync(output!))
    expect(await isSigned(content.buffer, updateKey)).toBe(true)
    const page = await readEntry(new Blob([content]), 'index.html')
    expect(new TextDecoder().decode(page)).toContain('<title>Wenvora</title>')
  } finally {
    rmSync(folder, { recursive: true })
  }
})
