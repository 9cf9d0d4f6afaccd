// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { download } from '@/platform/http'
import { storeInBucket, TooLarge } from './upload'

vi.mock('@/platform/device', () => ({ isNativeApp: true }))

const signed = { OSSAccessKeyId: 'id', signature: 'text' }
const signInPage = new Response('<html>Wi-Fi', { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('takes a file for stored or fetched only by what its server answers, not by a page from the way there', async () => {
  const stored = { signer: Response.json(signed), storage: new Response('') }
  const cases: [name: string, answers: typeof stored, outcome: unknown][] = [
    ['stored', stored, expect.stringMatching(/All\/a\.jpg$/)],
    ['a page for the storage', { ...stored, storage: signInPage }, 'failed'],
    ['a page for the signer', { ...stored, signer: signInPage }, 'failed'],
    ['refused', { ...stored, storage: new Response('AccessDenied', { status: 403 }) }, 'failed'],
    ['too large', { ...stored, storage: new Response('', { status: 413 }) }, '文件太大，服务器无法接收'],
  ]
  for (const [name, { signer, storage }, outcome] of cases) {
    vi.stubGlobal('fetch', async (url: string) => (url.endsWith('signer') ? signer : storage).clone())
    const result = await storeInBucket(new Blob(['x']), 'All/a.jpg').catch((error: unknown) =>
      error instanceof TooLarge ? error.message : 'failed',
    )
    expect(result, name).toEqual(outcome)
  }
  vi.stubGlobal('fetch', async () => signInPage.clone())
  await expect(download('https://files.example/a.docx')).rejects.toThrow('a web page')
})

it('a phone sends two files at a time, each under a plain name of its own, and none that is too large for it', async () => {
  const sent: string[] = []
  const names = new Set<string>()
  // As on a phone, an upload that was taken back goes on.
  vi.stubGlobal('fetch', async (url: string, { body }: { body: FormData }) => {
    if (url.endsWith('signer')) return Response.json(signed)
    const { name } = body.get('file') as File
    names.add(name)
    sent.push(`${String(body.get('key'))} ${name.replace(/^[^.]+/, 'N')}`)
    return new Promise(() => {})
  })
  const [first, second] = [new AbortController(), new AbortController()]
  const uploads = ['上.JPG', '2.docx', '3'].map((name) => storeInBucket(new Blob(['x']), name, first.signal))
  await vi.waitFor(() => expect(sent).toEqual(['上.JPG N.JPG', '2.docx N.docx']))
  const last = storeInBucket(new Blob(['x']), '4', second.signal)
  first.abort()
  await expect(Promise.allSettled(uploads)).resolves.toMatchObject(
    Array.from({ length: 3 }, () => ({ status: 'rejected' })),
  )
  await vi.waitFor(() => expect(sent.slice(2)).toEqual(['4 N']))
  second.abort()
  await expect(last).rejects.toThrow()
  expect(names.size).toBe(3)

  const film = Object.defineProperty(new Blob(), 'size', { value: 50 * 1024 * 1024 + 1 })
  await expect(storeInBucket(film, 'a.mp4')).rejects.toThrow('50MB')
})

it('two uploads on a dead connection hold up the others for a minute, and go on themselves; who waits can give up', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const answers: ((answer: Response) => void)[] = []
  vi.stubGlobal('fetch', (url: string) =>
    url.endsWith('signer') ? Response.json(signed) : new Promise<Response>((resolve) => answers.push(resolve)),
  )
  const uploads = ['1', '2', '3', '4'].map((name) => storeInBucket(new Blob(['x']), name))
  const given = new AbortController()
  const last = storeInBucket(new Blob(['x']), '5', given.signal)
  await vi.advanceTimersByTimeAsync(59_000)
  expect(answers).toHaveLength(2)
  given.abort()
  await expect(last).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(2000)
  expect(answers).toHaveLength(4)
  for (const answer of answers) answer(new Response(''))
  await expect(Promise.all(uploads)).resolves.toHaveLength(4)
})
