import type { DepartmentTreeNode, Id } from '@/pages/service/people'

/** A notice as lists show it; each list brings the fields that it needs. */
export interface NoticeEntry {
  id: Id
  title: string
  content: string
  createtime: string
  /** Who published it. */
  creid?: Id
  name?: string
  avatar?: string
  /** 0 until the user has read it. */
  code?: number
  /** How many have read it, and what they have said to it. */
  seeNoticecount?: number
  seeNoticeDiscussCount?: number
  /** How many have signed it, and who still has to. */
  signCount?: number
  noSignCount?: number
  /** 1 once the user has signed it. */
  state?: number
}

export interface NoticeText {
  title: string
  name: string
  createtime: string
  content: string
  /** Paths or full addresses, joined by commas. */
  imgurl: string | undefined
}

/** Somebody who has or hasn't seen a notice; the name's field is written in capitals. */
export interface NoticeReader {
  NAME: string
  avatar: string
}

export interface NoticeComment {
  name: string
  avatar: string
  content: string
  time: string
}

/** A member who signs a notice. */
export interface NoticeSigner {
  name: string
  avatar: string
  /** 0 not yet, 1 signed. */
  state: number
  creTime: string
  /** Address of the signature. */
  imgUrl: string
}

/** A new notice. One to be signed names its people instead of departments. */
export interface NewNotice {
  userId: Id
  title: string
  content: string
  imgUrl: string
  FileUrl: ''
  /** 0 to read, 1 to sign. */
  code: 0 | 1
  userName: string
  /** 1 for everybody in the company, else 0. */
  isWhole: 0 | 1 | ''
  /** Ids of the departments. */
  Level: string
  signUserIds?: string
  /** Who keeps the signed notice. */
  placeUserId?: string
}

interface Paged {
  userId: Id
  pageCurrent: number
}
interface PageCount {
  pages: number
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    noticelist: {
      sent: Paged
      result: {
        NoticeList: NoticeEntry[] | undefined
        page: PageCount | undefined
        /** How many notices wait for the user's signature. */
        signCount: number | undefined
      }
    }
    Notice: {
      sent: { noticeId: Id; userId: Id }
      result: {
        notice: NoticeText & { urlHttp: string | undefined }
        discussSize: number
        seeCountNotice: number
        notSeeCountNotice: number
        seeCountNoticeList: NoticeReader[] | undefined
        notSeeCountNoticeList: NoticeReader[] | undefined
        selectNoticeDiscuss: NoticeComment[] | undefined
      }
    }
    saveDiscuss: { sent: { userId: Id; noticeId: Id; content: string }; result: object }
    noticesave: { sent: NewNotice; result: object }
    /** `flag` 0: notices to read, 1: notices to sign. */
    getSendNotices: { sent: { userId: Id; flag: 0 | 1 }; result: { notice: NoticeEntry[] | undefined } }
    getSignNoticeList: { sent: Paged; result: { noticeList: NoticeEntry[] | undefined; page: PageCount | undefined } }
    getPlaceNoticeList: { sent: Paged; result: { noticeList: NoticeEntry[] | undefined; page: PageCount | undefined } }
    signNoticeDetial: {
      sent: { noticeId: Id; userId: Id; flag: Id }
      result: {
        noticeList: (NoticeText & { signCount: number; noSignCount: number })[] | undefined
        /** 0: the user may sign. */
        flag: number | undefined
        signNoticeList: NoticeSigner[] | undefined
      }
    }
    updateSignNotice: { sent: { userId: Id; noticeId: Id; imgUrl: string }; result: object }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    select_member2T: { id: Id }
    checkboxChecked_member: { checkids: Id[]; element: DepartmentTreeNode[] }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `flage` 1: opened from the message tab. */
    'pages/application/notice/notice': { flage?: number; id?: Id }
    'pages/application/notice/notice_detail': { id: Id; creid?: Id }
    'pages/application/notice/publish_notice': { fullnameArry: string; fullnameArryid?: string; isWhole?: 1 }
    /** `flag` 1: received to sign; 0: archived or sent. */
    'pages/application/notice/qianshou_detail': { id: Id; flag: 0 | 1 }
  }
}
