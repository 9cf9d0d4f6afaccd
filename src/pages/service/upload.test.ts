// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { download } from '@/platform/http'
import { storeInBucket } from './upload'

const signed = { OSSAccessKeyId: 'id', signature: 'text' }
const signInPage = new Response('<html>Wi-Fi', { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
afterEach(() => vi.unstubAllGlobals())

it('takes a file for stored or fetched only by what its server answers, not by a page from the way there', async () => {
  const stored = { signer: Response.json(signed), storage: new Response('') }
  const cases: [name: string, answers: typeof stored, outcome: unknown][] = [
    ['stored', stored, expect.stringMatching(/All\/a\.jpg$/)],
    ['a page for the storage', { ...stored, storage: signInPage }, 'failed'],
    ['a page for the signer', { ...stored, signer: signInPage }, 'failed'],
    ['refused', { ...stored, storage: new Response('AccessDenied', { status: 403 }) }, 'failed'],
  ]
  for (const [name, { signer, storage }, outcome] of cases) {
    vi.stubGlobal('fetch', async (url: string) => (url.endsWith('signer') ? signer : storage).clone())
    const result = await storeInBucket(new Blob(['x']), 'All/a.jpg').catch(() => 'failed')
    expect(result, name).toEqual(outcome)
  }
  vi.stubGlobal('fetch', async () => signInPage.clone())
  await expect(download('https://files.example/a.docx')).rejects.toThrow('a web page')
})
