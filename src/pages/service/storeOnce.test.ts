// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { inPage } from '../../../tests/inPage'
import { Refusal } from './request'
import { useStoreOnce } from './storeOnce'

it('sends the first at once where the page shows what stood there, and takes no older one for it', async () => {
  const stored = [{ id: '1', content: '好' }]
  const happened: string[] = []
  const { result: comment } = inPage(() =>
    useStoreOnce({
      add: async ({ content }: { content: string }) => {
        happened.push('sent')
        if (happened.length > 1) stored.push({ id: '2', content })
        throw new Refusal('网络错误', 0)
      },
      listed: {
        atHand: () => [...stored],
        rows: async () => {
          happened.push('read')
          return [...stored]
        },
        shows: ({ content }) => ({ content }),
      },
    }),
  )
  await expect(comment({ content: '好' })).rejects.toThrow('网络错误')
  expect(happened).toEqual(['sent', 'read'])
  await comment({ content: '好' })
  expect(stored).toHaveLength(2)
})

it.each([
  ['reads the list first', {}],
  ['shows it already', { atHand: () => [] }],
])('stores once, without a question, what was tried while the server was away, where a page %s', async (_, read) => {
  let away = true
  const stored: object[] = []
  const answer = async <Answer>(give: () => Answer) => {
    if (away) throw new Refusal('网络错误', 502)
    return give()
  }
  const { result: store } = inPage(() =>
    useStoreOnce({
      add: (fields: { content: string }) => answer(() => stored.push(fields)),
      listed: { ...read, rows: () => answer(() => []), shows: () => ({}) },
    }),
  )
  for (let tries = 0; tries < 2; tries++) await expect(store({ content: '好' })).rejects.toThrow('网络错误')
  away = false
  await store({ content: '好' })
  expect(stored).toHaveLength(1)
})
