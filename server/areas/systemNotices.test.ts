/*
 * Checks that opening the notice list clears the unread count.
 */
import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import './accounts.ts'
import './systemNotices.ts'

it('keeps read notices in the message tab, with nothing to count', async () => {
  const userId = 3
  const size = async () => {
    const { list } = (await ask('dailNotSeeCount', { userId, type: 0 })).result
    return list.find((entry: { type: number }) => entry.type === 11)?.size
  }
  expect(await size()).toBeGreaterThan(0)
  await ask('getElecicNoticeList', { userId, flag: 2, pageCurrent: 0 })
  // A size of 0 also proves that the entry is still there; a missing entry would give undefined.
  expect(await size()).toBe(0)
})
