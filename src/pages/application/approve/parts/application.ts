import { computed } from 'vue'
import { usePage } from '@/platform/window'
import { currentUser } from '@/pages/service/currentUser'
import { useRecord } from '@/pages/service/record'
import { Gone, Refusal } from '@/pages/service/request'
import * as api from '../api'
import { type ApprovalApplication, type ApprovalStepEntry, type DetailValues, same } from '../types'
import { type Actions, actionsFor } from './actions'
import { waitingDecision } from './decision'

/** An application in which a decision waits for the viewer. */
export interface Waiting {
  application: ApprovalApplication
  actions: Actions
  own: ApprovalStepEntry
}

/** The application that a detail page shows. It is read again each time the page comes to the front. */
export function useApplication() {
  const page = usePage<DetailValues>()
  const me = currentUser().user_id
  // A page opened without an application goes on with the one whose decision waits.
  const opened = (!page.values.applytypeId && waitingDecision()) || page.values
  const applytypeId = String(opened.applytypeId ?? '')

  async function read(): Promise<ApprovalApplication> {
    const answer = await api.application(applytypeId)
    if (!answer?.applytype?.length || !answer.approvalList?.length) throw new Gone('未找到该流程')
    return answer
  }
  const record = useRecord(read, { refreshOnShow: true })
  const actions = computed(() => record.value && actionsFor(record.value, me))

  /** A refused act mostly means that the application has changed, or that an answer was lost: the page shows which. */
  async function readIfRefused<Answer>(act: Promise<Answer>): Promise<Answer> {
    try {
      return await act
    } catch (error) {
      if (error instanceof Refusal) void record.load()
      throw error
    }
  }

  /** Another window or phone may have decided since the page was read: only what stands now can be decided on. */
  async function readWaiting(): Promise<Waiting> {
    const shown = actions.value?.own
    const application = await readIfRefused(read())
    record.value = application
    const now = actionsFor(application, me)
    if (now.own && same(now.own.id, shown?.id)) return { application, actions: now, own: now.own }
    throw new Refusal('该流程已处理，无需再次审批')
  }

  /** What the viewer may do by now: whether an act has arrived whose answer got lost. */
  const readActions = async () => actionsFor(await read(), me)

  const { chooseback = '', needmoney } = opened
  return {
    applytypeId,
    chooseback: String(chooseback),
    needmoney,
    record,
    actions,
    readActions,
    readWaiting,
    readIfRefused,
  }
}
