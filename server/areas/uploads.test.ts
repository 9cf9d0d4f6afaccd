/*
 * Uploads a picture through the web routes, reads it back and deletes it, and tries paths that
 * lead out of the file folder.
 */
import { existsSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { fileFolder } from '../core/files.ts'
import { web } from '../core/http.ts'
import './uploads.ts'

const upload = async (type: string) => {
  const form = new FormData()
  form.set('dirName', 'approval')
  // Only the type says picture, as the content is plain text; the name points one folder up.
  form.set('fileData', new File(['picture'], '../a.png', { type }))
  const answer = await web.request('/admin/sys/approval/approvalUpload', { method: 'POST', body: form })
  return answer.text()
}
const drop = (path: string) => web.request(`/admin/system/notice/delPicture?pictureAddr=${encodeURIComponent(path)}`)

it('keeps pictures, and deletes nothing but them', async () => {
  expect(await upload('text/html')).toContain('"ret":-1')
  const text = await upload('image/png')
  // One backslash precedes the JSON and has to go before parsing.
  expect(text[0]).toBe('\\')
  const path = JSON.parse(text.slice(1)).result.imgUrl as string
  expect(await (await web.request(`/admin${path}`)).text()).toBe('picture')

  // Lies beside the file folder, where a path that climbs out could find it.
  const other = join(fileFolder, '..', 'other')
  writeFileSync(other, '')
  await drop('/upload/../../other')
  await drop('/upload/../other')
  expect(existsSync(other)).toBe(true)
  rmSync(other)
  await drop(path)
  expect((await web.request(`/admin${path}`)).status).toBe(404)
})
