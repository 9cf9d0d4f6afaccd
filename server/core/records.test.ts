import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'

const folder = mkdtempSync(join(tmpdir(), 'wenvora-records-'))
vi.stubEnv('DATA_DIR', folder)
afterAll(() => rmSync(folder, { recursive: true }))

/** The modules as a freshly started server has them. */
async function start() {
  vi.resetModules()
  return { ...(await import('./records.ts')), ...(await import('./database.ts')) }
}

it('takes back what a failed transaction changed, also in memory', async () => {
  const { records, transaction } = await start()
  const notes = records<{ text: string }>('notes')
  const [kept, gone] = [notes.add({ text: 'one' }), notes.add({ text: 'two' })]
  const work = () =>
    transaction(() => {
      notes.patch(kept.id, { text: 'changed' })
      notes.remove(gone.id)
      transaction(() => notes.add({ text: 'three' }))
      throw new Error('refused')
    })
  expect(work).toThrow('refused')
  expect(notes.where()).toEqual([kept, gone])
  expect(() => transaction(async () => notes.remove(kept.id))).toThrow('wait')
  expect((await start()).records('notes').where()).toEqual([kept, gone])
})

it('never gives an id twice', async () => {
  let { records } = await start()
  const highest = records('tasks').add({}).id
  records('tasks').remove(highest)
  expect(records('tasks').add({}).id).toBe(highest + 1)
  records('tasks').removeWhere({})
  ;({ records } = await start())
  expect(records('tasks').add({}).id).toBe(highest + 2)

  const [projects, nodes] = [records('projects'), records('nodes', 'projects')]
  expect([projects, nodes, projects].map((kind) => kind.add({}).id)).toEqual([1, 2, 3])
})

it('lists records in the order of their ids, whenever they came', async () => {
  const { records } = await start()
  const ids = () =>
    records('people')
      .where()
      .map(({ id }) => id)
  for (const id of [5, 2, 9]) records('people').add({ id })
  expect(ids()).toEqual([2, 5, 9])
})
