import type { ClassNode } from '@/components/form/classes'
import { currentUser } from '@/pages/service/currentUser'
import { getUnlistedUrl } from '@/pages/service/endpoints'
import type { Id } from '@/pages/service/people'
import { type ProjectRecord, projects } from '@/pages/service/projects'
import type { Change, RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, Refusal, request } from '@/pages/service/request'
import { written } from '@/pages/service/texts'
import { pictureOf } from '../customer/parts/attributes'
import { planned } from './parts/planned'
import type {
  ContactPerson,
  CustomerDetailEntry,
  ProjectCustomerEntry,
  ProjectFollowerEntry,
  ProjectFormState,
} from './types'

/** A project with its customers and followers, as the form holds them. */
export async function project(projectId: Id) {
  const { projectList, projectCustomerList, projectFollowList } = (await ask('projectDetial', { projectId })) ?? {}
  const [record] = projectList ?? []
  if (!record) throw new Gone('该项目不存在')
  return {
    record,
    customers: (projectCustomerList ?? []).map((customer): ProjectCustomerEntry => ({
      id: customer.supplierId,
      name: customer.customerName,
      avatar: pictureOf(customer.avatar),
      price: written(customer.projectbudget),
      beizhu: written(customer.remark),
    })),
    followers: (projectFollowList ?? []).map((follower): ProjectFollowerEntry => ({
      id: follower.followUserId,
      name: follower.userName,
      avatar: follower.avatar ?? '',
      state: written(follower.followState),
      date: written(follower.followTime),
    })),
  }
}

/** A typed comma would part an entry in two where they are joined: its full-width twin is sent. */
const joined = (entries: readonly (Id | undefined)[]) =>
  entries.map((entry) => String(entry ?? '').replaceAll(',', '，')).join()

const projectSent = ({ customers, followers, ...form }: ProjectFormState) => ({
  projectName: form.namecontent,
  projectRemark: form.explaincontent,
  projectManager: form.managerdecision,
  projectSkill: form.technologydecision,
  projectBusiness: form.businessdecision,
  projectCreId: currentUser().user_id,
  customers: joined(customers.map(({ id }) => id)),
  projectbudgets: joined(customers.map(({ price }) => price)),
  projectRemarks: joined(customers.map(({ beizhu }) => beizhu)),
  followUserIds: joined(followers.map(({ id }) => id)),
  followTimes: joined(followers.map(({ date }) => date)),
  followStates: joined(followers.map(({ state }) => state)),
  comid: currentUser().com_Id,
})

async function projectInForm(id: Id) {
  const { record, customers, followers } = await project(id)
  return {
    namecontent: record.projectName,
    explaincontent: record.projectRemark,
    managerdecision: record.projectManager,
    technologydecision: record.projectSkill,
    businessdecision: record.projectBusiness,
    customers,
    followers,
    planned: planned(record),
  }
}

export const projectStore: RecordStore<ProjectFormState, ProjectRecord, Awaited<ReturnType<typeof projectInForm>>> = {
  read: projectInForm,
  add: (form) => ask('projectSave', projectSent(form)),
  change: (projectId, form) => ask('projectUpdate', { ...projectSent(form), projectId }),
  listed: { rows: ({ namecontent }) => projects(0, namecontent), shows: ({ id }) => projectInForm(id) },
}

/** Its customers stay. */
export const removeProject = (projectId: Id) => ask('projectDel', { projectId })

// The older customer pages

const contactFields = {
  name: 'contasName',
  phone: 'contasPhone',
  tel: 'contasTel',
  post: 'contasPost',
  email: 'contasEmail',
  remark: 'contasRemarks',
} as const satisfies Record<keyof ContactPerson, keyof CustomerDetailEntry>
export const emptyContact = (): ContactPerson => ({ name: '', phone: '', tel: '', post: '', email: '', remark: '' })

/** A customer with their contact persons; one of whom nothing is known is none. */
export async function customer(customerId: Id) {
  const answer = await ask('customerDetial', { customerId, comid: currentUser().com_Id })
  const [record] = answer?.customerDetail ?? []
  if (!record) throw new Gone('该客户不存在')
  const names = Object.entries(contactFields) as [keyof ContactPerson, keyof CustomerDetailEntry][]
  const columns = names.map(([name, field]) => [name, written(record[field]).split(',')] as const)
  const count = Math.max(...columns.map(([, values]) => values.length))
  const contacts = Array.from({ length: count }, (_, place) => ({
    ...emptyContact(),
    ...Object.fromEntries(columns.map(([name, values]) => [name, values[place] ?? ''])),
  })).filter((contact) => Object.values(contact).some(Boolean))
  return { record, avatar: pictureOf(answer.customerAvatar), contacts }
}

/** The classes of customers; only those of the lower level can be chosen. */
export const customerClasses = async (): Promise<ClassNode[]> => {
  const tree = await request('groupTreelist', {})
  return tree.map(({ id, name, nextList }) => ({
    // The codes below may be the same numbers.
    id: `above ${id}`,
    name,
    below: (nextList ?? []).map((below) => ({ id: below.code, name: below.name })),
  }))
}

export const dictionary = async (id: '0002' | '0004') =>
  ((await ask('selectListForNameByListId', { id })) ?? []).map(({ code, name }) => ({ value: code, text: name }))

export interface CustomerFields {
  name: string
  addr: string
  customerState: string
  customerLeve: string
  dealState: string
  contacts: ContactPerson[]
}

async function customerInForm(id: Id) {
  const { record, contacts } = await customer(id)
  return { ...record, customerLeve: record.level, contacts: contacts.length ? contacts : [emptyContact()] }
}

export const customerStore: Change<CustomerFields, Awaited<ReturnType<typeof customerInForm>>> = {
  read: customerInForm,
  async change(customerId, { contacts, ...fields }) {
    if (!getUnlistedUrl('customupdate')) throw new Refusal('贵公司的服务器暂不支持修改客户')
    // One contact travels with an empty second.
    const all = contacts.length === 1 ? [...contacts, emptyContact()] : contacts
    const column = (name: keyof ContactPerson) => joined(all.map((contact) => contact[name]))
    await ask('customupdate', {
      customerId,
      ...fields,
      lng: '',
      lat: '',
      customerConcatName: column('name'),
      customerConcatPhone: column('phone'),
      customerConcatTel: column('tel'),
      customerConcatPost: column('post'),
      customerConcatEmail: column('email'),
      customerConcatRemak: column('remark'),
      userId: currentUser().user_id,
    })
  },
}
