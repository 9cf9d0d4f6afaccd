import { ref, watch } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import { usePictures } from '@/pages/service/attachments'
import { Refusal } from '@/pages/service/request'
import * as api from '../api'
import { addedStep } from '../types'
import type { useApplication, Waiting } from './application'
import { type ApprovalDecisionContext, dropDecision, keepDecision, useDecideOnce } from './decision'
import type { FormCode } from './models'

/** How the viewer of a detail page decides: with a reason, pictures, and perhaps a person or step chosen elsewhere. */
export function useDeciding(code: FormCode, subject: ReturnType<typeof useApplication>) {
  const { applytypeId, chooseback, needmoney, record, actions, readWaiting } = subject
  const page = usePage()
  const deciding = ref(false)
  const agreeing = ref(true)
  const reason = ref('')
  const pictures = usePictures({ to: 'server', askFirst: true, lastOnly: true })

  // A reason belongs to the entry that it was written for.
  watch(
    () => actions.value?.own?.id,
    () => {
      deciding.value = false
      reason.value = ''
      pictures.fill('')
    },
  )

  function openOpinion(agree: boolean): void {
    agreeing.value = agree
    deciding.value = true
  }

  /** Leaves the decision to the page that chooses a person or a step for it. */
  async function handOver({ application, own }: Waiting, more: Partial<ApprovalDecisionContext>): Promise<void> {
    const { userIds, approvalName, approvalList, applytype } = application
    keepDecision({
      applytypeId,
      needmoney,
      approvalStepId: approvalList[0]!.approvalStepId,
      bingxinid: approvalList[0]!.id,
      applyTypeApprovalId: own.id,
      nextStepPeople: userIds,
      approvalNname: approvalName,
      approvalContent: reason.value,
      code: '',
      chooseback,
      approvalImgUrl: await pictures.addresses(),
      rejectId: '',
      name: applytype[0]!.name,
      applybyme: code,
      ...more,
    })
    deciding.value = false
    const target = more.code === 0 ? 'approve_process_bohui' : 'approve_choosebypeople'
    page.navigateTo(`pages/application/approve/${target}`, { applytypeId })
  }

  /** Set where a person or step must be chosen for the decision first. */
  let undecided: Waiting | undefined
  const decideOnce = useDecideOnce(applytypeId, record.load, async (decision) => {
    const now = await readWaiting()
    undecided = !decision.code || now.actions.chooseNext ? now : undefined
    if (undecided) return
    try {
      await api.decide({ ...decision, userId: now.application.userIds })
    } catch (error) {
      if (!(error instanceof Refusal && error.answered)) throw error
      // Whoever decides beside the user may have been quicker: the last to agree chooses who follows.
      const last = await readWaiting()
      if (!last.actions.chooseNext) throw error
      undecided = last
    }
  })

  const decide = useAction(
    async () => {
      const approvalImgUrl = await pictures.addresses()
      const code = agreeing.value ? 1 : 0
      undecided = undefined
      await decideOnce({
        applyTypeApprovalId: actions.value!.own!.id,
        code,
        userId: '',
        approvalContent: reason.value,
        approvalImgUrl,
        rejectId: '',
      })
      if (undecided) return handOver(undecided, { code })
      dropDecision()
      deciding.value = false
      page.toast('right', '操作成功！')
      await record.load()
    },
    { mask: true },
  )

  function confirm(): void {
    if (agreeing.value || reason.value) void decide()
    else void page.alert({ title: '请填写理由', message: '' })
  }

  const addAs = useAction(async (type: 0 | 1) => handOver(await readWaiting(), { type, approvalNname: addedStep }))

  async function addApprover(): Promise<void> {
    const type = await page.pick(['跟我并行审批', '在我之后审批'])
    if (type !== undefined) await addAs(type as 0 | 1)
  }

  return { deciding, agreeing, reason, pictures, decide, openOpinion, confirm, addApprover }
}
