import { currentUser } from '@/pages/service/currentUser'
import type { DepartmentRecord, Id } from '@/pages/service/people'
import { ask, Refusal, request } from '@/pages/service/request'
import { fetchRoleMenu } from '@/pages/service/roleMenu'
import type {
  CompanyApplicationEntry,
  CompanyMemberRecord,
  MemberApplicationEntry,
  MemberDetails,
  NewFriendEntry,
  OutsideFriendEntry,
  PostEntry,
  RoleEntry,
} from './types'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

// The company's people.
export const members = async () => (await ask('getUserInfo', { comId: company() }))?.data ?? []
export const starredMembers = async () =>
  (await ask<{ newMap?: CompanyMemberRecord[] }>('collectorUserList', { userId: me() }))?.newMap ?? []
export const administrators = async () =>
  (await ask<{ userIdList?: CompanyMemberRecord[] }>('selectAdminUser', { comid: company() }))?.userIdList ?? []

export async function isStarred(userId: string | undefined): Promise<boolean> {
  const answer = await ask<{ flag?: unknown }>('searchcollectorUser', { userId, collector: me() })
  return String(answer?.flag) === 'true'
}
export const setStar = (userId: string | undefined, starred: boolean) =>
  ask('collectorUser', { userId, collector: me(), flag: starred ? '1' : '0' })

// Departments.
/** The members whom the company has accepted but nobody has placed yet. */
export const unplacedMembers = async () =>
  (await ask('getCompanyForpId', { comid: company(), flag: 1 }))?.userLisr ?? []
export const addDepartment = (simplename: string, pid: Id = '') =>
  ask('addAppDept', { simplename, fullname: '', comid: company(), pid })
export const renameDepartment = (deptId: Id, simplename: string, pid: Id = '') =>
  ask('updateAppDept', { simplename, fullname: '', deptId, pid })
/** False when the department still holds departments or people. */
export const removeDepartment = async (deptId: Id) =>
  Number((await ask<{ sucess?: number | string }>('delAppDept', { deptId }))?.sucess) === 1
export const departmentLevel = async (deptid: Id, flag: 0 | 1) =>
  (await ask<{ selectParentId?: DepartmentRecord[] }>('deptPartChile', { deptid, flag, comid: company() }))
    ?.selectParentId ?? []

// One member's data, role and post.
export const memberDetails = async (id: string | undefined) =>
  (await ask<{ data: MemberDetails }>('systemAppuser', { id })).data
export const updateMember = (userId: Id, change: { sex: number } | { deptid: Id }) =>
  ask('uploadUserInfo', { userId, ...change })

export const roleOf = async (userId: string | undefined) =>
  (await ask<{ roles?: (RoleEntry & PostEntry)[] }>('userlist', { userId }))?.roles?.[0]
/** Roles with ids of four signs belong to the system. */
export const roles = async (userId: string | undefined) =>
  ((await ask<{ roles?: RoleEntry[] }>('jueselist', { comid: company(), userId }))?.roles ?? []).filter(
    (role) => String(role.id).length !== 4,
  )
export const setRole = (userId: string | undefined, roleId: Id) => ask('updateUserRole', { userId, roleId })
export const posts = async (condition: string) =>
  (await ask<{ responsibleList?: PostEntry[] }>('resposibileList', { comid: company(), condition }))?.responsibleList ??
  []
export const setPost = (userId: string | undefined, position: Id) => ask('updateUsergangwei', { userId, position })
/** Ends a membership; the successor travels under a name that says department. */
export const handOver = (NuserId: string | undefined, successor: Id) =>
  ask('userCover', { NuserId, userId: me(), deptid: successor })

// Applications to join.
/** Whether the user decides on them: the role's menu for the address book says so. */
export async function decidesApplications(): Promise<boolean> {
  const menu = await fetchRoleMenu(2)
  return Array.isArray(menu) && menu[0]?.name === '成员申请'
}
/** How many people have applied. */
export async function waitingApplications(): Promise<number> {
  const answer = await request<{ ret: number; result?: { data?: { count?: number } } }>('userCompanyCount', {
    comid: company(),
  })
  if (answer.ret === 1) throw new Refusal('公司ID错误！请重试', 200)
  return Number(answer.result?.data?.count ?? 0)
}
export const memberApplications = () => request<MemberApplicationEntry[]>('userApplyList', { comId: company() })
export const acceptMember = (id: Id) => ask('userApplyaudit', { id, userId: me() })
export const refuseMember = (userApplyId: Id) => ask('userApplydelete', { userApplyId })
export const companyApplications = async () =>
  (await ask<{ data?: CompanyApplicationEntry[] }>('appcompanyApplyList'))?.data ?? []
export const acceptCompany = ({ id, phone }: CompanyApplicationEntry) =>
  ask('auditCompany', { companyId: id, phone, flag: 0, userId: me() })
export async function refuseCompany({ tax_code, phone }: CompanyApplicationEntry): Promise<void> {
  if (!tax_code) throw new Refusal('信息错误，请重试')
  await ask('auditCompany', { companyId: tax_code, phone, flag: 1, userId: me() })
}

// Friends outside the company.
export const outsideFriends = async () =>
  (await ask<{ arrList?: { later: string; data: OutsideFriendEntry[] }[] }>('otheruserListByZiMu', { userId: me() }))
    ?.arrList ?? []
export const newFriends = async (condition: string) =>
  (await ask<{ otherComidList?: NewFriendEntry[] }>('otherComidFrinend', { userId: me(), comid: company(), condition }))
    ?.otherComidList ?? []
export const addFriend = (serverId: string | undefined) =>
  request(
    'serverUserAdd',
    { userId: me(), serverId, flag: 0 },
    { accept: ({ ret }: { ret: unknown }) => Number(ret) === 1 },
  )
