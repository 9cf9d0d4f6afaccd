// @vitest-environment happy-dom
import { Capacitor } from '@capacitor/core'
import { afterEach, expect, it, vi } from 'vitest'
import { download, isOffline, sendRequest } from './http'
import { Actions } from './window/actions'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

it('waits for a slow file as long as something of it comes, but not for a silent server', async () => {
  vi.useFakeTimers()
  const fetched: string[] = []
  const outcomes: unknown[] = []
  for (const pause of [50_000, 70_000]) {
    let left = 5
    vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
      fetched.push(url)
      const body = new ReadableStream({
        start: (stream) => signal!.addEventListener('abort', () => stream.error(signal!.reason)),
        pull: async (stream) => {
          await new Promise((resolve) => setTimeout(resolve, pause))
          if (!signal!.aborted) stream[left-- ? 'enqueue' : 'close'](new Uint8Array(2))
        },
      })
      return new Response(body)
    })
    const size = download('https://files.example/年会 安排.docx').then(
      (file) => file.size,
      () => 'failed',
    )
    await vi.advanceTimersByTimeAsync(400_000)
    outcomes.push(await size)
  }
  expect(outcomes).toEqual([10, 'failed'])
  // An iPhone fetches no address with blanks or Chinese letters.
  expect(fetched[0]).toBe('https://files.example/%E5%B9%B4%E4%BC%9A%20%E5%AE%89%E6%8E%92.docx')
})

it('fetches the files of older records by https in a browser whose page came so', async () => {
  vi.stubGlobal('location', new URL('https://oa.example:8443/'))
  const fetched: string[] = []
  vi.stubGlobal('fetch', async (url: string) => {
    fetched.push(url)
    return new Response('PDF')
  })
  const phone = vi.spyOn(Capacitor, 'isNativePlatform')
  for (const native of [false, true]) {
    phone.mockReturnValue(native)
    await download('http://oa.example:8443/a.pdf')
  }
  expect(fetched).toEqual(['https://oa.example:8443/a.pdf', 'http://oa.example:8443/a.pdf'])
})

it('believes a phone that it is offline, until an answer comes to what was asked meanwhile', async () => {
  const online = vi.spyOn(navigator, 'onLine', 'get')
  let answer: (response: Response) => void = () => {}
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)))
  for (const [before, offline] of [
    // The network has gone while the last answer was read.
    [true, true],
    [false, false],
  ] as const) {
    online.mockReturnValue(before)
    const sent = sendRequest('https://oa.example/list')
    online.mockReturnValue(false)
    answer(new Response(''))
    await sent
    expect(isOffline()).toBe(offline)
  }
})

it('asks for a connection of its own on Android alone, and only for what an action sends', async () => {
  const marks: (string | null)[] = []
  vi.stubGlobal('fetch', async (_: string, { headers }: RequestInit) => {
    marks.push(new Headers(headers).get('x-wenvora-wait'))
    return new Response('')
  })
  const send = async () => (await sendRequest('https://oa.example/save', { timeLimit: 90_000 })).status === 200
  const act = () => new Actions().run(send)
  const platform = vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android')
  await send()
  await act()
  for (const other of ['ios', 'web']) {
    platform.mockReturnValue(other)
    await act()
  }
  expect(marks).toEqual([null, '90000', null, null])
})
