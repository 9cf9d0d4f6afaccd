/*
 * Answers the requests about suppliers: their classes, the paged list, the details, and saving,
 * changing and deleting. Reading goes from the request through the supplier register to the
 * commodities that a supplier offers, which are kept apart as offers linking the two ids. Saving
 * and changing share the same form readers and write the supplier together with its offers in one
 * transaction.
 */
import type { OfferedCommodity, SupplierRow } from '../../src/pages/application/sup/types.ts'
import {
  type Call,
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
import { stamp } from '../core/times.ts'
import {
  commodities,
  type Commodity,
  commodityRecord,
  offers,
  removeSupplier,
  setCommodities,
} from '../registers/commodities.ts'
import { findSuppliers, type Supplier, supplierClasses, suppliers } from '../registers/suppliers.ts'

/**
 * One key serves both the rights of the menu entry and the check in writer, so the two must not
 * drift apart.
 */
const manageSuppliers = 'CDBH00010001'

menuEntry('suppliers', {
  name: '供应商',
  icon: 'handshake',
  requestAddr: 'pages/application/sup/supplier/show_suppliers',
  rights: { [manageSuppliers]: ['admin', 'leader'] },
})

endpoint('supplierClassFind', (call) =>
  ok({ supplierClass: supplierClasses.below(call.number('comid'), call.number('pid')) }),
)
endpoint('addSupplierClass', (call) => {
  // Called for its refusal alone; the person it returns isn't needed here.
  writer(call.text('userId'))
  supplierClasses.add(call)
  return ok()
})
endpoint('supplierClassUpdate', (call) => {
  supplierClasses.change(call)
  return ok()
})

/**
 * A supplier without contacts, or whose creator is no longer found, gets undefined in that column
 * instead of failing.
 */
const row = ({ id, name, contacts, addr, createUserId, createtime }: Stored<Supplier>): SupplierRow => ({
  id,
  name,
  contasName: contacts[0]?.name,
  addr,
  createName: people.get(createUserId)?.name,
  createtime,
})

endpoint('supplierlist', (call) => {
  const found = findSuppliers(call.number('comid'), call.text('condition'), call.number('supplierClass'))
  // The list is reversed before it is cut into pages, so the first page starts with the last
  // supplier found.
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageNum'))
  return { rows: rows.map(row), pages }
})

const named = (call: Call<'supplierId'>) => suppliers.get(call.text('supplierId')) ?? gone('该供应商不存在')
/**
 * An offer whose commodity no longer exists yields an empty array, which flatMap drops.
 */
const offeredBy = (supplierId: number) =>
  offers.where({ supplierId }).flatMap(({ commodityId }) => commodities.get(commodityId) ?? [])

endpoint('supplierDetialById', (call) => {
  // The fields named here are taken out so that the spread below doesn't send them raw: some are
  // sent in another form, and createUserId only as a name.
  const { id, classId, contacts, createUserId, imgUrl, fileUrl, ...supplier } = named(call)
  const own = offeredBy(id)
  // A classId of 0 is sent as an empty string. The count covers the commodities that still exist,
  // as it is taken from the same list.
  return ok({
    supplier: {
      ...supplier,
      imgUrl: call.withAddresses(imgUrl),
      fileUrl: call.withAddresses(fileUrl),
      supplierClass: classId || '',
      supplierClassName: supplierClasses.all.get(classId)?.name,
    },
    phonelist: contacts,
    selectSupplierCommodityList: own.map(({ id, name }) => ({ commodity: id, supplierCommodityName: name })),
    supplierCommodityCount: own.length,
    userName: people.get(createUserId)?.name,
  })
})

const offered = (commodity: Stored<Commodity>): OfferedCommodity => {
  const { id, name, supplierNum, pName } = commodityRecord(commodity)
  return { commodity: id, name, supplierNum, pName }
}
endpoint('supplierForCommodityList', (call) => {
  const text = call.text('condition').trim()
  // Filtering comes before paging, so the number of pages fits the search. An empty text is part
  // of every name and keeps all.
  const found = offeredBy(call.number('supplierId')).filter(({ name }) => name.includes(text))
  const { rows, pages } = pageOf(found, call.number('pageNum'))
  return ok({ page: { pages }, supplierCommodityList: rows.map(offered) })
})

/**
 * Hands back the person, so that supplierSave can take the creator's id from the check itself.
 */
function writer(userId: string): Stored<Person> {
  const person = personOf(userId)
  return hasRight(person, manageSuppliers) ? person : refuse('您没有供应商管理权限')
}

type Fields = 'name' | 'addr' | 'supplierProtect' | 'supplierUrl' | 'imgUrl' | 'fileUrl'
type Contact = 'names' | 'posts' | 'phone1s' | 'phone2s'

/**
 * A name of blanks alone is trimmed to nothing and refused. The request's supplierProtect is
 * stored as mainProduct.
 */
const written = (call: Call<Fields | Contact>) => ({
  name: call.text('name').trim() || refuse('请输入供应商名称'),
  addr: call.text('addr'),
  mainProduct: call.text('supplierProtect'),
  url: call.text('supplierUrl'),
  imgUrl: call.text('imgUrl'),
  fileUrl: call.text('fileUrl'),
})
const contact = (call: Call<Contact>) => ({
  name: call.text('names'),
  post: call.text('posts'),
  tel1: call.text('phone1s'),
  tel2: call.text('phone2s'),
})
const chosen = (call: Call<'supplierCommoditys'>) => call.list('supplierCommoditys').map(Number)

endpoint('supplierSave', (call) => {
  const { id: createUserId } = writer(call.text('userId'))
  // The supplier and its commodities belong together: a failure while setting the commodities must
  // not leave a supplier without them.
  transaction(() => {
    const { id } = suppliers.add({
      ...written(call),
      comId: call.number('comid'),
      classId: call.number('supplierClass'),
      contacts: [contact(call)],
      createUserId,
      createtime: stamp(),
    })
    setCommodities(id, chosen(call))
  })
  return ok()
})
endpoint('supplierUpdate', (call) => {
  // Here createUserId names whoever makes the change. It isn't part of the patch, so the stored
  // creator and creation time stay.
  const { id, contacts } = ownRecord(named(call), writer(call.text('createUserId')), '该供应商不存在')
  transaction(() => {
    // The form knows the first contact alone.
    const change = { contacts: [contact(call), ...contacts.slice(1)], classId: call.number('supplierlevel') }
    suppliers.patch(id, { ...written(call), ...change })
    setCommodities(id, chosen(call))
  })
  return ok()
})
endpoint('supplierDel', (call) => {
  removeSupplier(named(call).id)
  return ok()
})
