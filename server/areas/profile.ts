/*
 * Handles the account itself: its picture, password, removal and the handover of the
 * administrator's role. Each endpoint makes its checks first and changes the person's record only
 * after the last of them. Removal and handover together keep a company from losing its last
 * administrator.
 */
import { endpoint, hasRight, menuEntry, ok, people, personOf, refuse } from '../core/index.ts'
import { hashPassword, letGo, passwordFits } from '../core/company.ts'
import { dropFile, keepFile } from '../core/files.ts'

/** What people change about their own account. Single fields of the profile stand with the members. */

menuEntry('companyId', {
  name: '公司ID',
  icon: 'id-card',
  requestAddr: '/pages/personal/companyID',
})

endpoint('uploadJoint', async (call) => {
  const person = personOf(call.text('userId'))
  const file = call.files.fileData
  // A missing file fails this test too, since undefined is not true.
  if (!file?.type.startsWith('image/')) refuse('请选择图片')
  const awart = await keepFile(file)
  // The new picture is kept and recorded before the old one is dropped, so a failure while keeping
  // it leaves the old one in use.
  people.patch(person.id, { avatar: awart })
  dropFile(person.avatar)
  // The production server writes a stray backslash before this answer.
  return `\\${JSON.stringify(ok({ awart }))}`
})

endpoint('modifypasswordByUserId', (call) => {
  const person = personOf(call.text('userId'))
  if (!passwordFits(call.text('oldPassword'), person.password)) refuse('原密码错误')
  if (call.text('newPassword').length < 6) refuse('请输入至少6位数密码！')
  people.patch(person.id, { password: hashPassword(call.text('newPassword')) })
  return ok()
})

endpoint('appPasswordEnsure', (call) => {
  const person = people.find({ account: call.text('phone'), state: 0 })
  // An unknown account and a wrong password get the same answer.
  if (!person || !passwordFits(call.text('password'), person.password)) refuse('密码验证失败')
  return ok()
})

endpoint('deleteUser', (call) => {
  const [actor, member] = [personOf(call.text('userId')), personOf(call.text('NuserId'))]
  const own = actor.id === member.id
  // Leaving oneself needs no right; removing another takes the same company and the right.
  if (!own && (actor.comId !== member.comId || !hasRight(actor, 'CDBH000360'))) refuse('您没有成员管理权限')
  const administrators = people.count({ comId: member.comId, role: 'admin', state: 0 })
  // Holds for leaving oneself as well. With two active administrators one of them may go.
  if (member.role === 'admin' && administrators === 1) refuse('您是唯一的企业管理员，请先移交企业管理员')
  letGo(member)
  return ok()
})

endpoint('coverManager', (call) => {
  const actor = personOf(call.text('userId'))
  const successor = personOf(call.text('getUserId'))
  if (actor.role !== 'admin') refuse('您不是企业管理员')
  // Without the first condition a handover to oneself would set the role and then clear it with
  // the second patch.
  if (successor.id === actor.id || successor.comId !== actor.comId) refuse('请选择本公司的其他成员')
  people.patch(successor.id, { role: 'admin' })
  people.patch(actor.id, { role: '' })
  return ok()
})
