import { shallowRef } from 'vue'
import { currentUser } from '@/pages/service/currentUser'
import { ask, type Parameters, request, type RequestOptions } from '@/pages/service/request'
import type {
  ApprovalApplication,
  FieldOption,
  Id,
  RejectTarget,
  StartingStep,
  Submission,
  SuspendReason,
  TemplateClassGroup,
  TemplateRow,
  TemplateStepRow,
} from './types'

const me = () => currentUser().user_id

/** Counts what was changed from this phone, so that the lists below a page know when theirs is old. */
export const changes = shallowRef(0)

const change: typeof ask = async (...request) => {
  const answer = await ask(...request)
  changes.value++
  return answer as never
}

/** The templates that the user may apply with. */
export const templateClasses = async (condition = ''): Promise<TemplateClassGroup[]> =>
  (
    await ask<{ approvaClasslList?: TemplateClassGroup[] }>('approvalProcessShow', {
      userId: me(),
      comid: currentUser().com_Id,
      condition,
    })
  ).approvaClasslList ?? []

export const templateRows = (approvalId: Id) =>
  ask<TemplateRow[] | undefined>('approvalDetail', { approvalId, userId: me() })

export const templateSteps = async (approvaId: Id): Promise<TemplateStepRow[]> =>
  (await ask<{ approvalList?: TemplateStepRow[] }>('processStepListByAll', { approvaId, type: 1, userId: me() }))
    .approvalList ?? []

export const fieldOptions = async (modelFileId: Id): Promise<FieldOption[]> =>
  (await ask<FieldOption[] | undefined>('selectApprovalFiledContentForId', { modelFileId })) ?? []

export const leaveTypeList = async (): Promise<FieldOption[]> =>
  (await ask<{ approvalList?: FieldOption[] }>('holidayApprovalList', { model: 0 })).approvalList ?? []

export interface CopyPerson {
  id: Id
  name: string
  avatar: string
  fullname: string
}

export const copyPeople = (ids: string) => request<CopyPerson[]>('userChaoList', { userIdList: ids })

/** Where the application starts and who decides first; refused when the template takes no such values. */
export const startingStep = (approvalId: Id, value: string) =>
  ask<StartingStep>('approvalConver', { approvalId, value, userId: me() }, { accept })

const accept = (answer: { ret?: unknown; result?: unknown }) => Number(answer.ret) !== 3 && Boolean(answer.result)

/** A custom form whose approver the server names is sent in the query, every other one in the body. */
export const submit = (submission: Submission, method: RequestOptions['method'] = 'FORM') =>
  change('applyApproval', submission as unknown as Parameters, {
    method,
    accept: (answer: { result?: unknown }) => Boolean(answer.result),
  })

export const application = (applytypeId: Id) =>
  ask<ApprovalApplication>('applyProcessDetailShow', { applytypeId, userId: me() })

export interface Decision {
  applyTypeApprovalId: Id
  /** 1 agree, 0 reject. */
  code: 0 | 1
  /** Approvers of the next step, or of the step that the application goes back to. */
  userId: Id
  approvalContent: string
  approvalImgUrl: readonly string[]
  /** The step to go back to; empty for the applicant. */
  rejectId: Id
}

export const decide = (decision: Decision) => change('agreeorNotApproval', { ...decision, myUserId: me() })

export const rejectTargets = async (approvalStepId: Id, id: Id): Promise<RejectTarget[]> =>
  (await ask<{ approvalStepList?: RejectTarget[] }>('rejectStepList', { approvalStepId, id })).approvalStepList ?? []

/** Adds an approver: `stepNum` 0 decides beside the current one, 1 after. */
export const addApprover = (applytypeId: Id, applyTypeApprovalId: Id, stepNum: Id, approvalUserId: Id) =>
  change('approvalTemp', { applytypeId, applyTypeApprovalId, stepNum, approvalUserId })

export const withdraw = (applytypeId: Id, entry: { id: Id; step: number; approvalCode: string }) =>
  change('remarkBefore', { applytypeId, approvalStepCode: entry.approvalCode, step: entry.step, id: entry.id })

export const urge = (applytypeId: Id) => change('approvalUring', { userId: me(), applytypeId })

export const remove = (applytypeId: Id) => change('revoke', { applytypeId })

export const maySuspend = async (): Promise<boolean> =>
  String((await ask<{ userPengding?: unknown }>('approvePendingUser', { userId: me() })).userPengding) === 'true'

export const suspendReasons = async (): Promise<SuspendReason[]> =>
  (await ask<{ approvalByMeList?: SuspendReason[] }>('approvePendingReason', { comId: currentUser().com_Id }))
    .approvalByMeList ?? []

export interface Suspension {
  /** 1 to 6 months, or 9 until `endTime`. */
  flag: number
  pendingReson: Id
  endTime: string
}

export const suspend = (applications: readonly Id[], suspension: Suspension) =>
  change('approvalPendingAdd', { userId: me(), applytypeId: applications, ...suspension })
