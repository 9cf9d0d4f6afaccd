// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { inPage } from '../../../tests/inPage'
import { useRecord } from './record'
import { Gone, Refusal } from './request'

const settled = () => new Promise((resolve) => setTimeout(resolve))

it('offers a record only once it has arrived, and keeps it until an answer lacks it', async () => {
  const answers: (string | Refusal)[] = [
    new Refusal('没有权限'),
    '合同',
    new Refusal('网络错误', 0),
    new Refusal('登录已过期', 200, { ret: -1, msg: '登录已过期' }),
    new Gone('合同已删除'),
  ]
  const { result: record } = inPage(() =>
    useRecord(async () => {
      const answer = answers.shift()!
      if (answer instanceof Refusal) throw answer
      return answer
    }),
  )
  await settled()
  expect([record.state, record.problem, record.value]).toEqual(['failed', '没有权限', undefined])
  await record.load()
  expect([record.state, record.value]).toEqual(['ready', '合同'])
  for (let failures = 2; failures; failures--) {
    await record.load()
    expect([record.state, record.value]).toEqual(['ready', '合同'])
  }
  await record.load()
  expect([record.state, record.problem]).toEqual(['failed', '合同已删除'])
})

it('never shows the figures of one month under another', async () => {
  vi.useFakeTimers()
  const month = ref('03')
  const waiting = new Map<string, (failure?: Refusal) => void>()
  const { result: record } = inPage(() =>
    useRecord(
      () =>
        new Promise<string>((resolve, reject) => {
          const own = month.value
          waiting.set(own, (failure) => (failure ? reject(failure) : resolve(own)))
        }),
      { watch: month },
    ),
  )
  const answer = async (name: string, failure?: Refusal) => {
    waiting.get(name)!(failure)
    await vi.advanceTimersByTimeAsync(0)
  }
  await answer('03')
  month.value = '02'
  await vi.advanceTimersByTimeAsync(200)
  // A quick answer would come without a blink.
  expect([record.state, record.value]).toEqual(['ready', '03'])
  // Who goes on from month to month doesn't keep the first one's figures.
  month.value = '04'
  await vi.advanceTimersByTimeAsync(200)
  expect([record.state, record.value]).toEqual(['loading', undefined])
  month.value = '05'
  await nextTick()
  await answer('05')
  await vi.advanceTimersByTimeAsync(1000)
  expect([record.state, record.value]).toEqual(['ready', '05'])
  month.value = '06'
  await nextTick()
  await answer('06', new Refusal('网络错误', 0))
  expect([record.state, record.value]).toEqual(['failed', undefined])
  vi.useRealTimers()
})
