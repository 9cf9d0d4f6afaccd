// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { clearStore, keepInWindow, readStore, storedKeys, takeOver, writeCopy, writeStore } from './store'

it('clears what a window keeps for itself, also before its page has loaded again', () => {
  writeStore(keepInWindow('draft'), ['甲'])
  expect([readStore('draft'), localStorage.length]).toEqual([['甲'], 0])
  // As after a reload: no page has named this key yet.
  sessionStorage.setItem('wenvora.older', '["乙"]')
  clearStore()
  expect([storedKeys(), sessionStorage.length]).toEqual([[], 0])
})

it('makes room in a full store by what can be fetched again, the largest first, and else keeps values as long as the page', () => {
  const put = Storage.prototype.setItem
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    const others = Object.keys(localStorage).filter((other) => other !== key)
    const size = others.reduce((sum, other) => sum + localStorage.getItem(other)!.length, value.length)
    if (size > 100) throw new DOMException('full', 'QuotaExceededError')
    put.call(this, key, value)
  })
  writeCopy('menu', '菜单')
  writeCopy('picture', 'x'.repeat(60))
  writeStore('form', 'y'.repeat(50))
  expect([readStore('menu'), storedKeys().toSorted()]).toEqual(['菜单', ['form', 'menu']])
  writeCopy('picture', 'x'.repeat(60))
  expect(readStore('picture')).toBeUndefined()
  writeStore('other', 'z'.repeat(60))
  expect([readStore('other'), readStore('form')]).toEqual(['z'.repeat(60), 'y'.repeat(50)])
  // An outdated value would be taken for the newest after a reload.
  writeStore('form', 'y'.repeat(120))
  expect([readStore('form'), localStorage.getItem('wenvora.form')]).toEqual(['y'.repeat(120), null])
  vi.restoreAllMocks()
  clearStore()
  expect([readStore('form'), readStore('other')]).toEqual([undefined, undefined])
})

it('keeps what another window changes out of this one until it is taken over', () => {
  writeStore('user', '甲')
  takeOver('user')
  localStorage.setItem('wenvora.user', '"乙"')
  expect(readStore('user')).toBe('甲')
  takeOver('user')
  expect(readStore('user')).toBe('乙')
})

const denied = () => {
  throw new DOMException('denied', 'SecurityError')
}
it.each([
  ['refuses to show its stores', { get: denied }],
  ['has none', { value: null }],
])('lasts as long as the page where the browser %s', async (_, property) => {
  const places = ['localStorage', 'sessionStorage']
  const before = places.map((place) => [place, Object.getOwnPropertyDescriptor(globalThis, place)!] as const)
  for (const place of places) Object.defineProperty(globalThis, place, { ...property, configurable: true })
  vi.resetModules()
  const store = await import('./store')
  store.takeOver('user')
  for (const key of ['user', 'form', store.keepInWindow('draft')]) store.writeStore(key, key)
  store.writeCopy('menu', '菜单')
  expect(['user', 'form', 'draft'].map(store.readStore)).toEqual(['user', 'form', 'draft'])
  store.clearStore()
  expect(['form', 'draft'].map(store.readStore)).toEqual([undefined, undefined])
  for (const [place, own] of before) Object.defineProperty(globalThis, place, own)
})
