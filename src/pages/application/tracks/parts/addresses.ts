import { onScopeDispose, shallowReactive } from 'vue'
import { addressOf } from '@/platform/map/addresses'
import type { Point } from '@/platform/points'
import { isPlaced, type Station } from './stations'

/** What earlier look-ups have found, by place. */
const known = shallowReactive(new Map<string, string>())
const keyOf = ({ lat, lng }: Point) => `${lat},${lng}`

/**
 * Addresses of stations, also of those that came without one: these are looked up one after another, once something
 * shows them. The text fills in by itself.
 */
export function useAddresses(): (station: Station) => string {
  const asked = new Set<string>()
  const waiting: Point[] = []
  let running = false
  onScopeDispose(() => waiting.splice(0))

  async function lookUp(): Promise<void> {
    running = true
    for (let point = waiting.shift(); point; point = waiting.shift()) {
      const address = await addressOf(point)
      if (address) known.set(keyOf(point), address)
    }
    running = false
  }

  return (station) => {
    if (station.address !== null) return station.address ?? ''
    const key = keyOf(station)
    if (!known.has(key) && !asked.has(key) && isPlaced(station)) {
      asked.add(key)
      waiting.push(station)
      if (!running) void lookUp()
    }
    return known.get(key) ?? ''
  }
}
