import { settings } from '@/app/settings'
import type { Point } from '../points'

/**
 * Map tiles published in China lie on coordinates that are shifted by some hundred metres (GCJ-02), and the shift
 * differs from place to place. Data are always WGS-84: only what the map draws, or reads off its ground, is shifted.
 */
const shifted = () => settings.mapCoordinates === 'GCJ-02'

const axis = 6378245
const eccentricity = 0.006693421622965943
const wave = (value: number, length: number, height: number) => height * Math.sin((value * Math.PI) / length)

function shiftOf({ lat, lng }: Point): Point {
  const x = lng - 105
  const y = lat - 35
  const common = ((wave(x, 1 / 6, 20) + wave(x, 1 / 2, 20)) * 2) / 3
  const root = Math.sqrt(Math.abs(x))
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * root +
    common +
    ((wave(y, 1, 20) + wave(y, 3, 40)) * 2) / 3 +
    ((wave(y, 12, 160) + wave(y, 30, 320)) * 2) / 3
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * root +
    common +
    ((wave(x, 1, 20) + wave(x, 3, 40)) * 2) / 3 +
    ((wave(x, 12, 150) + wave(x, 30, 300)) * 2) / 3
  const latitude = (lat * Math.PI) / 180
  const flat = 1 - eccentricity * Math.sin(latitude) ** 2
  const degrees = 180 / Math.PI
  return {
    lat: (north * degrees * flat ** 1.5) / (axis * (1 - eccentricity)),
    lng: (east * degrees * Math.sqrt(flat)) / (axis * Math.cos(latitude)),
  }
}

/** The shift is only defined for China and its surroundings. */
const isShiftedHere = ({ lat, lng }: Point) => lat > 0.8293 && lat < 55.8271 && lng > 72.004 && lng < 137.8347

/** Where a WGS-84 point lies on the map's tiles. */
export function toMap(point: Point): Point {
  if (!shifted() || !isShiftedHere(point)) return point
  const shift = shiftOf(point)
  return { lat: point.lat + shift.lat, lng: point.lng + shift.lng }
}

/** The WGS-84 point at a place of the map's tiles. */
export function fromMap(place: Point): Point {
  let point = place
  // Each round comes some thousand times nearer.
  for (let round = 0; round < 3; round++) {
    const there = toMap(point)
    point = { lat: point.lat + place.lat - there.lat, lng: point.lng + place.lng - there.lng }
  }
  return point
}
