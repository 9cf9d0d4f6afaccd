import type { Id } from '@/pages/service/people'

/** A community circle, whose members come from any company. */
export interface CircleRecord {
  id: Id
  name: string
  /** Public address of the logo. */
  img: string
  /** Public addresses of the banners, joined by ",". */
  quanBanner: string
  addr: string
  trade: string
  creId: Id
  schoolQuan: string
}

/** What the creation form fills in. */
export type CircleFields = Omit<CircleRecord, 'id' | 'quanBanner'> & { quanBanner: readonly string[] }

/** How a user shows in the circles, as the profile form fills it in. */
export interface CircleProfileFields {
  name: string
  /** Public address of the picture. */
  avatar: string
  /** 0 male, 1 female. */
  sex: number | string
  birthday: string
  addr: string
  ancestralPlace: string
  /** Who may see phone and email: 0 everybody, 1 those who have exchanged cards with the member. */
  state: number | string
  phone: string
  email: string
  school: string
  /** Field of study. */
  skill: string
  /** Date of the graduation. */
  startScholl: string
  eductionBackground: string
  trade: string
  workUnit: string
  currentPosition: string
  /** What the employer does. */
  classN: string
}

export interface CircleMemberProfile extends CircleProfileFields {
  /** The user's own id. */
  id: Id
  /** Public address of the picture across the member's pages. */
  banner: string
}

const postDetails = [
  'pages/quanzih5/hudongdetail',
  'pages/quanzih5/huodongdetail',
  'pages/quanzih5/zixundetail',
  'pages/quanzih5/photodetail',
] as const

/** The page of a post by its `flag`: 0 mutual help, 1 activity, 2 news, 3 album. */
export const postDetail = (flag: number | string) => postDetails[Number(flag)] ?? postDetails[3]

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    circleDetial: { sent: { id: Id }; result: { quanDetial: CircleRecord[] | undefined } }
    addCircle: { sent: CircleFields; result: object }
    /** Deletes a circle for its creator. */
    delQuan: { sent: { friendQuanId: Id; userId: Id }; result: object }
    /** Answers no entry for a user who has no profile yet. */
    seleUserDetial: { sent: { userId: Id }; result: { userQuanList: CircleMemberProfile[] | undefined } }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** Without an id it is the circle that was opened last. */
    'pages/book/quanzihome': { id?: Id }
  }
}
