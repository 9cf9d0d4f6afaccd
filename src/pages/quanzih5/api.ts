import { keepInWindow, readStore, writeStore } from '@/platform/store'
import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { Change } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { written } from '@/pages/service/texts'
import {
  type CircleMemberProfile,
  type CircleProfileFields,
  type CircleRecord,
  emptyProfile,
  type Enterprise,
  type EnterpriseFields,
  type NewCircle,
  type Organisation,
  type OrganisationFilter,
} from './types'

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
  if (!found) throw new Gone('该圈子不存在或已删除')
  if (sameId(id, currentCircle())) writeStore(logoKey, found.img)
  return found
}
export const createCircle = (fields: NewCircle) =>
  ask('addCircle', { ...fields, name: fields.name.trim(), creId: me(), schoolQuan: '' }, { accept: onlyZero })
export const removeCircle = (friendQuanId: Id) => ask('delQuan', { friendQuanId, userId: me() }, { accept: onlyZero })

/** Who acts in the circles: always the signed-in user, by the name and the picture of the profile there. */
interface ActingMember {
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
  const { user_id: id, user_name, user_avatar } = currentUser()
  // What lies there may be an earlier user's.
  const read = (key: string) => (sameId(readStore<Id>('userid') ?? '', id) && readStore<string>(key)) || ''
  return { id, name: read('username') || user_name, avatar: read('headimg') || user_avatar }
}

/** The acting member, for what others will read under their name. */
export async function actingMember(): Promise<ActingMember> {
  if (!sameId(readStore<Id>('userid') ?? '', me())) await ownProfile()
  return knownMember()
}

/** What is chosen for who has no profile yet. */
const newProfile = { ...emptyProfile, sex: 0, state: 1 }
export const profileStore: Change<CircleProfileFields> = {
  read: async () => (await ownProfile()) ?? newProfile,
  change: async (id, fields) => {
    await ask('updateUserQuan', { ...fields, imgUrl: '', friendQuan: '', id }, { accept: onlyZero, explains: true })
    // Saved is saved, whether or not it can be read again at once.
    await ownProfile().catch(() => undefined)
  },
}
export const saveBanner = (banner: string) =>
  ask('updateBanner', { banner, id: me() }, { accept: ({ ret }: { ret?: unknown }) => String(ret) === '1' })

const circleMembers = pagedEndpoint('circleIdForUserList', {
  page: 'pageNumber',
  pages: 'result.page.pages',
  rows: 'result.contentList',
})
export const members = (page: number, quanId: Id, condition: string) =>
  circleMembers(page, { quanId, startScholl: '', school: '', trade: '', creTime: '', creId: me(), condition })
export async function member(userId: Id) {
  const { selectQuanUserDetial } = await ask('selectQuanUser', { userId, creId: me(), flag: 0 })
  const found = selectQuanUserDetial?.[0]
  if (!found) throw new Gone('该成员不存在')
  return found
}

const heldCards = pagedEndpoint('selectConcatsList', {
  page: 'pageNumber',
  pages: 'result.page.pages',
  rows: 'result.concatsList',
})
export const cards = (page: number) => heldCards(page, { userId: me() })
export const exchangeCards = (gUserId: Id) =>
  ask('changeUser', { userId: me(), gUserId, flag: 0 }, { accept: onlyZero })
export const holdsCard = async (gUserId: Id) => String((await member(gUserId)).flag) !== '0'
export const removeCard = (gUserId: Id) => ask('changeUser', { userId: me(), gUserId, flag: 1 }, { accept: onlyZero })

const allCircles = pagedEndpoint('selectAllQuanlist', {
  page: 'pageNumber',
  pages: 'result.page.pages',
  rows: 'result.allQuanList',
})
export const organisations = (page: number, flag: OrganisationFilter, condition: string) =>
  allCircles(page, { flag, condition, userId: me() })
export const joinCircle = (friendQuanid: Id) =>
  ask('addQuanForUser', { userId: me(), friendQuanid }, { accept: onlyZero })
export const isMember = async ({ id, name }: Organisation) =>
  (await organisations(0, '', name)).rows?.some((row) => sameId(row.id, id) && String(row.falg) !== '0') ?? false

export const enterprises = (flag: 0 | 1) => ask('selectQuanBussiness', { flag })
export const enterpriseStore: Addition<EnterpriseFields, Enterprise> = {
  add: (fields) =>
    ask(
      'addBusiness',
      { ...fields, busName: fields.busName.trim(), name: '', server: '', schoolDescribe: '', schoolPicture: '' },
      { method: 'FORM', accept: onlyZero },
    ),
  listed: {
    rows: () => enterprises(1),
    shows: ({ name, avatar, ...facts }) => ({ ...facts, busName: name, avatar: written(avatar).split(',') }),
  },
}
