// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { clearStore, keepInWindow, readStore, storedKeys, writeStore } from './store'

it('clears what a window keeps for itself, also before its page has loaded again', () => {
  writeStore(keepInWindow('draft'), ['甲'])
  expect([readStore('draft'), localStorage.length]).toEqual([['甲'], 0])
  // As after a reload: no page has named this key yet.
  sessionStorage.setItem('wenvora.older', '["乙"]')
  clearStore()
  expect([storedKeys(), sessionStorage.length]).toEqual([[], 0])
})
