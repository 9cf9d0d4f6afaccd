// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { getUrl } from '@/pages/service/endpoints'
import { drawInPage } from '../../../../../tests/inPage'
import RejectTargets from '../approve_process_bohui.vue'
import { type ApprovalDecisionContext, keepDecision, waitingDecision } from './decision'

// An empty approver and none at all differ: '' sends the decision with step 7, while null sends
// nothing and leaves 7 in the waiting decision.
it.each([
  ['goes back at once to a step with an approver', '周明远', false],
  ['goes back at once to a step whose approver is empty', '', false],
  ['asks for the approver of a step that tells none', null, true],
])('%s', async (_, userName, asks) => {
  const sent: (string | null)[] = []
  vi.stubGlobal('fetch', async (address: string) => {
    // Only requests that decide are recorded; the id is read from the query, hence the string '7'
    // below.
    if (address.startsWith(getUrl('agreeorNotApproval')!)) sent.push(new URL(address).searchParams.get('rejectId'))
    return Response.json({ ret: 0, result: { approvalStepList: [{ id: 7, name: '复核', userName, process: 1 }] } })
  })
  // Kept before the page is drawn, for the same application 5 that the page is opened with.
  keepDecision({ applytypeId: 5, rejectId: '' } as ApprovalDecisionContext)
  const { page, tap } = drawInPage(RejectTargets, () => ({}), { applytypeId: '5' })
  page.mounted = true
  await tap('复核')
  // The page that asks finds the step in the decision.
  await vi.waitFor(() => expect([waitingDecision()?.rejectId, sent]).toEqual(asks ? [7, []] : [undefined, ['7']]))
})
