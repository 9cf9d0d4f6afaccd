interface Place {
  x: number
  y: number
}

const steps = Array.from({ length: 33 }, (_, index) => index / 2 - 8)
/** Where there may be room, the nearest first. */
const ways = steps
  .flatMap((x) => steps.map((y) => ({ x, y })))
  .toSorted((one, other) => Math.hypot(one.x, one.y) - Math.hypot(other.x, other.y))

/**
 * Makes room for things of one size that would cover one another: each stands at its own place, or as near to it as
 * there is room, and within the given bounds as long as these have any. Places and sizes are in pixels.
 */
export function spread(
  places: readonly Place[],
  width: number,
  height: number,
  isWithin: (place: Place) => boolean = () => true,
): Place[] {
  const taken: Place[] = []
  for (const { x, y } of places) {
    const isFree = (way: Place) =>
      taken.every((other) => {
        const [beside, below] = [x + way.x * width - other.x, y + way.y * height - other.y]
        return Math.abs(beside) >= width || Math.abs(below) >= height
      })
    const isNear = (way: Place) => isWithin({ x: x + way.x * width, y: y + way.y * height })
    const way = ways.find((one) => isNear(one) && isFree(one)) ?? ways.find(isFree) ?? { x: 0, y: 0 }
    taken.push({ x: x + way.x * width, y: y + way.y * height })
  }
  return taken
}
