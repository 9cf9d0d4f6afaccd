/*
 * Answers approvers: which steps wait for them or were decided by them, what a project or node
 * looks like in detail, and what happens when they agree or refuse. The lists start from one
 * user's steps and look up the project or node behind each, while the detail starts from the item
 * and gathers both of its chains. Both decisions end in `decisions.decide`, run in a transaction
 * because it changes several records. The number 8 marks a whole project where a node would have
 * its flag 0 or 1.
 */
import {
  type Call,
  endpoint,
  ok,
  ownRecord,
  pageOf,
  people,
  personOf,
  refuse,
  type Stored,
  transaction,
} from '../../core/index.ts'
import { stamp } from '../../core/times.ts'
import { type Project, projectOf, projectRecord } from '../../registers/projects.ts'
import { json, nodeRecord } from './answers.ts'
import * as decisions from './decisions.ts'
import * as plan from './plan.ts'

/** A project's status by its number: approved, waiting, under way, done or rejected. */
function projectCode({ id, beginTime }: Stored<Project>): number {
  // An undefined outcome passes on like 'agreed': a project that nobody was asked about counts as
  // approved.
  const outcome = decisions.outcomeOf(id, decisions.itself)
  if (outcome === 'pending') return 2
  if (outcome === 'rejected') return 5
  const milestones = plan.milestonesOf(id)
  // Without the length check a project with no milestones would be done at once, since `every`
  // holds for an empty list.
  if (milestones.length && milestones.every((milestone) => plan.completionOf(milestone) === 100)) return 4
  // Compared as text, which needs days written year first. A project that begins today is under
  // way already.
  return beginTime <= stamp().slice(0, 10) ? 3 : 1
}

/**
 * Indexed by a step's state, so the order must stay: 0 pending, 1 agreed, 2 rejected. State 3 has
 * no entry, and neither list asks for it.
 */
const decided = [
  { codeName: '', codecolor: '' },
  { codeName: '我已通过', codecolor: '#64b370' },
  { codeName: '我已驳回', codecolor: '#c20000' },
]

function itemOf({ item, projectId, state }: decisions.Step) {
  const project = projectOf(projectId)
  // A step about a project itself has the project's id as its item; any other item is a node.
  const node = item === projectId ? undefined : plan.nodeOf(item)
  // A node shows how its whole chain stands, a project what this one step decided. When the first
  // of two approvers has agreed to a node, their list still shows it as pending.
  return {
    id: item,
    state: node?.flag ?? 8,
    projectName: project.projectName,
    jieDianName: node?.name ?? '',
    ...(node ? plan.stateOf(node) : { code: projectCode(project), ...decided[state]! }),
  }
}

type ListCall = Call<'code' | 'userId' | 'comid' | 'pageNum' | 'condition'>
function itemsOf(call: ListCall, states: readonly number[]) {
  const subject = call.number('code') === 1 ? decisions.closing : decisions.itself
  const own = decisions.steps
    .where({ userId: call.number('userId'), subject })
    .filter(({ state }) => states.includes(state))
    .toSorted((one, other) => other.time.localeCompare(one.time))
  // Sorting comes before paging, so that the newest steps fill the first page; only that page's
  // rows are looked up.
  const { rows, pages } = pageOf(own, call.number('pageNum'))
  return ok({ projectList: rows.map(itemOf), page: { pages } })
}
endpoint('appprojectShenList', (call) => itemsOf(call, [0]))
endpoint('appprojectShenListAl', (call) => itemsOf(call, [1, 2]))

const stepRecord = ({ id, step, projectId, userId, state, contente, imgUlr }: Stored<decisions.Step>) => {
  // Someone no longer found leaves empty texts, so the rest of the chain can still be read.
  const { name: userName = '', responseName: name = '', avatar = '' } = people.get(userId) ?? {}
  return { id, step, projectId, userId, userName, name, avatar, state, contente, imgUlr }
}

endpoint('projectmodelAllDetial', (call) => {
  const wholeProject = call.number('state') === 8
  const id = call.number(wholeProject ? 'projectid' : 'plantMainid')
  const project = projectOf(wholeProject ? id : plan.nodeOf(id).projectId)
  // A node has no company of its own, so for nodes too it is the project that is checked against
  // the user.
  ownRecord(project, personOf(call.text('userId')), '该项目已删除')
  const entries = wholeProject
    ? { projecList: [approvedProject(project)] }
    : { projecListMain: [approvedNode(id, call)] }
  // Rejections are numbered from 1 as stored. Beginning a chain again removes its steps but not
  // these, so earlier reasons stay readable.
  const projectContent = decisions.revisions.where({ item: id }).map(({ userId, reason }, index) => ({
    name: plan.nameOf(userId),
    avatar: people.get(userId)?.avatar ?? '',
    code: index + 1,
    result: reason,
  }))
  return ok({
    projectList: {
      projecList: undefined,
      projecListMain: undefined,
      ...entries,
      projectContent,
      projectStepList: decisions.stepsOf(id, decisions.itself).map(stepRecord),
      projectStepLista: decisions.stepsOf(id, decisions.closing).map(stepRecord),
    },
  })
})

function approvedProject(project: Stored<Project>) {
  // Milestones weigh the same however long they last: 100, 100, 65 and 0 give 265 / 4, rounded to
  // 66. With none, dividing by 1 gives 0.
  const milestones = plan.milestonesOf(project.id).map(plan.completionOf)
  return {
    ...projectRecord(project),
    imgUrl: project.url,
    textAddr: '',
    processValue: Math.round(milestones.reduce((sum, value) => sum + value, 0) / (milestones.length || 1)),
    modelId: '',
  }
}

/** Who decides on a node's closing reads what was said for it. */
function approvedNode(id: number, call: Call) {
  const record = nodeRecord(plan.nodeOf(id), call)
  // The latest report is added only once a closing was asked for; before that the node's own facts
  // stand alone.
  const last = decisions.stepsOf(id, decisions.closing).length ? plan.reports.where({ nodeId: id }).at(-1) : undefined
  const said = last && [{ name: '最近汇报', cont: `${plan.nameOf(last.userId)}：${last.content}` }]
  return {
    ...record,
    valueV: json([...plan.nodeOf(id).facts, ...(said ?? [])]),
    imgUrl: [record.imgUrl, last?.imgUrl].filter(Boolean).join(),
    modelId: '',
  }
}

endpoint('agreeProject', (call) => {
  const said = { contente: call.text('contente'), imgUlr: call.text('imgUlr') }
  transaction(() => decisions.decide(call.number('id'), call.number('userId'), { agrees: true, ...said }))
  return ok()
})

endpoint('noAgreeProject', (call) => {
  // Only a rejection needs a reason, because it is kept among the revisions.
  if (!call.has('describe')) refuse('请填写驳回理由')
  const said = { contente: call.text('describe'), imgUlr: call.text('imgUrl') }
  // The step's id comes as `stepId` here, but as `id` when agreeing. `decide` refuses a step that
  // isn't this user's or is no longer pending, so sending it twice changes nothing.
  transaction(() => decisions.decide(call.number('stepId'), call.number('userId'), { agrees: false, ...said }))
  return ok()
})
