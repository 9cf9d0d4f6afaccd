/*
 * Answers the requests about a company's commodities: the category tree, a searched list, one
 * commodity with those who supply it, and the changes to them. The records live in the register;
 * here requests are read, checked and turned into the fields the app expects. Offers tie a
 * commodity to its suppliers, and saving or updating rewrites them in the same transaction as the
 * commodity.
 */
import type { CommoditySupplier } from '../../src/pages/application/sup/types.ts'
import {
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
  refuse,
  type Stored,
  transaction,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import {
  addCommodity,
  categories,
  categoryTree,
  commodities,
  commodityRecord,
  findCommodities,
  offers,
  removeCommodity,
  setSuppliers,
} from '../registers/commodities.ts'
import { suppliers } from '../registers/suppliers.ts'

/**
 * Used both in the menu entry and in `writer`, so the right that is granted is the one that is
 * checked.
 */
const manageCommodities = 'CDBH00011001'

menuEntry('commodities', {
  name: '商品',
  icon: 'package',
  requestAddr: 'pages/application/sup/commodity/show_commodity',
  rights: { [manageCommodities]: ['admin', 'leader'] },
})

endpoint('supplierLeve', () => ok({ newTree: categoryTree() }))

endpoint('supplierCommodityList', (call) => {
  const found = findCommodities(call.number('comid'), call.text('condition'), call.number('sid'))
  // Reversed before it is cut into pages, so the first page begins with the end of the found list.
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageNum'))
  return { rows: rows.map(commodityRecord), pages }
})

/**
 * An offer whose supplier no longer exists is left out. The quote travels as `contasName`.
 */
const suppliersOf = (commodityId: number): CommoditySupplier[] =>
  offers.where({ commodityId }).flatMap(({ supplierId, quote }) => {
    const supplier = suppliers.get(supplierId)
    return supplier ? [{ supplierId, supplierName: supplier.name, supplierAddr: supplier.addr, contasName: quote }] : []
  })
const named = (id: string) => commodities.get(id) ?? gone('该商品不存在')

endpoint('supplierCommodityDetialById', (call) => {
  const commodity = named(call.text('supplierCommodityId'))
  // Kept in a variable so that the list and its count below agree.
  const offering = suppliersOf(commodity.id)
  return ok({
    supplierCommodity: [commodityRecord(commodity)],
    selectSupplierCommodityToSupplier: offering,
    supplierCommodityCount: offering.length,
    userName: people.get(commodity.creUserId)?.name,
  })
})
endpoint('supplierCommodityFoSupplier', (call) =>
  ok({ selectSupplierCommodityToSupplier: suppliersOf(call.number('supplierCommodity')) }),
)

function writer(userId: string): Stored<Person> {
  const person = personOf(userId)
  return hasRight(person, manageCommodities) ? person : refuse('您没有商品管理权限')
}
const category = (id: string) => categories.all.get(id)?.id ?? refuse('请选择商品类别')

endpoint('supplierCommoditySave', (call) => {
  // The right is checked before anything is stored.
  const { id: creUserId } = writer(call.text('userId'))
  transaction(() => {
    const { id } = addCommodity({
      comId: call.number('comid'),
      pid: category(call.text('levelId')),
      name: call.text('supplieComName').trim() || refuse('请输入商品名称'),
      type: call.text('supplierComType'),
      remarks: call.text('remarks'),
      purchasePrice: '',
      salePrice: '',
      creUserId,
      time: dayFromNow(0),
    })
    // The new id is needed here, so the commodity has to be added first.
    setSuppliers(id, call.list('supplierId').map(Number))
  })
  return ok()
})
endpoint('supplierCommodityUpdate', (call) => {
  const { id } = ownRecord(commodities.get(call.text('id')), writer(call.text('creUserId')), '该商品不存在')
  transaction(() => {
    // Texts that weren't sent stay as they are, but a known category must come with each update.
    commodities.patch(id, { ...call.sent('name', 'type', 'remarks'), pid: category(call.text('pid')) })
    setSuppliers(id, call.list('suppliers').map(Number))
  })
  return ok()
})
endpoint('supplierCommodityDel', (call) => {
  removeCommodity(named(call.text('supplierCommodityId')).id)
  return ok()
})
