/*
 * Checks which actions each viewer of an application is offered, and what the timeline says beside
 * an entry. Small builders make applications with only the fields that the rules read, and each
 * viewer's offers are folded into one string to compare.
 */
import { expect, it } from 'vitest'
import type { ApprovalApplication, ApprovalEntryState, ApprovalStepEntry } from '../types'
import { actionsFor, remarkOf } from './actions'

const [applicant, first, second, stranger] = [3, 2, 1, 9]

/**
 * The step equals the id unless `more` overrides it, so two entries stand side by side only when a
 * test says so.
 */
function entry(id: number, userId: number | '', approvalType: ApprovalEntryState, more = {}): ApprovalStepEntry {
  return { id, userId, approvalType, step: id, name: `用户${userId}`, approvalCode: '', ...more } as ApprovalStepEntry
}

function application(approvalList: ApprovalStepEntry[], more = {}): ApprovalApplication {
  return {
    applytype: [{ userId: applicant }],
    approvalList,
    userIds: '',
    approvalName: '',
    remorkStep: { flag: '', endStep: 0 },
    approvalPendingList: [],
    urgingList: [{ urgingCreTime: '', urgingTime: 1000 }],
    ...more,
  } as unknown as ApprovalApplication
}

/** The names of the actions that a viewer is offered. */
function offered(subject: ApprovalApplication, viewer: number | string, now = 0): string {
  const { own, withdraw, chooseNext, urge, urged, edit, remove } = actionsFor(subject, viewer, now)
  const names = { decide: own, chooseNext: own && chooseNext, withdraw, urge, urged, edit, remove }
  // The names come out in the order of the keys in `names`, and the expected strings must keep
  // that order.
  return Object.entries(names)
    .filter(([, offer]) => offer)
    .map(([name]) => name)
    .join(' ')
}

const fresh = application([entry(1, first, 0)], { approvalName: '总经理' })
/**
 * The latest entry stands first. The flag names entry 1, so its handler may withdraw, and an
 * `endStep` of 0 lets them urge.
 */
const handedOn = application([entry(2, second, 0), entry(1, first, 1)], { remorkStep: { flag: '1', endStep: 0 } })
const returned = application([entry(1, first, 3)])
/**
 * Both entries wait in step 1, but only the handler of the last pending one, entry 1, chooses who
 * follows.
 */
const side = application([entry(2, second, 0, { step: 1 }), entry(1, first, 0)], { approvalName: '总经理' })
const urged = { ...handedOn, urgingList: [{ urgingCreTime: 5000, urgingTime: 1000 }] }

it.each([
  ['a fresh one', fresh, { [applicant]: 'remove', [first]: 'decide chooseNext', [stranger]: '' }],
  ['one handed on', handedOn, { [applicant]: '', [first]: 'withdraw urge', [second]: 'decide', [stranger]: '' }],
  ['one sent back', returned, { [applicant]: 'edit remove', [first]: '', [stranger]: '' }],
  // Only the last in the list hands the application on.
  ['two side by side', side, { [first]: 'decide chooseNext', [second]: 'decide' }],
  [
    'one without a handler',
    application([entry(2, '', 0), entry(1, first, 1)]),
    { [applicant]: 'remove', [stranger]: '' },
  ],
  ['a finished one', application([entry(2, '', 4), entry(1, first, 1)]), { [applicant]: '', [stranger]: '' }],
])('offers each viewer of %s their own actions', (_, subject, offers) => {
  // Object keys are strings, so a viewer arrives as '3' while the entries hold 3: ids must match
  // across both types.
  for (const [viewer, names] of Object.entries(offers)) expect(offered(subject, viewer), viewer).toBe(names)
})

it('offers the next urge after the interval', () => {
  // 6000 - 5000 is exactly the interval of 1000, and the wait must be longer than that.
  expect(offered(urged, first, 6000)).toBe('withdraw urged')
  expect(offered(urged, first, 6001)).toBe('withdraw urge')
})

it('tells of the handler beside, or of the approver added after', () => {
  const entries = [
    entry(1, 1, 0, { step: 2, approvalCode: '1' }),
    entry(2, 2, 1, { step: 2 }),
    entry(3, 3, 1, { step: 1, approvalCode: '1' }),
  ]
  // Entry 1 shares step 2 with the next one, which has agreed; the entry after that has step 1, so
  // nothing is said of it.
  expect(entries.map((_, index) => remarkOf(entries, index, false))).toEqual([
    '用户2审批已通过',
    '',
    '已添加之后审批人',
  ])
  expect(remarkOf(entries, 0, true)).toBe('已添加之后审批人')
})
