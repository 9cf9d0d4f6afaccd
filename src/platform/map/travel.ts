import type { Marker } from 'leaflet'
import type { Point } from '../points'
import { toMap } from './datum'

/**
 * Moves a marker from point to point, a second for each way; first back to the beginning, where it stands elsewhere.
 * The returned function stops it where it is.
 */
export function travel(marker: Marker, points: readonly Point[]): () => void {
  const places = points.map(toMap)
  const start = marker.getLatLng()
  if (places[0] && !start.equals([places[0].lat, places[0].lng])) places.unshift(start)
  let frame = 0
  let last: number | undefined
  /** How many ways it has gone. */
  let gone = 0

  function step(now: number): void {
    // While the app lay in the background no time has passed.
    gone = Math.min(gone + Math.min(now - (last ?? now), 100) / 1000, places.length - 1)
    last = now
    const from = places[Math.floor(gone)]!
    const to = places[Math.ceil(gone)]!
    const part = gone % 1
    // While the map glides to another scale its places aren't known yet.
    if (!marker.getElement()?.closest('.leaflet-zoom-anim'))
      marker.setLatLng([from.lat + (to.lat - from.lat) * part, from.lng + (to.lng - from.lng) * part])
    if (gone < places.length - 1) frame = requestAnimationFrame(step)
  }

  if (places.length > 1) frame = requestAnimationFrame(step)
  return () => cancelAnimationFrame(frame)
}
