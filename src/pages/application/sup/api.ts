import type { ClassNode } from '@/components/form/classes'
import type { ChosenRecord } from '@/pages/service/chosenRecords'
import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, Refusal, request } from '@/pages/service/request'
import type { SupplierClass, SupplierContact } from './types'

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
  supplierPages(page, { condition, supplierClass, comid: currentUser().com_Id })

export async function supplier(supplierId: Id) {
  const found = await ask('supplierDetialById', { supplierId })
  if (!found?.supplier) throw new Refusal('该供应商不存在', 200, {})
  return found
}

/** A supplier as its form fills it in. */
export interface SupplierFields {
  name: string
  description: string
  url: string
  street: string
  /** From the map. */
  place: string
  supplierClass: Id
  contact: { [Field in keyof SupplierContact]: string }
  commodities: readonly ChosenRecord[]
  licences: readonly string[]
  pictures: readonly string[]
}

/** Adds a supplier, or changes the one with this id. */
export function saveSupplier(supplierId: Id | undefined, fields: SupplierFields) {
  const { com_Id: comid, user_id: userId } = currentUser()
  const { name, description, url, street, place, supplierClass, contact, commodities, licences, pictures } = fields
  const sent = {
    name,
    addr: joinAddress(street, place),
    supplierProtect: description,
    supplierUrl: url,
    names: contact.name,
    posts: contact.post,
    phone1s: contact.tel1,
    phone2s: contact.tel2,
    supplierCommoditys: commodities.map(({ id }) => id),
    imgUrl: licences,
    fileUrl: pictures,
    comid,
  }
  return supplierId === undefined
    ? request('supplierSave', { ...sent, supplierClass, userId })
    : request('supplierUpdate', { ...sent, supplierlevel: supplierClass, createUserId: userId, supplierId })
}
export const removeSupplier = (supplierId: Id) => request('supplierDel', { supplierId })

/** A supplier's address is one text: what was typed, ",", and what came from the map, which may hold more of them. */
export const joinAddress = (street: string, place: string) => `${street.replaceAll(',', '，')},${place}`
export function splitAddress(addr: string | undefined = ''): [street: string, place: string] {
  const [street = '', ...place] = addr.split(',')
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
  if (!found) throw new Refusal('该商品不存在', 200, {})
  return { ...answer, commodity: found }
}
export const suppliersOf = async (supplierCommodity: Id) =>
  (await ask('supplierCommodityFoSupplier', { supplierCommodity }))?.selectSupplierCommodityToSupplier ?? []

/** A commodity as its form fills it in. */
export interface CommodityFields {
  name: string
  type: string
  category: Id
  suppliers: readonly ChosenRecord[]
  remarks: string
}

/** Adds a commodity, or changes the one with this id. */
export function saveCommodity(id: Id | undefined, { name, type, category, suppliers, remarks }: CommodityFields) {
  const { com_Id: comid, user_id: userId } = currentUser()
  const ids = suppliers.map((supplier) => supplier.id)
  return id === undefined
    ? request('supplierCommoditySave', {
        supplieComName: name,
        supplierComType: type,
        supplierId: ids,
        levelId: category,
        remarks,
        comid,
        userId,
      })
    : request('supplierCommodityUpdate', { id, name, type, suppliers: ids, pid: category, remarks, creUserId: userId })
}
export const removeCommodity = (supplierCommodityId: Id) => request('supplierCommodityDel', { supplierCommodityId })
