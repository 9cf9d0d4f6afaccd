import type { DepartmentRecord, Id, PersonEntry } from '@/pages/service/people'

/** A colleague as the member lists send them. */
export type CompanyMemberRecord = PersonEntry

/** What the cards of colleagues and friends are opened with. */
export type PersonCardValues = {
  id: Id
  name: string
  phone?: string
  deptname?: string
  /** Path of the picture, or its full address. */
  avatar?: string
}

/** A member's data on the card that can be edited. */
export interface MemberDetails {
  id: Id
  name: string
  /** 0 unknown, 1 male, 2 female; empty counts as unknown. */
  sex: number | string
  phone: string
  email: string
  /** Path of the picture. */
  avatar?: string | undefined
  deptname: string
  deptid: Id
}

export interface RoleEntry {
  id: string
  roleName: string
}

export interface MemberApplicationEntry {
  id: Id
  name: string
  phone: string
}

export interface CompanyApplicationEntry extends MemberApplicationEntry {
  /** Names the application when it is refused. */
  tax_code: string
}

export interface FriendLetterGroup {
  later: string
  data: OutsideFriendEntry[]
}

export interface OutsideFriendEntry {
  id: Id
  userName: string
  userAvatar: string
  iphone: string
  /** The friend's post. */
  pName: string
  flag: number | string
}

/** Somebody whom the server offers as a new friend. */
export interface NewFriendEntry {
  id: Id
  name: string
  phone: string
  avatar: string
  company: string
  responseName: string
}

/** The member's present role and post. */
export interface MemberRole extends RoleEntry {
  responseName: string
}

interface MemberChange {
  name?: string
  sex?: number | string
  phone?: string
  email?: string
  birthday?: string
  signature?: string
  avatar?: string
  liveAge?: number | string
  deptid?: Id
  /** Id of the post. */
  position?: Id
}

interface DepartmentChange {
  simplename: string
  fullname: ''
  pid: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    selectAdminUser: { sent: { comid: Id }; result: { userIdList: CompanyMemberRecord[] | undefined } }
    collectorUserList: { sent: { userId: Id }; result: { newMap: CompanyMemberRecord[] | undefined } }
    searchcollectorUser: { sent: { userId: Id; collector: Id }; result: { flag: boolean | string | undefined } }
    /** `flag` "1" stars, "0" takes the star away. */
    collectorUser: { sent: { userId: Id; collector: Id; flag: '0' | '1' }; result: object }

    addAppDept: { sent: DepartmentChange & { comid: Id }; result: object }
    updateAppDept: { sent: DepartmentChange & { deptId: Id }; result: object }
    /** `sucess` 1: removed; anything else: it still holds departments or people. */
    delAppDept: { sent: { deptId: Id }; result: { sucess: number | string | undefined } }
    /** `flag` 1: the departments below `deptid`; 0: the level on which it stands itself. */
    deptPartChile: {
      sent: { deptid: Id; flag: 0 | 1; comid: Id }
      result: { selectParentId: DepartmentRecord[] | undefined }
    }

    systemAppuser: { sent: { id: Id }; result: { data: MemberDetails } }
    userlist: { sent: { userId: Id }; result: { roles: MemberRole[] | undefined } }
    jueselist: { sent: { comid: Id; userId: Id }; result: { roles: RoleEntry[] | undefined } }
    updateUserRole: { sent: { userId: Id; roleId: Id }; result: object }
    /** Changes only the fields that are sent. */
    uploadUserInfo: { sent: { userId: Id } & MemberChange; result: object }
    updateUsergangwei: { sent: { userId: Id; position: Id }; result: object }
    /** The successor travels in `deptid`. */
    userCover: { sent: { NuserId: Id; userId: Id; deptid: Id }; result: object }

    userCompanyCount: { sent: { comid: Id }; result: { data: { count: number | string } | undefined } }
    userApplyList: { sent: { comId: Id }; body: MemberApplicationEntry[] }
    userApplyaudit: { sent: { id: Id; userId: Id }; result: object }
    userApplydelete: { sent: { userApplyId: Id }; result: object }
    appcompanyApplyList: { sent: object; result: { data: CompanyApplicationEntry[] | undefined } }
    /** `flag` 0 accepts the application with this id, 1 refuses the one with this tax code. */
    auditCompany: { sent: { companyId: Id; phone: string; flag: 0 | 1; userId: Id }; result: object }

    otheruserListByZiMu: { sent: { userId: Id }; result: { arrList: FriendLetterGroup[] | undefined } }
    otherComidFrinend: {
      sent: { userId: Id; comid: Id; condition: string }
      result: { otherComidList: NewFriendEntry[] | undefined }
    }
    /** `flag` 0 adds a person, 1 a service provider. */
    serverUserAdd: { sent: { userId: Id; serverId: Id; flag: 0 | 1 }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** Without a department, the company's first level. */
    'pages/book/bookdept': { deptid?: Id; pid?: Id; name?: string }
    'pages/book/bookdept_user': { deptid: Id }
    'pages/book/user_info_call': PersonCardValues
    /** `deptname` is the friend's post. */
    'pages/book/user_info_callanother': PersonCardValues
    'pages/book/user_card': { userId: Id }
    'pages/book/usersethome': { id: Id; name: string }
    'pages/book/usersetrole': { id: Id }
    'pages/book/usersetgangwei': { id: Id }
    'pages/book/changeuser': { id: Id; name: string }
    'pages/book/newfriendscall': { id: Id; name: string; phone: string; avatar: string; company: string }
    'pages/book/friendsCirclebyID': { userId: Id; userName: string; avatar: string }
  }
}
