// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { Refusal } from './request'
import { useSendOnce } from './sendOnce'

test('what may have arrived is looked for before it is sent again', async () => {
  const stored: string[] = []
  const send = (fate: 'heard' | 'unheard' | 'lost') => async () => {
    if (fate !== 'lost') stored.push('好')
    if (fate !== 'heard') throw new Refusal('网络错误', 0)
  }
  const look = async () => stored.length > 0
  const offline = async () => {
    throw new Refusal('网络错误', 0)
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

test('a first try that arrives late counts, though the second is refused for it', async () => {
  let stored = false
  const once = useSendOnce()
  const lost = () => Promise.reject(new Refusal('网络错误', 0))
  await expect(once(lost, async () => stored)).rejects.toThrow('网络错误')
  const refused = () => {
    stored = true
    return Promise.reject(new Refusal('已处理，请勿重复提交', 200, { ret: -1 }))
  }
  await once(refused, async () => stored)
})
