/*
 * Answers the operations around signing in and what a person meets right after it: menu, button
 * rights and unread counts. The sign-in paths narrow the people down to working ones; signIn then
 * checks the company, stores a new token and answers the record in the shape that serverUser gives
 * it. insertUserWxTemp binds a WeChat id to a person, by which wxLogin and wxLoginList can find
 * them later. The state they share is the people collection, which the two desk actions at the end
 * change as well.
 */
import { randomUUID } from 'node:crypto'
import type { ServerUserRecord } from '../../src/pages/service/currentUser.ts'
import { endpoint, HttpStatus, ok, people, type Person, personOf, refuse, type Stored } from '../core/index.ts'
import { companies, departments, letGo, passwordFits } from '../core/company.ts'
import { deskAction } from '../core/desk.ts'
import { rememberBrowser } from '../core/faults.ts'
import { menuOf, rightsOf, unreadOf } from '../core/menu.ts'
import { pushClientOf } from '../core/push.ts'

/** The person as the sign-in operations answer it. */
function serverUser(person: Stored<Person>): ServerUserRecord {
  return {
    id: person.id,
    account: person.account,
    phone: person.phone,
    name: person.name,
    sex: person.sex,
    email: person.email,
    responseName: person.responseName,
    companyname: companies.get(person.comId)?.name ?? '',
    deptname: departments.get(person.deptId)?.simplename ?? '',
    deptid: person.deptId,
    signature: person.signature,
    avatar: person.avatar,
    comId: person.comId,
    imusername: `im${person.id}`,
    type: person.role === 'admin' ? 1 : 0,
    birthday: person.birthday,
    isLocation: person.isLocation,
    liveAge: person.liveAge,
    wxid: person.wxid,
    userToken: person.userToken,
  }
}

const working = (person: Person) => person.state !== 4

/**
 * The company is checked first, so a refusal leaves the stored token as it was. The answer is
 * built from the patched record and so carries the new token, which replaces the one from the last
 * sign-in.
 */
function signIn(person: Stored<Person>) {
  if (companies.get(person.comId)?.state !== 1) refuse('企业正在审核中，请耐心等待')
  rememberBrowser(person.id)
  return ok({ data: serverUser(people.patch(person.id, { userToken: randomUUID() })) })
}

endpoint('userForPhoen', (call) =>
  people
    .where((person) => person.phone === call.text('phone') && working(person))
    .map(({ id, account, comId }) => ({ id, account, companyName: companies.get(comId)?.name ?? '' })),
)

endpoint('loginapi', (call) => {
  const name = call.text('phone')
  // An account name takes precedence: the phone is tried only when no working person has this text
  // as their account.
  const byAccount = people.where((person) => person.account === name && working(person))
  const found = byAccount.length ? byAccount : people.where((person) => person.phone === name && working(person))
  const fitting = found.filter((person) => passwordFits(call.text('password'), person.password))
  if (!fitting.length) refuse('账号或密码错误')
  // This counts the accounts found, not those whose password fits. A phone with accounts in two
  // companies is therefore asked to choose even when the password fits just one of them, while a
  // password that fits none has been refused before.
  if (found.length > 1) refuse('请选择企业')
  pushClientOf(fitting[0]!.id, call.text('clientid'))
  return signIn(fitting[0]!)
})

endpoint('wxLogin', (call) => {
  const wxid = call.text('wxId')
  if (!wxid) refuse('微信授权失败')
  const account = call.text('account')
  const person = people.find(
    (other) => other.wxid === wxid && working(other) && (!account || other.account === account),
  )
  if (!person) throw new HttpStatus(500)
  return signIn(person)
})

/** The accounts to which a WeChat id leads. */
endpoint('wxLoginList', (call) => {
  const wxid = call.text('wxId')
  const bound = wxid ? people.where((person) => person.wxid === wxid && working(person)) : []
  return ok({ userList: bound.map(serverUser) })
})

endpoint('insertUserWxTemp', (call) => {
  const person = personOf(call.text('userId'))
  const wxid = call.text('wxid') || refuse('微信授权失败')
  // One WeChat id may lead to accounts in several companies, but a second one in the same company
  // is refused. The person's own record is left out, so binding the same id again succeeds.
  if (people.find((other) => other.wxid === wxid && other.comId === person.comId && other.id !== person.id)) {
    refuse('该微信已绑定本公司的其他账号')
  }
  people.patch(person.id, { wxid })
  return ok()
})

endpoint('roleForMenueList', (call) => {
  const person = personOf(call.text('userId'))
  if (!person.role) return ok({ value: '该用户还没给分配角色，请给分配' })
  const topflag = call.number('topflag')
  const entries = menuOf(person, topflag)
  // The Set keeps the groups in the order in which their first entries come.
  const groups = [...new Set(entries.map((entry) => entry.group))].map((name) => ({
    name,
    [topflag === 1 ? 'nameList' : 'menuCladd']: entries
      .filter((entry) => entry.group === name)
      .map(({ id, name, simpleName, icon, requestAddr }) => ({
        id,
        name,
        simpleName: simpleName ?? name,
        url: `${call.origin}/menu/${topflag === 1 ? 'row' : 'tile'}/${icon}.png`,
        requestAddr,
      })),
  }))
  return ok({ value: groups })
})

endpoint('userButtonPermission', (call) => {
  const codes = rightsOf(personOf(call.text('userId')), call.text('buttonId'))
  return ok({ buttonLsit: codes.map((id) => ({ id })) })
})

endpoint('dailNotSeeCount', (call) => {
  const person = people.get(call.text('userId'))
  if (!person || !working(person)) return ok({ state: 4, list: [] })
  const list = unreadOf(person).map((entry) => ({
    ...entry,
    img: entry.img.startsWith('/') ? call.origin + entry.img : entry.img,
  }))
  return ok({ state: 0, list })
})

deskAction('leave', {
  title: '员工离职',
  fields: { phone: '手机号' },
  run: ({ phone }) => people.where({ phone: phone!, state: 0 }).forEach((person) => letGo(person)),
})
deskAction('return', {
  title: '员工复职',
  fields: { phone: '手机号' },
  // Unlike leaving, this takes the records with the phone whatever their state.
  run: ({ phone }) => people.where({ phone: phone! }).forEach((person) => people.patch(person.id, { state: 0 })),
})
