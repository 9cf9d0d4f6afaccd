/*
 * Serves projects, the plan of milestones and stages below them, and the reports on both. A new
 * project or node is stored and put up for decision in one transaction; a change starts a new
 * decision only if the last one was a rejection. Closing a node takes a report and a further
 * decision. The state of a node and the approvals that wait for a user come from the plan and
 * decisions modules, which the lists and the unread counter here share.
 */
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  menuId,
  ok,
  ownRecord,
  pageOf,
  personOf,
  refuse,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import {
  addProject,
  findProjects,
  fromPlanning,
  managersOf,
  type Project,
  projectOf,
  projectRecord,
  projects,
  removeProject,
} from '../registers/projects.ts'
import { nodeRecord, reportRecord } from './projects/answers.ts'
import './projects/approvals.ts'
import * as decisions from './projects/decisions.ts'
import * as plan from './projects/plan.ts'
import './projects/seeds.ts'

menuEntry('projects', {
  name: '项目进度',
  icon: 'chart-gantt',
  requestAddr: '/pages/application/project/project_budge',
})

// Projects

/** Both of the app's names for the list lead here. */
endpoint('projectList', (call) => {
  const { rows, pages } = pageOf(findProjects(call.number('comid'), call.text('condition')), call.number('pageNum'))
  return ok({ projectList: rows.map(projectRecord), page: { pages } })
})

/**
 * A project is its own projectId, so its decisions can be found by project just like those of its
 * nodes.
 */
const beginProject = ({ id, projectName }: Stored<Project>, asker: number) =>
  decisions.begin({ id, name: projectName, projectId: id }, 'project', asker)

endpoint('projectCreateAdd', (call) => {
  const { id: userId, comId } = personOf(call.text('creId'))
  if (!call.has('name')) refuse('请输入项目名称')
  if (!call.has('mainUser')) refuse('请选择项目负责人')
  // The project and its first decision are stored together, so that none is left without anybody
  // to approve it.
  transaction(() => beginProject(addProject(comId, fromPlanning(call)), userId))
  return ok()
})

endpoint('projectCreateUpdate', (call) => {
  const project = ownRecord(projects.get(call.text('id')), personOf(call.text('creId')), '该项目已删除')
  if (call.number('flag') === 1) removeProject(project.id)
  else {
    if (!call.has('name')) refuse('请输入项目名称')
    transaction(() => {
      // The patch comes first so that a new decision carries the changed name. A project that is
      // still waiting or already approved keeps its decisions.
      const changed = projects.patch(project.id, fromPlanning(call))
      if (decisions.outcomeOf(project.id, decisions.itself) === 'rejected') beginProject(changed, call.number('creId'))
    })
  }
  return ok()
})

// The plan of a project

endpoint('projectPlantList', (call) =>
  ok({
    projectList: plan.nodes.where({ parent: call.number('conditionLeft') }).map((node) => ({
      id: node.id,
      NAME: node.name,
      endTime: node.endTime,
      processValue: plan.completionOf(node),
      pName: node.describe,
      levelCreate: node.remark || node.levelCreate,
      ...plan.stateOf(node),
    })),
  }),
)

// The node comes as a list of one, and its reports newest first.
endpoint('selectProjectPlantMainDetial', (call) => {
  const node = plan.nodeOf(call.text('id'))
  const plantReportList = plan.reports.where({ nodeId: node.id }).toReversed().map(reportRecord)
  return ok({ plantMain: { plantDetial: [nodeRecord(node, call)], plantReportList } })
})

endpoint('selectProjectPlantList', (call) => {
  const projectId = call.number('id')
  // A report knows only its node, so the project is looked up through it; a report whose node is
  // gone matches no project.
  const plantReport = plan.reports
    .where(({ nodeId }) => plan.nodes.get(nodeId)?.projectId === projectId)
    .toReversed()
    .map(reportRecord)
  return ok({ plantMain: { plantReport } })
})

type NodeField =
  'name' | 'money' | 'num' | 'beginTime' | 'endTime' | 'progess' | 'describe' | 'remark' | 'url' | 'creId'

/**
 * Whoever sends the request counts as the asker, for a new node as for a changed one.
 */
function beginNode({ id, name, projectId }: Stored<plan.PlanNode>, call: Call<NodeField>): void {
  decisions.begin({ id, name, projectId }, 'node', call.number('creId'))
}

/** Only the company's own people change a plan. */
const demandOwn = (projectId: number, call: Call<'creId'>) =>
  ownRecord(projects.get(projectId), personOf(call.text('creId')), '该项目已删除')

/**
 * Leaves creId out: it tells who acts and is not stored with the node.
 */
const sentOf = (call: Call<NodeField>) =>
  call.sent('name', 'money', 'num', 'beginTime', 'endTime', 'progess', 'describe', 'remark', 'url')

endpoint('projectCreateMileStoneAdd', (call) => {
  if (!call.has('name')) refuse('请输入名称')
  // With flag 1 the node is a stage and pid names its milestone; the project then comes from that
  // milestone, and createId is not read.
  const milestone = call.number('flag') === 1 ? plan.nodeOf(call.text('pid')) : undefined
  const projectId = milestone?.projectId ?? projectOf(call.text('createId')).id
  demandOwn(projectId, call)
  // In project 500 a milestone gets parent 500 and flag 0; a stage below milestone 510 gets parent
  // 510 and flag 1. Both keep projectId 500, by which the lists over a whole project find them.
  const place = { projectId, parent: milestone?.id ?? projectId, flag: milestone ? 1 : 0 } as const
  const texts = { name: '', money: '', num: '', progess: '', describe: '', remark: '', url: '', levelCreate: '' }
  const empty = { ...texts, beginTime: '', endTime: '', copies: [], facts: [], documents: [] }
  // The order of the spreads matters: what was sent overrides the empty defaults, and place comes
  // last so that no request can move the node.
  transaction(() => beginNode(plan.nodes.add({ ...empty, ...sentOf(call), ...place }), call))
  return ok()
})

endpoint('projectCreateMileStoneUpdate', (call) => {
  const { id, projectId } = plan.nodeOf(call.text('id'))
  demandOwn(projectId, call)
  if (call.number('updateFlag') === 1) transaction(() => plan.removeNode(id))
  else {
    if (!call.has('name')) refuse('请输入名称')
    transaction(() => {
      // Parent, flag and project are not among the fields sent, so an edit leaves the node where
      // it stands.
      const node = plan.nodes.patch(id, sentOf(call))
      if (decisions.outcomeOf(id, decisions.itself) === 'rejected') beginNode(node, call)
    })
  }
  return ok()
})

// Work on the plan

endpoint('myWorkPlanatList', (call) => {
  const { id: userId, comId } = personOf(call.text('userId'))
  // Collects the ids of the user's projects once, so that each node below needs only a lookup in
  // the set.
  const managed = new Set(
    projects
      .where((project) => project.comId === comId && managersOf(project).some(({ id }) => Number(id) === userId))
      .map(({ id }) => id),
  )
  const work = plan.nodes
    .where(({ projectId }) => managed.has(projectId))
    .map((node) => ({ id: node.id, name: node.name, ...plan.stateOf(node) }))
    .toReversed()
  // Sorting keeps the order of equals, so both the open and the done nodes stay newest first:
  // codes 3, 1, 3, 0 become 1, 0, 3, 3. It has to come before the paging, or each page would be
  // sorted by itself.
  const { rows, pages } = pageOf(
    // What is done stands last.
    work.toSorted((one, other) => Number(one.code === 3) - Number(other.code === 3)),
    call.number('pageNum'),
  )
  // The count is of decisions that wait for this user, not of the nodes listed.
  return ok({ myWorkPlantList: rows, page: { pages }, count: decisions.waitingFor(userId).length })
})

/** Writes a report down, for those who are responsible for the node. */
function report(call: Call<'userId' | 'content' | 'imgUrl' | 'url'>, node: Stored<plan.PlanNode>): void {
  const { id: userId } = personOf(call.text('userId'))
  if (!plan.isResponsible(node, userId)) refuse('只有负责人可以汇报')
  if (!call.has('content')) refuse('请输入情况说明')
  const fields = { content: call.text('content'), imgUrl: call.text('imgUrl'), url: call.text('url') }
  plan.reports.add({ nodeId: node.id, userId, ...fields, creTime: stamp() })
}

endpoint('addPlantReport', (call) => {
  report(call, plan.nodeOf(call.text('plantId')))
  return ok()
})

endpoint('planManagerSend', (call) => {
  const node = plan.nodeOf(call.text('plantid'))
  // Code 1 is an approved node that is still open; one that awaits approval, has a closing under
  // way or is closed is refused.
  if (plan.stateOf(node).code !== 1) refuse('该节点现在不能申请销项')
  // A refused report also stops the closing, and a closing that cannot begin leaves no report
  // behind.
  transaction(() => {
    report(call, node)
    decisions.begin(node, 'closing', call.number('userId'))
  })
  return ok()
})

// Reports on the progress of milestones

endpoint('projectCreateDetial', (call) => {
  const projectAll = plan
    .milestonesOf(projectOf(call.text('detialId')).id)
    .map((milestone) => ({ id: milestone.id, name: milestone.name, progess: plan.completionOf(milestone) }))
  return ok({ result: { projectAll } })
})

endpoint('projectCreateImageProgessList', (call) =>
  ok({
    projectList: plan.imageReports
      .where({ projectCreateId: call.number('projectCreateId') })
      .toReversed()
      .map((one) => ({ ...one, milestoneName: plan.nodes.get(one.milestoneId)?.name ?? '' })),
  }),
)

/**
 * Looking the milestone up refuses an unknown one before anything is stored. The request's
 * describe is kept as descrie.
 */
function imageFields(call: Call<'subuserName' | 'subCreTime' | 'milestoneId' | 'describe' | 'url'>) {
  if (!call.has('subuserName')) refuse('请输入上报人')
  return {
    milestoneId: plan.nodeOf(call.text('milestoneId')).id,
    subuserName: call.text('subuserName'),
    subCreTime: call.text('subCreTime'),
    descrie: call.text('describe'),
    url: call.text('url'),
  }
}

endpoint('projectCreateImageProgessAdd', (call) => {
  plan.imageReports.add({ ...imageFields(call), projectCreateId: projectOf(call.text('projectCreateId')).id })
  return ok()
})

endpoint('projectCreateImageProgessUpate', (call) => {
  // The report must exist for removal and edit alike. An edit does not touch projectCreateId, so
  // the report stays with its project.
  const { id } = plan.imageReports.get(call.text('id')) ?? gone('该汇报已删除')
  if (call.number('flag') === 1) plan.imageReports.remove(id)
  else plan.imageReports.patch(id, imageFields(call))
  return ok()
})

// The entry is there even when nothing waits, then with size 0 and time 0. Otherwise the first
// waiting decision gives the text and the time; the T put in place of the space makes it a
// standard date-time, read as local time.
unreadCounter(({ id }) => {
  const waiting = decisions.waitingFor(id)
  const [latest] = waiting
  return [
    {
      type: 15,
      size: waiting.length,
      title: '项目',
      content: latest ? `${latest.name}等待您审批` : '暂无需要审批的项目',
      img: '/menu/tile/chart-gantt.png',
      time: '',
      timeLone: latest ? new Date(latest.time.replace(' ', 'T')).getTime() : 0,
      idValue: menuId('projects'),
    },
  ]
})
