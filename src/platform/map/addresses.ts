import { settings } from '@/app/settings'
import { sendRequest } from '../http'
import type { Point } from '../points'

/** A point in words; empty where the look-up knows none or doesn't answer. */
export async function addressOf({ lat, lng }: Point): Promise<string> {
  if (Number.isNaN(lat + lng)) return ''
  const query = new URLSearchParams({ lat: lat.toFixed(6), lng: lng.toFixed(6) })
  try {
    const answer = await sendRequest(`${settings.addressLookUp}?${query}`, { timeLimit: 8_000 })
    return String((answer.body as { address?: unknown }).address ?? '')
  } catch {
    return ''
  }
}
