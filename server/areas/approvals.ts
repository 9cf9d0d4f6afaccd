/*
 * Registers the request handlers for approval flows: reading templates, applying, deciding,
 * suspending and listing. Handlers pick their input from the call, leave the rules and state
 * changes to `flow`, and shape replies with `catalogue` and the answers module. Operations that
 * write several records run inside `transaction`. The lists share one path: a finder selects a
 * person's applications, `listed` filters and pages them, and the handler names the reply fields.
 * The menu counter uses the same finder as the waiting list, so both leave out suspended
 * applications.
 */
import { leaveTypes } from '../../src/pages/application/approve/types.ts'
import type { Sent } from '../../src/pages/service/endpoints.ts'
import {
  type Call,
  departments,
  endpoint,
  menuEntry,
  menuId,
  ok,
  ownRecord,
  pageOf,
  people,
  personOf,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { applicationFor, type Filters, fits, listRow, rejectTargets } from './approvals/answers.ts'
import * as flow from './approvals/flow.ts'
import './approvals/seeds.ts'
import * as catalogue from './approvals/templates.ts'

// The key 'approvals' is also what the unread counter at the end passes to `menuId`, so the two
// must change together.
menuEntry('approvals', {
  name: '审批',
  icon: 'stamp',
  requestAddr: '/pages/application/approve/approve',
  rights: { CDBH00003001: ['admin'] },
})

// Templates, as applicants see them

const templateGroups = (call: Call<'userId' | 'condition'>) =>
  ok({ approvaClasslList: catalogue.templatesByClass(personOf(call.text('userId')).comId, call.text('condition')) })
endpoint('approvalProcessShow', templateGroups)
endpoint('approvalProcessShowF', templateGroups)

/** The template that a request names; those who change it read it without saying who they are. */
function templateFor(userId: string, id: string): Stored<catalogue.Template> {
  const template = catalogue.templateOf(id)
  return userId ? ownRecord(template, personOf(userId), '流程不存在') : template
}

endpoint('approvalDetail', (call) =>
  ok(catalogue.templateRows(templateFor(call.text('userId'), call.text('approvalId')))),
)

endpoint('processStepListByAll', (call) => {
  const template = templateFor(call.text('userId'), call.text('approvaId'))
  const approvalList = catalogue.stepRows(template.id, people.get(call.text('userId')))
  // `nextNum` is one past the number of steps: three steps give 4, an empty template gives 1.
  return ok({ approvalList, nextNum: approvalList.length + 1 })
})

// An unknown field, or one without options, answers with an empty list instead of an error.
endpoint('selectApprovalFiledContentForId', (call) => ok(catalogue.fields.get(call.text('modelFileId'))?.options ?? []))

endpoint('holidayApprovalList', () =>
  ok({ approvalList: Object.entries(leaveTypes).map(([id, name]) => ({ id: Number(id), name })) }),
)

// Ids that match nobody drop out, because `flatMap` flattens the empty array away: three ids with
// one unknown give two rows, in the order asked for.
endpoint('userChaoList', (call) =>
  call
    .list('userIdList')
    .flatMap((id) => people.get(id) ?? [])
    .map(({ id, name, avatar, deptId }) => ({
      id,
      name,
      avatar,
      fullname: departments.get(deptId)?.simplename ?? '',
    })),
)

// Applying

/** Where an application starts: at the first step, with the approver whom it names. */
endpoint('approvalConver', (call) => {
  const template = templateFor(call.text('userId'), call.text('approvalId'))
  const [first] = catalogue.stepRows(template.id, personOf(call.text('userId')))
  if (!first) return { ret: 3, msg: '该流程还没有审批步骤，请联系管理员' }
  return ok({
    apprivalStepId: first.id,
    apprivalStepName: first.name,
    approvalChild: '',
    userIdCondition: String(first.approvalUserId),
  })
})

/**
 * Turns the flat request into the record that both `flow.apply` and `flow.applyAgain` take. The
 * latter reads only the user, approvers, form and copy receivers, so the template and step ids
 * don't matter when an application is sent again.
 */
function submission(call: Call<keyof Sent<'applyApproval'>>): flow.NewApplication {
  const text = (name: keyof Sent<'applyApproval'>) => call.text(name).trim()
  const values = call.text('value').split('&')
  // One that came back keeps the fields that it was written with.
  const own = call.has('applytypeId') && flow.applicationOf(call.text('applytypeId')).form.fields
  // Values are matched to fields by position, not by the name before "=". Only the first "="
  // separates, so "a=1&b=x=y" gives "1" and "x=y"; a missing value becomes empty. An application
  // without fields of its own has an empty array, which is truthy, so the template isn't read for
  // it either.
  const fields = flow.fieldValues(
    own || catalogue.fieldsOf(catalogue.templateOf(call.text('approvalId'))),
    values.map((pair) => pair.slice(pair.indexOf('=') + 1)),
  )
  // `submitId` wins over `userIdCondition` when it was sent. On a first application an empty list
  // lets `flow.apply` take the approver whom the starting step names; on a resubmission the chosen
  // people count only if the first step names nobody who still works here.
  return {
    userId: call.text('userId'),
    templateId: call.text('approvalId'),
    stepId: call.number('apprivalStepId'),
    approvers: call.has('submitId') ? call.list('submitId') : call.list('userIdCondition'),
    seeUsers: call.list('seeUserL').map(Number),
    form: {
      fields,
      theme: text('theme'),
      content: text('content'),
      imgUrl: call.list('imgUrl').join(),
      otherUrl: text('otherUrl'),
      typenameId: text('type'),
      beginTime: text('beginTime'),
      endTime: text('endTime'),
      dayCount: text('dayCount'),
      reimbursement: text('reimbursement'),
      orderClassId: text('orderClassId'),
      orderUrl: text('orderUrl'),
      orderTime: text('orderTime'),
    },
  }
}

endpoint('applyApproval', (call) => {
  const data = submission(call)
  // Adding or changing the application and opening its round are separate writes that belong
  // together. `preRevokeStepId` must be the id of the latest entry, the rejection; once the
  // application is on its way again, the same request is refused.
  const { id } = transaction(() =>
    call.has('applytypeId')
      ? flow.applyAgain(call.text('applytypeId'), call.text('preRevokeStepId'), data)
      : flow.apply(data),
  )
  return ok({ applytypeId: id })
})

// One application

endpoint('applyProcessDetailShow', (call) => {
  const viewer = personOf(call.text('userId'))
  const application = ownRecord(flow.applicationOf(call.text('applytypeId')), viewer, '流程不存在')
  return ok(applicationFor(application, viewer))
})

endpoint('agreeorNotApproval', (call) => {
  const [entry, me] = [call.text('applyTypeApprovalId'), call.text('myUserId')]
  const opinion = { content: call.text('approvalContent'), imgUrl: call.list('approvalImgUrl').join() }
  // A decision updates the entry, ends suspensions and may open the next round, so it runs as one
  // unit. `flow` refuses when `me` isn't the entry's handler or the entry is no longer pending,
  // which stops a repeated request from deciding twice.
  transaction(() => {
    // Whatever isn't '1' is a rejection. An empty `rejectId` sends the application back to the
    // applicant; otherwise it must be the key of an earlier step. `userId` lists the people chosen
    // for the round that opens, used only when its step names nobody available.
    if (call.text('code') === '1') flow.agree(entry, me, call.list('userId'), opinion)
    else flow.reject(entry, me, call.text('rejectId'), call.list('userId'), opinion)
  })
  return ok()
})

endpoint('rejectStepList', (call) => {
  const entry = flow.entryOf(call.text('id'))
  return ok({ approvalStepList: entry ? rejectTargets(entry) : [] })
})

endpoint('approvalTemp', (call) => {
  // 'after' inserts a step of its own behind the current one, while 'beside' adds a pending entry
  // to the current round, which then also has to agree before the flow moves on.
  const kind = call.text('stepNum') === '1' ? 'after' : 'beside'
  transaction(() =>
    flow.addApprover(call.text('applytypeId'), call.text('applyTypeApprovalId'), kind, call.text('approvalUserId')),
  )
  return ok()
})

// `id` must be the entry that `withdrawable` finds, the one offered as `remorkStep.flag` in the
// application's details. Once somebody has decided after it, the request is refused.
endpoint('remarkBefore', (call) => {
  transaction(() => flow.withdraw(call.text('applytypeId'), call.text('id')))
  return ok()
})

endpoint('approvalUring', (call) => {
  flow.urge(call.text('applytypeId'), call.text('userId'))
  return ok()
})

endpoint('revoke', (call) => {
  flow.remove(call.text('applytypeId'))
  return ok()
})

// Suspending

endpoint('approvePendingUser', (call) => ok({ userPengding: String(flow.maySuspend(personOf(call.text('userId')))) }))

endpoint('approvePendingReason', () => ok({ approvalByMeList: flow.suspendReasons.where() }))

endpoint('approvalPendingAdd', (call) => {
  const period = call.number('flag')
  // A flag from 1 to 6 is a number of months from now. Anything else becomes 0, which makes
  // `flow.suspend` use `endTime` instead, up to 23:59:59 of that day: flag 3 lasts three months,
  // flag 7 with "2026-03-05" ends that evening.
  const months = period >= 1 && period <= 6 ? period : 0
  transaction(() =>
    flow.suspend(
      call.list('applytypeId'),
      call.text('userId'),
      call.text('pendingReson'),
      months,
      call.text('endTime'),
    ),
  )
  return ok()
})

// Lists

type Found = Stored<flow.Application>

/** The newest first. */
const found = (match: (application: Found) => boolean): Found[] =>
  flow.applications
    .where((application) => application.state !== 'removed' && match(application))
    .toSorted((one, other) => other.created.localeCompare(one.created) || other.id - one.id)

const withIds = (ids: number[]): Found[] => {
  // The ids may repeat, as when one person decided in two rounds; testing against a set lists such
  // an application once and keeps the order of `found`.
  const wanted = new Set(ids)
  return found(({ id }) => wanted.has(id))
}

function waitingFor(userId: number): Found[] {
  // `suspendedBy` leaves out suspensions that have run out, so an application returns to this list
  // by itself when its time is over.
  const suspended = new Set(flow.suspendedBy(userId))
  return withIds(flow.pendingOf(userId).map((entry) => entry.applicationId)).filter(({ id }) => !suspended.has(id))
}

const comingTo = (userId: number): Found[] =>
  found(({ id, state, steps }) => {
    if (state !== 'running') return false
    // The latest entry tells which step is under way. With steps 1, 2 and 3 and the latest entry
    // on 2, `at` is 1 and only step 3 is searched, so current approvers don't see it as still to
    // come unless a later step names them too.
    const at = steps.findIndex((step) => step.key === flow.entriesOf(id)[0]?.stepKey)
    return steps.slice(at + 1).some((step) => step.approvers.includes(userId))
  })

/** People get their copy once the application has passed. */
const copiedTo = (userId: number): Found[] =>
  found(({ state, seeUsers }) => state === 'finished' && seeUsers.includes(userId))

/** One page of those that fit, as the lists show them. */
function listed(all: Found[], filters: Partial<Filters>, index: number) {
  // Filtering comes before paging, so `pages` and `total` count only what fits, and rows are built
  // for one page only.
  const { rows, pages, total } = pageOf(
    all.filter((application) => fits(application, filters)),
    index,
  )
  return { rows: rows.map(listRow), page: { pages, total } }
}

const filtersOf = (call: Call<'name' | 'approvalId' | 'time'>) => ({
  applicant: call.text('name'),
  template: call.text('approvalId'),
  time: call.text('time'),
})

/**
 * Takes a finder and returns the handler. It differs from `byCurrent` in the request and reply
 * names that its pages use, so the two can't be swapped.
 */
const byNumber = (find: (userId: number) => Found[]) => (call: Call<keyof Sent<'approveByMe'>>) => {
  const filters = { ...filtersOf(call), text: call.text('userNameV') }
  const { rows, page } = listed(find(personOf(call.text('userId')).id), filters, call.number('pageNum'))
  return ok({ approvalByMeList: rows, page })
}

const byCurrent =
  (viewer: 'userId' | 'seeUserId', find: (userId: number) => Found[]) => (call: Call<keyof Sent<'futureApproval'>>) => {
    const filters = { ...filtersOf(call), text: call.text('condition') }
    const { rows, page } = listed(find(personOf(call.text(viewer)).id), filters, call.number('pageCurrent'))
    return ok({ resultApprovalList: rows, page })
  }

endpoint('approveByMe', byNumber(waitingFor))
endpoint(
  'approvePendingByMe',
  byNumber((userId) => withIds(flow.suspendedBy(userId))),
)
endpoint('futureApproval', byCurrent('userId', comingTo))
endpoint(
  'approveProcessEndByMe',
  byCurrent('seeUserId', (userId) => withIds(flow.decidedBy(userId))),
)
endpoint('seeUserProcess', byCurrent('seeUserId', copiedTo))

endpoint('myapplyProcessList', (call) => {
  const userId = personOf(call.text('userId')).id
  const own = found((application) => application.userId === userId)
  const { rows, page } = listed(own, { text: call.text('condition') }, call.number('pageNum'))
  // Both sizes cover everything waiting or suspended for this person, whatever search text or page
  // was asked for.
  const [mySize, myGuaSize] = [waitingFor(userId).length, withIds(flow.suspendedBy(userId)).length]
  return ok({ newList: rows, page, mySize, myGuaSize })
})

unreadCounter((person) => {
  const waiting = waitingFor(person.id)
  // `waitingFor` keeps the newest first, so the first one supplies the text and time.
  const latest = waiting[0]
  // The space in `created` becomes "T" to give the standard form that `Date` reads as local time;
  // with nothing waiting the time is 0.
  return [
    {
      type: 2,
      size: waiting.length,
      title: '审批',
      content: latest ? `${people.get(latest.userId)?.name}的${latest.templateName}等待您审批` : '暂无需要审批的流程',
      img: '/menu/tile/stamp.png',
      time: '',
      timeLone: latest ? new Date(latest.created.replace(' ', 'T')).getTime() : 0,
      idValue: menuId('approvals'),
    },
  ]
})
