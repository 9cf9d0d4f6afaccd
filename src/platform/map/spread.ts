interface Place {
  x: number
  y: number
}

/** As far as a phone shows: farther away nobody would look for them. */
const steps = Array.from({ length: 21 }, (_, index) => index / 2 - 5)
/** Where there may be room, the nearest first. */
const ways = steps
  .flatMap((x) => steps.map((y) => ({ x, y })))
  .toSorted((one, other) => Math.hypot(one.x, one.y) - Math.hypot(other.x, other.y))

/** From a field of the map to itself, where most is in the way, and to those around it. */
const around = [0, -1, 1].flatMap((right) => [0, -1, 1].map((down) => [right, down] as const))

/**
 * Makes room for things of one size that would cover one another: each stands at its own place, or as near to it as
 * there is room, and within the given bounds as long as these have any. Those of a crowd that finds none get no place.
 * Places and sizes are in pixels.
 */
export function spread(
  places: readonly Place[],
  width: number,
  height: number,
  isWithin: (place: Place) => boolean = () => true,
): (Place | undefined)[] {
  /** The taken places by the field of the map that they lie in. Fields are as large as one thing. */
  const taken = new Map<number, Place[]>()
  const fieldOf = ({ x, y }: Place, right = 0, down = 0) =>
    (Math.floor(x / width) + right) * 2 ** 24 + Math.floor(y / height) + down
  const isFree = (place: Place) =>
    around.every(([right, down]) =>
      (taken.get(fieldOf(place, right, down)) ?? []).every(
        ({ x, y }) => Math.abs(place.x - x) >= width || Math.abs(place.y - y) >= height,
      ),
    )
  /** Where somebody has found no room: nobody else there looks for it. */
  const full = new Set<number>()
  return places.map((own) => {
    if (full.has(fieldOf(own))) return undefined
    const near = ways.map((way) => ({ x: own.x + way.x * width, y: own.y + way.y * height }))
    const place = near.find((one) => isWithin(one) && isFree(one)) ?? near.find(isFree)
    if (!place) full.add(fieldOf(own))
    else if (!taken.get(fieldOf(place))?.push(place)) taken.set(fieldOf(place), [place])
    return place
  })
}
