import { computed, shallowRef } from 'vue'
import { onShow, usePage } from '@/platform/window'
import { showRefusal, useNewest } from '@/pages/service/action'
import { currentUser } from '@/pages/service/currentUser'
import { Refusal } from '@/pages/service/request'
import { actionsFor } from './actions'
import * as api from './api'
import { waitingDecision } from './decision'
import type { ApprovalApplication, ApprovalStepEntry } from './types'

/** The application that a detail page shows. It is read again each time the page comes to the front. */
export function useApplication() {
  const page = usePage<{ applytypeId: string; chooseback: string; needmoney: string }>()
  const newest = useNewest()
  const me = currentUser().user_id
  // A page opened without an application goes on with the one whose decision waits.
  const {
    applytypeId = '',
    chooseback = '',
    needmoney,
  } = (!page.values.applytypeId && waitingDecision()) || page.values

  const application = shallowRef<ApprovalApplication>()
  const failed = shallowRef(false)
  const actions = computed(() => application.value && actionsFor(application.value, me))

  async function load(): Promise<void> {
    const answer = await newest(api.application(applytypeId))
    if (!answer?.applytype?.length || !answer.approvalList?.length) throw new Refusal('未找到该流程', 200)
    application.value = answer
  }

  async function show(): Promise<void> {
    const release = application.value ? undefined : page.showLoading('加载中……')
    failed.value = false
    try {
      await load()
    } catch (error) {
      failed.value = true
      showRefusal(page, error)
    } finally {
      release?.()
    }
  }
  onShow(show)

  /** The entry on which the user decides, read anew: another window or phone may have decided meanwhile. */
  async function ownEntry(): Promise<ApprovalStepEntry> {
    await load()
    if (!actions.value?.own) throw new Refusal('该流程已处理，无需再次审批', 200)
    return actions.value.own
  }

  return { applytypeId: String(applytypeId), chooseback, needmoney, application, actions, failed, load, show, ownEntry }
}
