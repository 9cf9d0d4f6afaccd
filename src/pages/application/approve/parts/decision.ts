import { keepInWindow, readStore, removeStored, writeStore } from '@/platform/store'
import type { PageHandle } from '@/platform/window'
import { useSendOnce } from '@/pages/service/sendOnce'
import { written } from '@/pages/service/texts'
import * as api from '../api'
import { type Decision, type Id, same } from '../types'
import { detailOf, type FormCode } from './models'

/**
 * A decision on its way through the page that chooses a person or a step for it, kept under `byback_data` as a list
 * of one record.
 */
export interface ApprovalDecisionContext {
  applytypeId: Id
  needmoney?: string
  approvalStepId: Id
  /** The latest entry; with its step the key of the steps to go back to. */
  bingxinid: Id
  /** The entry that is decided on. */
  applyTypeApprovalId: Id
  nextStepPeople: string
  /** The step whose approver is chosen, or `addedStep`. */
  approvalNname: string
  approvalContent: string
  code: 0 | 1 | ''
  /** An added approver decides beside the current one (0) or after (1). */
  type?: 0 | 1 | ''
  chooseback: string
  approvalImgUrl: string[]
  rejectId: Id
  /** The applicant. */
  name: string
  /** Which detail page the decision came from. */
  applybyme: FormCode
}

const key = keepInWindow('byback_data')

/** With an id only the decision on that application: one on another may have been left behind. */
export function waitingDecision(applytypeId?: Id): ApprovalDecisionContext | undefined {
  const decision = readStore<ApprovalDecisionContext[]>(key)?.[0]
  return applytypeId === undefined || same(decision?.applytypeId, applytypeId) ? decision : undefined
}

export const keepDecision = (context: ApprovalDecisionContext) => writeStore(key, [context])

export const dropDecision = () => removeStored(key)

/** Ends a decision: back to the application, which shows where it stands now. */
export function returnFrom(page: PageHandle<object>, context: ApprovalDecisionContext): void {
  dropDecision()
  const { applytypeId, chooseback, needmoney } = context
  page.unwindTo(detailOf(context.applybyme), { applytypeId, chooseback, needmoney })
}

const entriesOf = async (applytypeId: Id) => (await api.application(applytypeId)).approvalList ?? []

/** Decides once, though an answer gets lost: the application tells of it. */
export function useDecideOnce(
  applytypeId: Id,
  show?: () => void,
  send: (decision: Decision) => Promise<unknown> = api.decide,
) {
  const decideOnce = useSendOnce(
    (_: Id, decision: Decision) => send(decision),
    async (entry, { code, approvalContent: reason }) =>
      (await entriesOf(applytypeId)).some(
        ({ id, approvalType, approvalContent }) =>
          same(id, entry) &&
          (code ? [1] : [2, 3]).includes(Number(approvalType)) &&
          written(approvalContent) === written(reason),
      ),
    show,
  )
  return (decision: Decision) => decideOnce(decision.applyTypeApprovalId, decision)
}

/** `kind` 0 decides beside the handler of the entry, 1 after. */
export const useAddApproverOnce = (applytypeId: Id, show: () => void) =>
  useSendOnce(
    (entry: Id, { kind, person }: { kind: 0 | 1; person: Id }) => api.addApprover(applytypeId, entry, kind, person),
    async (entry, { kind, person }) =>
      (await entriesOf(applytypeId)).some(({ id, userId, approvalType, approvalCode }) =>
        kind ? same(id, entry) && Number(approvalCode) === 1 : same(userId, person) && Number(approvalType) === 0,
      ),
    show,
  )
