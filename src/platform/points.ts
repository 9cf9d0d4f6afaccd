/** A place on the earth in WGS-84 degrees, as position fixes give it. */
export interface Point {
  lat: number
  lng: number
}

/** Equatorial radius of the earth in metres. */
const earthRadius = 6378137

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Metres between two points along the surface, with two decimals. */
export function distanceBetween(a: Point, b: Point): number {
  const north = Math.sin(radians(a.lat - b.lat) / 2) ** 2
  const east = Math.cos(radians(a.lat)) * Math.cos(radians(b.lat)) * Math.sin(radians(a.lng - b.lng) / 2) ** 2
  return Number((2 * Math.asin(Math.sqrt(north + east)) * earthRadius).toFixed(2))
}
