import type { CirclePostEntry } from '@/components/CirclePostRow.vue'
import type { Id } from '@/pages/service/people'

/** 0 mutual help, 1 activity, 2 news, 3 album. */
export type PostFlag = 0 | 1 | 2 | 3

/** What members publish. The kinds fill different fields; what a kind lacks is the empty text. */
export interface CirclePostFields {
  title: string
  /** Id of the category. */
  classN: Id
  /** The region; a place within it stands in `newAddr`. */
  addr: string
  newAddr: string
  description: string
  /** Formatted text. */
  content: string
  /** Public addresses of the pictures, joined by ",". */
  imgUrl: string
  /** What taking part costs. */
  moneyName: string
  phone: string
  startTime: string
  /** The last day of a request for help, or for signing up to an activity. */
  endTime: string
  /** How many may take part. */
  count: string
}

export interface CirclePostRecord extends CirclePostFields, CirclePostEntry {
  id: Id
  quanId?: Id
  addr: string
}

/** A category belongs to a kind of posts, and is the same in all circles. */
export interface CirclePostCategory {
  id: Id
  name: string
}

export interface CirclePostComment {
  content: string
  creName: string
  creAvatar: string
  creSkill: string
  creTime: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    selectAllkind: { sent: { flag: PostFlag }; result: CirclePostCategory[] | undefined }
    allkindClass: { sent: { name: string; kindClass: PostFlag }; result: object }
    selectkindClass: {
      sent: { flag: PostFlag; title: string; classN: Id; quanId: Id }
      result: CirclePostRecord[] | undefined
    }
    selectkindClassDetialForUserId: {
      sent: { flag: PostFlag; userId: Id; quanId: Id }
      result: { selectQuanUserDetial: CirclePostRecord[] | undefined }
    }
    addallkind: { sent: CirclePostFields & { name: ''; quanId: Id; flag: PostFlag; creId: Id }; result: object }
    selectkindClassDetial: {
      sent: { id: Id }
      result: { detial: CirclePostRecord[] | undefined; discussDetial: CirclePostComment[] | undefined }
    }
    /** A comment goes out as `name` and comes back as `content`. */
    addallkindDiscuss: {
      sent: { name: string; creId: Id; creAvatar: string; creName: string; creSkill: ''; kindClassId: Id }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/quanzih5/hudongdetail': { id: Id }
    'pages/quanzih5/huodongdetail': { id: Id }
    'pages/quanzih5/zixundetail': { id: Id }
    'pages/quanzih5/photodetail': { id: Id }
  }
}
