import { currentUser } from '@/pages/service/currentUser'
import { allRows, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, request } from '@/pages/service/request'
import type { VirtualMemberFormState, VirtualTeamGroup, VirtualTeamMember, VirtualTeamRow } from './types'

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
  if (!found?.id) throw new Gone('该成员不存在')
  return found
}

const membersNamed = (name: string) => allRows((page) => members(page, name))

const inForm = (member: VirtualTeamMember) => ({
  nameCount: member.name,
  imgUrl: [member.avatar].filter(Boolean),
  phoneCount: member.phone,
  postCount: member.relationName,
  grouping: member.groupName,
  groupingid: member.groupId,
  RemarkCount: member.remark,
})
const sent = (form: VirtualMemberFormState) => ({
  // Two people may each have chosen another picture: the newest stays.
  avatar: form.imgUrl.at(-1) ?? '',
  name: form.nameCount,
  phone: form.phoneCount,
  groupId: form.groupingid,
  relationName: form.postCount,
  remark: form.RemarkCount,
})

export const memberStore: RecordStore<VirtualMemberFormState, VirtualTeamRow> = {
  read: async (id) => {
    const found = await member(id)
    // It doesn't tell its company: only the company's own list does.
    const ours = (await membersNamed(found.name)).some((row) => sameId(row.id, id))
    if (!ours) throw new Gone('该成员不存在')
    return inForm(found)
  },
  add: (form) => request('groupUsersave', { ...sent(form), comid: company() }, added),
  change: (id, form) => request('groupUserUpdate', { ...sent(form), groupUserId: id, flag: 0 }, changed),
  listed: { rows: ({ nameCount }) => membersNamed(nameCount), shows: async ({ id }) => inForm(await member(id)) },
}
export const removeMember = (id: Id, form: VirtualMemberFormState) =>
  request('groupUserUpdate', { ...sent(form), groupUserId: id, flag: 1 }, removed)

const pageOfGroups = pagedEndpoint('grouplist', {
  page: 'currentPage',
  pages: 'result.total',
  rows: 'result.approvalGrouupList',
})
export const groups = (page: number) => pageOfGroups(page, { comid: company() })
export const addGroup = (name: string, num: string) => request('groupsave', { name, comid: company(), num }, added)
export const changeGroup = ({ id, name }: Omit<VirtualTeamGroup, 'num'>, flag: 0 | 1) =>
  request('groupUpdate', { name, groupid: id, flag }, flag ? removed : changed)
