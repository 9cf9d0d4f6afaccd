import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { ask, request } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { entriesIn } from '@/pages/service/texts'
import { type Detail, detailsOf } from './parts/details'
import { fromApplication, submissionOf } from './parts/forms'
import type {
  ApplicationFormState,
  ApprovalApplication,
  Decision,
  FieldOption,
  Id,
  RejectTarget,
  Submission,
  SuspendReason,
  Suspension,
  TemplateClassGroup,
  TemplateStepRow,
} from './types'

const me = () => currentUser().user_id

const classesFrom =
  (endpoint: 'approvalProcessShow' | 'approvalProcessShowF') =>
  async (condition?: string): Promise<TemplateClassGroup[]> =>
    (await ask(endpoint, { userId: me(), comid: currentUser().com_Id, ...(condition !== undefined && { condition }) }))
      .approvaClasslList ?? []

/** The templates that the user may apply with. */
export const templateClasses = classesFrom('approvalProcessShow')
/** The templates of the applications that others copy to the user. */
export const copiedTemplateClasses = classesFrom('approvalProcessShowF')

export const templateRows = (approvalId: Id) => ask('approvalDetail', { approvalId, userId: me() })

/** How its process works. */
export const templateText = async (approvalId: Id) => (await templateRows(approvalId))?.[0]?.processIntroduce

export const templateSteps = async (approvaId: Id): Promise<TemplateStepRow[]> =>
  (await ask('processStepListByAll', { approvaId, type: 1, userId: me() })).approvalList ?? []

export const fieldOptions = async (modelFileId: Id): Promise<FieldOption[]> =>
  (await ask('selectApprovalFiledContentForId', { modelFileId })) ?? []

export const leaveTypeList = async (): Promise<FieldOption[]> =>
  (await ask('holidayApprovalList', { model: 0 })).approvalList ?? []

export const copyPeople = (ids: string) => request('userChaoList', { userIdList: ids })

/** Where the application starts and who decides first; refused when the template takes no such values. */
export const startingStep = (approvalId: Id, value: string) =>
  ask('approvalConver', { approvalId, value, userId: me() }, { accept, explains: true })

const accept = (answer: { ret?: unknown; result?: unknown }) => Number(answer.ret) !== 3 && Boolean(answer.result)

/** A custom form whose approver the server names is sent in the query, every other one in the body. */
export const submit = (submission: Submission) =>
  ask('applyApproval', submission, {
    method: submission.userIdCondition ? 'GET' : 'FORM',
    accept: (answer: { result?: unknown }) => Boolean(answer.result),
  })

/** A form on its way to whoever decides first: chosen by the applicant, or named by the server. */
type Application = ApplicationFormState & { submitId: Id; userIdCondition: string }

/** What tells one application from another, without the words that the form shows for it. */
const told = (form: Partial<ApplicationFormState>) => ({
  ...form,
  daohangname: undefined,
  typenNme: undefined,
  gongzhangname: undefined,
  seeUserNum: undefined,
  seeUserIdL: form.seeUserIdL?.split(','),
  modlesotList: form.modlesotList?.map(({ modelcont }) => modelcont),
})

/** A new application stands among the user's own; one that came back goes on with a new step. */
export const applicationStore = {
  add: ({ submitId, userIdCondition, ...form }) => submit(submissionOf(form, me(), submitId, userIdCondition)),
  listed: {
    async rows({ applytypeId }) {
      if (applytypeId) return (await application(applytypeId)).approvalList?.map(({ id }) => ({ id, applytypeId }))
      const { rows, pages } = await ownApplications('', 0)
      return { rows: rows?.map((row) => ({ id: row.applytypeId, applytypeId: row.applytypeId })), pages }
    },
    shows: async ({ applytypeId }) => told(fromApplication(await application(applytypeId))),
    each: (form) => [told(form)],
  },
} satisfies Addition<Application, { id: Id; applytypeId: Id }, ReturnType<typeof told>>

export async function application(applytypeId: Id): Promise<ApprovalApplication> {
  const answer = await ask('applyProcessDetailShow', { applytypeId, userId: me() })
  return { ...answer, userIds: entriesIn(answer.userIds).join() }
}

/** What an application says, for those who talk about it elsewhere. */
export interface ApplicationFacts {
  /** Name of the template. */
  name: string
  facts: readonly Detail[]
}

export async function applicationFacts(applytypeId: Id): Promise<ApplicationFacts> {
  const rows = (await application(applytypeId))?.applytype ?? []
  return { name: rows[0]?.approvalName ?? '', facts: detailsOf(rows) }
}

export const decide = (decision: Decision) => ask('agreeorNotApproval', { ...decision, myUserId: me() })

export const rejectTargets = async (approvalStepId: Id, id: Id): Promise<RejectTarget[]> =>
  (await ask('rejectStepList', { approvalStepId, id }, { emptyTells: ['userName'] })).approvalStepList ?? []

/** Adds an approver: `stepNum` 0 decides beside the current one, 1 after. */
export const addApprover = (applytypeId: Id, applyTypeApprovalId: Id, stepNum: 0 | 1, approvalUserId: Id) =>
  ask('approvalTemp', { applytypeId, applyTypeApprovalId, stepNum, approvalUserId })

export const withdraw = (applytypeId: Id, entry: { id: Id; step: number; approvalCode: string }) =>
  ask('remarkBefore', { applytypeId, approvalStepCode: entry.approvalCode ?? '', step: entry.step, id: entry.id })

export const urge = (applytypeId: Id) => ask('approvalUring', { userId: me(), applytypeId })

export const remove = (applytypeId: Id) => ask('revoke', { applytypeId })

export const maySuspend = async (): Promise<boolean> =>
  String((await ask('approvePendingUser', { userId: me() })).userPengding) === 'true'

export const suspendReasons = async (): Promise<SuspendReason[]> =>
  (await ask('approvePendingReason', { comId: currentUser().com_Id })).approvalByMeList ?? []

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

const answers = { pages: 'result.page.pages', total: 'result.page.total' } as const
const byPageNum = { ...answers, page: 'pageNum', rows: 'result.approvalByMeList' } as const
const byPageCurrent = { ...answers, page: 'pageCurrent', rows: 'result.resultApprovalList' } as const
const waiting = pagedEndpoint('approveByMe', byPageNum)
const suspended = pagedEndpoint('approvePendingByMe', byPageNum)
const coming = pagedEndpoint('futureApproval', byPageCurrent)
const handled = pagedEndpoint('approveProcessEndByMe', byPageCurrent)
const copied = pagedEndpoint('seeUserProcess', byPageCurrent)
const own = pagedEndpoint('myapplyProcessList', { ...answers, page: 'pageNum', rows: 'result.newList' })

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
export const ownApplications = (condition: string, page: number) => own(page, { userId: me(), condition })
