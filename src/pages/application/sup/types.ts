import { chosenRecords } from '@/pages/service/chosenRecords'
import type { Id } from '@/pages/service/people'

/** A folder of the company's suppliers. */
export interface SupplierClass {
  id: Id
  name: string
  /** The class above. */
  pid: Id
  /** Its place among its neighbours. */
  code: string | undefined
}

export interface SupplierRow {
  id: Id
  name: string
  contasName: string | undefined
  /** See `joinAddress`. */
  addr: string | undefined
  createName: string | undefined
  createtime: string | undefined
}

interface SupplierContact {
  name: string | undefined
  post: string | undefined
  tel1: string | undefined
  tel2: string | undefined
}

export interface SupplierDetail {
  supplier: {
    name: string
    addr: string | undefined
    /** What the form calls the description. */
    mainProduct: string | undefined
    url: string | undefined
    supplierClass: Id | undefined
    supplierClassName: string | undefined
    /** Addresses of the licence's pictures and of others, each joined by ",". */
    imgUrl: string | undefined
    fileUrl: string | undefined
    createtime: string | undefined
  }
  phonelist: SupplierContact[] | undefined
  selectSupplierCommodityList: { commodity: Id; supplierCommodityName: string }[] | undefined
  supplierCommodityCount: number | undefined
  /** Who has created the supplier. */
  userName: string | undefined
}

export interface Commodity {
  id: Id
  name: string
  /** The model, as typed. */
  type: string | undefined
  /** Its category of the third level. */
  pid: Id | undefined
  pName: string | undefined
  /** The commodity's own number. */
  supplierNum: string | undefined
  purchasePrice: string | undefined
  time: string | undefined
  remarks: string | undefined
}

/** A commodity as the list of a supplier's has it. */
export type OfferedCommodity = Pick<Commodity, 'name' | 'supplierNum' | 'pName'> & { commodity: Id }

/** A supplier that offers a commodity. */
export interface CommoditySupplier {
  supplierId: Id
  supplierName: string
  supplierAddr: string | undefined
  /** What the supplier asks for it, as text. */
  contasName: string | undefined
}

interface Category {
  id: Id
  name: string
}
/** The categories of commodities, in three levels; fixed assets are filed in them too. */
export interface TopCategory extends Category {
  nextList: (Category & { nex2tList: Category[] | undefined })[] | undefined
}

export const chosenSuppliers = chosenRecords('companydownuserList')
export const chosenCommodities = chosenRecords('supplierdownuserList')

interface SentSupplier {
  name: string
  /** See `joinAddress`. */
  addr: string
  supplierProtect: string
  supplierUrl: string
  /** The one contact that the form knows, despite the names. */
  names: string
  posts: string
  phone1s: string
  phone2s: string
  supplierCommoditys: readonly Id[]
  imgUrl: readonly string[]
  fileUrl: readonly string[]
  comid: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `flag` 1 asks for the classes right below `pid`. */
    supplierClassFind: { sent: { pid: Id; flag: 1; comid: Id }; result: { supplierClass: SupplierClass[] | undefined } }
    addSupplierClass: {
      sent: { supplierClassName: string; pid: Id; comid: Id; userId: Id; code: string }
      result: object
    }
    /** `flag` 0 renames, 1 deletes. */
    supplierClassUpdate: {
      sent: { supplierClassName: string; supplierClassId: Id; flag: 0 | 1; pid: Id; code: string }
      result: object
    }

    /** Without a class those of all classes. */
    supplierlist: {
      sent: { condition: string; pageNum: number; supplierClass?: Id; comid: Id }
      body: { pages: number; rows: SupplierRow[] | undefined }
    }
    supplierDetialById: { sent: { supplierId: Id }; result: SupplierDetail }
    supplierSave: { sent: SentSupplier & { supplierClass: Id; userId: Id }; result: object }
    supplierUpdate: { sent: SentSupplier & { supplierlevel: Id; createUserId: Id; supplierId: Id }; result: object }
    supplierDel: { sent: { supplierId: Id }; result: object }
    supplierForCommodityList: {
      sent: { supplierId: Id; condition: string; pageNum: number; sid: '' }
      result: { page: { pages: number }; supplierCommodityList: OfferedCommodity[] | undefined }
    }

    supplierLeve: { sent: object; result: { newTree: TopCategory[] | undefined } }
    /** `sid`: a category, or the empty text for all. */
    supplierCommodityList: {
      sent: { condition: string; pageNum: number; sid: Id; comid: Id }
      body: { pages: number; rows: Commodity[] | undefined }
    }
    supplierCommodityDetialById: {
      sent: { supplierCommodityId: Id }
      result: {
        /** The one that was asked for. */
        supplierCommodity: Commodity[] | undefined
        selectSupplierCommodityToSupplier: CommoditySupplier[] | undefined
        supplierCommodityCount: number | undefined
        userName: string | undefined
      }
    }
    supplierCommodityFoSupplier: {
      sent: { supplierCommodity: Id }
      result: { selectSupplierCommodityToSupplier: CommoditySupplier[] | undefined }
    }
    supplierCommoditySave: {
      sent: {
        supplieComName: string
        supplierComType: string
        supplierId: readonly Id[]
        levelId: Id
        remarks: string
        comid: Id
        userId: Id
      }
      result: object
    }
    supplierCommodityUpdate: {
      sent: {
        id: Id
        name: string
        type: string
        suppliers: readonly Id[]
        pid: Id
        remarks: string
        creUserId: Id
      }
      result: object
    }
    supplierCommodityDel: { sent: { supplierCommodityId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `depid` is the class whose suppliers show, `name` its name; without it the top level. */
    'pages/application/sup/supplier/show_suppliers': { id?: string | undefined; depid?: Id; name?: string }
    'pages/application/sup/supplier/supplierDetial': { detid: Id }
    /** With `detid` that supplier is changed, else a new one made, in the class `depid` where that is known. */
    'pages/application/sup/supplier/add_suppliers': {
      detid?: Id
      depid?: Id | undefined
      name?: string | undefined
    }
    'pages/application/sup/supplier/update_supplierDetial': { detid: Id }
    'pages/application/sup/commodity/show_commodity': { id?: string }
    'pages/application/sup/commodity/commoditysupplierprice': { id: Id }
    /** With `id` that commodity is changed, else a new one made. */
    'pages/application/sup/commodity/add_commodity': { id?: Id }
    /** The suppliers of the commodity `id`. */
    'pages/application/sup/commodity/comm_supplier': { id: Id }
    /** The commodities of the supplier `detid`. */
    'pages/application/sup/commodity/product': { detid: Id }
    'pages/application/crm/customer/product': { id: Id; creater?: string } & Partial<
      Pick<Commodity, 'name' | 'supplierNum' | 'type' | 'pName' | 'time' | 'remarks'>
    >
  }
}
