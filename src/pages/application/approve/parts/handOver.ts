import { type PageHandle, usePage } from '@/platform/window'
import type { ChosenPerson, Id } from '@/pages/service/people'
import { useStoreOnce } from '@/pages/service/storeOnce'
import { entriesIn, written } from '@/pages/service/texts'
import * as api from '../api'
import type { ApplicationFormState } from '../types'
import { useAddApproverOnce, useDecideOnce } from './decision'
import { emptyForm } from './forms'
import { detailOf, type FormCode } from './models'
import { applicationForm } from './parked'
import { editForm } from './templates/forms'
import { editedTemplate, emptyTemplate, newTemplate } from './templates/flows'

type Page = PageHandle<Record<string, string>>
type Values = Page['values']

/**
 * A flow that a picker's address names. It parks what the next page reads, and opens that page: neither knows the
 * other's address.
 *
 * Some of these pickers open only by an address, such as one that a company's own menu names: no code here leads there.
 */
interface Flow<Choice> {
  named: (values: Values) => boolean
  go: (page: Page, choice: Choice) => unknown
}

const given = (value: string | undefined): value is string => value !== undefined && value !== 'undefined'
const flag = (name: string) => (values: Values) => values[name] === '1'
const first = <Choice>(flows: readonly Flow<Choice>[], page: Page) => flows.find(({ named }) => named(page.values))

// What the pages find parked

/** Those of the named values that the address holds. */
function pick<Field extends string>(values: Values, ...fields: Field[]): Partial<Record<Field, string>> {
  const held = fields.filter((field) => written(values[field]))
  return Object.fromEntries(held.map((field) => [field, values[field]])) as Partial<Record<Field, string>>
}

function parkSaved(values: Values, copies = written(values.seeUserIdL)): void {
  const template = {
    name: written(values.processName),
    model: written(values.modelType),
    modelName: '',
    processIntroduce: written(values.processIntroduce),
    stepNum: Number(written(values.stepNum)),
    seeUseList: copies,
    seeUserNum: '',
    processLabel: written(values.classId),
    labeName: written(values.lablename),
  }
  editedTemplate.write(editForm(written(values.approvalId), template))
}

function parkNew(values: Values, copies?: string): void {
  // The pages that serve both would go on with a saved one.
  editedTemplate.clear()
  newTemplate.write({
    ...(newTemplate.read() ?? emptyTemplate()),
    ...pick(values, 'processname', 'processtype', 'content', 'lableid', 'lablename', 'chaosongname', 'seeUserIdL'),
    ...(copies !== undefined && { seeUserIdL: copies }),
  })
}

/** Leave, seal, expense: these addresses number the forms in an order of their own. */
const forms: Record<string, FormCode> = { 1: 3, 2: 2, 3: 1 }

function applicationOf(values: Values, kind: string | undefined): ApplicationFormState {
  return {
    ...emptyForm(forms[kind ?? ''] ?? 1),
    ...pick(values, 'approvalId', 'applytypeId', 'preRevokeStepId', 'apprivalStepId', 'apprivalSteName', 'needmoney'),
    ...pick(values, 'content', 'seeUserIdL', 'type', 'typenNme', 'orderTime', 'reimbursement', 'gongzhangname'),
    ...pick(values, 'beginDate', 'beginTime', 'endDate', 'endTime', 'dateCount', 'modeltype'),
    orderClassId: written(values.gongzhangtype),
    orderUrl: written(values.gongzhangdanwei),
    imgUrl: entriesIn(values.imgUrl),
  }
}

// An approver

/** Adds the person to an application, sends it to them, or hands on what was decided. */
function useActing(page: Page) {
  const { chooseuser, back, needmoney, chooseback, ...values } = page.values
  const kind = forms[chooseuser ?? ''] ? chooseuser : back
  const [applytypeId, applyTypeApprovalId] = [written(values.applytypeId), written(values.applyTypeApprovalId)]
  /** Of a new application only once the server has told it. */
  let shown: Id = applytypeId
  const addOnce = useAddApproverOnce(applytypeId, show)
  const decideOnce = useDecideOnce(applytypeId, show)
  const apply = useStoreOnce({
    ...api.applicationStore,
    add: async (application) => (shown = (await api.applicationStore.add(application)).applytypeId),
  })

  function show(): void {
    if (shown) page.redirectTo(detailOf(forms[kind ?? '']), { applytypeId: shown, needmoney, chooseback })
    else page.redirectTo('pages/application/approve/approve')
  }

  return async ({ id }: ChosenPerson): Promise<void> => {
    if (given(values.addpeople)) {
      await addOnce(applyTypeApprovalId, { kind: values.addpeople === '1' ? 1 : 0, person: id })
    } else if (given(values.flag)) {
      await apply({ ...applicationOf(page.values, kind), submitId: id, userIdCondition: '' })
    } else {
      await decideOnce({
        applyTypeApprovalId,
        code: values.code === '1' ? 1 : 0,
        userId: id,
        approvalContent: written(values.approvalContent),
        approvalImgUrl: entriesIn(values.approvalImgUrl),
        rejectId: written(values.rejectId),
      })
    }
    page.toast('right', '操作成功！')
    show()
  }
}

const stepOf = ({ contentinput, chosepopup, approvalStepId, process }: Values, { id, name }: ChosenPerson) => ({
  approvalUserId: id,
  shenpiname: name,
  contentinput,
  chosepopup,
  approvalStepId,
  process,
})

const approverFlows = (act: (person: ChosenPerson) => unknown): Flow<ChosenPerson>[] => [
  {
    named: flag('chooseupdateby'),
    go: (page, person) => {
      parkSaved(page.values)
      page.navigateTo('pages/application/approve/approve_update_by', stepOf(page.values, person))
    },
  },
  {
    named: flag('torefer'),
    go: (page, { id }) => {
      applicationForm.write({ ...applicationOf(page.values, page.values.askflag), approvalUserId: id })
      page.navigateTo('pages/application/approve/torefer', { approvalUserId: id })
    },
  },
  {
    named: ({ chooseuser = '', back = '' }) => Boolean(forms[chooseuser] ?? forms[back]),
    go: (_, person) => act(person),
  },
  {
    named: () => true,
    go: (page, person) => {
      parkNew(page.values)
      page.navigateTo('pages/application/approve/approve_admin_by', stepOf(page.values, person))
    },
  },
]

export function useApproverFlow(): (person: ChosenPerson) => Promise<unknown> {
  const page = usePage()
  const flow = first(approverFlows(useActing(page)), page)
  return async (person) => flow?.go(page, person)
}

// People who get a copy, their ids joined by ","

const savedCopies: Flow<string>['go'] = (page, copies) => {
  parkSaved(page.values, copies)
  page.navigateTo('pages/application/approve/approve_update_chaosongList')
}

const copyFlows: Flow<string>[] = [
  { named: flag('choosechaosong'), go: savedCopies },
  { named: ({ askflag = '' }) => askflag in forms, go: savedCopies },
  {
    named: flag('table'),
    go: (page, copies) => {
      parkNew(page.values, copies)
      page.navigateTo('pages/application/approve/approve_admin_chaosongList')
    },
  },
  {
    named: flag('followc'),
    go: (page, copies) =>
      page.redirectTo('pages/application/crm/client/add_followc', {
        id: page.values.followcid ?? '',
        check_user_list: copies,
      }),
  },
]

export const handCopies = (page: Page, copies: string) => first(copyFlows, page)?.go(page, copies)

/** For a picker whose address names no flow: the one whose form is parked, else the new template. */
export function handToFlowUnderWay(page: Page, copies: string): void {
  const count = entriesIn(copies).length
  if (editedTemplate.read()) {
    editedTemplate.merge({ seeUserIdL: copies, chaosongnumber: count })
    page.redirectTo('pages/application/approve/approve_update_chaosongList')
  } else if (applicationForm.read()) {
    applicationForm.merge({ seeUserIdL: copies, seeUserNum: String(count) })
    page.redirectTo('pages/application/approve/approve_apply_chaosongList')
  } else {
    parkNew({}, copies)
    page.redirectTo('pages/application/approve/approve_admin_chaosongList')
  }
}
