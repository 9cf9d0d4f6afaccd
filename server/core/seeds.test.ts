/*
 * Checks the seed records that modules write while they are being imported. Each test starts with
 * an empty module cache, so that importing runs the seeding again under the clock or data folder
 * set just before.
 */
import { cpSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

beforeEach(() => vi.resetModules())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

it('writes no seed record later than now, also in the first minute of a month', async () => {
  // Only `Date` is faked, so real timers keep running during the imports. Thirty seconds into the
  // month, a seed set at nine o'clock today would already be late.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-01T00:00:30') })
  const areas = readdirSync('server/areas').filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
  for (const area of areas) await import(`../areas/${area.slice(0, -3)}.ts`)
  const { database } = await import('./database.ts')
  const rows = database.prepare('SELECT kind, data FROM records').all() as { kind: string; data: string }[]
  // Without rows the check below would pass with nothing tested.
  expect(rows.length).toBeGreaterThan(1000)
  const late = rows.filter(({ data }) => {
    const { time, creTime, createtime, created, published, sentAt } = JSON.parse(data) as Record<string, unknown>
    // A missing field becomes the text "undefined", which the month prefix rules out.
    const written = [time, creTime, createtime, created, published, sentAt].map(String)
    return written.some((one) => one.startsWith('2026-12') && one > '2026-12-01 00:00:30')
  })
  expect(late).toEqual([])
})

it('leaves out new seeds that lean on records which have gone, but not in a fresh folder', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'wenvora-seeds-'))
  vi.stubEnv('DATA_DIR', folder)
  const copy = `${folder}-later`
  const missing = () => {
    throw new Error('no such supplier')
  }
  const fresh = await import('./company.ts')
  expect(() => fresh.seedOnce('offers', missing)).toThrow('no such supplier')

  // The copy already holds records, so the same failing seed now ends in a warning instead of an
  // error.
  cpSync(folder, copy, { recursive: true })
  vi.stubEnv('DATA_DIR', copy)
  vi.resetModules()
  const later = await import('./company.ts')
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  later.seedOnce('offers', missing)
  expect(warn.mock.calls.join()).toContain('no such supplier')
  for (const one of [folder, copy]) rmSync(one, { recursive: true })
})
