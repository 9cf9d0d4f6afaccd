import { currentUser, getUserStorageSync } from './currentUser'
import type { Id } from './people'
import { ask, type Envelope, request } from './request'

interface ButtonRightsAnswer {
  /** The rights that the user has under the menu entry; empty for none. */
  buttonLsit: { id: string }[] | undefined
}

declare module './endpoints' {
  interface Endpoints {
    userButtonPermission: { sent: { userId: Id; buttonId: Id }; result: ButtonRightsAnswer }
  }
}

/** Asks which rights the user has under a menu entry. Fails with "err" when no answer comes. */
export async function ButtonPermission(menuEntryId: string | number): Promise<{ data: Envelope<ButtonRightsAnswer> }> {
  const user = getUserStorageSync()
  if (!user) throw 'err'
  try {
    return { data: await request('userButtonPermission', { userId: user.user_id, buttonId: menuEntryId }) }
  } catch {
    throw 'err'
  }
}

/** The user's right codes under a menu entry; none without an entry. */
export async function rightCodes(menuEntryId: string | number | undefined): Promise<Set<string>> {
  if (menuEntryId === undefined || menuEntryId === '') return new Set()
  const { user_id: userId } = currentUser()
  const answer = await ask('userButtonPermission', { userId, buttonId: menuEntryId })
  return new Set((answer?.buttonLsit ?? []).map((right) => String(right.id)))
}
