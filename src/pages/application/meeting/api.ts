import { currentUser } from '@/pages/service/currentUser'
import { findRow, pagedEndpoint, type PageWords } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, Refusal } from '@/pages/service/request'
import { inForm, inRecord } from './parts/record'
import { isDraft, type MeetingEntry, type MeetingForm, type MeetingRecord } from './types'

const me = () => currentUser().user_id

const words = {
  page: 'pageNumber',
  rows: 'result.meetList',
  pages: 'result.page.pages',
  lastIsCount: true,
} as const satisfies PageWords
const received = pagedEndpoint('meetListForMe', words)
const created = pagedEndpoint('meetListForMeSend', words)
export const receivedMeetings = (page: number) => received(page, { userId: me() })
export const ownMeetings = (page: number) => created(page, { userId: me() })

/** Opens a meeting, which counts as read then. */
export async function meeting(id: Id, code: Id = ''): Promise<MeetingRecord> {
  const answer = await ask('meetDetial', { meetDetialId: id, userId: me(), code })
  const found = answer?.meetList?.[0]
  if (!found) throw new Gone('该会议不存在')
  return found
}

/** One of the user's own meetings as their list has it: that alone tells a draft from a published one. */
export const ownMeeting = (id: Id): Promise<MeetingEntry | undefined> =>
  findRow(ownMeetings, (row) => sameId(row.id, id))

/** Asked before each change, which would make a published meeting a draft again. */
async function assureDraft(id: Id): Promise<void> {
  const entry = await ownMeeting(id)
  if (!entry) throw new Refusal('该会议已删除，或不是您创建的')
  if (!isDraft(entry)) throw new Refusal('该会议已发布，不能修改或删除')
}

async function update(id: Id, form: MeetingForm, deleted: 0 | 1) {
  await assureDraft(id)
  return ask('meetupdateMeet', { ...inRecord(form), id, creId: me(), code: '0', deleted }, { method: 'FORM' })
}
export const removeDraft = (id: Id, form: MeetingForm) => update(id, form, 1)

/** Drafts; a changed one tells under which id it can be published. */
export const meetingStore = (code?: Id, tellId?: (id: Id) => void): RecordStore<MeetingForm, MeetingEntry> => ({
  async read(id) {
    const [record] = await Promise.all([meeting(id, code), assureDraft(id)])
    return inForm(record)
  },
  add: (form) => ask('meetsave', { ...inRecord(form), creId: me() }, { method: 'FORM' }),
  change: async (id, form) => tellId?.((await update(id, form, 0))?.id ?? id),
  listed: { rows: () => ownMeetings(0), shows: async ({ id }) => inForm(await meeting(id)) },
})

/** From then on its people see it, and nobody can change it. */
export const publish = (meetingId: Id) => ask('meetupdateMeetCode', { meetingId, code: '1' })

/** Issues what the meeting has brought: a text, pictures and documents. */
export const issueResults = (meetingId: Id, text: string, pictures: string, documents: string) =>
  ask(
    'ensureMeet',
    { meetingId, mettingResult: text, mettingResultImg: pictures, mettingResultUrl: documents },
    { accept: onlyZero },
  )

export const sign = (meetingId: Id, imgurl: string) =>
  ask('saveSignMeeter', { signMeeters: me(), meetingId, imgurl }, { accept: onlyZero })
