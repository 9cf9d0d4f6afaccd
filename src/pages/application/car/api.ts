import { currentUser } from '@/pages/service/currentUser'
import { allRows, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone } from '@/pages/service/request'
import { entriesIn } from '@/pages/service/texts'
import type { CostFields, VehicleCost, VehicleForm, VehicleRecord } from './types'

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
  if (!vehicle) throw new Gone('车辆不存在')
  return { vehicle, costs: answer.carInfoMoneyList ?? [], total: answer.sumMoney }
}

const inForm = ({ useUserId, userName, ...vehicle }: VehicleRecord) => ({
  ...vehicle,
  user: { id: useUserId ?? '', name: userName ?? '' },
})
/** An untouched state is idle; nobody uses an idle vehicle. */
const stateOf = ({ carState }: VehicleForm) => (carState === '' ? 1 : Number(carState))
const sent = (form: VehicleForm) => ({
  carName: form.carName,
  carNumber: form.carNumber,
  carState: stateOf(form),
  carEndAddr: form.carEndAddr,
  useUserId: form.user.id,
  carimgUrl: entriesIn(form.carimgUrl),
  userId: me(),
})

export const vehicleStore: RecordStore<VehicleForm, VehicleRecord, ReturnType<typeof inForm>> = {
  read: async (id) => inForm((await fetchVehicle(id)).vehicle),
  add: (form) => ask('carinfoSave', { ...sent(form), comid: company() }),
  change: (carInfoId, form) => ask('carinfoUpdate', { ...sent(form), carInfoId, flag: 0 }),
  listed: {
    rows: () => allRows(fetchVehicles),
    shows: inForm,
    each: (form) => [{ ...form, carState: stateOf(form) }],
  },
}
export const removeVehicle = (carInfoId: Id, form: VehicleForm) =>
  ask('carinfoUpdate', { ...sent(form), carInfoId, flag: 1 })

export const fetchLastPosition = async (equipmentId: Id, useUserId: Id) =>
  (await ask('carGetEndPosition', { equipmentId, useUserId }))?.mapVal

export const costStore = (carInfoId: Id): RecordStore<CostFields, VehicleCost, VehicleCost> => {
  const costs = async () => (await fetchVehicle(carInfoId)).costs
  return {
    read: async (id) => (await costs()).find((cost) => sameId(cost.id, id)),
    add: (cost) => ask('carMoneySale', { ...cost, comid: company(), userId: me(), carInfoId }),
    change: (carInfoMoneyId, cost) =>
      ask('carMoneySaleUpdate', { ...cost, carInfoMoneyId, userId: me(), carInfoId, flag: 0 }),
    listed: { rows: costs, shows: (cost) => ({ ...cost, money: String(cost.money) }) },
  }
}
export const removeCost = ({ id, time, content = '', money }: VehicleCost, carInfoId: Id) =>
  ask('carMoneySaleUpdate', {
    time,
    content,
    money: String(money ?? ''),
    carInfoMoneyId: id,
    userId: me(),
    carInfoId,
    flag: 1,
  })
