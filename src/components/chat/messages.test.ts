// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { Refusal } from '@/pages/service/request'
import { inPage } from '../../../tests/inPage'
import { type ChatMessage, useMessages } from './messages'

/** A chat on a server with pages of five messages, and what the phone shows of it. */
function chatOf(count: number) {
  const stored: ChatMessage[] = []
  const say = () => {
    const message = { id: String(stored.length + 1) } as ChatMessage
    stored.push(message)
    return message
  }
  for (let index = 0; index < count; index++) say()
  let offline = false
  /** Asked pages, answered when the test says so. */
  const waiting: (() => void)[] = []
  const server = { slow: false, clamped: false }
  const page = (index: number) => {
    const last = Math.max(0, Math.ceil(stored.length / 5) - 1)
    const end = stored.length - (server.clamped ? Math.min(index, last) : index) * 5
    return stored.slice(Math.max(0, end - 5), Math.max(0, end)).map((message) => ({ ...message }))
  }
  const { result: list } = inPage(() =>
    useMessages(async (index) => {
      if (offline) throw new Refusal('网络错误', 0)
      const answer = page(index)
      if (server.slow) await new Promise<void>((resolve) => waiting.push(resolve))
      return answer
    }),
  )
  const shown = () => list.rows.map(({ id }) => Number(id))
  const from = (first: number) => Array.from({ length: stored.length - first + 1 }, (_, index) => first + index)
  const setOffline = (value: boolean) => (offline = value)
  return { list, say, server, waiting, shown, from, setOffline }
}

it('reaches the beginning with every message once, while others and the user write on', async () => {
  const { list, say, shown, from } = chatOf(23)
  await list.refresh()
  expect(shown()).toEqual(from(19))
  list.add(say())
  await list.older()
  // More than a page has come since: the next pages hold only what shows already.
  for (let index = 0; index < 4; index++) say()
  await list.refresh()
  for (let index = 0; index < 3; index++) list.add(say())
  while (list.state !== 'end') await list.older()
  expect(shown()).toEqual(from(1))
})

it('asks a failed page again', async () => {
  const { list, shown, from, setOffline } = chatOf(12)
  setOffline(true)
  await list.refresh()
  expect(list.state).toBe('failed')
  setOffline(false)
  await list.older()
  setOffline(true)
  await list.older()
  expect([list.state, shown()]).toEqual(['failed', from(8)])
  setOffline(false)
  await list.older()
  expect(shown()).toEqual(from(3))
})

it('keeps what was sent while an older answer was on its way', async () => {
  const { list, say, server, waiting, shown, from } = chatOf(3)
  await list.refresh()
  server.slow = true
  const late = list.refresh()
  await Promise.resolve()
  list.add(say())
  waiting.shift()!()
  await late
  expect(shown()).toEqual(from(1))
})

it('begins anew after a long absence, rather than with a gap', async () => {
  const { list, say, shown, from } = chatOf(10)
  await list.refresh()
  for (let index = 0; index < 7; index++) say()
  // What the user writes first thing hides the gap no less.
  list.add(say())
  await list.refresh()
  expect(shown()).toEqual(from(14))
  while (list.state !== 'end') await list.older()
  expect(shown()).toEqual(from(1))
})

it('ends where a server answers its last page for every later one', async () => {
  const { list, server, shown, from } = chatOf(8)
  server.clamped = true
  await list.refresh()
  while (list.state !== 'end') await list.older()
  expect(shown()).toEqual(from(1))
})
