import { written } from '@/pages/service/texts'
import { type ApprovalApplication, type ApprovalStepEntry, type Id, same } from '../types'

/** What this viewer may do with an application now. */
export interface Actions {
  /** The entry on which the viewer decides; nothing when no decision waits for them. */
  own?: ApprovalStepEntry
  /** Agreeing needs a person chosen for the next step. */
  chooseNext: boolean
  /** The same while the viewer may still add an approver to it. */
  addTo?: ApprovalStepEntry
  /** The entry whose agreement the viewer may take back. */
  withdraw?: ApprovalStepEntry
  urge: boolean
  urged: boolean
  edit: boolean
  remove: boolean
  suspended: boolean
  finished: boolean
}

const stateOf = (entry: ApprovalStepEntry | undefined) => Number(entry?.approvalType)

/** Each action belongs to one person: the handler, who handed the application on, or the applicant. */
export function actionsFor(application: ApprovalApplication, me: Id, now = Date.now()): Actions {
  const { applytype, approvalList: entries, remorkStep, urgingList } = application
  const pending = entries.filter((entry) => stateOf(entry) === 0)
  const own = pending.findLast((entry) => same(entry.userId, me))
  const withdraw = entries.find((entry) => same(entry.id, remorkStep?.flag) && same(entry.userId, me))
  const applicant = same(applytype[0]?.userId, me)
  const [latest, first] = [entries[0], entries.at(-1)]
  const returned = stateOf(latest) === 3

  const last = urgingList?.[0]
  const urged = Boolean(written(last?.urgingCreTime))
  const mayUrge = urged
    ? now - Number(last!.urgingCreTime) > Number(last!.urgingTime)
    : Number(remorkStep?.endStep) === 0
  const urge = !own && Boolean(withdraw) && mayUrge

  return {
    own,
    addTo: own && !written(own.approvalCode) ? own : undefined,
    chooseNext:
      !written(application.userIds) && Boolean(written(application.approvalName)) && same(pending.at(-1)?.userId, me),
    withdraw,
    urge,
    urged: urged && !urge,
    edit: applicant && returned,
    remove:
      applicant &&
      (returned || stateOf(first) === 0 || (!written(latest?.userId) && Boolean(latest) && stateOf(latest) !== 4)),
    suspended: Boolean(application.approvalPendingList?.length),
    finished: !pending.length && !returned,
  }
}

/** What a row of the timeline says about the handler beside it, or about the approver whom its handler added. */
export function remarkOf(entries: readonly ApprovalStepEntry[], index: number, addedFirst: boolean): string {
  const [entry, next] = [entries[index]!, entries[index + 1]]
  const added = String(entry.approvalCode) === '1' ? '已添加之后审批人' : ''
  if (!next || next.step !== entry.step || (addedFirst && added)) return added
  return stateOf(next) === 1 ? `${next.name}审批已通过` : `等待${next.name}审批`
}
