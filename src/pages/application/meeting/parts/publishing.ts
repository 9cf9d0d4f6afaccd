import { usePage } from '@/platform/window'
import { masked } from '@/pages/service/action'
import type { Id } from '@/pages/service/people'
import { useSendOnce } from '@/pages/service/sendOnce'
import * as api from '../api'
import { isDraft } from '../types'

/** Asks, publishes and goes to the received meetings, so that no page stays open on which it still is a draft. */
export function usePublishing(): (id: Id) => Promise<void> {
  const page = usePage()
  const publishOnce = useSendOnce()
  const isPublished = async (id: Id) => {
    const entry = await api.ownMeeting(id)
    return entry !== undefined && !isDraft(entry)
  }

  return async (id) => {
    const question = { title: '确定发布该会议吗？', message: '发布后会议将不能撤回和删除' }
    if (!(await page.confirm(question))) return
    const published = publishOnce(
      () => api.publish(id),
      () => isPublished(id),
    )
    await masked(page, published)
    page.toast('none', '会议发布成功！', 2000)
    page.unwindTo('pages/application/meeting/meetingList')
  }
}
