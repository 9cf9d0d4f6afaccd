/*
 * Builds the replies about applications from the records that `flow` keeps, and tests applications
 * against list filters; it changes nothing. `applicationFor` combines form fields, entries, the
 * next step and what the viewer may take back, while `listRow` gives the short form for lists.
 * People and departments are looked up at each call, so names follow the current records, and
 * somebody who can't be found shows as blank in most places.
 */
import type {
  ApplicationFieldRow,
  ApprovalApplication,
  ApprovalListRow,
  ApprovalStepEntry,
  RejectTarget,
} from '../../../src/pages/application/approve/types.ts'
import { departments, people, type Person, type Stored } from '../../core/index.ts'
import {
  type Application,
  entriesOf,
  type Entry,
  namedIn,
  nextStep,
  stepsBefore,
  suspendReasons,
  suspensionsOf,
  urgeInterval,
  withdrawable,
} from './flow.ts'

/**
 * Each field becomes a row that repeats the application's own columns. An application without
 * fields still gives one row, with the field columns undefined, because the reader would otherwise
 * lose the subject, dates and the rest.
 */
function fieldRows(application: Stored<Application>): ApplicationFieldRow[] {
  const { form } = application
  const applicant = people.get(application.userId)
  const columns = {
    name: applicant?.name ?? '',
    userId: application.userId,
    avatar: applicant?.avatar ?? '',
    creteTime: application.created,
    approvalName: application.templateName,
    approvalId: application.templateId,
    applytypeNum: application.number,
    modelNum: application.model,
    theme: form.theme,
    content: form.content,
    imgUrl: form.imgUrl,
    otherUrl: form.otherUrl,
    reimbursement: form.reimbursement,
    typenameId: form.typenameId,
    beginTime: form.beginTime,
    endTime: form.endTime,
    dayCount: form.dayCount,
    orderClassId: form.orderClassId,
    orderUrl: form.orderUrl,
    orderTime: form.orderTime,
  }
  const rows = form.fields.map(({ id, name, type, value }) => ({
    ...columns,
    tname: name,
    ttype: type,
    tvalue: value,
    modelFiledId: id,
  }))
  const none = { tname: undefined, ttype: undefined, tvalue: undefined, modelFiledId: undefined }
  return rows.length ? rows : [{ ...columns, ...none }]
}

/**
 * The entry that closes a finished application has user 0, which turns into an empty id here, with
 * a blank name and avatar.
 */
function stepEntry(entry: Stored<Entry>): ApprovalStepEntry {
  const handler = people.get(entry.userId)
  return {
    id: entry.id,
    approvalStepId: entry.stepKey,
    step: entry.round,
    approvalName: entry.name,
    name: handler?.name ?? '',
    userId: entry.userId || '',
    avatar: handler?.avatar ?? '',
    approvalType: entry.type,
    approvalTime: entry.time,
    approvalContent: entry.content,
    approvalImgUrl: entry.imgUrl,
    approvalCode: entry.code,
  }
}

/** The application as the person who asks may see it and act on it. */
export function applicationFor(application: Stored<Application>, viewer: Stored<Person>): ApprovalApplication {
  // The latest round comes first, so `entries[0]` belongs to the step under way, which `nextStep`
  // starts from.
  const entries = entriesOf(application.id)
  // Whoever agrees while others still decide beside them hands nothing on.
  const handsOn = application.state === 'running' && !entries.some((one) => one.type === 0 && one.userId !== viewer.id)
  // Undefined on the last step as well. An empty `userIds` beside a filled `approvalName`
  // therefore means that a next step exists but names nobody who still works here, so the viewer
  // must choose.
  const next = handsOn ? nextStep(application, entries[0]) : undefined
  // Found whoever is asking; the id goes out as `flag` only when the viewer is the handler who
  // made that last agreement.
  const own = withdrawable(application)
  return {
    applytype: fieldRows(application),
    approvalList: entries.map(stepEntry),
    userIds: next ? namedIn(next).join() : '',
    approvalName: next?.name ?? '',
    remorkStep: { flag: own?.userId === viewer.id ? own.id : '', endStep: application.state === 'running' ? 0 : 1 },
    approvalPendingList: suspensionsOf(application.id).map(({ reasonId }) => ({
      content: suspendReasons.get(reasonId)?.content ?? '',
    })),
    urgingList: [{ urgingCreTime: application.urged || '', urgingTime: urgeInterval }],
    produceList: [{ value: application.introduce }],
    selectSeeUserId: application.seeUsers.map((userId) => ({ userId })),
  }
}

export function rejectTargets(entry: Entry): RejectTarget[] {
  // From the third of three steps this gives the second and then the first, with `process` 2 and
  // 1. Only the first available approver is shown; null means that the step names nobody left, and
  // rejecting to it needs chosen people.
  return stepsBefore(entry).map((step) => ({
    id: step.key,
    name: step.name,
    userName: people.get(namedIn(step)[0])?.name ?? null,
    process: step.process,
  }))
}

/**
 * Finished and removed share code 4, so the code alone can't tell them apart.
 */
const stateCodes = { running: 0, returned: 3, finished: 4, removed: 4 }

function stateText({ id, state }: Stored<Application>): string {
  if (state === 'finished') return '已完成'
  if (state === 'returned') return '已驳回，等待申请人修改'
  // Pending entries exist only while a round is open. With A and B both undecided the text reads
  // "A、B审批中", and it shortens as each one decides.
  const handlers = entriesOf(id).filter((entry) => entry.type === 0)
  return `${handlers.map((entry) => people.get(entry.userId)?.name).join('、')}审批中`
}

/** A row of any list: each page reads the fields it knows. */
export function listRow(application: Stored<Application>): ApprovalListRow {
  const applicant = people.get(application.userId)
  const name = applicant?.name ?? ''
  const avatar = applicant?.avatar ?? ''
  const state = stateCodes[application.state]
  // The same name, avatar and state go out under several keys, so a change to one of these values
  // has to reach all its copies.
  return {
    id: application.id,
    applytypeId: application.id,
    approvalName: application.templateName,
    model: application.model,
    approvalType: state,
    other: state,
    state,
    shenPiUserName: stateText(application),
    userId: application.userId,
    name,
    creater: name,
    userIdName: name,
    userName: name,
    avatar,
    createrAvator: avatar,
    creteTime: application.created,
    urgingCreTime: application.urged || '',
  }
}

/**
 * What a list can be narrowed by. A criterion that is left out or empty doesn't restrict anything.
 */
export interface Filters {
  /** Id of the applicant. */
  applicant: string
  /**
   * Id of the template, as text; `fits` converts it to a number before comparing.
   */
  template: string
  /** A day or a month, as the time of an application begins. */
  time: string
  text: string
}

/** Searches subject, applicant, department, template and number. */
export function fits(application: Application, filters: Partial<Filters>): boolean {
  // The defaults matter: `startsWith(undefined)` would look for the text "undefined", whereas an
  // empty string fits everything.
  const { applicant, template, time = '', text = '' } = filters
  const person = people.get(application.userId)
  const words = [
    application.form.theme,
    person?.name,
    departments.get(person?.deptId)?.simplename,
    application.templateName,
    application.number,
  ]
  // All four conditions must hold, but the text needs to occur in just one of the words. A time of
  // "2026-03" fits "2026-03-05 09:30:00", as does "2026-03-05". Missing names are skipped by `?.`,
  // and the search is case-sensitive.
  return (
    (!applicant || application.userId === Number(applicant)) &&
    (!template || application.templateId === Number(template)) &&
    application.created.startsWith(time) &&
    words.some((word) => word?.includes(text.trim()))
  )
}
