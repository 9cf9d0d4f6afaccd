import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import type { MemberFields, VirtualTeamGroup } from './types'

const company = () => currentUser().com_Id
const added = { accept: onlyZero, refused: '添加失败' }
const changed = { accept: onlyZero, refused: '修改失败' }
const removed = { accept: onlyZero, refused: '删除失败' }

const pageOfMembers = pagedEndpoint('groupUserListAll', {
  page: 'currentPage',
  pages: 'result.page',
  rows: 'result.alluserList',
})
export const members = (page: number, condition: string) => pageOfMembers(page, { comid: company(), condition })

export async function member(id: Id) {
  const found = await ask('groupUserDetial', { groupId: id })
  if (!found?.id) throw new Refusal('该成员不存在', 200, {})
  return found
}

/** Adds a member, or changes the one with this id. */
export const saveMember = (id: Id | undefined, fields: MemberFields) =>
  id === undefined
    ? request('groupUsersave', { ...fields, comid: company() }, added)
    : request('groupUserUpdate', { ...fields, groupUserId: id, flag: 0 }, changed)
export const removeMember = (id: Id, fields: MemberFields) =>
  request('groupUserUpdate', { ...fields, groupUserId: id, flag: 1 }, removed)

const pageOfGroups = pagedEndpoint('grouplist', {
  page: 'currentPage',
  pages: 'result.total',
  rows: 'result.approvalGrouupList',
})
export const groups = (page: number) => pageOfGroups(page, { comid: company() })
export const addGroup = (name: string, num: string) => request('groupsave', { name, comid: company(), num }, added)
export const changeGroup = ({ id, name }: Omit<VirtualTeamGroup, 'num'>, flag: 0 | 1) =>
  request('groupUpdate', { name, groupid: id, flag }, flag ? removed : changed)
