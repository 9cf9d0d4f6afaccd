import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { onlyZero, request } from '@/pages/service/request'
import type { OnlinePerson, UnseenPerson } from './types'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

/** Somebody in one of the three lists of the present positions. */
export type Located = { tracking: 'online' | 'lost' | 'untracked' } & UnseenPerson & Partial<OnlinePerson>

/** Where everybody is now, with the server's counts of the three lists. */
export async function fetchPositions() {
  const { result } = await request(
    'getUserTrackAll',
    { comId: company(), userId: me() },
    { accept: onlyZero, explains: true },
  )
  const { list0, list1, list2, lSzie, UlSzie, UinSzie } = result
  const marked = (tracking: Located['tracking'], list: readonly object[] | undefined) =>
    (list ?? []).map((person) => ({ ...person, tracking }) as Located)
  return {
    rows: [...marked('online', list0), ...marked('lost', list1), ...marked('untracked', list2)],
    pages: 1,
    counts: { online: lSzie, lost: UlSzie, untracked: UinSzie },
  }
}

/** Everybody who has a track: those online, then those who were lost. */
export async function fetchTracked() {
  const { result } = await request('getUserTrackAll', { comId: company() })
  return [...(result?.list0 ?? []), ...(result?.list1 ?? [])] as Pick<OnlinePerson, 'userId' | 'name'>[]
}

export const fetchOwnDays = async () => (await request('getUserTryUser', { userId: me() })).result

export const fetchStaffDays = async (time: string, flag: number) =>
  (await request('getUserTryList', { time, comId: company(), userId: me(), flag })).result ?? []

/** The track of a day. Where there is none, `msg` says so. */
export const fetchPersonDay = (userId: Id, time: string) => request('getUserTrajectory', { userId, time })
export const fetchVehicleDay = (equipmentId: Id, useUserId: Id, searchTime: string) =>
  request('carinfoTrajectoryList', { equipmentId, searchTime, useUserId })
