import { parkedForm } from '@/pages/service/parkedForm'
import type { Id } from '@/pages/service/people'

export interface VirtualTeamGroup {
  id: Id
  name: string
  /** Its place among the groups, as typed. */
  num: string
}

export interface VirtualTeamMember {
  id: Id
  name: string
  phone: string
  avatar: string
  groupId: Id
  groupName: string
  /** The colleague who knows this person, as typed. */
  relationName: string
  remark: string
}

/** What the list tells of a member. */
export type VirtualTeamRow = Pick<VirtualTeamMember, 'id' | 'name' | 'phone' | 'groupName' | 'remark'>

/** What the form sends of a member; `groupId` is the chosen group's. */
export type MemberFields = Omit<VirtualTeamMember, 'id' | 'groupName'>

/** The member form while its group is chosen. */
export interface VirtualMemberFormState {
  nameCount: string
  /** The picture as it shows, and its path on the server. */
  image?: string
  imgUrl: string[]
  phoneCount: string
  postCount: string
  grouping: string
  groupingid: Id
  RemarkCount: string
  /** The member's own id; empty for a new one. */
  groupId?: Id
}
export const memberForm = parkedForm<VirtualMemberFormState>('virtualList', 'plain')

/** `flag` 0 changes, 1 deletes. */
type Change = { flag: 0 | 1 }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** Both lists tell their number of pages. */
    groupUserListAll: {
      sent: { comid: Id; condition: string; currentPage: number }
      result: { page: number; alluserList: VirtualTeamRow[] | undefined }
    }
    grouplist: {
      sent: { comid: Id; currentPage: number }
      result: { total: number; approvalGrouupList: VirtualTeamGroup[] | undefined }
    }
    /** `groupId` is the member's id. */
    groupUserDetial: { sent: { groupId: Id }; result: VirtualTeamMember }
    groupUsersave: { sent: MemberFields & { comid: Id }; result: object }
    groupUserUpdate: { sent: MemberFields & Change & { groupUserId: Id }; result: object }
    groupsave: { sent: { name: string; comid: Id; num: string }; result: object }
    groupUpdate: { sent: { name: string; groupid: Id } & Change; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/virtual_team/virtual_team_home': { id?: string }
    'pages/application/virtual_team/virtual_team_detail': { id: Id }
    /** With an `id` the form changes that member. */
    'pages/application/virtual_team/virtual_team_add': { id?: Id }
  }
}
