// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { Refusal } from './request'
import { useSendOnce } from './sendOnce'

/** A server that keeps the first decision on each record, on a line that is good, or loses requests or answers. */
function connect(tells: 'decision' | 'closed') {
  const stored = new Map<number, string>()
  const server = { line: 'good' as 'good' | 'lost' | 'unheard' | 'off', requests: 0, late: () => {}, stored }
  const offline = new Refusal('网络错误', 0)
  const shown = vi.fn()
  const decide = useSendOnce(
    async ({ id }: { id: number; read?: number }, choice: string) => {
      server.requests++
      const arrive = () => void (stored.has(id) || stored.set(id, choice))
      server.late()
      if (server.line === 'lost') server.late = arrive
      else if (stored.has(id)) throw new Refusal('已处理，请勿重复提交', 200, { ret: -1 })
      else arrive()
      if (server.line !== 'good') throw offline
    },
    async ({ id }, choice) => {
      if (server.line !== 'good') throw offline
      return tells === 'closed' ? stored.has(id) : stored.get(id) === choice
    },
    shown,
  )
  return { server, decide, shown }
}

for (const tells of ['decision', 'closed'] as const) {
  test(`a decision that may have arrived is looked for, and never taken for another one: the server tells the ${tells}`, async () => {
    const { server, decide, shown } = connect(tells)
    server.line = 'unheard'
    await expect(decide({ id: 1 }, '同意')).rejects.toThrow('网络错误')
    // Without a look nothing is sent.
    await expect(decide({ id: 1 }, '驳回')).rejects.toThrow('网络错误')
    expect(server.requests).toBe(1)

    server.line = 'good'
    // The same record, read anew.
    await expect(decide({ id: 1, read: 2 }, '驳回')).rejects.toThrow('上次的提交已生效')
    expect(shown).toHaveBeenCalledOnce()
    expect([server.requests, server.stored.get(1)]).toEqual([1, '同意'])

    server.line = 'unheard'
    await expect(decide({ id: 2 }, '同意')).rejects.toThrow('网络错误')
    server.line = 'good'
    // Another record is decided on meanwhile.
    await decide({ id: 3 }, '驳回')
    await decide({ id: 2 }, '同意')
    expect([...server.stored.values()]).toEqual(['同意', '同意', '驳回'])
    expect(shown).toHaveBeenCalledOnce()
  })

  test(`a first try that arrives late counts, though the second is refused for it: the server tells the ${tells}`, async () => {
    for (const [second, end] of [
      ['同意', undefined],
      ['驳回', '上次的提交已生效'],
    ] as const) {
      const { server, decide } = connect(tells)
      server.line = 'lost'
      await expect(decide({ id: 1 }, '同意')).rejects.toThrow('网络错误')
      server.line = 'good'
      expect(await decide({ id: 1 }, second).catch(({ message }) => message as string)).toBe(end)
      expect(server.stored.get(1)).toBe('同意')
    }
  })
}

test('what a colleague has decided is refused in the words of the server', async () => {
  const { server, decide } = connect('closed')
  server.stored.set(1, '驳回')
  await expect(decide({ id: 1 }, '同意')).rejects.toThrow('已处理，请勿重复提交')
})
