import { type LatLng, type Map as TileMap, point, type Point } from 'leaflet'

/** Pixels from one arrow to the next, and of each of its strokes. */
const distance = 64
const stroke = 4.5

/**
 * Arrows that tell the direction of a line, as lines of their own: at even distances on the screen, wherever the line
 * has its corners, and only where the map shows them or soon will. The corners are projected to the map's present scale.
 */
export function arrowsAlong(map: TileMap, corners: readonly Point[]): LatLng[][] {
  const view = map.getPixelBounds()
  const { x: width, y: height } = view.getSize()
  const isNear = (x: number, y: number) =>
    x > view.min!.x - width && x < view.max!.x + width && y > view.min!.y - height && y < view.max!.y + height
  const arrows: LatLng[][] = []
  /** How far along the line the next arrow lies behind the corner. */
  let next = distance / 2
  corners.slice(1).forEach((to, index) => {
    const from = corners[index]!
    const length = Math.hypot(to.x - from.x, to.y - from.y)
    for (; next <= length; next += distance) {
      const [east, south] = [(to.x - from.x) / length, (to.y - from.y) / length]
      const [x, y] = [from.x + east * next, from.y + south * next]
      if (!isNear(x, y)) continue
      const side = (hand: number) =>
        map.unproject(point(x - (east + hand * south) * stroke, y - (south - hand * east) * stroke))
      arrows.push([side(1), map.unproject(point(x, y)), side(-1)])
    }
    next -= length
  })
  return arrows
}
