/*
 * Keeps the vehicles of companies with what they cost, and answers their lists, changes and
 * positions. A cost belongs to a company only through its vehicle, so the endpoints that write
 * costs go through `vehicleFor`, and removing a vehicle removes its costs too. Positions aren't
 * stored: the digits of a locator make a `Traveller`, whose days come from `dayOf` and are shaped
 * by `lastPassed` and `trajectory`, as those of staff are. The last parts draw the photos that the
 * seed records point to and add those records.
 */
import type { VehicleRecord } from '../../src/pages/application/car/types.ts'
import { sum } from '../../src/pages/service/decimals.ts'
import {
  type Call,
  companies,
  endpoint,
  gone,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  people,
  type Person,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
  transaction,
} from '../core/index.ts'
import { web } from '../core/http.ts'
import { dayFromNow } from '../core/times.ts'
import { dateText, now, shiftDate } from './attendance/clock.ts'
import { addressOf } from './map.ts'
import { lastPassed, trajectory } from './tracks.ts'
import { dayOf, type Traveller } from './tracks/days.ts'

interface Vehicle {
  /**
   * The company that owns it, taken from who adds it and not from the form.
   */
  comId: number
  name: string
  plate: string
  /** 0 in use, 1 idle. */
  state: number
  /** Who uses it; 0 for nobody. */
  userId: number
  photo: string
  address: string
  /** Its locator; empty where it has none. */
  locator: string
}
/**
 * Days are compared as text, so `date` has to be written like 2024-05-01; `money` is decimal text
 * for `sum`.
 */
interface Cost {
  vehicleId: number
  date: string
  content: string
  money: string
}

const vehicles = records<Vehicle>('vehicles')
const costs = records<Cost>('vehicleCosts')
const [mayAdd, mayChange] = ['CDBH00020001', 'CDBH00020002']

const store = { lat: 31.3642, lng: 121.5101 }
const travellerOf = (locator: string): Traveller => {
  // The digits alone tell one story from another: GPS-7003 gives 7003 and 4 + 7003 % 3 = 5 visits
  // a day.
  const id = Number(locator.replace(/\D/g, ''))
  return { id, home: store, site: { ...store, lat: store.lat + 0.0006 }, visits: 4 + (id % 3) }
}

function vehicleRecord(vehicle: Stored<Vehicle>): VehicleRecord {
  const { id, name, plate, state, userId, photo, address, locator } = vehicle
  const user = people.get(userId)
  return {
    id,
    carName: name,
    carNumber: plate,
    carState: state,
    carStateName: state === 0 ? '使用中' : '闲置',
    useUserId: user?.id ?? '',
    userName: user?.name ?? '',
    carimgUrl: photo,
    carEndAddr: address,
    equipmentId: locator,
  }
}

endpoint('carinfoList', (call) => {
  // Filtered before it is cut into pages, so `pages` counts only the company's own vehicles.
  const own = vehicles.where({ comId: call.number('comid') }).toReversed()
  const { rows, pages } = pageOf(own, call.number('pageCurrent'))
  return ok({ page: { pages }, carList: rows.map(vehicleRecord) })
})

endpoint('carinfoListDetial', (call) => {
  const vehicle = vehicles.get(call.text('carInfoId'))
  if (!vehicle) gone('车辆不存在或已删除')
  const own = costs.where({ vehicleId: vehicle.id }).toSorted((one, other) => other.date.localeCompare(one.date))
  const today = dateText(now())
  // Today counts, the day 365 days ago doesn't. Costs of later days stay in the list but out of
  // the sum.
  const lastYear = own.filter(({ date }) => date > shiftDate(today, -365) && date <= today)
  return ok({
    carInfo: [vehicleRecord(vehicle)],
    carInfoMoneyList: own.map(({ id, date, content, money }) => ({ id, time: date, content, money })),
    sumMoney: Number(sum(lastYear.map(({ money }) => money))).toFixed(2),
  })
})

/** What the form sends of a vehicle. */
function readVehicle(call: Call<'carName' | 'carNumber' | 'carimgUrl' | 'carEndAddr' | 'carState' | 'useUserId'>) {
  // Trimmed before the checks, so a field of spaces counts as empty.
  const [name, plate] = [call.text('carName').trim(), call.text('carNumber').trim()]
  if (!name) refuse('请输入车辆型号')
  if (!plate) refuse('请输入车牌号')
  return {
    name,
    plate,
    photo: call.text('carimgUrl').trim(),
    address: call.text('carEndAddr').trim(),
    state: call.number('carState'),
    userId: call.number('useUserId'),
  }
}

endpoint('carinfoSave', (call) => {
  const person = personOf(call.text('userId'))
  if (!hasRight(person, mayAdd)) refuse('您没有添加车辆的权限')
  // The form sends no locator, so a new vehicle starts without one; a later change leaves the
  // field alone.
  vehicles.add({ ...readVehicle(call), comId: person.comId, locator: '' })
  return ok()
})

const vehicleFor = (call: Call<'carInfoId'>, person: Person) =>
  ownRecord(vehicles.get(call.text('carInfoId')), person, '车辆不存在或已删除')

endpoint('carinfoUpdate', (call) => {
  const person = personOf(call.text('userId'))
  const vehicle = vehicleFor(call, person)
  if (!hasRight(person, mayChange)) refuse('您没有修改车辆的权限')
  // Only flag 1 deletes. The form is read for a change alone, so deleting needs no name or plate.
  if (call.number('flag') !== 1) vehicles.patch(vehicle.id, readVehicle(call))
  else
    transaction(() => {
      // Costs know their vehicle only by id, so they go with it; the transaction keeps one removal
      // from happening without the other.
      costs.removeWhere({ vehicleId: vehicle.id })
      vehicles.remove(vehicle.id)
    })
  return ok()
})

endpoint('carMoneySale', (call) => {
  const vehicleId = vehicleFor(call, personOf(call.text('userId'))).id
  costs.add({
    vehicleId,
    date: call.text('time'),
    content: call.text('content'),
    money: call.text('money'),
  })
  return ok()
})

endpoint('carMoneySaleUpdate', (call) => {
  const person = personOf(call.text('userId'))
  if (!hasRight(person, mayChange)) refuse('您没有修改费用的权限')
  const cost = costs.get(call.text('carInfoMoneyId'))
  // Catches both an unknown cost, whose `vehicleId` is `undefined` here, and a cost of another
  // vehicle than the one named; below this line `cost` is surely there.
  if (cost?.vehicleId !== vehicleFor(call, person).id) gone('费用不存在或已删除')
  if (call.number('flag') === 1) costs.remove(cost.id)
  else costs.patch(cost.id, { date: call.text('time'), content: call.text('content'), money: call.text('money') })
  return ok()
})

endpoint('carGetEndPosition', (call) => {
  const locator = call.text('equipmentId')
  // An empty locator must not reach `travellerOf`, which would make id 0 of it and tell a track
  // all the same.
  const last = locator ? lastPassed((date) => dayOf(travellerOf(locator), date)) : undefined
  return ok({ mapVal: last && { position: addressOf(last), lat: last.lat, lng: last.lng } })
})

endpoint('carinfoTrajectoryList', (call) => {
  const locator = call.text('equipmentId')
  const vehicle = vehicles.find({ locator })
  // The check for empty text matters: vehicles without a locator store an empty one, so `find`
  // could return one of them.
  if (!locator || !vehicle) return { ret: 0, msg: '该车辆没有安装定位器' }
  const date = call.text('searchTime')
  const name = people.get(vehicle.userId)?.name ?? vehicle.plate
  return trajectory(dayOf(travellerOf(locator), date), date, name, vehicle.photo)
})

menuEntry('vehicles', {
  name: '车辆管理',
  icon: 'truck',
  requestAddr: '/pages/application/car/car_position',
  rights: { [mayAdd]: ['admin', 'leader'], [mayChange]: ['admin', 'leader'] },
})

/** A drawn photo for each of the seed records: a car, a van or a lorry. */
web.get('/admin/vehicle/:form{(car|van|lorry)}/:colour{[0-9a-f]{6}\\.svg}', (context) => {
  const { form, colour } = context.req.param()
  // The route takes six hex digits and `.svg` as one parameter, so the ending is cut off:
  // 2c3444.svg becomes #2c3444.
  const paint = `#${colour.slice(0, 6)}`
  // Has to hold a drawing for each form that the route admits. All three stand on the same wheels,
  // at 92 and 204.
  const bodies: Record<string, string> = {
    car: `<path d="M52 128c2-12 10-16 26-18l20-24c4-5 9-7 16-7h52c8 0 13 2 19 7l26 23c22 3 32 8 34 22v19H52Z" fill="${paint}"/><path d="m104 109 14-18c2-3 5-4 9-4h16v22Zm46-22h17c5 0 8 1 12 4l20 18h-49Z" fill="#cfe3f2"/>`,
    van: `<path d="M46 70c0-5 4-8 9-8h118c8 0 13 2 18 8l27 34c14 4 22 8 22 20v26H46Z" fill="${paint}"/><path d="M160 72h14c5 0 8 1 11 5l18 25h-43Z" fill="#cfe3f2"/>`,
    lorry: `<path d="M40 48h138v94H40Z" fill="#f4f5f7" stroke="#c8ced8" stroke-width="2"/><path d="M182 72h34c7 0 11 2 15 8l14 26c3 4 4 8 4 12v32h-67Z" fill="${paint}"/><path d="M194 82h20c4 0 6 1 8 4l10 20h-38Z" fill="#cfe3f2"/>`,
  }
  const wheels = [92, 204]
    .map((x) => `<circle cx="${x}" cy="150" r="19" fill="#2b2f38"/><circle cx="${x}" cy="150" r="8" fill="#b8bfcb"/>`)
    .join('')
  context.header('Content-Type', 'image/svg+xml')
  // The drawing depends on its path alone, so it can be kept for a day.
  context.header('Cache-Control', 'max-age=86400')
  return context.body(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 290 200"><rect width="290" height="200" fill="#dfe9f2"/><path d="M0 60h40V30h36v22h44V18h50v30h40V34h46v26h34v80H0Z" fill="#c9d7e4"/><path d="M0 140h290v60H0Z" fill="#9aa3af"/><path d="M10 182h50m40 0h50m40 0h50" stroke="#e8ebf0" stroke-width="4"/>${bodies[form]}${wheels}</svg>`,
  )
})

seedOnce('vehicles', () => {
  const fleet: [name: string, plate: string, user: number, photo: string, locator: string][] = [
    ['七座面包车', '沪A·88N26', 0, 'van/e5e8ec', ''],
    ['五座轿车', '沪A·6K318', 1, 'car/2c3444', 'GPS-7001'],
    ['七座商务车', '沪B·9T502', 2, 'van/6d4b3a', 'GPS-7002'],
    ['厢式货车', '沪D·53817', 39, 'lorry/3567b5', 'GPS-7003'],
    ['冷藏车', '沪D·71F06', 23, 'lorry/2f8f72', 'GPS-7004'],
    ['轻型客车', '沪C·3M958', 35, 'van/d9a23a', 'GPS-7005'],
    ['新能源轿车', '沪AD·26815', 25, 'car/b8434b', 'GPS-7006'],
    ['五座轿车', '沪B·1R774', 0, 'car/d6dade', 'GPS-7007'],
    ['平板货车', '沪D·40X93', 0, 'lorry/8b93a1', 'GPS-7008'],
    ['小型轿车', '沪A·5W120', 37, 'car/4b5568', 'GPS-7009'],
    ['中型客车', '沪C·8H636', 30, 'van/4f86c8', 'GPS-7010'],
    ['电动轿车', '沪AD·90377', 27, 'car/f0f1f3', 'GPS-7011'],
  ]
  const regular: [content: string, money: string, every: number][] = [
    ['加油', '386.50', 17],
    ['高速通行费', '128', 23],
    ['停车费', '45', 31],
    ['保养：机油、机滤', '680', 150],
    ['交强险和商业险', '4260.80', 365],
  ]
  // Goes from the last row to the first, as `carinfoList` turns the order round again; `index` 0
  // is therefore the last row of `fleet`.
  fleet.toReversed().forEach(([name, plate, userId, photo, locator], index) => {
    const vehicle = vehicles.add({
      comId: 100001,
      name,
      plate,
      state: userId ? 0 : 1,
      userId,
      photo: `/vehicle/${photo}.svg`,
      address: locator ? addressOf(store) : '',
      locator,
    })
    regular.forEach(([content, money, every], kind) => {
      // Costs at long intervals come twice, the others five times, which makes 19 for each
      // vehicle.
      const times = every > 100 ? 2 : 5
      for (let time = 0; time < times; time++) {
        // For `index` 0 the first kind falls 2, 19, 36, 53 and 70 days back and the last one 18
        // and 383, so its second payment lies outside the year that `sumMoney` covers.
        costs.add({ vehicleId: vehicle.id, date: dayFromNow(-(2 + index + kind * 4 + every * time)), content, money })
      }
    })
  })
  // The second company must already be there when this runs; its one vehicle has neither locator
  // nor costs.
  const studio = companies.get(100002)!.id
  const wagon = { name: '沃尔沃 V60', plate: '浙A·7Q219', photo: '/vehicle/car/3e5c76.svg', address: '', locator: '' }
  vehicles.add({ comId: studio, state: 0, userId: 52, ...wagon })
})
