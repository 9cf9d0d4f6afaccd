import { areaRight } from '@/pages/service/areaRights'

const entryPage = 'pages/application/car/car_position'

export const addVehicles = areaRight(entryPage, 'CDBH00020001', '您没有添加车辆的权限')
/** Vehicles and what they cost. */
export const changeVehicles = areaRight(entryPage, 'CDBH00020002', '您没有修改车辆的权限')
