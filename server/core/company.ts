import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { transaction } from './database.ts'
import { gone, refuse } from './calls.ts'
import { records, type Stored } from './records.ts'
import { dayFromNow } from './times.ts'

export interface Company {
  name: string
  /** Path of the splash picture below the admin server's address; empty for none. */
  companyImg: string
  /** 0 under review, 1 approved. */
  state: number
}

export interface Department {
  comId: number
  /** Parent department; 0 for the top level. */
  pid: number
  simplename: string
  fullname: string
}

export type RoleName = 'admin' | 'leader' | 'staff' | ''

/** One account: a person who works in two companies has two. */
export interface Person {
  comId: number
  deptId: number
  account: string
  phone: string
  /** "salt:hash", both in hexadecimal digits. */
  password: string
  name: string
  sex: number
  email: string
  /** The post, such as "销售经理". */
  responseName: string
  signature: string
  avatar: string
  birthday: string
  isLocation: string
  liveAge: string
  wxid: string | null
  userToken: string
  role: RoleName
  /** 0 works here, 4 has left the company. */
  state: number
  /** The day of joining; missing for those who were there before this server. */
  since?: string
}

export const companies = records<Company>('companies')
export const departments = records<Department>('departments')
export const people = records<Person>('people')

export function hashPassword(password: string): string {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function passwordFits(password: string, stored: string): boolean {
  const [salt = '', hash = ''] = stored.split(':')
  const given = scryptSync(password, Buffer.from(salt, 'hex'), 32)
  const wanted = Buffer.from(hash, 'hex')
  return wanted.length === given.length && timingSafeEqual(given, wanted)
}

type NewMember = Pick<Person, 'comId' | 'name' | 'phone' | 'password'> & Partial<Person>

/** Gives a person an account: the phone number, with the company's id where another company uses that already. */
export function addMember(member: NewMember): Stored<Person> {
  const { phone, comId } = member
  return people.add({
    account: people.find({ account: phone }) ? `${phone}_${comId}` : phone,
    deptId: 0,
    sex: 0,
    email: '',
    responseName: '',
    signature: '',
    avatar: '',
    birthday: '',
    isLocation: '',
    liveAge: '',
    wxid: null,
    userToken: '',
    role: 'staff',
    state: 0,
    since: dayFromNow(0),
    ...member,
  })
}

/** The acting or named user; refuses when nobody works here under this id. */
export function personOf(userId: number | string): Stored<Person> {
  const person = people.get(userId)
  if (!person || person.state === 4) refuse('用户不存在或已离职')
  return person
}

/**
 * A record that a request names, which also names a user or a company: `asker` is that user, or the company's id. For
 * those of other companies there is no such record.
 */
export function ownRecord<T extends { comId: number }>(
  record: T | undefined,
  asker: Pick<Person, 'comId'> | number,
  missing: string,
): T {
  const comId = typeof asker === 'number' ? asker : asker.comId
  return record?.comId === comId ? record : gone(missing)
}

/** Everybody who works in the company, in the order of their ids. */
export function colleaguesOf(comId: number | string): Stored<Person>[] {
  return people.where((person) => person.comId === Number(comId) && person.state !== 4)
}

/** Who decides for this person: the leader of the department, else the company's administrator. */
export function leaderOf(person: Stored<Person>): Stored<Person> | undefined {
  const all = colleaguesOf(person.comId)
  return (
    all.find((other) => other.role === 'leader' && other.deptId === person.deptId && other.id !== person.id) ??
    all.find((other) => other.role === 'leader' && other.id !== person.id) ??
    all.find((other) => other.role === 'admin')
  )
}

/** Everybody follows the work of their own department and of those below it; the administrator follows the company's. */
export function seesWorkOf(reader: Stored<Person>, author: Stored<Person>): boolean {
  if (reader.id === author.id) return true
  if (reader.comId !== author.comId) return false
  return reader.role === 'admin' || liesIn(author.deptId, reader.deptId)
}

function liesIn(deptId: number, above: number): boolean {
  for (let one = departments.get(deptId); one; one = departments.get(one.pid)) if (one.id === above) return true
  return false
}

type Leaving = (person: Stored<Person>, successor: Stored<Person> | undefined) => void
const leavings: Leaving[] = []

/** What an area does when somebody leaves: hand their open work to the successor, when there is one. */
export function onLeaving(work: Leaving): void {
  leavings.push(work)
}

/** Ends a person's membership; the account is signed out at its next look at the server. */
export function letGo(person: Stored<Person>, successor?: Stored<Person>): void {
  transaction(() => {
    for (const work of leavings) work(person, successor)
    people.patch(person.id, { state: 4 })
  })
}

/** The fields that people lists show of a colleague. */
export function personEntry(person: Stored<Person>) {
  return {
    id: person.id,
    name: person.name,
    avatar: person.avatar,
    deptname: departments.get(person.deptId)?.simplename ?? '',
    phone: person.phone,
    positionName: person.responseName,
  }
}

const seeds = records<{ name: string }>('seeds')
const freshFolder = seeds.count() === 0

/** Runs `work` once in the life of a data folder, all or nothing: for seed records. */
export function seedOnce(name: string, work: () => void): void {
  if (seeds.find({ name })) return
  try {
    transaction(() => {
      work()
      seeds.add({ name })
    })
  } catch (error) {
    // Records on which new seeds lean may have been renamed or deleted in the meantime.
    if (freshFolder) throw error
    console.warn(`The seed records "${name}" are left out: ${String(error)}`)
  }
}

/** Companies and people that demonstrations and tests lean on: add to them, but keep what stands. */
seedOnce('company', () => {
  const password = hashPassword('wenvora123')
  const yuanshan = 100001
  const qinghe = 100002
  companies.add({ id: yuanshan, name: '远山贸易', companyImg: '/static/splash/yuanshan.jpg', state: 1 })
  companies.add({ id: qinghe, name: '青禾设计', companyImg: '', state: 1 })

  const department = (id: number, comId: number, simplename: string, pid = 0) =>
    departments.add({ id, comId, pid, simplename, fullname: simplename })
  department(1, yuanshan, '总经办')
  department(2, yuanshan, '销售部')
  department(3, yuanshan, '采购部')
  department(4, yuanshan, '财务部')
  department(5, yuanshan, '仓储部')
  department(6, yuanshan, '华东销售组', 2)
  department(7, yuanshan, '华南销售组', 2)
  department(11, qinghe, '设计部')
  department(12, qinghe, '行政部')

  const person = (
    id: number,
    phone: string,
    name: string,
    deptId: number,
    responseName: string,
    role: RoleName = 'staff',
    more: Partial<Person> = {},
  ) =>
    people.add({
      id,
      comId: deptId > 10 ? qinghe : yuanshan,
      deptId,
      account: phone,
      phone,
      password,
      name,
      sex: id % 2,
      email: '',
      responseName,
      signature: '',
      avatar: '',
      birthday: '1990-05-12 00:00:00',
      isLocation: '',
      liveAge: '75',
      wxid: null,
      userToken: '',
      role,
      state: 0,
      ...more,
    })

  person(1, '13800000001', '陈晓岚', 1, '总经理', 'admin', { signature: '把小事做好' })
  person(2, '13800000002', '周明远', 2, '销售经理', 'leader', { wxid: 'wx-demo-bound' })
  person(3, '13800000003', '林小雨', 2, '销售代表')
  person(8, '13800000008', '许若谷', 5, '实习生', '')
  // One phone with an account in each company.
  person(9, '13800000009', '王一凡', 4, '会计', 'staff', { account: 'wangyifan_ys' })
  person(59, '13800000009', '王一凡', 12, '财务顾问', 'staff', { account: 'wangyifan_qh' })
  person(51, '13800000011', '何青', 11, '创始人', 'admin')
  person(52, '13800000012', '沈知夏', 11, '设计师', 'leader')
  person(53, '13800000013', '陆川', 11, '插画师')

  const others: [string, number, string][] = [
    ['安然', 3, '采购专员'],
    ['白雪', 4, '出纳'],
    ['蔡文静', 2, '销售助理'],
    ['丁磊', 5, '仓库主管'],
    ['方圆', 3, '采购经理'],
    ['高翔', 6, '区域经理'],
    ['胡杨', 6, '销售代表'],
    ['江一帆', 7, '区域经理'],
    ['孔令宇', 7, '销售代表'],
    ['刘思源', 4, '财务经理'],
    ['马骏', 5, '叉车司机'],
    ['倪红', 1, '行政主管'],
    ['欧阳明月', 1, '人事专员'],
    ['彭程', 6, '销售代表'],
    ['钱进', 4, '会计'],
    ['孙晓', 5, '仓管员'],
    ['唐诗', 7, '销售代表'],
    ['吴桐', 3, '采购专员'],
    ['杨帆', 2, '销售代表'],
    ['赵子龙', 5, '仓管员'],
  ]
  others.forEach(([name, deptId, post], index) =>
    person(20 + index, `138000001${String(index).padStart(2, '0')}`, name, deptId, post),
  )
})
