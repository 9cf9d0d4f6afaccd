import type { Id } from '@/pages/service/people'

/** A fixed asset as its form fills it in: all of it is text. */
export interface AssetFields {
  assetsNum: string
  /** The name of a commodity category of the third level. */
  assetsClass: string
  assetsModel: string
  assertsName: string
  /** The unit it is counted in. */
  assertsMeter: string
  /** Who is in charge of it. */
  assertsMger: string
  assertsBuyTime: string
  assertInTime: string
  assertMoney: string
  assertAddr: string
  assertUseTime: string
  /** How the company came by it. */
  assertPointWay: string
  /** Paths of pictures on the admin server, joined by ",". */
  assertPhoto: string
  assertRemark: string
  assertState: string
}
export type AssetRecord = AssetFields & { id: Id }
export type AssetRow = Pick<AssetRecord, 'id' | 'assertsName' | 'assertAddr' | 'assertRemark' | 'assertState'>

type Written = AssetFields & { comid: Id; creId: Id; creTime: string; assertsSNum: '' }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    appAssetreceivableList: {
      sent: { comid: Id; condition: string; userId: Id; pageNum: number }
      result: { page: { pages: number } | undefined; assertList: AssetRow[] | undefined }
    }
    assetReceivableDetial: { sent: { userId: Id; assetId: Id }; result: { asset: AssetRecord | undefined } }
    assetSave: { sent: Written; result: object }
    /** `updateFlag` 0 changes, 1 deletes. */
    AssetreceivableUpdate: { sent: Written & { updateFlag: 0 | 1; receivableId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/assets/assets_home': { id?: string }
    'pages/application/assets/assets_detial': { id: Id }
    /** With `updatetype` 1 the asset `id` is changed, else a new one made. */
    'pages/application/assets/Warehousing': { updatetype?: 1; id?: Id }
  }
}
