import { randomUUID } from 'node:crypto'
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { dataDir } from './database.ts'
import { web } from './http.ts'
import { records } from './records.ts'

/** A folder for stored files; without a data folder (as in unit tests) a temporary one. */
export const folderFor = (kind: string) => join(dataDir || join(tmpdir(), `wenvora-${process.pid}`), kind)
export const fileFolder = folderFor('files')

const stored = records<{ path: string; type: string }>('files')

/** Keeps an uploaded picture and returns its path below the admin server's address. */
export async function keepFile(file: File): Promise<string> {
  mkdirSync(fileFolder, { recursive: true })
  const name = randomUUID()
  writeFileSync(join(fileFolder, name), Buffer.from(await file.arrayBuffer()))
  const path = `/upload/${name}`
  stored.add({ path, type: /^image\/(png|jpeg|gif|webp)$/.test(file.type) ? file.type : 'application/octet-stream' })
  return path
}

/** Deletes a stored file; what was never stored here stays untouched. */
export function dropFile(path: string): void {
  const known = stored.find({ path })
  if (!known) return
  rmSync(join(fileFolder, path.slice('/upload/'.length)), { force: true })
  stored.remove(known.id)
}

web.get('/admin/upload/:name', (context) => {
  const known = stored.find({ path: `/upload/${context.req.param('name')}` })
  if (!known) return context.notFound()
  context.header('Content-Type', known.type)
  context.header('X-Content-Type-Options', 'nosniff')
  return context.body(readFileSync(join(fileFolder, context.req.param('name'))))
})
