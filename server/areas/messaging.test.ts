// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { connectMessaging, type EngineMessage } from '../../src/platform/messaging.ts'
import { web } from '../core/http.ts'
import { pushClientOf } from '../core/push.ts'
import './messaging.ts'

/** What the engine needs of a browser's connection. */
class Connection extends EventTarget {
  /**
   * A constructor can't wait, so reading runs on in the background while the caller attaches its
   * listeners.
   */
  constructor(address: string) {
    super()
    void this.read(address)
  }

  async read(address: string): Promise<void> {
    const stream = (await fetch(address)).body!.pipeThrough(new TextDecoderStream())
    for await (const text of stream as never as AsyncIterable<string>) {
      // Expects a whole event in one chunk. A chunk without both lines gives no match, leaves data
      // undefined and is passed over.
      const [, type, data] = /event: (.*)\ndata: (.*)/.exec(text) ?? []
      if (data) this.dispatchEvent(new MessageEvent(type!, { data }))
    }
  }
}

it('carries messages between two people and keeps their history', async () => {
  // Requests go straight to the server's routes without a network; only the path is kept, so a
  // query would be lost.
  vi.stubGlobal('fetch', (address: string, options: RequestInit) => web.request(new URL(address).pathname, options))
  vi.stubGlobal('EventSource', Connection)
  const arrived: EngineMessage[] = []
  const lin = (await connectMessaging('3', (message) => arrived.push(message)))!
  // Ties the stored client id to person 3 before the second connection is made, as both share one
  // localStorage.
  pushClientOf(3, localStorage.getItem('push-client')!)
  const zhou = (await connectMessaging('2', () => {}))!

  const text = (value: string) => ({ messageType: 2, text: value })
  for (const word of ['早', '在吗', '开会']) await zhou.send({ type: 'private', targetId: '3' }, text(word))
  await vi.waitFor(() => expect(arrived).toHaveLength(3))
  expect(arrived[0]).toMatchObject({ senderUserId: '2', targetId: '2', text: '早' })

  const own = await lin.send({ type: 'private', targetId: '2' }, text('来了'))
  const chat = { type: 'private', targetId: '2' } as const
  const texts = async (before?: number) => (await lin.history(chat, before, 2)).map((message) => message.text)
  expect(await texts()).toEqual(['来了', '开会'])
  // The time given is itself excluded: the third message was on the first page, so this page goes
  // on with the second and the first.
  expect(await texts(arrived[2]!.sentTime)).toEqual(['在吗', '早'])
  expect(own).toMatchObject({ senderUserId: '3', targetId: '2' })
  expect(await zhou.history({ type: 'private', targetId: '7' })).toEqual([])
})
