import type { MemberFields, VirtualTeamMember } from '../../src/pages/application/virtual_team/types.ts'
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  ok,
  pageOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { inOrder } from '../registers/classes.ts'

/** People outside the company whom its staff work with. */

menuEntry('virtualTeam', {
  name: '虚拟团队',
  icon: 'users-round',
  requestAddr: 'pages/application/virtual_team/virtual_team_home',
  rights: { CDBH00033001: ['admin', 'leader'] },
})

type Member = Omit<MemberFields, 'groupId'> & { comId: number; groupId: number }
const members = records<Member>('virtualTeamMembers')
const groups = records<{ comId: number; name: string; num: string }>('virtualTeamGroups')

const withGroup = (member: Stored<Member>): VirtualTeamMember => ({
  ...member,
  groupId: member.groupId || '',
  groupName: groups.get(member.groupId)?.name ?? '',
})

endpoint('groupUserListAll', (call) => {
  const condition = call.text('condition')
  const found = members
    .where({ comId: call.number('comid') })
    .map(withGroup)
    .filter(({ name, phone, groupName, remark }) =>
      [name, phone, groupName, remark].some((text) => text.includes(condition)),
    )
  const { rows, pages } = pageOf(found.toReversed(), call.number('currentPage'))
  const alluserList = rows.map(({ id, name, phone, groupName, remark }) => ({ id, name, phone, groupName, remark }))
  return ok({ page: pages, alluserList })
})
endpoint('groupUserDetial', (call) => ok(withGroup(members.get(call.text('groupId')) ?? gone('该成员已删除'))))

/** The fields of a member, whose group may have gone since it was chosen. */
const written = (call: Call<keyof MemberFields>) => ({
  avatar: call.text('avatar'),
  name: call.text('name'),
  phone: call.text('phone'),
  groupId: call.has('groupId') ? (groups.get(call.text('groupId'))?.id ?? refuse('该分组已删除，请重新选择')) : 0,
  relationName: call.text('relationName'),
  remark: call.text('remark'),
})

endpoint('groupUsersave', (call) => {
  members.add({ ...written(call), comId: call.number('comid') })
  return ok()
})
endpoint('groupUserUpdate', (call) => {
  const { id } = members.get(call.text('groupUserId')) ?? gone('该成员已删除')
  if (call.text('flag') === '1') members.remove(id)
  else members.patch(id, written(call))
  return ok()
})

const named = (call: Call<'name'>) => call.text('name').trim() || refuse('请填写分组名称')

endpoint('grouplist', (call) => {
  const own = groups.where({ comId: call.number('comid') }).toSorted((one, other) => inOrder(one.num, other.num))
  const { rows, pages } = pageOf(own, call.number('currentPage'))
  return ok({ total: pages, approvalGrouupList: rows })
})
endpoint('groupsave', (call) => {
  groups.add({ comId: call.number('comid'), name: named(call), num: call.text('num') })
  return ok()
})
endpoint('groupUpdate', (call) => {
  const { id } = groups.get(call.text('groupid')) ?? gone('该分组已删除')
  if (call.text('flag') !== '1') groups.patch(id, { name: named(call) })
  else if (members.find({ groupId: id })) refuse('该分组下还有成员，不能删除')
  else groups.remove(id)
  return ok()
})

seedOnce('virtualTeam', () => {
  const comId = 100001
  const [customers, forwarders, advisers] = ['重点客户', '货运代理', '外部顾问', '媒体', '临时项目'].map(
    (name, index) => groups.add({ comId, name, num: String(index + 1) }).id,
  ) as [number, number, number]
  const people: [string, string, number, string, string][] = [
    ['江海', '13900001001', forwarders, '方圆', '负责洋山港清关'],
    ['宁致远', '13900001002', advisers, '刘思源', '税务顾问，每周三在'],
    ['白露', '13900001003', customers, '林小雨', '喜欢上午联系'],
    ['郭大鹏', '0571-86660001', forwarders, '', ''],
    ['连城', '', 0, '', '展会上认识，尚未留下电话'],
    ['司徒静', '13900001006', customers, '周明远', ''],
    ['米拉', '+49 30 1234567', customers, '林小雨', '柏林办事处，注意时差'],
    ['常乐', '13900001008', advisers, '倪红', '法律顾问'],
    ['丁香', '13900001009', customers, '杨帆', '杭州门店采购'],
    ['傅青山', '13900001010', forwarders, '丁磊', '夜间也能安排车辆'],
    [
      '顾北',
      '13900001011',
      customers,
      '高翔',
      '年度框架合同联系人，合同期内的价格、账期和交货安排都由他确认，节假日前后请提前一周沟通',
    ],
    ['韩梅', '13900001012', customers, '高翔', ''],
    ['简宁', '13900001013', advisers, '陈晓岚', '品牌顾问'],
  ]
  for (const [name, phone, groupId, relationName, remark] of people) {
    members.add({ comId, name, phone, groupId, relationName, remark, avatar: '' })
  }
})
