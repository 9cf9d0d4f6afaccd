import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { ask, type Parameters, request, type RequestOptions } from '@/pages/service/request'
import type {
  ApprovalApplication,
  ApprovalListRow,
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

const classesFrom =
  (endpoint: 'approvalProcessShow' | 'approvalProcessShowF') =>
  async (condition = ''): Promise<TemplateClassGroup[]> => {
    const parameters = { userId: me(), comid: currentUser().com_Id, condition }
    return (await ask<{ approvaClasslList?: TemplateClassGroup[] }>(endpoint, parameters)).approvaClasslList ?? []
  }

/** The templates that the user may apply with. */
export const templateClasses = classesFrom('approvalProcessShow')
/** The templates of the applications that others copy to the user. */
export const copiedTemplateClasses = classesFrom('approvalProcessShowF')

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
  ask('applyApproval', submission as unknown as Parameters, {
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

export const decide = (decision: Decision) => ask('agreeorNotApproval', { ...decision, myUserId: me() })

export const rejectTargets = async (approvalStepId: Id, id: Id): Promise<RejectTarget[]> =>
  (await ask<{ approvalStepList?: RejectTarget[] }>('rejectStepList', { approvalStepId, id })).approvalStepList ?? []

/** Adds an approver: `stepNum` 0 decides beside the current one, 1 after. */
export const addApprover = (applytypeId: Id, applyTypeApprovalId: Id, stepNum: Id, approvalUserId: Id) =>
  ask('approvalTemp', { applytypeId, applyTypeApprovalId, stepNum, approvalUserId })

export const withdraw = (applytypeId: Id, entry: { id: Id; step: number; approvalCode: string }) =>
  ask('remarkBefore', { applytypeId, approvalStepCode: entry.approvalCode, step: entry.step, id: entry.id })

export const urge = (applytypeId: Id) => ask('approvalUring', { userId: me(), applytypeId })

export const remove = (applytypeId: Id) => ask('revoke', { applytypeId })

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
  ask('approvalPendingAdd', { userId: me(), applytypeId: applications, ...suspension })

// Lists

export interface ListFilters {
  /** Id of the applicant; empty for everybody. */
  applicant: Id
  /** Id of the template; empty for all. */
  template: Id
  /** A day or a month; empty for all times. */
  time: string
  text: string
}

const answers = { pages: 'result.page.pages', total: 'result.page.total' }
const byPageNum = { ...answers, page: 'pageNum', rows: 'result.approvalByMeList' }
const byPageCurrent = { ...answers, page: 'pageCurrent', rows: 'result.resultApprovalList' }
const waiting = pagedEndpoint<ApprovalListRow>('approveByMe', byPageNum)
const suspended = pagedEndpoint<ApprovalListRow>('approvePendingByMe', byPageNum)
const coming = pagedEndpoint<ApprovalListRow>('futureApproval', byPageCurrent)
const handled = pagedEndpoint<ApprovalListRow>('approveProcessEndByMe', byPageCurrent)
const copied = pagedEndpoint<ApprovalListRow>('seeUserProcess', byPageCurrent)

const common = ({ applicant, template, time }: ListFilters) => ({ name: applicant, approvalId: template, time })
/** Two of the lists know the viewer by a name of their own. */
const seen = (filters: ListFilters) => ({
  ...common(filters),
  userId: '',
  seeUserId: me(),
  condition: filters.text,
})

export const waitingForMe = (filters: ListFilters, page: number) =>
  waiting(page, { ...common(filters), userId: me(), userNameV: filters.text })
export const suspendedByMe = (filters: ListFilters, page: number) =>
  suspended(page, { ...common(filters), userId: me(), userNameV: filters.text })
export const comingToMe = (filters: ListFilters, page: number) =>
  coming(page, { ...common(filters), userId: me(), condition: filters.text })
export const handledByMe = (filters: ListFilters, page: number) => handled(page, seen(filters))
export const copiedToMe = (filters: ListFilters, page: number) => copied(page, seen(filters))

interface OwnAnswer {
  result?: {
    /** How many applications wait for the user's decision, and how many the user has put aside. */
    mySize?: number | string
    myGuaSize?: number | string
  }
}
const own = pagedEndpoint<ApprovalListRow, OwnAnswer>('myapplyProcessList', {
  ...answers,
  page: 'pageNum',
  rows: 'result.newList',
})
export const ownApplications = (condition: string, page: number) => own(page, { userId: me(), condition })
