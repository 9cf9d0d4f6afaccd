/*
 * Turns coordinates into an address in words by finding the nearest place in a fixed list.
 * addressOf() measures the distance to each place and words the answer by how far the nearest one
 * is; the route only reads the point from the query and wraps the text in JSON.
 */
import type { Point } from '../../src/platform/points.ts'
import { distanceBetween } from '../core/distance.ts'
import { web } from '../core/http.ts'

/** Places that the address look-up knows: in production a map service answers in its place. */
export const places: (Point & { address: string })[] = [
  { lat: 31.2304, lng: 121.4737, address: '上海市黄浦区人民大道100号' },
  { lat: 31.2335, lng: 121.4921, address: '上海市黄浦区中山东一路15号' },
  { lat: 31.2208, lng: 121.4558, address: '上海市静安区延安中路820号' },
  { lat: 31.1957, lng: 121.4363, address: '上海市徐汇区虹桥路3号' },
  { lat: 31.2397, lng: 121.4998, address: '上海市浦东新区世纪大道8号' },
  { lat: 31.3642, lng: 121.5101, address: '上海市宝山区蕰川路516号仓储园' },
  { lat: 31.2231, lng: 121.4456, address: '上海市静安区南京西路1601号' },
  { lat: 31.2187, lng: 121.4172, address: '上海市长宁区天山路352号' },
  { lat: 31.2046, lng: 121.4689, address: '上海市黄浦区徐家汇路618号' },
  { lat: 31.2497, lng: 121.4568, address: '上海市静安区天目西路218号' },
  { lat: 31.2709, lng: 121.4824, address: '上海市虹口区四川北路1688号' },
  { lat: 31.2988, lng: 121.5151, address: '上海市杨浦区淞沪路77号' },
  { lat: 31.2216, lng: 121.5443, address: '上海市浦东新区张杨路2389号' },
  { lat: 31.2329, lng: 121.3816, address: '上海市普陀区金沙江路1518号' },
  { lat: 30.2592, lng: 120.1303, address: '浙江省杭州市西湖区龙井路1号' },
  { lat: 39.9087, lng: 116.3975, address: '北京市东城区东长安街1号' },
  { lat: 22.5431, lng: 114.0579, address: '广东省深圳市福田区福中三路6号' },
]

/** A point in words; empty where no known place is near. */
export function addressOf(point: Point): string {
  // Each place is copied together with its distance in metres, so sorting leaves the exported list
  // in its order.
  const [nearest] = places
    .map((place) => ({ ...place, distance: distanceBetween(place, point) }))
    .sort((a, b) => a.distance - b.distance)
  // Up to 30 km a place still counts as near.
  if (!nearest || nearest.distance > 30_000) return ''
  if (nearest.distance < 50) return nearest.address
  // Despite its name, far is true below a kilometre and picks metres as the unit.
  const far = nearest.distance < 1000
  // Metres are rounded to tens and kilometres to one decimal: 347 gives 350米, 1234 gives 1.2公里,
  // and 996 still gives 1000米.
  return `${nearest.address}附近${far ? Math.round(nearest.distance / 10) * 10 : (nearest.distance / 1000).toFixed(1)}${far ? '米' : '公里'}`
}

web.get('/map/address', (context) => {
  const point = { lat: Number(context.req.query('lat')), lng: Number(context.req.query('lng')) }
  return context.json({ address: addressOf(point) })
})
