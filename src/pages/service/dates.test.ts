// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { followDays, keepFresh, thisMonth, today } from './dates'

it('moves on the day and the month that a form proposes, but no text that names one, nor what somebody has begun', async () => {
  vi.useFakeTimers({ now: new Date(2026, 1, 28, 12) })
  followDays()
  const nextDay = async () => {
    vi.advanceTimersByTime(24 * 3600_000)
    await nextTick()
  }
  const form = reactive({ month: thisMonth(), lines: [{ day: today() }], subject: `回复：${today()}的报价` })
  keepFresh(form)
  await nextDay()
  const moved = { month: '2026-03', lines: [{ day: '2026-03-01' }], subject: '回复：2026-02-28的报价' }
  expect(form).toEqual(moved)
  await nextDay()
  expect(form.lines).toEqual([{ day: '2026-03-02' }])
  form.subject = '报价'
  await nextDay()
  expect(form.lines).toEqual([{ day: '2026-03-02' }])
  vi.useRealTimers()
})
