import type { Id } from '@/pages/service/people'

/** A line of the positions' list: with `flag` 0 a heading, with 1 a position. */
export interface PositionRecord {
  id: Id
  responseName: string
  /** Its place in the list, as typed. */
  asresponsibileNum: string
  /** The position above. */
  pid: Id
  pName: string
  flag: number | string
}

export interface PositionFields {
  responseName: string
  responsibileNum: string
  pid: Id
  /** Duties and qualifications, as free texts. */
  responseDescribe: string
  postDescribe: string
}

/** Which list an item stands in: 0 duties, 1 qualifications. */
export type ItemKind = 0 | 1

export interface PositionItem {
  flag: ItemKind
  /** Its place in the list, from 1. */
  num: number
  content: string
}

/** One list of items, as its editor holds it. */
export interface PositionItems {
  items: Pick<PositionItem, 'content'>[]
}

export interface PositionDetail extends PositionFields {
  pName: string
  /** Not every server tells them. */
  items?: PositionItem[]
}

type Written = PositionFields & { comid: Id; userId: Id }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** Without a `condition` the whole list with its headings, else the positions whose name holds it. */
    resposibileList: {
      sent: { comid: Id; condition?: string }
      result: { responsibleList: PositionRecord[] | undefined }
    }
    resposibileContentList: { sent: { responsibileId: Id }; result: { resList: PositionDetail[] | undefined } }
    saveRespon: { sent: Written; result: object }
    /** `flag` 0 changes, 1 deletes. */
    updaterespose: { sent: Written & { responsibileId: Id; flag: 0 | 1 }; result: object }
    /** Replaces one list of items: texts and numbers, each joined by "-". */
    postsaveContent: {
      sent: { flag: ItemKind; content: string; num: string; responsibileId: Id; userId: Id }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/post/post_home': { id?: string }
    /** With a `postid` the form changes that position. */
    'pages/application/post/post_addnew': { postid?: Id }
    'pages/application/post/post_detial': { id: Id; name?: string }
    'pages/application/post/post_addpos': { id: Id; flag: ItemKind }
  }
}
