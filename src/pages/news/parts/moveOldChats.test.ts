// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { currentUser } from '@/pages/service/currentUser'
import { readPartners, writePartners } from '@/pages/service/im_sdk/partners'
import { memoryDatabase } from '../../../../tests/memoryDatabase'
import { getChatList_old } from './moveOldChats'

const broken = { run: () => Promise.reject(new Error('disk I/O error')), close: async () => {} }
/**
 * Vitest lifts vi.mock above the imports, so the function its factory returns has to be lifted
 * too.
 */
const openDatabase = vi.hoisted(() => vi.fn())
vi.mock('@/platform/database', () => ({ openDatabase }))

it('an older chat stays on the phone while its messages cannot be opened', async () => {
  const { user_id } = currentUser()
  writePartners(user_id, [{ type: 1, userId: 28, userName: '孔令宇', avatar: '', moving: true }])
  // Only the first opening gets the broken database; later ones get one in memory.
  openDatabase.mockReturnValueOnce(broken).mockImplementation(memoryDatabase)
  await getChatList_old(new Set())
  // Without a sentTime and with the store not open, the move returns before removePartner, so the
  // entry waits for the next run.
  expect(readPartners(user_id)).toHaveLength(1)
  // It has none.
  await getChatList_old(new Set())
  expect(readPartners(user_id)).toEqual([])
})
