import { settings } from '@/app/settings'
import { written } from '@/pages/service/texts'
import { fetchPersonDay, fetchVehicleDay } from '../api'
import type { DayTrajectory, TrajectoryPoint } from '../types'
import { type Station, stationOf } from './stations'

/** A day as the page shows it. */
export interface DayTrack {
  name: string
  avatar: string
  describe: string
  banner: string
  /** The track has no gaps. */
  complete: boolean
  stations: Station[]
  /** There is no track, only where a vehicle was last. */
  lastOnly?: boolean
}

/** A day's state is a code or a text. */
export const isComplete = (warning: DayTrajectory['warning']) => ['0', '轨迹完整'].includes(written(warning))

/** Whose day it is. */
export type Subject = Pick<DayTrack, 'name' | 'avatar'>
type Answer = Awaited<ReturnType<typeof fetchPersonDay>>

/** An answer that has neither a state nor points brings no track; some servers leave the state empty. */
const hasTrack = (result: Answer['result']): result is DayTrajectory =>
  Boolean(result && (written(result.warning) || result.list?.length))

/** `known` is whom the page shows already: an answer without a track may not name them. */
function read({ msg, result }: Answer, known: Subject): DayTrack {
  const subject = { name: result?.name || known.name, avatar: result?.avatar || known.avatar }
  if (!hasTrack(result))
    return { ...subject, describe: '', banner: msg || '当天没有轨迹', complete: false, stations: [] }
  const complete = isComplete(result.warning)
  return {
    ...subject,
    describe: result.describe ?? '',
    banner: complete ? '轨迹完整' : written(result.warning),
    complete,
    stations: (result.list ?? []).filter(Boolean).map(stationOf),
  }
}

export const personDay = async (userId: string, day: string, known: Subject): Promise<DayTrack> =>
  read(await fetchPersonDay(userId, day), known)

export async function vehicleDay(carId: string, userId: string, day: string, known: Subject): Promise<DayTrack> {
  const answer = await fetchVehicleDay(carId, userId, day)
  const track = read(answer, known)
  if (!hasTrack(answer.result)) return track
  const last = track.stations.at(-1)?.address?.replace(settings.homeProvince, '')
  return { ...track, complete: true, banner: last ? `最后位置:${last}` : '暂无位置' }
}

/** Where a vehicle was last, before its track is asked for. */
export function lastKnown(point: TrajectoryPoint, known: Subject): DayTrack {
  const station = stationOf(point)
  const banner = station.address ? `最后位置：${station.address}` : ''
  return { ...known, describe: '', banner, complete: true, stations: [station], lastOnly: true }
}
