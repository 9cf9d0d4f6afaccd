import type { ChosenPerson, Id } from '@/pages/service/people'

export interface VehicleRecord {
  id: Id
  /** Model or type. */
  carName: string
  carNumber: string
  /** 0 in use, 1 idle; a number or its text. */
  carState: number | string
  carStateName: string
  /** Who uses the vehicle; empty for nobody. */
  useUserId: Id
  userName: string
  carimgUrl: string
  /** The last known address. */
  carEndAddr: string
  /** The vehicle's locator; empty where it has none. */
  equipmentId: Id
}

export interface VehicleCost {
  id: Id
  /** The date. */
  time: string
  content: string
  money: number | string
}

/** A vehicle as its form fills it in. */
export interface VehicleForm {
  carName: string
  carNumber: string
  /** 0 in use, 1 idle. */
  carState: number | string
  user: ChosenPerson
  carEndAddr: string
  carimgUrl: string
}

interface VehicleFields extends Pick<VehicleForm, 'carName' | 'carNumber' | 'carEndAddr'> {
  carState: number
  useUserId: Id
  carimgUrl: readonly string[]
}

export interface CostFields {
  time: string
  content: string
  money: string
}

/** A form that the page choosing the vehicle's user hands on. */
interface HalfFilled {
  useid: Id
  name: string
  carmodel: string
  carunmber: string
  carstatenum: Id
  carposition: string
  updatetype: Id
  showupdate: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    carinfoList: {
      sent: { comid: Id; pageCurrent: number }
      result: { page: { pages: number }; carList: VehicleRecord[] | undefined }
    }
    /** The vehicle alone in its list; `sumMoney` is what it has cost within the last year. */
    carinfoListDetial: {
      sent: { carInfoId: Id }
      result: { carInfo: VehicleRecord[]; carInfoMoneyList: VehicleCost[] | undefined; sumMoney: number | string }
    }
    carinfoSave: { sent: VehicleFields & { userId: Id; comid: Id }; result: object }
    /** `flag` 1 deletes the vehicle. */
    carinfoUpdate: { sent: VehicleFields & { userId: Id; carInfoId: Id; flag: 0 | 1 }; result: object }
    carGetEndPosition: {
      sent: { equipmentId: Id; useUserId: Id }
      result: { mapVal: { position: string; lat: number | string; lng: number | string } | undefined }
    }
    carMoneySale: { sent: CostFields & { comid: Id; userId: Id; carInfoId: Id }; result: object }
    /** `flag` 1 deletes the cost. */
    carMoneySaleUpdate: {
      sent: CostFields & { carInfoMoneyId: Id; userId: Id; carInfoId: Id; flag: 0 | 1 }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** The id of the menu entry, which is the key of the rights. */
    'pages/application/car/car_position': { id?: Id }
    'pages/application/car/car_details': { id: Id }
    /** With `carInfoId` that vehicle is changed, else a new one made. */
    'pages/application/car/add_car': { carInfoId?: Id } & Partial<HalfFilled>
    'pages/application/car/use_carpeople': Partial<HalfFilled> & { carInfoId?: Id }
  }
}
