import type { Id } from '@/pages/service/people'

/** A job ad as its form fills it in. */
export interface JobAdFields {
  name: string
  /** The salary, as typed. */
  money: string
  /** The name of a region. */
  workAddr: string
  workExpressice: string
  positonDescrib: string
  /** The kind of position, under which the board's tags find the ad. */
  positonTag: string
  /** Names of `welfareChoices`, joined by commas. */
  positongWelfare: string
  userName: string
  userPosition: string
  companyName: string
  companyAddr: string
  userAvatar: string
  copanyAvatar: string
  phone: string
}

/** What tells records of the board apart, and whose they are. */
export interface OnBoard {
  id: Id
  creId: Id
  phone: string
}

export type JobAd = JobAdFields & OnBoard & { messageId: Id; comid: Id }

/** A resume as its form fills it in. */
export interface ResumeFields {
  name: string
  sex: string
  /** A month, such as "1996-04". */
  birthday: string
  phone: string
  education: string
  /** The name of a region. */
  addr: string
  hopePosition: string
  hopeSalary: string
  advantage: string
  experience: string
  avatar: string
}

export type Resume = ResumeFields & OnBoard & { creTime: string; updateCreTime: string; deleted: number }

export interface BoardCompany {
  id: Id
  companyName: string
  importImage: string
  /** On the boards the number of open positions, on the company's own page that of its people. */
  count: number | string
  allImage: string
  companyContent: string
  address: string
  iphone: string
  manageName: string
  email: string
}

export interface NewsItem {
  imgUrl: string
  title: string
  ziXunContent: string
}

/** What a board shows: 1 hot posts, 2 hot companies, 3 news. */
export interface Board {
  recruitmentList: JobAd[] | undefined
  positionTage: string[] | undefined
  /** One item, or on the news board all of them. */
  selectAdvertiseMessage: NewsItem | NewsItem[] | undefined
  advertiseJobuserList: BoardCompany[] | undefined
}

/** `flag` 0 changes, 1 deletes. */
type Change = { flag: 0 | 1 }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `flag` 0 asks for the recommended ads alone. */
    recruitmentList: {
      sent: { condition: string; currentPage: number; flag: 0 | '' }
      result: { recruitmentList: { recruitmentList: JobAd[] | undefined; page: { pages: number } } }
    }
    recruitmentTerraceList: { sent: { id: 1 | 2 | 3 }; result: { recruitmentList: Board } }
    recruitmentCompanyList: {
      sent: { id: Id }
      result: { recruitmentList: { advertiseCompany: BoardCompany[] | undefined; jobList: JobAd[] | undefined } }
    }
    companyTag: { sent: { id: Id }; result: { companyList: { id: Id; name: string }[] | undefined } }
    recruitPositionListComidTageName: {
      sent: { id: Id; positionName: string }
      result: { recruitmentList: JobAd[] | undefined }
    }
    recruitPositionList: {
      sent: { positionName: string }
      result: { recruitmentList: { positionList: JobAd[] | undefined } }
    }
    saveRecruitment: { sent: JobAdFields & { creId: Id; comid: Id }; result: object }
    updateRecruitment: {
      sent: JobAdFields & Change & { creId: Id; recruitmentId: Id; recruitmentMessageId: Id }
      result: object
    }

    AdvertiseUserList: {
      sent: { condition: string; pageCurrent: number }
      result: { supplierClass: Resume[] | undefined; page: { pages: number } }
    }
    saveAdvertiseUser: { sent: ResumeFields & { creId: Id }; result: object }
    updateAdvertiseUser: {
      sent: Omit<ResumeFields, 'phone'> & { phone?: string } & Change & { creId: Id; jobUserId: Id }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/recruit/recruit_wantjob': { condition?: string }
    'pages/application/recruit/recruit_postdetail': { value: JobAd }
    'pages/application/recruit/recruit_data': { value: Resume }
    /** With a record the forms change it. */
    'pages/application/recruit/recruit_post': { value?: JobAd }
    'pages/application/recruit/recruit_resume': { value?: Resume }
    'pages/application/recruit/recruit_city': { id: Id }
    'pages/application/recruit/recruit_company': { companyid: Id }
    'pages/application/recruit/company_introduce': { value: BoardCompany }
    /** The ads of a company under one of its tags. */
    'pages/application/recruit/jizhaogangwei': { name: string; id: Id }
    'pages/application/recruit/recruit_position': { name: string }
    'pages/application/recruit/recruit_info_det': { value: NewsItem }
  }
}
