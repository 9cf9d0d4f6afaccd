import { currentUser } from '@/pages/service/currentUser'
import { demandListed, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { sameId } from '@/pages/service/people'
import { businessIn, investmentIn } from '@/pages/service/projects'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal, type RequestOptions } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { written } from '@/pages/service/texts'
import { daysBetween, managersOf } from './parts/projectForm'
import { reportOf } from './parts/reports'
import type {
  Id,
  ImageProgressFields,
  ImageProgressReport,
  MilestoneOption,
  PlanNode,
  PlanNodeFields,
  PlanNodeReport,
  PlanNodeRow,
  ProjectApprovalItem,
  ProjectApprovalStep,
  ProjectFields,
  ProjectRecord,
  ProjectReport,
} from './types'

const me = () => currentUser().user_id
const who = () => ({ userId: me(), comid: currentUser().com_Id })
const asForm = { method: 'FORM' } satisfies RequestOptions
const gone = (what: string) => new Gone(`该${what}已删除`)

// Projects

const found = pagedEndpoint('allprojectList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.projectList',
})
export const projects = (condition: string, page: number) => found(page, { ...who(), condition })

export async function project(projectId: Id): Promise<ProjectRecord> {
  const [record] = (await ask('projectDetial', { projectId }))?.projectList ?? []
  if (!record) throw gone('项目')
  return record
}

/** A project for whoever changes something of it. Its record doesn't tell whose it is; the company's own list does. */
async function ownProject(id: Id): Promise<ProjectRecord> {
  const record = await project(id)
  await demandListed(id, (page) => projects(record.projectName, page), '只能修改本公司的项目')
  return record
}

const projectSent = ({ managers, business, ...fields }: ProjectFields) => ({
  ...fields,
  money: fields.money || business,
  mainUser: managers.map(({ id, name }) => id || name).join(),
  createDay: daysBetween(fields.beginTime, fields.endTime),
  detId: '' as const,
  projectState: '' as const,
  projectLevel: '' as const,
  creId: me(),
  comid: currentUser().com_Id,
})
const changeProject = (id: Id, fields: ProjectFields, flag: 0 | 1) =>
  ask('projectCreateUpdate', { ...projectSent(fields), flag, id })
export const removeProject = (id: Id, fields: ProjectFields) => changeProject(id, fields, 1)

function projectInForm(record: ProjectRecord) {
  const money = investmentIn(record)
  return { ...record, money, managers: managersOf(record), business: money ? '' : businessIn(record) }
}
export const projectStore: RecordStore<ProjectFields, ProjectRecord, ReturnType<typeof projectInForm>> = {
  read: async (id) => projectInForm(await ownProject(id)),
  add: (fields) =>
    ask('projectCreateAdd', { ...projectSent(fields), other: 0 }, { accept: onlyZero, refused: '立项失败' }),
  change: (id, fields) => changeProject(id, fields, 0),
  listed: { rows: ({ name }) => projects(name, 0), shows: async ({ id }) => projectInForm(await project(id)) },
}

// Plans

/** The nodes right below a project or a milestone. */
export const nodesBelow = async (conditionLeft: Id): Promise<PlanNodeRow[]> =>
  (await ask('projectPlantList', { ...who(), pageNum: 0, condition: '', conditionLeft, code: '' }, asForm))
    ?.projectList ?? []

/** A node with all that was reported on it. */
export async function node(id: Id) {
  const { plantDetial, plantReportList } = (await ask('selectProjectPlantMainDetial', { id }, asForm))?.plantMain ?? {}
  const [record] = plantDetial ?? []
  if (!record) throw gone('节点')
  return { node: record, reports: plantReportList ?? [] }
}

/** Where a node hangs. */
export interface NodePlace {
  projectid: Id
  /** The milestone of a stage. */
  pid: Id
}
const nodeSent = (fields: PlanNodeFields, stage: boolean, pid: Id) => ({
  ...fields,
  flag: stage ? (1 as const) : (0 as const),
  pid,
  creId: me(),
})
const changeNode = (id: Id, fields: PlanNodeFields, stage: boolean, pid: Id, updateFlag: 0 | 1) =>
  ask('projectCreateMileStoneUpdate', { ...nodeSent(fields, stage, pid), updateFlag, id })
export const removeNode = ({ id, flag, pid }: PlanNode, fields: PlanNodeFields) =>
  changeNode(id, fields, Number(flag) === 1, pid ?? '', 1)

async function nodeInForm(id: Id) {
  const { node: record } = await node(id)
  const progess = Number(record.progess) > 100 ? '100' : written(record.progess)
  return { ...record, progess, describe: record.describeA }
}
/** Milestones of a project, or stages of a milestone. */
export const nodeStore = (
  stage: boolean,
  { projectid, pid }: NodePlace,
): RecordStore<PlanNodeFields, PlanNodeRow, Awaited<ReturnType<typeof nodeInForm>>> => ({
  read: nodeInForm,
  add: (fields) => ask('projectCreateMileStoneAdd', { ...nodeSent(fields, stage, pid), createId: projectid }),
  change: (id, fields) => changeNode(id, fields, stage, pid, 0),
  listed: { rows: () => nodesBelow(pid || projectid), shows: ({ id }) => nodeInForm(id) },
})

// Work on plans

const ownWork = pagedEndpoint('myWorkPlanatList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.myWorkPlantList',
  method: 'FORM',
})
export const work = (page: number) => ownWork(page, { ...who(), condition: '' })

export interface Said {
  content: string
  imgUrl: string
}
export const reportStore = (plantId: Id): Addition<Said, PlanNodeReport> => ({
  add: (said) => ask('addPlantReport', { ...said, userId: me(), url: '[]', plantId }, asForm),
  listed: {
    rows: async () => (await node(plantId)).reports.filter(({ userName }) => userName === currentUser().user_name),
    shows: ({ content, imgUrl }) => ({ content, imgUrl: imgUrl ?? '' }),
  },
})
export const askForClosing = ({ id, pid }: PlanNode, said: Said) =>
  ask('planManagerSend', { ...said, userId: me(), url: '[]', id, plantid: id, pidV: pid ?? '', code: 9 }, asForm)

// Decisions

const words = { page: 'pageNum', pages: 'result.page.pages', rows: 'result.projectList', method: 'FORM' } as const
const waiting = pagedEndpoint('appprojectShenList', words)
const decided = pagedEndpoint('appprojectShenListAl', words)

/** What is decided on: 0 projects and nodes themselves, 1 the closing of nodes. */
export type Subject = 0 | 1
export const waitingItems = (code: Subject, page: number) => waiting(page, { ...who(), code, condition: '' })
export const decidedItems = (code: Subject, page: number) => decided(page, { ...who(), code, condition: '' })

const isProject = ({ state }: ProjectApprovalItem) => Number(state) === 8

/** An item with its steps, and the step that waits for the user. */
export async function approval(item: ProjectApprovalItem, subject: Subject) {
  const { id, state } = item
  const [projectid, plantMainid] = isProject(item) ? [id, ''] : ['', id]
  const answer = await ask('projectmodelAllDetial', { projectid, plantMainid, userId: me(), state }, asForm)
  const { projecList, projecListMain, projectContent, projectStepList, projectStepLista } = answer?.projectList ?? {}
  const project = isProject(item) ? projecList?.[0] : undefined
  const node = isProject(item) ? undefined : projecListMain?.[0]
  const entry = project ?? node
  if (!entry) throw gone('项目')
  const steps = (subject ? projectStepLista : projectStepList) ?? []
  return {
    project,
    node,
    steps,
    modelId: entry.modelId ?? '',
    revisions: projectContent ?? [],
    own: steps.find((step) => Number(step.state) === 0 && sameId(step.userId, me())),
  }
}

const kindOf = (item: ProjectApprovalItem) => (isProject(item) ? 0 : 1)

export const agree = (
  item: ProjectApprovalItem,
  subject: Subject,
  { id, step, projectId }: ProjectApprovalStep,
  { content: contente, imgUrl: imgUlr }: Said,
) => {
  const cflag = subject ? 2 : 1
  const sent = { id, step, userId: me(), projectId, cflag, state: 1, flag: 1, contente, imgUlr } as const
  return ask('agreeProject', { ...sent, quDaXiao: kindOf(item) }, asForm)
}
export const reject = (item: ProjectApprovalItem, stepId: Id, modelId: Id, { content: describe, imgUrl }: Said) =>
  ask(
    'noAgreeProject',
    { id: item.id, stepId, userId: me(), modelId, describe, imgUrl, quDaXiao: kindOf(item) },
    asForm,
  )

// Reports on a whole project

const imageReports = async (projectCreateId: Id): Promise<ImageProgressReport[]> =>
  (await ask('projectCreateImageProgessList', { projectCreateId }))?.projectList ?? []
/** Not every server keeps a list of them: then those on the nodes are all there is to read. */
function unlisted(error: unknown): undefined {
  if (!(error instanceof Refusal)) throw error
}

/** Those on its nodes and those on the progress of its milestones, the newest first. */
export async function reports(projectid: Id): Promise<ProjectReport[]> {
  const [onNodes, onMilestones] = await Promise.all([
    ask('selectProjectPlantList', { id: projectid }, asForm),
    imageReports(projectid).catch(unlisted),
  ])
  // Those on milestones tell their day alone: who has just written one finds it above that day's others.
  const timeOf = (report: ProjectReport) => `${reportOf(report).time} 24:00`.slice(0, 16)
  return [...(onNodes?.plantMain?.plantReport ?? []), ...(onMilestones ?? [])].toSorted((one, other) =>
    timeOf(other).localeCompare(timeOf(one)),
  )
}
export const milestones = async (detialId: Id): Promise<MilestoneOption[]> =>
  (await ask('projectCreateDetial', { detialId }))?.result?.projectAll ?? []

export const imageReportInForm = (report: ImageProgressReport) => ({
  ...report,
  milestone: { id: report.milestoneId, name: report.milestoneName },
  describe: report.descrie,
})
const imageReportSent = ({ milestone, ...fields }: ImageProgressFields, projectCreateId: Id) => ({
  ...fields,
  milestoneId: milestone.id,
  projectCreateId,
})
const changeImageReport = (projectid: Id, id: Id, fields: ImageProgressFields, flag: 0 | 1) =>
  ask('projectCreateImageProgessUpate', { ...imageReportSent(fields, projectid), flag, id })
export async function removeImageReport(projectid: Id, id: Id, fields: ImageProgressFields): Promise<void> {
  await ownProject(projectid)
  await changeImageReport(projectid, id, fields, 1)
}

export const imageReport = async (projectid: Id, id: Id) =>
  (await imageReports(projectid)).find((row) => sameId(row.id, id))
export const imageReportStore = (
  projectid: Id,
): RecordStore<ImageProgressFields, ImageProgressReport, ReturnType<typeof imageReportInForm>> => ({
  read: async (id) => {
    const [stored] = await Promise.all([imageReport(projectid, id).catch(unlisted), ownProject(projectid)])
    return stored && imageReportInForm(stored)
  },
  add: (fields) =>
    ask('projectCreateImageProgessAdd', imageReportSent(fields, projectid), {
      accept: onlyZero,
      refused: '添加失败',
    }),
  change: (id, fields) => changeImageReport(projectid, id, fields, 0),
  listed: { rows: () => imageReports(projectid), shows: imageReportInForm },
})
