import type { Id, PersonEntry } from '@/pages/service/people'

/** A colleague as the member lists send them. */
export type CompanyMemberRecord = PersonEntry

/** What a member card is opened with. */
export interface MemberCardValues {
  id: string
  name: string
  phone: string
  deptname: string
  avatar: string
  /** 1: `avatar` is already a full address. */
  flag: string
}

/** A member's data on the card that can be edited. */
export interface MemberDetails {
  id: Id
  name: string
  /** 0 unknown, 1 male, 2 female; empty counts as unknown. */
  sex: number | string
  phone: string
  email: string
  deptname: string
  deptid: Id
}

export interface RoleEntry {
  id: string
  roleName: string
}

export interface PostEntry {
  id: Id
  responseName: string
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
