/*
 * Describes the stock and asset pages, by id or through the form that needs a choice.
 * `picked('stock_warehouse', '仓库')` means the warehouse picker, reached by one tap in
 * `stock_ruku`; a third argument names another form to start from.
 */
import type { AreaPlaces } from './index'

const stock = 'pages/application/stock'
const assets = 'pages/application/assets'
/** Chosen on the way from a document's form: the picker alone has nothing to choose for. */
const picked = (route: string, tap: string, form = 'stock_ruku') => ({
  route: `${stock}/${route}`,
  from: { route: `${stock}/${form}` },
  taps: [tap],
})

/**
 * `stock_rukucommoditylist` occurs three times: from the default form, from `stock_chuku`, and
 * with a second tap inside the list. The last is written out because `picked` takes a single tap.
 */
export default {
  pages: [
    { route: `${stock}/stock_home`, values: { stockid: 1, name: '苏州一号仓' } },
    { route: `${stock}/stock_detail`, values: { stockid: 15 } },
    { route: `${stock}/stock_addcommodity`, values: { stockid: 15 } },
    { route: `${stock}/stock_singdetail`, values: { stockid: 3, current: 0 } },
    picked('stock_rukucommoditylist', '入库商品'),
    picked('stock_warehouse', '仓库'),
    picked('stock_choosepeople', '入库人'),
    { route: `${assets}/assets_detial`, values: { id: 6 } },
    { route: `${assets}/Warehousing`, values: { updatetype: 1, id: 6 } },
  ],
  opened: [
    { route: `${stock}/stock_allhome`, taps: ['新增'] },
    { route: `${stock}/stock_singleall`, taps: ['仓库'] },
    picked('stock_rukucommoditylist', '出库商品', 'stock_chuku'),
    {
      route: `${stock}/stock_rukucommoditylist`,
      from: { route: `${stock}/stock_ruku` },
      taps: ['入库商品', '气泡膜'],
    },
    { route: `${assets}/assets_detial`, values: { id: 6 }, taps: ['选项'] },
  ],
  staff: [{ route: `${assets}/assets_home` }, { route: `${assets}/Warehousing` }],
} satisfies AreaPlaces
