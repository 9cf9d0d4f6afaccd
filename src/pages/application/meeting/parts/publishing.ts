import { usePage } from '@/platform/window'
import { masked } from '@/pages/service/action'
import type { Id } from '@/pages/service/people'
import { Refusal } from '@/pages/service/request'
import { useSendOnce } from '@/pages/service/sendOnce'
import { written } from '@/pages/service/texts'
import * as api from '../api'
import { isDraft, type MeetingRecord, roles } from '../types'

/** What a meeting must have before it is published: nobody can add it afterwards. */
function lackOf(record: MeetingRecord): string | undefined {
  if (!written(record.title)) return '请输入会议主题'
  if (!written(record.beginTime)) return '请选择开始时间'
  return roles.some(({ ids }) => written(record[ids])) ? undefined : '请选择参会人员'
}

/** Asks, publishes and goes to the received meetings, so that no page stays open on which it still is a draft. */
export function usePublishing(): (id: Id) => Promise<void> {
  const page = usePage()
  const publishOnce = useSendOnce(api.publish, async (id) => {
    const entry = await api.ownMeeting(id)
    return entry !== undefined && !isDraft(entry)
  })

  return async (id) => {
    const lack = lackOf(await masked(page, api.meeting(id)))
    if (lack) throw new Refusal(lack)
    const question = { title: '确定发布该会议吗？', message: '发布后会议将不能撤回和删除' }
    if (!(await page.confirm(question))) return
    await masked(page, publishOnce(id))
    page.toast('none', '会议发布成功！', 2000)
    page.unwindTo('pages/application/meeting/meetingList')
  }
}
