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
export type NewCircle = Pick<CircleRecord, 'name' | 'img' | 'addr' | 'trade'> & { quanBanner: string[] }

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
export const emptyProfile: CircleProfileFields = {
  name: '',
  avatar: '',
  sex: '',
  birthday: '',
  addr: '',
  ancestralPlace: '',
  state: '',
  phone: '',
  email: '',
  school: '',
  skill: '',
  startScholl: '',
  eductionBackground: '',
  trade: '',
  workUnit: '',
  currentPosition: '',
  classN: '',
}

export interface CircleMemberProfile extends CircleProfileFields {
  /** The user's own id. */
  id: Id
  /** Public address of the picture across the member's pages. */
  banner: string
}

/** A member as the list of a circle shows them to the user. */
export interface CircleMemberEntry extends CircleMemberProfile {
  /** 0 while the user doesn't hold the member's card. */
  flag: number | string
}

export interface CircleMemberDetail extends CircleMemberEntry {
  /** The circles that the member has joined, as one text. */
  quanName: string
  /** When the member was last seen in the circles. */
  creTime: string
}

/** A card that the user holds. */
export interface HeldCard extends CircleMemberProfile {
  creTime: string
}

/** A circle that the user may join. */
export interface Organisation extends CircleRecord {
  quanCount: number | string
  /** 0 while the user is no member. */
  falg: number | string
}

/** What all that is known of an enterprise has in common. */
interface EnterpriseFacts {
  trade: string
  phone: string
  /** The region; the rest of the address stands in `addrDetial`. */
  addr: string
  addrDetial: string
  /** What it mainly does. */
  business: string
  describer: string
}

export interface EnterpriseFields extends EnterpriseFacts {
  busName: string
  avatar: string[]
}

export interface Enterprise extends EnterpriseFacts {
  id: Id
  name: string
  /** Public addresses of the pictures, joined by ",". */
  avatar: string
}

interface PageCount {
  pages: number | string
}

export type OrganisationFilter = '' | 0 | 1 | 2 | 3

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
    addCircle: { sent: NewCircle & { creId: Id; schoolQuan: '' }; result: object }
    /** Deletes a circle for its creator. */
    delQuan: { sent: { friendQuanId: Id; userId: Id }; result: object }
    /** Answers no entry for a user who has no profile yet. */
    seleUserDetial: { sent: { userId: Id }; result: { userQuanList: CircleMemberProfile[] | undefined } }
    updateUserQuan: { sent: CircleProfileFields & { imgUrl: ''; friendQuan: ''; id: Id }; result: object }
    /** Answers `ret` 1 for success. */
    updateBanner: { sent: { banner: string; id: Id }; result: object }

    circleIdForUserList: {
      sent: {
        quanId: Id
        startScholl: string
        school: string
        trade: string
        creTime: string
        creId: Id
        condition: string
        pageNumber: number
      }
      result: { contentList: CircleMemberEntry[] | undefined; page: PageCount | undefined }
    }
    selectQuanUser: {
      sent: { userId: Id; creId: Id; flag: 0 }
      result: { selectQuanUserDetial: CircleMemberDetail[] | undefined }
    }
    /** `flag` 0 exchanges cards with the other member, 1 removes the card from the user's holder. */
    changeUser: { sent: { userId: Id; gUserId: Id; flag: 0 | 1 }; result: object }
    selectConcatsList: {
      sent: { userId: Id; pageNumber: number }
      result: { concatsList: HeldCard[] | undefined; page: PageCount | undefined }
    }

    /** `flag` 0 orders by the number of members; 1 to 3 leave circles of a place, an industry or a school. */
    selectAllQuanlist: {
      sent: { flag: OrganisationFilter; pageNumber: number; condition: string; userId: Id }
      result: { allQuanList: Organisation[] | undefined; page: PageCount | undefined }
    }
    addQuanForUser: { sent: { userId: Id; friendQuanid: Id }; result: object }

    /** `flag` 0 brings the newest enterprises, 1 all. */
    selectQuanBussiness: { sent: { flag: 0 | 1 }; result: Enterprise[] | undefined }
    addBusiness: {
      sent: EnterpriseFields & { name: ''; server: ''; schoolDescribe: ''; schoolPicture: '' }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** Without an id it is the circle that was opened last. */
    'pages/book/quanzihome': { id?: Id }
    'pages/quanzih5/jingyingdetal': { id: Id }
    'pages/quanzih5/companydetail': { value: Enterprise }
  }
}
