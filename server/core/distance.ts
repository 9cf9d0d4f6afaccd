import type { Point } from '../../src/platform/points.ts'

/** Where a point lies on a ball with a radius of 1. */
function onBall({ lat, lng }: Point): [number, number, number] {
  const [north, east] = [(lat * Math.PI) / 180, (lng * Math.PI) / 180]
  return [Math.cos(north) * Math.cos(east), Math.cos(north) * Math.sin(east), Math.sin(north)]
}

/** Metres between two points along the surface of the earth: the server's own measure, not the app's. */
export function distanceBetween(one: Point, other: Point): number {
  const [a, b] = [onBall(one), onBall(other)]
  const straight = Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2])
  return 2 * Math.asin(Math.min(1, straight / 2)) * 6_378_137
}
