import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, Refusal } from '@/pages/service/request'
import type { CostFields, VehicleFields } from './types'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

const vehicles = pagedEndpoint('carinfoList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.carList',
})
export const fetchVehicles = (page: number) => vehicles(page, { comid: company() })

/** The vehicle with what it has cost. */
export async function fetchVehicle(carInfoId: Id) {
  const answer = await ask('carinfoListDetial', { carInfoId })
  const vehicle = answer?.carInfo?.[0]
  if (!vehicle) throw new Refusal('车辆不存在', 200, answer)
  return { vehicle, costs: answer.carInfoMoneyList ?? [], total: answer.sumMoney }
}

/** Without an id a new vehicle is saved. */
export const saveVehicle = (fields: VehicleFields, carInfoId?: Id) =>
  carInfoId
    ? ask('carinfoUpdate', { ...fields, userId: me(), carInfoId, flag: 0 })
    : ask('carinfoSave', { ...fields, userId: me(), comid: company() })
export const removeVehicle = (fields: VehicleFields, carInfoId: Id) =>
  ask('carinfoUpdate', { ...fields, userId: me(), carInfoId, flag: 1 })

export const fetchLastPosition = async (equipmentId: Id, useUserId: Id) =>
  (await ask('carGetEndPosition', { equipmentId, useUserId }))?.mapVal

export const addCost = (cost: CostFields, carInfoId: Id) =>
  ask('carMoneySale', { ...cost, comid: company(), userId: me(), carInfoId })
export const changeCost = (cost: CostFields, carInfoMoneyId: Id, carInfoId: Id) =>
  ask('carMoneySaleUpdate', { ...cost, carInfoMoneyId, userId: me(), carInfoId, flag: 0 })
export const removeCost = (cost: CostFields, carInfoMoneyId: Id, carInfoId: Id) =>
  ask('carMoneySaleUpdate', { ...cost, carInfoMoneyId, userId: me(), carInfoId, flag: 1 })
