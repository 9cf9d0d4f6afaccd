import { keepInWindow, readStore, writeStore } from '@/platform/store'
import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import type { CircleFields, CircleMemberProfile, CircleRecord } from './types'

const me = () => currentUser().user_id

// The circle's pages find it here. Each window of a browser may have another one open.
const [circleKey, logoKey] = [keepInWindow('quanziid'), keepInWindow('quanzihead')]

/** The open circle. Read it once, when the page opens: what a page sends belongs to the circle that it shows. */
export const currentCircle = (): Id => readStore<Id>(circleKey) ?? ''
export const enterCircle = (id: Id): void => writeStore(circleKey, id)
/** Address of the open circle's logo, which goes with what is shared from it. */
export const circleLogo = (): string => readStore<string>(logoKey) ?? ''

export async function circle(id: Id): Promise<CircleRecord> {
  const { quanDetial } = await ask('circleDetial', { id })
  const found = quanDetial?.[0]
  if (!found) throw new Refusal('该圈子不存在或已删除', 200, {})
  if (sameId(id, currentCircle())) writeStore(logoKey, found.img)
  return found
}
export const createCircle = (fields: Omit<CircleFields, 'creId' | 'schoolQuan'>) =>
  ask('addCircle', { ...fields, creId: me(), schoolQuan: '' }, { accept: onlyZero })
export const removeCircle = (friendQuanId: Id) => ask('delQuan', { friendQuanId, userId: me() }, { accept: onlyZero })

/** Who acts in the circles: always the signed-in user, by the name and the picture of the profile there. */
export interface ActingMember {
  id: Id
  name: string
  avatar: string
}

/** The user's profile in the circles; nothing before its form was first sent. */
export async function ownProfile(): Promise<CircleMemberProfile | undefined> {
  const userId = me()
  const profile = (await ask('seleUserDetial', { userId })).userQuanList?.[0]
  if (profile && sameId(userId, me())) {
    writeStore('userid', userId)
    writeStore('username', profile.name)
    writeStore('headimg', profile.avatar)
  }
  return profile
}

/** The acting member as far as the phone knows them, without asking the server. */
export function knownMember(): ActingMember {
  const { user_id: id, user_name, user_avatar, useravatar } = currentUser()
  // What lies there may be an earlier user's.
  const read = (key: string) => (sameId(readStore<Id>('userid') ?? '', id) && readStore<string>(key)) || ''
  return { id, name: read('username') || user_name, avatar: read('headimg') || (useravatar && user_avatar) }
}

/** The acting member, for what others will read under their name. */
export async function actingMember(): Promise<ActingMember> {
  if (!sameId(readStore<Id>('userid') ?? '', me())) await ownProfile()
  return knownMember()
}
