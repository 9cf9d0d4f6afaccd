import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint, type PageWords } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import { isDraft, type MeetingEntry, type MeetingFields, type MeetingRecord } from './types'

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
  if (!found) throw new Refusal('该会议不存在')
  return found
}

/** One of the user's own meetings as their list has it: that alone tells a draft from a published one. */
export async function ownMeeting(id: Id): Promise<MeetingEntry | undefined> {
  for (let page = 0; ; page++) {
    const { rows, pages } = await ownMeetings(page)
    const found = rows?.find((row) => sameId(row.id, id))
    if (found || !rows?.length || page + 1 >= Number(pages)) return found
  }
}

/** Asked before each change, which would make a published meeting a draft again. */
async function assureDraft(id: Id): Promise<void> {
  const entry = await ownMeeting(id)
  if (!entry) throw new Refusal('该会议已删除，或不是您创建的')
  if (!isDraft(entry)) throw new Refusal('该会议已发布，不能修改或删除')
}

export async function draft(id: Id, code?: Id): Promise<MeetingRecord> {
  const [record] = await Promise.all([meeting(id, code), assureDraft(id)])
  return record
}

export const createDraft = (fields: MeetingFields) => ask('meetsave', { ...fields, creId: me() }, { method: 'FORM' })

async function update(id: Id, fields: MeetingFields, deleted: 0 | 1) {
  await assureDraft(id)
  return ask('meetupdateMeet', { ...fields, id, creId: me(), code: '0', deleted }, { method: 'FORM' })
}
/** Changes a draft and brings the id under which it can be published. */
export const saveDraft = async (id: Id, fields: MeetingFields) => (await update(id, fields, 0))?.id ?? id
export const removeDraft = (id: Id, fields: MeetingFields) => update(id, fields, 1)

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
