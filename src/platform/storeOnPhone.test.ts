// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { storedKeys, storeWritten, writeCopy, writeStore } from './store'

vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }))

it("leaves room for the session in a phone's store, whatever lists of a large company are copied", async () => {
  for (const user of [2, 3]) writeCopy(`homelist_book${user}`, 'x'.repeat(1_000_000))
  writeCopy('homelist_book2', 'y'.repeat(1_100_000))
  writeStore('userInfo', ['周'])
  expect(storedKeys()).toEqual(['homelist_book2', 'userInfo'])
  await storeWritten()
})
