import { areaRight } from '@/pages/service/areaRights'

// Each right stands under the menu entry of its own list.
export const changeSuppliers = areaRight(
  'pages/application/sup/supplier/show_suppliers',
  'CDBH00010001',
  '您没有供应商管理权限',
)
export const changeCommodities = areaRight(
  'pages/application/sup/commodity/show_commodity',
  'CDBH00011001',
  '您没有商品管理权限',
)
