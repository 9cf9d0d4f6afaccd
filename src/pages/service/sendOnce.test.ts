// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { Refusal } from './request'
import { useListedOnce, useSendOnce } from './sendOnce'

test('what may have arrived is looked for before it is sent again', async () => {
  const stored: string[] = []
  const send = (fate: 'heard' | 'unheard' | 'lost') => async () => {
    if (fate !== 'lost') stored.push('好')
    if (fate !== 'heard') throw new Refusal('网络错误')
  }
  const look = async () => stored.length > 0
  const offline = async () => {
    throw new Refusal('网络错误')
  }

  const once = useSendOnce()
  await expect(once(send('lost'), look)).rejects.toThrow('网络错误')
  await expect(once(send('unheard'), offline)).rejects.toThrow('网络错误')
  // Without a look nothing is sent.
  await expect(once(send('heard'), offline)).rejects.toThrow('网络错误')
  await once(send('heard'), look)
  expect(stored).toHaveLength(1)
  // The next one is another.
  await once(send('heard'), look)
  expect(stored).toHaveLength(2)
})

test('what the list holds once more has arrived; what was changed since is sent as another', async () => {
  const stored = ['周报']
  let fate = 'unheard'
  let online = true
  const send = useListedOnce({
    send: async ({ title }: { title: string; text: string }) => {
      stored.push(title)
      if (fate === 'unheard') throw new Refusal('网络错误')
    },
    read: async () => {
      if (!online) throw new Refusal('网络错误')
      return stored.slice()
    },
    same: (row, { title }) => row === title,
  })
  await send({ title: '周报', text: '初稿' })
  expect(stored).toHaveLength(2)

  online = false
  await expect(send({ title: '月报', text: '初稿' })).rejects.toThrow('网络错误')
  online = true
  fate = 'heard'
  await send({ title: '月报', text: '改过' })
  expect(stored).toHaveLength(4)
})

test('what stood in a searched list before does not pass for what never arrived', async () => {
  let name = ''
  const send = useListedOnce({
    send: async () => {
      throw new Refusal('网络错误')
    },
    read: async () => ['年度合同'].filter((row) => row === name),
    searched: true,
    same: (row, typed: string) => row === typed,
  })
  name = '年度合同'
  await expect(send(name)).rejects.toThrow('网络错误')
})
