import { showDate } from '@/components/form/dateTexts'
import type { TrackPoint } from '@/components/map/MapTrack.vue'
import { formatDate } from '@/pages/service/dates'
import { written } from '@/pages/service/texts'
import type { TrajectoryPoint } from '../types'

/** A point of somebody's day as map and timeline tell it. */
export interface Station {
  mark: TrackPoint['mark']
  clock: string
  /** What the server says of it, beside the time. */
  text: string
  /** Undefined where there is none; null is still to be looked up. */
  address: string | null | undefined
  /** What it says of a lost signal, below the address. */
  note: string
  lat: number
  lng: number
}

/** Servers send times as milliseconds, with their zone, or as plain local texts. */
export function clockOf(time: TrajectoryPoint['time']): string {
  const text = written(time)
  const date = new Date(/^\d+$/.test(text) ? Number(text) : text)
  const exact = /^\d+$|T.*(Z|[+-]\d\d:?\d\d)$/.test(text) && !Number.isNaN(date.getTime())
  return exact ? formatDate(date, 'hh:mm') : showDate(text, 'time')
}

const degrees = (value: unknown) => (written(value) === '' ? NaN : Number(value))

export function stationOf(point: TrajectoryPoint): Station {
  const { position, time, line, uLtip, tm, stoptime } = point
  const mark = line === 1 ? 'lost' : written(stoptime) ? 'stop' : undefined
  return {
    mark,
    // Few of a day's thousands of points are ever read.
    get clock() {
      return clockOf(time)
    },
    text: written(mark === 'lost' ? uLtip : mark === 'stop' ? stoptime : tm),
    address: position,
    note: mark === 'lost' ? written(tm) : '',
    lat: degrees(point.lat),
    lng: degrees(point.lng),
  }
}

/** Whether the map can show it: a locator without a fix reports zeros or nothing. */
export const isPlaced = ({ lat, lng }: { lat: number; lng: number }): boolean =>
  Number.isFinite(lat) && Number.isFinite(lng) && (lat !== 0 || lng !== 0)
