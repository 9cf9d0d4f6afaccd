import { afterEach, expect, test, vi } from 'vitest'
import { Actions, actionsUnderWay } from './actions'

/** An answer that is still to come. */
function later() {
  let come!: (succeeded: boolean) => void
  const answer = new Promise<boolean>((resolve) => (come = resolve))
  return { answer, come }
}

afterEach(() => void vi.useRealTimers())

test('the page waits for a masked action, but nobody longer than ten seconds', async () => {
  vi.useFakeTimers()
  const actions = new Actions()
  const loading = actions.cover('加载中……')
  expect(actions.holdPage).toBe(false)
  loading()

  const sent = later()
  const ended = actions.run(() => {
    const release = actions.cover('保存中……')
    return sent.answer.finally(release)
  })
  expect(actions.holdPage).toBe(true)
  vi.advanceTimersByTime(10_000)
  expect(actions.holdPage).toBe(false)
  actions.turnAway(true)
  sent.come(true)
  expect(await ended).toEqual({ succeeded: true, masked: true, left: true })
  expect(actions.masks).toHaveLength(0)

  // The next one begins anew.
  actions.turnAway(false)
  expect(await actions.run(async () => true)).toEqual({ succeeded: true, masked: false, left: false })
})

test('what is under way counts on all pages until it ends, also by a fault', async () => {
  const [list, form] = [new Actions(), new Actions()]
  const sent = later()
  const saving = form.run(() => sent.answer)
  await expect(list.run(() => Promise.reject(new Error('fault')))).rejects.toThrow('fault')
  expect([actionsUnderWay.value, list.underWay, form.underWay]).toEqual([1, false, true])
  sent.come(false)
  await saving
  expect(actionsUnderWay.value).toBe(0)

  // One that asks its user sends nothing meanwhile.
  const question = later()
  const asking = form.run(() => form.decide(question.answer))
  expect(actionsUnderWay.value).toBe(0)
  question.come(true)
  await asking
  expect(actionsUnderWay.value).toBe(0)
})
