import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import { fetchRoleMenu } from '@/pages/service/roleMenu'
import type { CompanyApplicationEntry } from './types'

const me = () => currentUser().user_id
const company = () => currentUser().com_Id

// The company's people.
export const members = async () => (await ask('getUserInfo', { comId: company() }))?.data ?? []
export const starredMembers = async () => (await ask('collectorUserList', { userId: me() }))?.newMap ?? []
export const administrators = async () => (await ask('selectAdminUser', { comid: company() }))?.userIdList ?? []

export const isStarred = async (userId: Id) =>
  String((await ask('searchcollectorUser', { userId, collector: me() }))?.flag) === 'true'
export const setStar = (userId: Id, starred: boolean) =>
  ask('collectorUser', { userId, collector: me(), flag: starred ? '1' : '0' })

// Departments.
/** The departments right below one; above all of them, also the members whom nobody has placed yet. */
export async function level(pid: Id = '') {
  const { list, userLisr } = (await ask('getCompanyForpId', { comid: company(), pid, flag: pid ? '' : 1 })) ?? {}
  return { departments: list ?? [], unplaced: userLisr ?? [] }
}
export const addDepartment = (simplename: string, pid: Id = '') =>
  ask('addAppDept', { simplename, fullname: '', comid: company(), pid })
export const renameDepartment = (deptId: Id, simplename: string, pid: Id = '') =>
  ask('updateAppDept', { simplename, fullname: '', deptId, pid })
/** False when the department still holds departments or people. */
export const removeDepartment = async (deptId: Id) => Number((await ask('delAppDept', { deptId }))?.sucess) === 1
export const departmentLevel = async (deptid: Id, flag: 0 | 1) =>
  (await ask('deptPartChile', { deptid, flag, comid: company() }))?.selectParentId ?? []

/** Whether somebody belongs to the company. */
export async function isColleague(id: Id): Promise<boolean> {
  const [placed, { unplaced }] = await Promise.all([members(), level()])
  return [...placed, ...unplaced].some((member) => sameId(member.id, id))
}

// One member's data, role and post. Only 0 says that a change is saved.
const saved = { accept: onlyZero, refused: '修改失败' }
export const memberDetails = async (id: Id) => (await ask('systemAppuser', { id })).data
export const updateMember = (userId: Id, change: { sex: number } | { deptid: Id }) =>
  ask('uploadUserInfo', { userId, ...change }, saved)

export const roleOf = async (userId: Id) => (await ask('userlist', { userId }))?.roles?.[0]
/** Roles with ids of four signs belong to the system. */
export const roles = async (userId: Id) =>
  ((await ask('jueselist', { comid: company(), userId }))?.roles ?? []).filter(({ id }) => String(id).length !== 4)
export const setRole = (userId: Id, roleId: Id) => ask('updateUserRole', { userId, roleId }, saved)
export { postsNamed as posts } from '@/pages/application/post/api'
export const setPost = (userId: Id, position: Id) => ask('updateUsergangwei', { userId, position }, saved)
/** Ends a membership. */
export const handOver = (NuserId: Id, successor: Id) => ask('userCover', { NuserId, userId: me(), deptid: successor })

// Applications to join.
/** Whether the user decides on them: the role's menu for the address book says so. */
export async function decidesApplications(): Promise<boolean> {
  const menu = await fetchRoleMenu(2)
  return Array.isArray(menu) && menu[0]?.name === '成员申请'
}
/** How many people have applied. */
export async function waitingApplications(): Promise<number> {
  const { ret, result } = await request('userCompanyCount', { comid: company() })
  if (ret === 1) throw new Refusal('公司ID错误！请重试')
  return Number(result?.data?.count ?? 0)
}
export const memberApplications = () => request('userApplyList', { comId: company() })
export const acceptMember = (id: Id) => ask('userApplyaudit', { id, userId: me() })
export const refuseMember = (userApplyId: Id) => ask('userApplydelete', { userApplyId })
export const companyApplications = async () => (await ask('appcompanyApplyList'))?.data ?? []
export const acceptCompany = ({ id, phone }: CompanyApplicationEntry) =>
  ask('auditCompany', { companyId: id, phone, flag: 0, userId: me() })
export async function refuseCompany({ tax_code, phone }: CompanyApplicationEntry): Promise<void> {
  if (!tax_code) throw new Refusal('信息错误，请重试')
  await ask('auditCompany', { companyId: tax_code, phone, flag: 1, userId: me() })
}

export const outsideFriends = async () => (await ask('otheruserListByZiMu', { userId: me() }))?.arrList ?? []
export const newFriends = async (condition: string) =>
  (await ask('otherComidFrinend', { userId: me(), comid: company(), condition }))?.otherComidList ?? []
/** Whether somebody outside the company stands in the user's address book. */
export const isFriend = async (id: Id) =>
  (await outsideFriends()).some(({ data }) => data?.some((friend) => sameId(friend.id, id)))
/** With `flag` 1 the friend is a service provider. */
export const addFriend = (serverId: Id, flag: 0 | 1 = 0) =>
  request(
    'serverUserAdd',
    { userId: me(), serverId, flag },
    { accept: ({ ret }: { ret?: unknown }) => Number(ret) === 1, explains: true },
  )
