import {
  colleaguesOf,
  gone,
  leaderOf,
  onLeaving,
  ownRecord,
  people,
  type Person,
  personOf,
  push,
  records,
  refuse,
  type Stored,
} from '../../core/index.ts'
import { now, stamp } from './clock.ts'
import { approverOf, stepsOf, type Template, templateOf } from './templates.ts'

/** What the applicant filled in. */
export interface ApplicationForm {
  theme: string
  content: string
  /** Addresses of the pictures, joined by ",". */
  imgUrl: string
  /** The documents as JSON. */
  otherUrl: string
  fields: { id: number; name: string; type: number; value: string }[]
  typenameId: string
  beginTime: string
  endTime: string
  dayCount: string
  reimbursement: string
  orderClassId: string
  orderUrl: string
  orderTime: string
}

/** One step of an application's own way; later changes of the template don't touch it. */
interface FlowStep {
  key: number
  name: string
  /** Who decides; empty when whoever hands the application on must choose. */
  approvers: number[]
  /** The handler entry that added the step. */
  addedBy?: number
  /** The template's step that it was made from. */
  templateStep?: number
}

export interface Application {
  comId: number
  templateId: number
  templateName: string
  model: number
  introduce: string
  number: string
  userId: number
  created: string
  form: ApplicationForm
  seeUsers: number[]
  steps: FlowStep[]
  /** `returned` waits for the applicant's edit; `removed` is hidden from everybody. */
  state: 'running' | 'returned' | 'finished' | 'removed'
  /** When the step under way was urged, in milliseconds; 0 when it wasn't. */
  urged: number
}

/** One handler's part in one round. Each time a step opens is a round of its own. */
export interface Entry {
  applicationId: number
  round: number
  stepKey: number
  name: string
  /** 0 for the entry that closes a finished application. */
  userId: number
  /** 0 pending, 1 agreed, 2 rejected, 3 rejected to the applicant, 4 finished. */
  type: 0 | 1 | 2 | 3 | 4
  time: string
  content: string
  imgUrl: string
  /** "1" once an approver was added after this handler. */
  code: string
  /** Place of the decision among all decisions on the application. */
  decision: number
}

interface Suspension {
  applicationId: number
  userId: number
  reasonId: number
  /** Last moment, in milliseconds. */
  until: number
}

export interface Opinion {
  content: string
  imgUrl: string
}

export const applications = records<Application>('applications')
const entries = records<Entry>('applicationEntries')
const suspensions = records<Suspension>('applicationSuspensions')
/** The same for every company: no page adds to them. */
export const suspendReasons = records<{ content: string }>('suspendReasons')

export const urgeInterval = 4 * 3_600_000

export function applicationOf(id: number | string): Stored<Application> {
  const application = applications.get(id)
  if (!application || application.state === 'removed') gone('该流程已被删除')
  return application
}

/** The latest round first; a rejection stands above the decisions beside it, because it ended them. */
export function entriesOf(applicationId: number): Stored<Entry>[] {
  const rejected = (entry: Entry) => Number(entry.type === 2 || entry.type === 3)
  return entries
    .where({ applicationId })
    .toSorted((one, other) => other.round - one.round || rejected(other) - rejected(one) || other.id - one.id)
}

export const pendingOf = (userId: number) => entries.where({ userId, type: 0 })
export const decidedBy = (userId: number) =>
  entries.where((entry) => entry.userId === userId && entry.type > 0).map((entry) => entry.applicationId)

/** The step after the one under way. */
export function nextStep(application: Application, latest: Entry | undefined): FlowStep | undefined {
  const at = application.steps.findIndex((step) => step.key === latest?.stepKey)
  return application.steps[at + 1]
}

/** The approvers whom the step names and who still work here; with nobody left, one must be chosen. */
export const namedIn = (step: FlowStep) => step.approvers.filter((id) => people.get(id)?.state === 0)

const approversFor = (application: Application, step: FlowStep, chosen: (number | string)[]) => {
  const named = namedIn(step)
  return chosenApprovers(application, named.length ? named : chosen)
}

const titleOf = (application: Application) => `${people.get(application.userId)?.name}的${application.templateName}`

function tell(userId: number, content: string): void {
  push(userId, { title: '审批', content })
}

const tellHandler = (userId: number, application: Application) => tell(userId, `${titleOf(application)}等待您审批`)

/** Opens a round: everybody named gets a pending entry and hears of it. */
function open(application: Stored<Application>, step: FlowStep, approvers: number[]): void {
  const round = (entriesOf(application.id)[0]?.round ?? 0) + 1
  for (const userId of new Set(approvers)) addEntry(application, step, round, userId)
  applications.patch(application.id, { state: 'running', urged: 0 })
}

function addEntry(application: Stored<Application>, step: FlowStep, round: number, userId: number): void {
  entries.add({
    applicationId: application.id,
    round,
    stepKey: step.key,
    name: step.name,
    userId,
    type: 0,
    time: '',
    content: '',
    imgUrl: '',
    code: '',
    decision: 0,
  })
  tellHandler(userId, application)
}

/** The people whom a request names; refuses strangers and those who have left. */
function chosenApprovers({ comId }: { comId: number }, ids: (number | string)[]): number[] {
  const staff = new Set(colleaguesOf(comId).map((person) => person.id))
  const chosen = ids.map(Number)
  if (!chosen.length) refuse('请选择审批人')
  if (chosen.some((id) => !staff.has(id))) refuse('审批人不存在或已离职')
  return chosen
}

/** Whether an application waits at this step of a template. */
export const waitsAt = (templateStep: number) =>
  applications.where({ state: 'running' }).some(({ id, steps }) => {
    const key = entriesOf(id)[0]?.stepKey
    return steps.some((step) => step.key === key && step.templateStep === templateStep)
  })

// Applying

function flowFrom(template: Stored<Template>, startId: number, applicant: Stored<Person>): FlowStep[] {
  const all = stepsOf(template.id)
  const start = all.findIndex((step) => step.id === startId)
  if (start < 0) refuse('审批步骤已变更，请重新选择')
  return all.slice(start).map((step, index) => {
    const approver = approverOf(step, applicant)
    return { key: index + 1, name: step.name, approvers: approver ? [approver.id] : [], templateStep: step.id }
  })
}

export interface NewApplication {
  userId: number | string
  templateId: number | string
  stepId: number
  /** The chosen approver of the first step; empty for the one whom the step names. */
  approvers: (number | string)[]
  form: ApplicationForm
  seeUsers: number[]
}

type Fields = readonly Pick<ApplicationForm['fields'][number], 'id' | 'name' | 'type'>[]

/** The values of a model's own fields, which arrive in the fields' order. */
export const fieldValues = (fields: Fields, values: string[]): ApplicationForm['fields'] =>
  fields.map(({ id, name, type }, index) => ({ id, name, type, value: values[index] ?? '' }))

export function apply({ userId, templateId, stepId, approvers, form, seeUsers }: NewApplication): Stored<Application> {
  const applicant = personOf(userId)
  const template = ownRecord(templateOf(templateId), applicant, '流程不存在')
  if (template.deleted) refuse('该流程已停用')
  const steps = flowFrom(template, stepId, applicant)
  const first = chosenApprovers(template, approvers.length ? approvers : steps[0]!.approvers)
  const created = stamp()
  const day = created.slice(0, 10).replaceAll('-', '')
  const application = applications.add({
    form,
    seeUsers,
    steps,
    comId: applicant.comId,
    templateId: template.id,
    templateName: template.name,
    model: template.model,
    introduce: template.introduce,
    number: `SP${day}${String(applications.count((one) => one.created.startsWith(created.slice(0, 10))) + 1).padStart(4, '0')}`,
    userId: applicant.id,
    created,
    state: 'running',
    urged: 0,
  })
  open(application, application.steps[0]!, first)
  return application
}

/** Sends a changed application on its way again: the one that it began with, whatever became of its template. */
export function applyAgain(
  id: number | string,
  entryId: number | string,
  { userId, approvers, form, seeUsers }: NewApplication,
): Stored<Application> {
  const application = applicationOf(id)
  const rejection = entriesOf(application.id)[0]!
  if (application.userId !== Number(userId)) refuse('只有申请人可以修改')
  if (application.state !== 'returned' || rejection.id !== Number(entryId)) refuse('该流程已重新提交')
  const steps = application.steps.filter((step) => !step.addedBy)
  const first = approversFor(application, steps[0]!, approvers)
  entries.patch(rejection.id, { type: 2 })
  const changed = applications.patch(application.id, { form, seeUsers, steps })
  open(changed, changed.steps[0]!, first)
  return changed
}

// Deciding

/** The entry on which this user may decide now. */
function openEntry(entryId: number | string, userId?: number | string): Stored<Entry> {
  const entry = entries.get(entryId)
  if (userId !== undefined && entry && entry.userId !== Number(userId)) refuse('您不是当前审批人')
  if (entry?.type !== 0 || applicationOf(entry.applicationId).state !== 'running') refuse('该流程已处理，请勿重复审批')
  return entry
}

function decide(entry: Stored<Entry>, type: 1 | 2 | 3, opinion: Opinion): void {
  const last = Math.max(...entriesOf(entry.applicationId).map((one) => one.decision))
  entries.patch(entry.id, { ...opinion, type, time: stamp(), decision: last + 1 })
  // A decision ends what was suspended or urged.
  suspensions.removeWhere({ applicationId: entry.applicationId })
  applications.patch(entry.applicationId, { urged: 0 })
}

const besideOf = (entry: Stored<Entry>) =>
  entriesOf(entry.applicationId).filter((one) => one.round === entry.round && one.id !== entry.id)

/** The next step opens once everybody of this one has agreed. */
export function agree(
  entryId: number | string,
  userId: number | string,
  next: (number | string)[],
  opinion: Opinion,
): void {
  const entry = openEntry(entryId, userId)
  const application = applicationOf(entry.applicationId)
  if (besideOf(entry).some((one) => one.type === 0)) return decide(entry, 1, opinion)

  const step = nextStep(application, entry)
  const approvers = step && approversFor(application, step, next)
  decide(entry, 1, opinion)
  if (step) open(application, step, approvers!)
  else finish(application, entry.round + 1)
}

function finish(application: Stored<Application>, round: number): void {
  entries.add({
    applicationId: application.id,
    round,
    stepKey: 0,
    name: '流程结束',
    userId: 0,
    type: 4,
    time: stamp(),
    content: '',
    imgUrl: '',
    code: '',
    decision: 0,
  })
  applications.patch(application.id, { state: 'finished' })
  tell(application.userId, `您的${application.templateName}已通过`)
  for (const userId of application.seeUsers) tell(userId, `${titleOf(application)}已通过，抄送给您`)
}

/** The steps that the application has been through before the one under way, the nearest first. */
export function stepsBefore(entry: Entry): (FlowStep & { process: number })[] {
  const { steps } = applicationOf(entry.applicationId)
  const at = steps.findIndex((step) => step.key === entry.stepKey)
  return steps
    .slice(0, Math.max(0, at))
    .map((step, index) => ({ ...step, process: index + 1 }))
    .toReversed()
}

export const entryOf = (id: number | string) => entries.get(id)

/** Back to an earlier step, or to the applicant when `stepKey` is empty. What others hadn't decided yet falls away. */
export function reject(
  entryId: number | string,
  userId: number | string,
  stepKey: string,
  chosen: (number | string)[],
  opinion: Opinion,
): void {
  const entry = openEntry(entryId, userId)
  const application = applicationOf(entry.applicationId)
  const step = stepKey ? stepsBefore(entry).find((one) => one.key === Number(stepKey)) : undefined
  if (stepKey && !step) refuse('不能驳回到该步骤')
  const approvers = step && approversFor(application, step, chosen)

  decide(entry, step ? 2 : 3, opinion)
  for (const other of besideOf(entry)) if (other.type === 0) entries.remove(other.id)
  if (step) return open(application, step, approvers!)
  applications.patch(application.id, { state: 'returned' })
  tell(application.userId, `您的${application.templateName}被驳回，请修改`)
}

/** Adds a handler beside this one, or in a step of its own after this one. */
export function addApprover(
  applicationId: number | string,
  entryId: number | string,
  kind: 'beside' | 'after',
  userId: number | string,
): void {
  const entry = openEntry(entryId)
  const application = applicationOf(applicationId)
  if (entry.applicationId !== application.id) gone('流程不存在')
  const [approver] = chosenApprovers(application, [userId]) as [number]
  const at = application.steps.findIndex((step) => step.key === entry.stepKey)
  if (kind === 'beside') {
    const others = [entry, ...besideOf(entry)]
    if (others.some((one) => one.userId === approver)) refuse('该人员已是当前审批人')
    return addEntry(application, application.steps[at]!, entry.round, approver)
  }
  if (entry.code) refuse('已添加之后审批人')
  const key = Math.max(...application.steps.map((step) => step.key)) + 1
  const added = { key, name: '临时审批', approvers: [approver], addedBy: entry.id }
  applications.patch(application.id, { steps: application.steps.toSpliced(at + 1, 0, added) })
  entries.patch(entry.id, { code: '1' })
}

// What else may happen on the way

/** The entry whose handler may take the agreement back: the last decision, while nobody has decided after it. */
export function withdrawable(application: Stored<Application>): Stored<Entry> | undefined {
  if (application.state !== 'running') return undefined
  const last = entriesOf(application.id).toSorted((one, other) => other.decision - one.decision)[0]
  return last?.type === 1 ? last : undefined
}

export function withdraw(applicationId: number | string, entryId: number | string): void {
  const application = applicationOf(applicationId)
  const entry = withdrawable(application)
  if (!entry || entry.id !== Number(entryId)) refuse('流程已进入下一步，不能撤回')
  const undone = entriesOf(application.id).filter((one) => one.round > entry.round)
  for (const { id } of undone) entries.remove(id)
  const steps = application.steps.filter((step) => !undone.some(({ id }) => id === step.addedBy))
  entries.patch(entry.id, { type: 0, time: '', content: '', imgUrl: '', decision: 0 })
  suspensions.removeWhere({ applicationId: application.id })
  applications.patch(application.id, { steps, urged: 0 })
}

export function urge(applicationId: number | string, userId: number | string): void {
  const application = applicationOf(applicationId)
  if (withdrawable(application)?.userId !== Number(userId)) refuse('您不能催办该流程')
  if (now().getTime() - application.urged <= urgeInterval) refuse('4小时之内只允许催办一次')
  applications.patch(application.id, { urged: now().getTime() })
  for (const entry of entriesOf(application.id)) {
    if (entry.type === 0) tell(entry.userId, `${titleOf(application)}催您审批`)
  }
}

// No application waits for somebody who has left: the successor decides, else the leader.
onLeaving((person, successor = leaderOf(person)) => {
  if (!successor || successor.id === person.id) return
  suspensions.removeWhere({ userId: person.id })
  for (const entry of pendingOf(person.id)) {
    const application = applications.get(entry.applicationId)
    if (application?.state !== 'running') continue
    const decidesBeside = besideOf(entry).some((other) => other.type === 0 && other.userId === successor.id)
    if (decidesBeside) {
      entries.remove(entry.id)
    } else {
      entries.patch(entry.id, { userId: successor.id })
      tellHandler(successor.id, application)
    }
  }
})

export const maySuspend = (person: Person) => person.role === 'admin' || person.role === 'leader'

/** Puts applications that wait for this user aside: for `months`, or to the end of a day. */
export function suspend(
  ids: (number | string)[],
  userId: number | string,
  reasonId: number | string,
  months: number,
  day: string,
): void {
  const person = personOf(userId)
  if (!maySuspend(person)) refuse('您没有挂起流程权限！')
  const reason = suspendReasons.get(reasonId) ?? refuse('请选择挂起原因')
  const end = months ? new Date(now()) : new Date(`${day}T23:59:59`)
  end.setMonth(end.getMonth() + months)
  if (!(end > now())) refuse('请选择恢复时间')
  const waiting = new Set(pendingOf(person.id).map((entry) => entry.applicationId))
  const chosen = ids.map((id) => applicationOf(id))
  for (const application of chosen) {
    if (!waiting.has(application.id) || application.state !== 'running') refuse('该流程已处理，不能挂起')
    if (suspensionsOf(application.id).length) refuse('该流程已挂起')
  }
  for (const { id } of chosen) {
    suspensions.add({ applicationId: id, userId: person.id, reasonId: reason.id, until: end.getTime() })
  }
}

/** The suspensions that still last. */
export const suspensionsOf = (applicationId: number) =>
  suspensions.where((one) => one.applicationId === applicationId && one.until > now().getTime())

export const suspendedBy = (userId: number) =>
  suspensions.where((one) => one.userId === userId && one.until > now().getTime()).map((one) => one.applicationId)

/** Hides an application from everybody: before anybody has decided, or after its return to the applicant. */
export function remove(applicationId: number | string): void {
  const application = applicationOf(applicationId)
  const first = entriesOf(application.id).at(-1)
  if (application.state !== 'returned' && first?.type !== 0) refuse('流程处于审批阶段，不能删除')
  applications.patch(application.id, { state: 'removed' })
}
