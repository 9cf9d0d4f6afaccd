import { currentUser } from './currentUser'
import { ask, request } from './request'
import { written } from './texts'

/** Ids come as numbers or as their texts: 7 and "7" are the same person. */
export type Id = number | string
export const sameId = (one: Id, other: Id) => String(one) === String(other)

/** Whether a record means the user that names its author only by name and picture; a missing one is written in many ways. */
export function isMyself(name: string, avatar: string | null | undefined): boolean {
  const { user_name, useravatar } = currentUser()
  return name === user_name && written(avatar) === written(useravatar)
}

/** Somebody whom a form or a picker holds as chosen; further fields travel along. */
export interface ChosenPerson {
  id: Id
  name: string
  /** Path of the picture on the admin server, or its full address. */
  avatar?: string
}

/** A member of the company, as the people lists bring them. */
export interface PersonEntry extends ChosenPerson {
  deptname?: string
  phone?: string
  positionName?: string
  /** The same post under the name that searches and departments use. */
  responseName?: string
  /** Name at the messaging service. */
  imusername?: string
  /** Marked by the server, as in the list of those who may open a folder. */
  checked?: unknown
}

/** The members whose names begin with one letter. */
export interface PersonLetterGroup {
  later: string
  data: PersonEntry[]
}

export interface DepartmentRecord {
  id: Id
  simplename: string
  fullname?: string
  pid?: Id
  comid?: Id
}

/** A department with all that lies below it. */
export interface DepartmentTreeNode {
  id: Id
  simplename: string
  nextList?: DepartmentTreeNode[] | null
}

declare module './endpoints' {
  interface Endpoints {
    userListByZiMu: { sent: { comid: Id }; result: { arrList: PersonLetterGroup[] | undefined } }
    userListByZI: { sent: { comid: Id; discId?: Id }; result: { arrList: PersonLetterGroup[] | undefined } }
    getUserInfo: { sent: { comId: Id; name?: string }; result: { data: PersonEntry[] | undefined } }
    /** `userLisr`: those whom nobody has placed in a department yet. */
    getCompanyForpId: {
      sent: { comid: Id; pid: Id; flag: 1 | '' }
      result: { list: DepartmentRecord[] | undefined; userLisr: PersonEntry[] | undefined }
    }
    getmailListUser: { sent: { comid: Id; deptid: Id }; result: { list: PersonEntry[] | undefined } }
    systemDeptList: { sent: { comid: Id }; body: TopNode[] }
    deptTreelistAllV: { sent: { comid: Id }; body: TopNode[] }
  }
}

/** Chosen people as the forms of tasks, targets and approvals keep them. */
export interface PickedPersonEntry {
  fullname: string
  avatar?: string
  id: Id
}
export const toPicked = ({ name, avatar, id }: ChosenPerson): PickedPersonEntry => ({
  fullname: name,
  avatar: avatar ?? '',
  id,
})
export const fromPicked = ({ fullname, avatar, id }: PickedPersonEntry): ChosenPerson => ({
  name: fullname,
  avatar,
  id,
})

/** People whom a record keeps as lists joined by ",": what stands at the same place belongs together. */
export function joinedPeople(ids: unknown, names: unknown, avatars?: unknown): ChosenPerson[] {
  const [name = [], avatar = []] = [names, avatars].map((list) => written(list).split(',').map(written))
  return written(ids)
    .split(',')
    .flatMap((id, at) => (written(id) ? { id, name: name[at] ?? '', avatar: avatar[at] ?? '' } : []))
}

/** Takes somebody, or something, out of a choice, or adds them at its end. */
export function toggled<Entry extends { id: Id }>(chosen: readonly Entry[], entry: Entry): Entry[] {
  const others = chosen.filter((other) => !sameId(other.id, entry.id))
  return others.length < chosen.length ? others : [...chosen, entry]
}

export async function peopleByLetter(): Promise<PersonLetterGroup[]> {
  const answer = await ask('userListByZiMu', { comid: currentUser().com_Id })
  return answer?.arrList ?? []
}

/** The same people; with a folder's id those who may open it are marked. */
export async function peopleWithAccess(discId?: Id): Promise<PersonLetterGroup[]> {
  const comid = currentUser().com_Id
  const answer = await ask('userListByZI', { comid, ...(discId !== undefined && { discId }) })
  // Some servers also name the letters under which nobody stands.
  return (answer?.arrList ?? []).filter(({ data }) => data)
}

/** The colleagues whose names hold the text. */
export async function findPeople(name: string): Promise<PersonEntry[]> {
  const answer = await ask('getUserInfo', { comId: currentUser().com_Id, name })
  return answer?.data ?? []
}

/** The departments right below the named one; without one, the company's first level. */
export async function departmentsBelow(pid: Id = '', flag: 1 | '' = pid ? '' : 1): Promise<DepartmentRecord[]> {
  const comid = currentUser().com_Id
  const answer = await ask('getCompanyForpId', { comid, pid, flag })
  return answer?.list ?? []
}

/** The people of a department; without one, those whom the server places above all departments. */
export async function peopleOfDepartment(deptid?: Id): Promise<PersonEntry[]> {
  const comid = currentUser().com_Id
  const answer = await ask('getmailListUser', { comid, deptid: deptid ?? '' })
  return answer?.list ?? []
}

type TopNode = DepartmentTreeNode & { parten?: DepartmentTreeNode[] | null }

/** The whole department tree; the two endpoints name the first level's sub-departments differently. */
export async function departmentTree(
  endpoint: 'systemDeptList' | 'deptTreelistAllV' = 'systemDeptList',
): Promise<DepartmentTreeNode[]> {
  const top = await request(endpoint, { comid: currentUser().com_Id })
  return (Array.isArray(top) ? top : []).map(({ parten, ...node }) => ({ ...node, nextList: parten ?? node.nextList }))
}
