/*
 * Adds to the projects of the register what customer relations know about them: prospective
 * customers with budgets and remarks, and followers with states and dates. Each project has at
 * most one such record, made when lists are first kept for it and patched afterwards. Saving and
 * updating check the right first, then write the project and its relations in one transaction. The
 * details join both with the current names and pictures of customers and people.
 */
import {
  type Call,
  endpoint,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
  transaction,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import { customerFacts, customers, findCustomers } from '../registers/customers.ts'
import {
  addProject,
  findProjects,
  fromCustomerRelations,
  onProjectRemoved,
  projectOf,
  projectRecord,
  projects,
  removeProject,
} from '../registers/projects.ts'

const writeProjects = 'CDBH00013001'
menuEntry('customerProjects', {
  name: '客户项目',
  icon: 'briefcase-business',
  requestAddr: '/pages/application/crm/client/client',
  rights: { [writeProjects]: ['admin', 'leader'] },
})

/** What customer relations keep for a project of the register. */
interface Relations {
  /**
   * The id of the project in the register, not of this record.
   */
  projectId: number
  /**
   * Just the ids are kept; names and pictures are looked up when the details are asked for.
   */
  customers: { id: number; budget: string; remark: string }[]
  followers: { id: number; state: string; date: string }[]
}
const relations = records<Relations>('projectRelations')
// Cleans up through the register's hook, so the deletion below needs no step of its own for the
// relations.
onProjectRemoved((projectId) => relations.removeWhere({ projectId }))

endpoint('projectDetial', (call) => {
  const project = projectOf(call.text('projectId'))
  // A project without a record here is shown with two empty lists.
  const { customers: prospects = [], followers = [] } = relations.find({ projectId: project.id }) ?? {}
  return ok({
    projectList: [projectRecord(project)],
    projectCustomerList: prospects.flatMap(({ id, budget, remark }) => {
      // A customer who has been removed is left out of the answer, though the entry stays stored.
      const customer = customers.get(id)
      if (!customer) return []
      const { name, avatar } = customerFacts(customer)
      return { supplierId: id, customerName: name, avatar: call.withAddresses(avatar), projectbudget: budget, remark }
    }),
    projectFollowList: followers.flatMap(({ id, state, date }) => {
      // The same holds for a follower who is no longer among the people.
      const person = people.get(id)
      if (!person) return []
      return { followUserId: id, userName: person.name, avatar: person.avatar, followState: state, followTime: date }
    }),
  })
})

type SentLists = 'customers' | 'projectbudgets' | 'projectRemarks' | 'followUserIds' | 'followTimes' | 'followStates'

/** Lists whose entries belong together by their places; a list that isn't sent stays as it is. */
function keepRelations(projectId: number, call: Call<SentLists>): void {
  const sent = call.sent(
    'customers',
    'projectbudgets',
    'projectRemarks',
    'followUserIds',
    'followTimes',
    'followStates',
  )
  // Splitting an empty text would give one empty entry, which would be stored as id 0; hence the
  // empty list.
  const entries = (name: SentLists) => (sent[name] ? sent[name].split(',') : [])
  const [budgets, remarks] = [entries('projectbudgets'), entries('projectRemarks')]
  const [dates, states] = [entries('followTimes'), entries('followStates')]
  // With customers "5,9" and the single budget "3万", customer 5 gets "3万" and 9 an empty budget.
  // Customers sent as an empty text clear the list, while budgets or remarks without customers
  // change nothing.
  const change: Partial<Relations> = {
    ...(sent.customers !== undefined && {
      customers: entries('customers').map((id, place) => {
        return { id: Number(id), budget: budgets[place] ?? '', remark: remarks[place] ?? '' }
      }),
    }),
    ...(sent.followUserIds !== undefined && {
      followers: entries('followUserIds').map((id, place) => {
        return { id: Number(id), state: states[place] ?? '', date: dates[place] ?? '' }
      }),
    }),
  }
  // A patch replaces a whole list, it doesn't merge entries. A new record starts with both lists
  // empty, in case just one was sent.
  const known = relations.find({ projectId })
  if (known) relations.patch(known.id, change)
  else relations.add({ projectId, customers: [], followers: [], ...change })
}

/**
 * Returns the person, from whom the callers take the company or check whose project it is.
 */
function demandRight(call: Call<'projectCreId' | 'projectName'>) {
  const person = personOf(call.text('projectCreId'))
  if (!hasRight(person, writeProjects)) refuse('您没有权限，请联系管理员')
  if (!call.has('projectName')) refuse('请输入项目名称')
  return person
}

endpoint('projectSave', (call) => {
  const { comId } = demandRight(call)
  // The project must be added first, since its id ties the relations to it.
  transaction(() => keepRelations(addProject(comId, fromCustomerRelations(call)).id, call))
  return ok()
})
endpoint('projectUpdate', (call) => {
  // `demandRight` runs before `ownRecord`, so a missing right is told before a missing project.
  const { id } = ownRecord(projects.get(call.text('projectId')), demandRight(call), '该项目已删除')
  transaction(() => {
    projects.patch(id, fromCustomerRelations(call))
    keepRelations(id, call)
  })
  return ok()
})
endpoint('projectDel', (call) => {
  removeProject(projectOf(call.text('projectId')).id)
  return ok()
})

seedOnce('projectRelations', () => {
  type Prospect = [name: string, budget: string, remark: string]
  type Follower = [id: number, state: string, days: number]
  // Looks up the project and the customers by name and takes the first match, so they must have
  // been seeded before.
  const relate = (name: string, prospects: Prospect[], followers: Follower[]) => {
    const [project] = findProjects(100001, name)
    relations.add({
      projectId: project!.id,
      customers: prospects.map(([customer, budget, remark]) => {
        return { id: findCustomers(100001, customer)[0]!.id, budget, remark }
      }),
      followers: followers.map(([id, state, days]) => ({ id, state, date: dayFromNow(days) })),
    })
  }
  relate(
    '康禾养老院家具采购',
    [['许文清', '68万', '一百二十个床位，分两批交货']],
    [
      [3, '跟进中', -21],
      [2, '待跟进', 6],
    ],
  )
  relate('一品茶饮门店餐具', [['赵一品', '42.5万', '']], [[25, '待跟进', 3]])
  relate('云栖酒店布草年度供货', [['顾云舟', '120万', '按月结算']], [[25, '已签约', -40]])
})
