// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { readStore, writeStore } from '@/platform/store'
import { type ServerUserRecord, setUserStorage } from '@/pages/service/currentUser'
import { shelfOf } from './shelf'

it('a window in which nothing was written leaves the text of another one in the store', async () => {
  vi.useFakeTimers()
  const user = { id: 3, name: '林小雨' } as ServerUserRecord
  writeStore('lastUser', '3')
  setUserStorage(user)
  shelfOf('3 27')
  const text = { text: '到了', arrived: [] }
  writeStore('unsent 3 27', text)
  setUserStorage({ ...user, phone: '13800000003' })
  await nextTick()
  vi.runAllTimers()
  expect(readStore('unsent 3 27')).toEqual(text)
})
