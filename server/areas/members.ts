/*
 * Handles the requests by which a company's people are looked after, from starring a colleague to
 * handing over the work of one who leaves. Handlers resolve the ids they are sent, refuse what
 * does not fit and write last, so a failed check leaves the data as it was. An application waits
 * as a row in joinApplications, feeds the unread counter meanwhile, and is deleted once it is
 * accepted or refused. People in state 4 stay in the table and are filtered out of the star and
 * friend lists.
 */
import {
  colleaguesOf,
  companies,
  departments,
  endpoint,
  gone,
  hasRight,
  letGo,
  menuEntry,
  menuId,
  ok,
  people,
  type Person,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
  unreadCounter,
} from '../core/index.ts'
import { addMember, hashPassword } from '../core/company.ts'
import { byLetter } from '../core/letters.ts'
import { memberRecord } from './colleagues.ts'
import { sendSms } from '../core/sms.ts'
import { befriend, friends } from '../registers/friends.ts'
import { type JoinApplication, joinApplications } from '../registers/joinApplications.ts'
import { posts } from '../registers/posts.ts'
import { providers } from '../registers/providers.ts'

/** Members of a company: stars, administrators, departments, roles and posts, leaving, applications, friends. */

const manageMembers = 'CDBH000360'

menuEntry('memberApplications', {
  name: '成员申请',
  icon: 'user-check',
  requestAddr: '',
  roles: ['admin'],
  rights: { [manageMembers]: ['admin'] },
})

/** The acting user, when they may manage the member; both work in one company. */
function managed(actorId: string, memberId: string): Stored<Person> {
  // Both ids must belong to the same company, and the actor needs the right. The member is what
  // comes back, not the actor.
  const actor = personOf(actorId)
  const member = personOf(memberId)
  if (actor.comId !== member.comId || !hasRight(actor, manageMembers)) refuse('您没有成员管理权限')
  return member
}

// Stars.
const stars = records<{ owner: number; member: number }>('stars')
const star = (owner: number, member: number) => stars.find({ owner, member })

endpoint('collectorUserList', (call) => {
  const own = stars.where({ owner: call.number('userId') })
  // Stars on people who are gone or in state 4 stay in the table and are only left out of the
  // answer.
  const starred = own.map((entry) => people.get(entry.member)).filter((person) => person && person.state !== 4)
  return ok({ newMap: starred.map((person) => memberRecord(person!)) })
})
endpoint('searchcollectorUser', (call) => ok({ flag: Boolean(star(call.number('collector'), call.number('userId'))) }))
endpoint('collectorUser', (call) => {
  const [owner, member] = [personOf(call.text('collector')).id, personOf(call.text('userId')).id]
  const known = star(owner, member)
  // Starring twice or removing a missing star changes nothing, and a flag other than '0' or '1' is
  // ignored; all of these answer ok.
  if (call.text('flag') === '1' && !known) stars.add({ owner, member })
  if (call.text('flag') === '0' && known) stars.remove(known.id)
  return ok()
})
seedOnce('stars', () => {
  for (const member of [2, 24, 32]) stars.add({ owner: 3, member })
})

endpoint('selectAdminUser', (call) =>
  ok({
    userIdList: colleaguesOf(call.text('comid'))
      .filter((person) => person.role === 'admin')
      .map(memberRecord),
  }),
)

// Departments.
endpoint('addAppDept', (call) => {
  const name = call.text('simplename').trim()
  if (!name) refuse('请输入部门名称')
  const pid = call.number('pid')
  // A pid of 0 means a top department and skips the parent check. Otherwise the parent must exist
  // in the same company; for an unknown pid the comparison is made with undefined and fails.
  if (!companies.get(call.text('comid')) || (pid && departments.get(pid)?.comId !== call.number('comid'))) {
    refuse('上级部门不存在')
  }
  departments.add({ comId: call.number('comid'), pid, simplename: name, fullname: name })
  return ok()
})
endpoint('updateAppDept', (call) => {
  const name = call.text('simplename').trim()
  if (!name) refuse('请输入部门名称')
  if (!departments.get(call.text('deptId'))) gone('部门不存在')
  departments.patch(call.text('deptId'), { simplename: name, fullname: name })
  return ok()
})
endpoint('delAppDept', (call) => {
  const id = call.number('deptId')
  // A department stays while it has a subdepartment or anybody not in state 4. People who left do
  // not block it, so their deptId may point to nothing afterwards.
  const used = departments.find({ pid: id }) || people.find((person) => person.deptId === id && person.state !== 4)
  if (!used) departments.remove(id)
  // 1 tells that the department was free to be removed, 0 that it is still in use; neither case is
  // a refusal.
  return ok({ sucess: used ? 0 : 1 })
})

// Roles and posts.
const roles = [
  { id: '0001', roleName: '系统管理员', role: undefined },
  { id: 'admin', roleName: '企业管理员', role: 'admin' },
  { id: 'leader', roleName: '部门主管', role: 'leader' },
  { id: 'staff', roleName: '普通员工', role: 'staff' },
] as const

endpoint('userlist', (call) => {
  const person = personOf(call.text('userId'))
  const role = roles.find((other) => other.role === person.role)
  return ok({ roles: [{ id: role?.id ?? '', roleName: role?.roleName ?? '', responseName: person.responseName }] })
})
endpoint('jueselist', (call) => {
  const person = personOf(call.text('userId'))
  // checked travels as the text 'true' or 'false', not as a boolean.
  return ok({ roles: roles.map(({ id, roleName, role }) => ({ id, roleName, checked: String(role === person.role) })) })
})
endpoint('updateUserRole', (call) => {
  // The entry '0001' has no role value, so choosing it is refused just like an unknown id.
  const role = roles.find((other) => other.id === call.text('roleId'))?.role
  if (!role) refuse('请选择角色')
  people.patch(personOf(call.text('userId')).id, { role })
  return ok()
})

/** Changes only the fields that are sent. */
endpoint('uploadUserInfo', (call) => {
  const person = personOf(call.text('userId'))
  // The plain fields are copied together; sex, deptid and position follow separately because they
  // need a number or a lookup. The patch comes last, so a failed check saves none of them.
  const change: Partial<Person> = call.sent('name', 'phone', 'email', 'birthday', 'signature', 'avatar', 'liveAge')
  if (call.has('sex')) change.sex = call.number('sex')
  if (call.has('deptid')) {
    if (departments.get(call.text('deptid'))?.comId !== person.comId) gone('部门不存在')
    change.deptId = call.number('deptid')
  }
  if ('position' in call.values) {
    const post = posts.get(call.text('position'))
    // An unknown post has no comid and fails this comparison too. The person then keeps the post's
    // name, not its id.
    if (post?.comid !== person.comId) refuse('请选择岗位')
    change.responseName = post.responseName
  }
  people.patch(person.id, change)
  return ok()
})

endpoint('systemAppuser', (call) => {
  const { id, name, sex, phone, email, deptId, avatar } = personOf(call.text('id'))
  const deptname = departments.get(deptId)?.simplename ?? ''
  // When the department is gone, both its name and its id are answered as empty text.
  return ok({ data: { id, name, sex, phone, email, avatar, deptname, deptid: deptname ? deptId : '' } })
})

// Leaving.
endpoint('userCover', (call) => {
  const member = managed(call.text('userId'), call.text('NuserId'))
  // The field deptid carries the id of the person who takes over, not of a department; NuserId is
  // the one who leaves.
  const successor = personOf(call.text('deptid'))
  if (successor.id === member.id) refuse('不能将工作移交给离职成员本人')
  if (successor.comId !== member.comId) refuse('请选择本公司的成员')
  letGo(member, successor)
  return ok()
})

// Applications to join.
seedOnce('applications', () => {
  const password = hashPassword('wenvora123')
  joinApplications.add({ comId: 100001, name: '温如言', phone: '13800000201', password })
  joinApplications.add({ comId: 100001, name: '司徒静', phone: '13800000202', password })
})

// Answers with a bare array and picks only three fields, which keeps the password hash out of the
// list.
endpoint('userApplyList', (call) =>
  joinApplications.where({ comId: call.number('comId') }).map(({ id, name, phone }) => ({ id, name, phone })),
)
endpoint('userCompanyCount', (call) => {
  if (!companies.get(call.text('comid'))) return { ret: 1, msg: '公司ID错误！请重试' }
  return ok({ data: { count: joinApplications.count({ comId: call.number('comid') }) } })
})

/** The application, when the acting user may decide on it. */
function decided(actorId: string, applicationId: string): Stored<JoinApplication> {
  const application = joinApplications.get(applicationId)
  // Accepting and refusing both delete the row, so a missing application means that somebody has
  // already decided.
  if (!application) refuse('该申请已处理')
  const actor = personOf(actorId)
  if (actor.comId !== application.comId || !hasRight(actor, manageMembers)) refuse('您没有成员管理权限')
  return application
}

endpoint('userApplyaudit', (call) => {
  const { id, comId, name, phone, password, wxid = null } = decided(call.text('userId'), call.text('id'))
  // Without a department until an administrator places the new member.
  addMember({ comId, name, phone, password, wxid })
  // The row goes only after the member was added: if addMember throws, the application remains and
  // can be decided again. Once it is gone, a second acceptance is refused in decided.
  joinApplications.remove(id)
  sendSms(phone, `“${companies.get(comId)!.name}”已同意您的加入申请，请登录。`)
  return ok()
})
// The refusal names no acting user: the page guards it.
endpoint('userApplydelete', (call) => {
  if (!joinApplications.get(call.text('userApplyId'))) refuse('该申请已处理')
  joinApplications.remove(call.text('userApplyId'))
  return ok()
})
unreadCounter((person) => {
  const waiting = joinApplications.where({ comId: person.comId })
  const last = waiting.at(-1)
  // Nobody waiting, or no right to decide, gives no entry at all instead of a count of zero.
  if (!last || !hasRight(person, manageMembers)) return []
  const content = `${last.name}申请加入公司`
  return [
    {
      type: 10,
      size: waiting.length,
      title: '成员申请',
      content,
      img: '/menu/tile/user-check.png',
      time: '',
      timeLone: 0,
      idValue: menuId('memberApplications'),
    },
  ]
})

// Friends outside the company.
const ownFriends = (userId: number) =>
  friends
    .where({ owner: userId })
    .map((entry) => people.get(entry.friend))
    .filter((person): person is Stored<Person> => person !== undefined && person.state !== 4)

/** Service providers among the user's friends, with the fields that people have. */
const ownProviders = (userId: number) =>
  friends
    .where({ owner: userId })
    .flatMap((entry) => providers.get(entry.friend) ?? [])
    .map(({ id, contact, icon, phone, name }) => ({
      id,
      name: contact,
      avatar: icon,
      phone,
      responseName: name,
      deptId: 0,
    }))

endpoint('otheruserListByZiMu', (call) => {
  // The friends table keeps ids of people and of providers in one field; each helper looks them up
  // in its own table and drops what it cannot find there.
  const userId = personOf(call.text('userId')).id
  return ok({
    arrList: byLetter([...ownFriends(userId), ...ownProviders(userId)]).map(([later, group]) => ({
      later,
      data: group.map((friend) => ({
        id: friend.id,
        userName: friend.name,
        userAvatar: friend.avatar,
        iphone: friend.phone,
        pName: friend.responseName,
        deptname: departments.get(friend.deptId)?.simplename ?? '',
        flag: 0,
      })),
    })),
  })
})
endpoint('otherComidFrinend', (call) => {
  const user = personOf(call.text('userId'))
  const known = new Set(ownFriends(user.id).map((friend) => friend.id))
  const condition = call.text('condition').trim()
  // Offers people of other companies who are not friends yet; a record with the user's own phone
  // is skipped as well. An empty condition matches everybody, because includes('') is true.
  const offered = people.where(
    (person) =>
      person.comId !== user.comId &&
      person.phone !== user.phone &&
      person.state !== 4 &&
      !known.has(person.id) &&
      (person.name.includes(condition) || person.phone.includes(condition)),
  )
  return ok({
    otherComidList: offered.map(({ id, name, phone, avatar, comId, responseName }) => ({
      id,
      name,
      phone,
      avatar,
      company: companies.get(comId)?.name ?? '',
      responseName,
    })),
  })
})
endpoint('serverUserAdd', (call) => {
  const owner = personOf(call.text('userId')).id
  const serverId = call.text('serverId')
  // A flag of 1 says that serverId names a provider; with anything else it names a person.
  const friend = call.number('flag') === 1 ? providers.get(serverId) : personOf(serverId)
  if (!friend) gone('该服务商不存在')
  befriend(owner, friend.id)
  return { ret: 1, msg: '' }
})
