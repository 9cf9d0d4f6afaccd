import { parkedForm } from '@/pages/service/parkedForm'
import type { Id } from '@/pages/service/people'

/** 0 goods come in, 1 goods go out. */
export type StockFlag = 0 | 1

export interface Warehouse {
  id: Id
  name: string
}

/** An article as its form fills it in. */
export interface CommodityFields {
  projectNumber: string
  projectName: string
  projectSpec: string
  projectModel: string
  projectBrand: string
  /** The unit it is counted in. */
  projectParameter: string
  /** What the form calls the parameters. */
  projectAddr: string
  /** In yuan. */
  projectPrice: string
}

/** An article in the warehouse that holds it. */
export interface StockCommodity extends CommodityFields {
  id: Id
  /** Empty for an article that was never booked in. */
  stockId: Id
  stockName: string | undefined
  /** The quantity in stock. */
  projectNum: number | string
}

/** An article as it is offered to a document. */
export type OfferedCommodity = Pick<
  StockCommodity,
  'id' | 'projectName' | 'projectSpec' | 'projectModel' | 'projectAddr' | 'stockName' | 'projectNum'
>

/** A line of a document while it is being written. */
export interface StockLine {
  id: Id
  name: string
  projectSpec: string
  projectModel: string
  projectAddr: string
  stockName: string
  projectNum: number | string
  /** The quantity that comes in or goes out, as typed; 0 until then. */
  numberValue: number | string
  /** In yuan, as typed; only what comes in has one. */
  rukuprice: string
  checked: true
}

/** A document's form while another page chooses something for it. */
export interface StockFormState {
  cangkuname: string
  cangkuid: Id
  gourutime: string
  /** Who brings or takes the goods. */
  rukupeople: string
  rukupeopleid: Id
  /** The stock keeper. */
  jieshoupeople: string
  jieshoupeopleid: Id
  /** The confirmed lines: names, ids, quantities and prices, each joined by ",". */
  rukucommodityname: string
  rukucommodityid: string
  rukucommoditynum: string
  rukucommodityprice: string
  /** What is ticked, also before it is confirmed. */
  rukucommodityList: StockLine[]
  rukuexplain: string
  imgUrl: string[]
}
export const stockForm = parkedForm<StockFormState>('kucunback_data')

export interface StockDocument {
  id: Id
  num: string
  stockName: string | undefined
  stockUserName: string | undefined
  /** The stock keeper. */
  reciName: string | undefined
  creTime: string | undefined
  flag: StockFlag
}

export interface StockDocumentDetail {
  stockId: Id | undefined
  stockName: string | undefined
  stockUserName: string | undefined
  reciName: string | undefined
  stockTime: string | undefined
  remark: string | undefined
  /** Addresses of pictures, joined by ",". */
  imgUrl: string | undefined
}

export interface StockDocumentLine extends CommodityFields {
  id: Id
  /** The price of what came in; what went out shows `projectPrice`. */
  projectRealPrice: string
  /** The quantity of this document. */
  pnumber: number | string
  /** What there is by now. */
  projectNum: number | string
}

/** The empty text narrows nothing. */
export interface DocumentFilters {
  creTime: string
  stockId: Id
  stockUserId: Id
  manageId: Id
}

interface SentLines {
  /** Ids, quantities and prices of the lines, each joined by ",". */
  stockSupplierId: string
  stockSupplierNum: string
  stockSupplierPrice?: string | undefined
}

interface SentHead {
  stockId: Id
  stockTime: string
  stockUserId: Id
  recipientUserId: Id
  remark: string
  imgUrl: readonly string[] | ''
  userId: Id
  flag: StockFlag
  comid: Id
}

interface Paged<Row> {
  stockProjectList: Row[] | undefined
  page: { pages: number }
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    stockList: { sent: { comid: Id }; result: { stockt: Warehouse[] | undefined } }
    saveStock: { sent: { name: string; comid: Id }; result: object }
    /** `flag` 0 renames, 1 deletes. */
    updateStock: { sent: { name: string; flag: 0 | 1; id: Id }; result: object }

    /** What a warehouse holds; without one, what all of them hold. */
    stockProjectList: {
      sent: { condition: string; comid: Id; pageCurrent: number; code: ''; flag: 0; stockId: Id }
      result: { taretList: Paged<StockCommodity> }
    }
    /** What a document can name: `code` 0 all articles, 1 what is in stock. `conutV` is the next free number. */
    stockProjectListN: {
      sent: { condition: string; comid: Id; pageCurrent: number; code: StockFlag; stockId: Id }
      result: { taretList: Paged<OfferedCommodity> & { conutV: string | number | undefined } }
    }
    stockProjectDetial: {
      sent: { stockProjectDetialId: Id }
      /** The one that was asked for. */
      result: { targetListDetail: { projectDetial: StockCommodity[] | undefined } }
    }
    saveStockSupplier: { sent: CommodityFields & { comid: Id }; result: object }
    /** `code` 0 changes, 1 deletes. */
    updateStockSupplier: { sent: CommodityFields & { stockId: Id; stockProjectId: Id; code: 0 | 1 }; result: object }

    /** `code` 0 asks for documents in force, 1 for voided ones. */
    stockProjectInList: {
      sent: DocumentFilters & { flag: StockFlag | ''; comid: Id; pageCurrent: number; code: 0 | 1 }
      result: { taretList: Paged<StockDocument> }
    }
    stockProjectInDetial: {
      sent: { stockId: ''; stockNotesId: Id }
      result: {
        taretList: {
          /** The one that was asked for. */
          stockProjectList: StockDocumentDetail[] | undefined
          stockProjectInList: StockDocumentLine[] | undefined
          /** What the lines amount to, in yuan. */
          privace: string | number | undefined
        }
      }
    }
    saveStockProject: { sent: SentHead & SentLines; result: object }
    /** Voids the document `stoceNoteId`. */
    deleteStockProject: { sent: SentHead & SentLines & { stoceNoteId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** What the warehouse `stockid` holds; `name` is its name. */
    'pages/application/stock/stock_home': { stockid: Id; name?: string | undefined }
    /** `stockid` is a commodity. */
    'pages/application/stock/stock_detail': { stockid: Id }
    /** With `stockid` that commodity is changed, else a new one made, with the number `shangpingbianma`. */
    'pages/application/stock/stock_addcommodity': { stockid?: Id; shangpingbianma?: string | number }
    'pages/application/stock/stock_rukucommoditylist': { chukucode: StockFlag }
    /** `peopletype` 1 chooses who brings or takes the goods, 2 the stock keeper. */
    'pages/application/stock/stock_choosepeople': { peopletype: 1 | 2 }
    /** `stockid` is a document, `current` its kind; `zuofeiflag` 1 says that it is voided. */
    'pages/application/stock/stock_singdetail': { stockid: Id; current: StockFlag; zuofeiflag?: 1 | undefined }
  }
}
