/*
 * Describes the supplier and commodity pages by id, and their category sheets by taps. One route
 * lies in the customer folder and not under `area`; that works because allPlaces searches the
 * entries of the areas together, whichever file they come from.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/sup'
/**
 * Used with taps for what opens over the list, and without them for staff.
 */
const suppliers = `${area}/supplier/show_suppliers`
const commodities = `${area}/commodity/show_commodity`

export default {
  pages: [
    { route: `${area}/supplier/supplierDetial`, values: { detid: 1 } },
    { route: `${area}/supplier/add_suppliers`, values: { detid: 1 } },
    { route: `${area}/supplier/update_supplierDetial`, values: { detid: 1 } },
    { route: `${area}/commodity/commoditysupplierprice`, values: { id: 2 } },
    { route: `${area}/commodity/add_commodity`, values: { id: 2 } },
    { route: `${area}/commodity/comm_supplier`, values: { id: 2 } },
    { route: `${area}/commodity/product`, values: { detid: 1 } },
    { route: 'pages/application/crm/customer/product', values: { id: 2, name: '田字塑料托盘', type: '1200×1000' } },
  ],
  opened: [
    { route: suppliers, taps: ['编辑', '新建分类'] },
    { route: `${area}/supplier/add_suppliers`, taps: ['供应商分类', '仓储设备商'] },
    { route: `${area}/supplier/supplierDetial`, values: { detid: 1 }, taps: ['选项'] },
    { route: commodities, taps: ['商品分类', '仓储设备'] },
  ],
  staff: [{ route: suppliers }, { route: `${area}/commodity/add_commodity` }],
} satisfies AreaPlaces
