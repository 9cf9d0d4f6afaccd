/*
 * Checks the shift between WGS-84 points and GCJ-02 tiles in both directions, switching the shared
 * `settings.mapCoordinates` for it and back at the end.
 */
import { expect, it } from 'vitest'
import { settings } from '@/app/settings'
import { distanceBetween } from '../points'
import { fromMap, toMap } from './datum'

it('draws WGS-84 points where shifted tiles show them, and reads them back', () => {
  const shanghai = { lat: 31.1774276, lng: 121.5272106 }
  expect(toMap(shanghai)).toEqual(shanghai)
  settings.mapCoordinates = 'GCJ-02'
  const places = [
    [shanghai, { lat: 31.17530398364597, lng: 121.531541859215 }],
    [
      { lat: 22.543847, lng: 113.912316 },
      { lat: 22.540796131694766, lng: 113.9171764808363 },
    ],
    [
      { lat: 39.911954, lng: 116.377817 },
      { lat: 39.91334545536069, lng: 116.38404722455657 },
    ],
  ] as const
  for (const [point, place] of places) {
    expect(distanceBetween(toMap(point), place)).toBeLessThan(0.1)
    expect(distanceBetween(fromMap(place), point)).toBeLessThan(0.1)
  }
  // Longitude 2.35 lies west of the shifted area, which begins at 72.004, so even under GCJ-02 the
  // point comes back unchanged.
  const paris = { lat: 48.85, lng: 2.35 }
  expect(toMap(paris)).toEqual(paris)
  settings.mapCoordinates = 'WGS-84'
})
