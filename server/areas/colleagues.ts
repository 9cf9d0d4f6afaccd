import type { PersonEntry } from '../../src/pages/service/people.ts'
import {
  colleaguesOf,
  companies,
  type Department,
  departments,
  endpoint,
  gone,
  ok,
  people,
  type Person,
  personEntry,
  refuse,
  type Stored,
  transaction,
} from '../core/index.ts'
import { deskAction } from '../core/desk.ts'
import { byLetter } from '../core/letters.ts'
import { archive } from '../registers/disks.ts'

/** The company's people and departments, as every picker and the address book ask for them. */

const order = new Intl.Collator('zh-Hans-CN')
const sorted = (comId: string) => colleaguesOf(comId).toSorted((one, other) => order.compare(one.name, other.name))

const letterGroups = (comId: string) =>
  byLetter(sorted(comId)).map(([later, group]) => ({ later, data: group.map(personEntry) }))

endpoint('userListByZiMu', (call) => ok({ arrList: letterGroups(call.text('comid')) }))
/** With an entry of the archive, those who were named to see it are marked. */
endpoint('userListByZI', (call) => {
  const groups = letterGroups(call.text('comid'))
  if (!call.text('discId')) return ok({ arrList: groups })
  const entry = archive.find(call.number('comid'), call.number('discId')) ?? gone('该文件不存在')
  const marked = (person: PersonEntry) => ({ ...person, checked: Boolean(entry.seenBy?.includes(Number(person.id))) })
  return ok({ arrList: groups.map(({ later, data }) => ({ later, data: data.map(marked) })) })
})

/** A colleague with everything that a card in the address book shows. */
export const memberRecord = (person: Stored<Person>) => ({
  ...personEntry(person),
  responseName: person.responseName,
  imusername: `im${person.id}`,
})

/** Everybody in the company, or those whose name holds the searched text. */
endpoint('getUserInfo', (call) => {
  const name = call.text('name').trim()
  const found = sorted(call.text('comId')).filter((person) => person.name.includes(name))
  return ok({ data: found.map(memberRecord) })
})

const departmentOf = (person: Person) => (departments.get(person.deptId) ? person.deptId : 0)

/** The people of one department; without one, those whom nobody has placed yet. */
endpoint('getmailListUser', (call) => {
  const list = sorted(call.text('comid')).filter((person) => departmentOf(person) === call.number('deptid'))
  return ok({ list: list.map(memberRecord), num: list.length })
})

const record = ({ id, simplename, fullname, pid, comId }: Stored<Department>) => ({
  id,
  simplename,
  fullname,
  pid: pid || '',
  comid: comId,
})
const below = (comId: number, pid: number) => departments.where({ comId, pid })

endpoint('getCompanyForpId', (call) => {
  const pid = call.number('pid')
  const unplaced = pid ? [] : sorted(call.text('comid')).filter((person) => !departmentOf(person))
  return ok({
    list: below(call.number('comid'), pid).map(record),
    userLisr: unplaced.map(({ id, name, avatar }) => ({ id, name, avatar })),
  })
})

/** `flag` 1: the departments below the named one; 0: the level on which it stands itself. */
endpoint('deptPartChile', (call) => {
  const named = call.number('deptid')
  const pid = call.text('flag') === '0' ? (departments.get(named)?.pid ?? 0) : named
  return ok({ selectParentId: below(call.number('comid'), pid).map(record) })
})

interface TreeNode {
  id: number
  simplename: string
  nextList?: TreeNode[]
}

function tree(comId: number, pid = 0): TreeNode[] {
  return below(comId, pid).map(({ id, simplename }) => {
    const nextList = tree(comId, id)
    return nextList.length ? { id, simplename, nextList } : { id, simplename }
  })
}

// Both answer a bare list; the older one names the first level's sub-departments differently.
endpoint('deptTreelistAllV', (call) => tree(call.number('comid')))
endpoint('systemDeptList', (call) =>
  tree(call.number('comid')).map(({ nextList, ...top }) => ({ ...top, parten: nextList ?? [] })),
)

const surnames = [...'王李张刘陈杨黄赵周吴徐孙马朱胡林郭何高罗郑梁谢宋唐许邓冯韩曹曾彭萧蔡潘田董袁余叶安白欧倪孔齐任']
const givenNames = [[...'子雨建思浩丽晓若文明佳志春海嘉国美'], [...'涵桐国远然华东曦静伟敏强燕']] as const
const posts = ['销售代表', '工程师', '仓管员', '会计', '采购专员', '客服']

/** For trying the app with a company of thousands; some of the names begin with no letter. */
function hire(comId: number, count: number): void {
  const places = departments.where({ comId })
  const first = Math.max(...people.where().map((person) => person.id), 999) + 1
  transaction(() => {
    for (let index = 0; index < count; index++) {
      const id = first + index
      const [one, two] = givenNames
      const name = surnames[index % surnames.length]! + one[index % one.length]! + two[index % two.length]!
      const phone = `139${String(id).padStart(8, '0')}`
      people.add({
        id,
        comId,
        deptId: places[index % Math.max(1, places.length)]?.id ?? 0,
        account: phone,
        phone,
        // No password fits the empty text: nobody signs in as them.
        password: '',
        name: index % 400 === 399 ? `${index}号临时工` : name,
        sex: 1 + (index % 2),
        email: '',
        responseName: posts[index % posts.length]!,
        signature: '',
        avatar: '',
        birthday: '1995-01-01 00:00:00',
        isLocation: '',
        liveAge: '75',
        wxid: null,
        userToken: '',
        role: 'staff',
        state: 0,
      })
    }
  })
}

deskAction('hire', {
  title: '批量入职',
  fields: { comid: '公司编号', count: '人数' },
  run: ({ comid, count }) => {
    if (!companies.get(comid)) gone('公司编号不存在')
    if (!(Number(count) > 0 && Number(count) <= 20_000)) refuse('人数应为 1 到 20000')
    hire(Number(comid), Math.floor(Number(count)))
  },
})
