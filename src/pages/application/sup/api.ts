import type { ClassNode } from '@/components/form/classes'
import type { ChosenRecord } from '@/pages/service/chosenRecords'
import { currentUser } from '@/pages/service/currentUser'
import { demandListed, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, request } from '@/pages/service/request'
import { entriesIn, written } from '@/pages/service/texts'
import type { Commodity, SupplierClass, SupplierRow } from './types'

const bare = { page: 'pageNum', pages: 'pages', rows: 'rows' } as const

/** The classes right below one; the top level without one. */
export const classes = async (pid: Id = '') =>
  (await ask('supplierClassFind', { pid, flag: 1, comid: currentUser().com_Id }))?.supplierClass ?? []
export function addClass(
  { name: supplierClassName, code = '' }: Pick<SupplierClass, 'name'> & { code?: string },
  pid: Id = '',
) {
  const { com_Id: comid, user_id: userId } = currentUser()
  return request('addSupplierClass', { supplierClassName, pid, comid, userId, code })
}
export const changeClass = ({ id, pid, name: supplierClassName, code = '' }: SupplierClass, flag: 0 | 1 = 0) =>
  request('supplierClassUpdate', { supplierClassName, supplierClassId: id, flag, pid, code })

const supplierPages = pagedEndpoint('supplierlist', bare)
export const suppliers = (page: number, condition: string, supplierClass?: Id) =>
  supplierPages(page, {
    condition,
    ...(supplierClass !== undefined && { supplierClass }),
    comid: currentUser().com_Id,
  })

export async function supplier(supplierId: Id) {
  const found = await ask('supplierDetialById', { supplierId })
  if (!found?.supplier) throw new Gone('该供应商不存在')
  return found
}

/** A supplier as its form fills it in. */
interface SupplierFields {
  name: string
  description: string
  url: string
  street: string
  /** From the map. */
  place: string
  supplierClass: ChosenRecord
  contact: string
  post: string
  tel1: string
  tel2: string
  commodities: ChosenRecord[]
  licences: string[]
  pictures: string[]
}

const supplierSent = (fields: SupplierFields) => ({
  name: fields.name,
  addr: joinAddress(fields.street, fields.place),
  supplierProtect: fields.description,
  supplierUrl: fields.url,
  names: fields.contact,
  posts: fields.post,
  phone1s: fields.tel1,
  phone2s: fields.tel2,
  supplierCommoditys: fields.commodities.map(({ id }) => id),
  imgUrl: fields.licences,
  fileUrl: fields.pictures,
  comid: currentUser().com_Id,
})

async function supplierInForm(id: Id) {
  const { supplier: found, phonelist, selectSupplierCommodityList, userName } = await supplier(id)
  const [street, place] = splitAddress(found.addr)
  // The form knows one contact.
  const [contact] = phonelist ?? []
  return {
    name: found.name,
    description: found.mainProduct,
    url: found.url,
    street,
    place,
    supplierClass: { id: found.supplierClass ?? '', name: found.supplierClassName ?? '' },
    contact: contact?.name,
    post: contact?.post,
    tel1: contact?.tel1,
    tel2: contact?.tel2,
    commodities: selectSupplierCommodityList?.map(({ commodity, supplierCommodityName }) => ({
      id: commodity,
      name: supplierCommodityName,
    })),
    licences: entriesIn(found.imgUrl),
    pictures: entriesIn(found.fileUrl),
    createdBy: userName,
    createdOn: found.createtime,
  }
}

export const supplierStore: RecordStore<SupplierFields, SupplierRow, Awaited<ReturnType<typeof supplierInForm>>> = {
  read: supplierInForm,
  add: (fields) =>
    request('supplierSave', {
      ...supplierSent(fields),
      supplierClass: fields.supplierClass.id,
      userId: currentUser().user_id,
    }),
  change: (supplierId, fields) =>
    request('supplierUpdate', {
      ...supplierSent(fields),
      supplierlevel: fields.supplierClass.id,
      createUserId: currentUser().user_id,
      supplierId,
    }),
  listed: { rows: ({ name }) => suppliers(0, name), shows: ({ id }) => supplierInForm(id) },
}
export async function removeSupplier(supplierId: Id, name: string): Promise<void> {
  await demandListed(supplierId, (page) => suppliers(page, name), '该供应商不存在')
  await request('supplierDel', { supplierId })
}

/** A supplier's address is one text: what was typed, ",", and what came from the map, which may hold more of them. */
const joinAddress = (street: string, place: string) => `${street.replaceAll(',', '，')},${place}`
function splitAddress(addr: string | undefined): [street: string, place: string] {
  const [street = '', ...place] = written(addr).split(',')
  return [street.trim(), place.join().trim()]
}
export const shownAddress = (addr: string | undefined) => splitAddress(addr).filter(Boolean).join('，')

const offeredPages = pagedEndpoint('supplierForCommodityList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.supplierCommodityList',
})
export const commoditiesOf = (supplierId: Id, page: number, condition: string) =>
  offeredPages(page, { supplierId, condition, sid: '' })

/** The categories of commodities as a tree: a commodity is filed in one at its ends. */
export const categories = async (): Promise<ClassNode[]> =>
  ((await ask('supplierLeve'))?.newTree ?? []).map(({ id, name, nextList }) => ({
    id,
    name,
    below: (nextList ?? []).map(({ id, name, nex2tList }) => ({ id, name, below: nex2tList ?? [] })),
  }))

const commodityPages = pagedEndpoint('supplierCommodityList', bare)
export const commodities = (page: number, condition: string, sid: Id = '') =>
  commodityPages(page, { condition, sid, comid: currentUser().com_Id })

export async function commodity(supplierCommodityId: Id) {
  const answer = await ask('supplierCommodityDetialById', { supplierCommodityId })
  const [found] = answer?.supplierCommodity ?? []
  if (!found) throw new Gone('该商品不存在')
  return { ...answer, commodity: found }
}
export const suppliersOf = async (supplierCommodity: Id) =>
  (await ask('supplierCommodityFoSupplier', { supplierCommodity }))?.selectSupplierCommodityToSupplier ?? []

/** A commodity as its form fills it in. */
export interface CommodityFields {
  name: string
  type: string
  category: ChosenRecord
  suppliers: ChosenRecord[]
  remarks: string
}

async function commodityInForm(id: Id) {
  const { commodity: found, selectSupplierCommodityToSupplier } = await commodity(id)
  return {
    ...found,
    category: { id: found.pid ?? '', name: found.pName ?? '' },
    suppliers: selectSupplierCommodityToSupplier?.map(({ supplierId, supplierName }) => ({
      id: supplierId,
      name: supplierName,
    })),
  }
}

export const commodityStore: RecordStore<CommodityFields, Commodity, Awaited<ReturnType<typeof commodityInForm>>> = {
  read: commodityInForm,
  add: ({ name, type, category, suppliers, remarks }) =>
    request('supplierCommoditySave', {
      supplieComName: name,
      supplierComType: type,
      supplierId: suppliers.map(({ id }) => id),
      levelId: category.id,
      remarks,
      comid: currentUser().com_Id,
      userId: currentUser().user_id,
    }),
  change: (id, { name, type, category, suppliers, remarks }) =>
    request('supplierCommodityUpdate', {
      id,
      name,
      type,
      suppliers: suppliers.map((supplier) => supplier.id),
      pid: category.id,
      remarks,
      creUserId: currentUser().user_id,
    }),
  listed: {
    rows: ({ name, category }) => commodities(0, name, category.id),
    shows: ({ id }) => commodityInForm(id),
  },
}
export async function removeCommodity(supplierCommodityId: Id, name: string): Promise<void> {
  await demandListed(supplierCommodityId, (page) => commodities(page, name), '该商品不存在')
  await request('supplierCommodityDel', { supplierCommodityId })
}
