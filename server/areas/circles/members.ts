/*
 * Answers the requests about members: their profiles, who belongs to a circle, and whose cards
 * somebody holds. Members are shown to others through `seenBy`, which joins defaults, profile and
 * person and decides whether phone and email appear. That decision reads `heldCards`, so taking or
 * returning a card in `changeUser` changes what later requests show. Profiles carry the id of
 * their person, which is why either is found by the user id.
 */
import {
  type CircleMemberEntry,
  type CircleMemberProfile,
  type CircleProfileFields,
  emptyProfile,
} from '../../../src/pages/quanzih5/types.ts'
import { endpoint, gone, ok, pageOf, people, personOf, records } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'
import {
  circleAuthor,
  type CircleProfile,
  circleMembers,
  circlePosts,
  circleProfiles,
  circlesOf,
} from '../../registers/circles.ts'

/** Who holds whose card. One of the two is enough: the other's holder stays as it is. */
export const heldCards = records<{ userId: number; gUserId: number; creTime: string }>('circleCards')

/**
 * Stands in for members without a profile. With `state` 1, phone and email count as restricted
 * until a profile says otherwise.
 */
const untold: Omit<CircleMemberProfile, 'id'> = { ...emptyProfile, sex: 0, state: 1, banner: '' }
/** The banner has a request of its own. */
const formFields = Object.keys(emptyProfile) as (keyof CircleProfileFields)[]

type Addresses = { withAddresses: (text: string) => string }

/** A member as the viewer may see them: who restricts phone and email shows them to those who hold the card. */
function seenBy(call: Addresses, viewerId: number, userId: number): CircleMemberEntry {
  // Later parts win: the stored profile overrides the defaults, and a missing one adds nothing.
  const profile = { ...untold, ...circleProfiles.get(userId), id: userId }
  const person = people.get(userId)
  // A card works one way only: the viewer must hold the member's, not the reverse. In the seeds
  // person 1 holds the card of 24 and sees the phone despite `state` 1, but gets an empty one for
  // person 2.
  const known = viewerId === userId || Boolean(heldCards.find({ userId: viewerId, gUserId: userId }))
  // Compared as text, so 0 counts as open whether it is stored as a number or as text.
  const open = known || String(profile.state) === '0'
  return {
    ...profile,
    name: profile.name || person?.name || '',
    avatar: call.withAddresses(profile.avatar) || person?.avatar || '',
    banner: call.withAddresses(profile.banner),
    phone: open ? profile.phone : '',
    email: open ? profile.email : '',
    flag: known ? 1 : 0,
  }
}

endpoint('seleUserDetial', (call) => {
  const profile = circleProfiles.get(call.text('userId'))
  if (!profile) return ok({ userQuanList: [] })
  const addresses = {
    avatar: circleAuthor(profile.id, call).creAvatar,
    banner: call.withAddresses(profile.banner ?? ''),
  }
  return ok({ userQuanList: [{ ...untold, ...profile, ...addresses }] })
})

/**
 * The first change creates the profile under the person's id; later ones patch it and leave the
 * other fields alone.
 */
function keepProfile(userId: string, change: CircleProfile): void {
  const { id } = personOf(userId)
  if (circleProfiles.get(id)) circleProfiles.patch(id, change)
  else circleProfiles.add({ id, ...change })
}
endpoint('updateUserQuan', (call) => {
  keepProfile(call.text('id'), call.sent(...formFields))
  return ok()
})
endpoint('updateBanner', (call) => {
  keepProfile(call.text('id'), { banner: call.text('banner') })
  return { ret: 1, msg: '' }
})

// The search runs on the name as shown, which may come from the profile or the person, so it has
// to follow `seenBy`. It comes before paging, so `pages` counts matches only.
endpoint('circleIdForUserList', (call) => {
  const members = circleMembers
    .where({ quanId: call.number('quanId') })
    .map(({ userId }) => seenBy(call, call.number('creId'), userId))
    .filter(({ name }) => name.includes(call.text('condition').trim()))
  const { rows, pages } = pageOf(members, call.number('pageNumber'))
  return ok({ contentList: rows, page: { pages } })
})

/** The day of somebody's newest post, else of their first circle. */
const lastSeen = (userId: number) =>
  circlePosts.where({ creId: userId }).at(-1)?.creTime ?? circlesOf(userId)[0]?.creTime

endpoint('selectQuanUser', (call) => {
  const userId = call.number('userId')
  if (!people.get(userId)) return ok({ selectQuanUserDetial: [] })
  const quanName = circlesOf(userId)
    .map(({ name }) => name)
    .join('、')
  const member = seenBy(call, call.number('creId'), userId)
  return ok({ selectQuanUserDetial: [{ ...member, quanName, creTime: lastSeen(userId) ?? '' }] })
})

// Flag 1 gives the card back, anything else takes it. Asking again for a card already held adds no
// second one and keeps its first date.
endpoint('changeUser', (call) => {
  const card = { userId: personOf(call.text('userId')).id, gUserId: call.number('gUserId') }
  if (call.text('flag') === '1') heldCards.removeWhere(card)
  else if (!people.get(card.gUserId)) gone('该成员不存在')
  else if (!heldCards.find(card)) heldCards.add({ ...card, creTime: stamp() })
  return ok()
})

endpoint('selectConcatsList', (call) => {
  const userId = call.number('userId')
  const { rows, pages } = pageOf(heldCards.where({ userId }).toReversed(), call.number('pageNumber'))
  // `creTime` here is when the card was taken.
  const concatsList = rows.map(({ gUserId, creTime }) => ({ ...seenBy(call, userId, gUserId), creTime }))
  return ok({ concatsList, page: { pages } })
})
