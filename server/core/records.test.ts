/*
 * Tests the record store against real SQLite files, including what survives a restart. Each
 * `start` copies the folder of the start before into a new one and loads the modules afresh, so
 * data builds up from test to test in the order they stand.
 */
import { cpSync, existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'

const home = mkdtempSync(join(tmpdir(), 'wenvora-records-'))
afterAll(() => rmSync(home, { recursive: true }))
let starts = 0

/** The modules as a freshly started server has them, over what the one before has left in its file. */
async function start() {
  // The first start looks for folder 0, finds none and works in folder 1; the second copies 1 into
  // 2. A copy is needed because the earlier modules still hold their own folder locked.
  const [before, folder] = [join(home, String(starts)), join(home, String(++starts))]
  if (existsSync(before)) cpSync(before, folder, { recursive: true })
  vi.stubEnv('DATA_DIR', folder)
  // Without this the import would return the modules already loaded, still bound to the former
  // folder.
  vi.resetModules()
  return { ...(await import('./records.ts')), ...(await import('./database.ts')) }
}

it('takes back what a failed transaction changed, also in memory', async () => {
  const { afterwards, records, transaction } = await start()
  const told: string[] = []
  const notes = records<{ text: string }>('notes')
  const [kept, gone] = [notes.add({ text: 'one' }), notes.add({ text: 'two' })]
  const work = () =>
    transaction(() => {
      notes.patch(kept.id, { text: 'changed' })
      notes.remove(gone.id)
      // The inner transaction succeeds, yet its record must go too when the outer one throws.
      transaction(() => notes.add({ text: 'three' }))
      afterwards(() => told.push('three'))
      throw new Error('refused')
    })
  expect(work).toThrow('refused')
  expect(notes.where()).toEqual([kept, gone])
  transaction(() => {
    afterwards(() => told.push('stands'))
    // Empty here also proves that the callback of the failed transaction was dropped.
    expect(told).toEqual([])
  })
  expect(told).toEqual(['stands'])
  // The async function removes the record before its promise comes back, so the refusal must also
  // undo that; the restart below reads the file to prove it.
  expect(() => transaction(async () => notes.remove(kept.id))).toThrow('wait')
  expect((await start()).records('notes').where()).toEqual([kept, gone])
})

it('keeps what the file holds when the disk is full', async () => {
  const { database, records, transaction } = await start()
  const letters = records<{ text: string }>('letters')
  const kept = letters.add({ text: 'one' })
  const { page_count: pages } = database.prepare('PRAGMA page_count').get() as { page_count: number }
  // Leaves room for two more pages, while the loop writes about 500,000 characters.
  database.exec(`PRAGMA max_page_count = ${pages + 2}`)
  const work = () => {
    letters.patch(kept.id, { text: 'changed' })
    for (let count = 0; count < 100; count++) letters.add({ text: 'x'.repeat(5000) })
  }
  expect(() => transaction(work)).toThrow('full')
  expect(letters.where()).toEqual([kept])
})

it('lets no second server work on the same folder', async () => {
  await start()
  vi.resetModules()
  await expect(import('./database.ts')).rejects.toMatchObject({ code: 'SQLITE_BUSY' })
})

it('never gives an id twice', async () => {
  let { records } = await start()
  const highest = records('tasks').add({}).id
  records('tasks').remove(highest)
  expect(records('tasks').add({}).id).toBe(highest + 1)
  // With no record left, the next id can only come from the stored last id.
  records('tasks').removeWhere({})
  ;({ records } = await start())
  expect(records('tasks').add({}).id).toBe(highest + 2)

  // Both kinds draw on the row of `projects`, so their ids interleave.
  const [projects, nodes] = [records('projects'), records('nodes', 'projects')]
  expect([projects, nodes, projects].map((kind) => kind.add({}).id)).toEqual([1, 2, 3])
})

it('lists records in the order of their ids, whenever they came', async () => {
  const { records } = await start()
  const ids = () =>
    records('people')
      .where()
      .map(({ id }) => id)
  // Adding 2 after 5 marks the kind as unordered, and the next `where` sorts it.
  for (const id of [5, 2, 9]) records('people').add({ id })
  expect(ids()).toEqual([2, 5, 9])
})
