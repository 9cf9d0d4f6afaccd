/*
 * Tests the life of a meeting through its endpoints: draft, publication, results and signatures.
 * Saving a meeting doesn't return its id, so the tests look it up by title in the creator's list
 * with found(). receivers() and seen() then show who has the meeting and what each of them may
 * read.
 */
import { expect, it } from 'vitest'
import type { MeetingEntry, MeetingRecord } from '../../src/pages/application/meeting/types.ts'
import { ask } from '../core/index.ts'
import './accounts.ts'
import './meetings.ts'

const [host, reporter, attendee, recorder, creator, stranger, designer] = [2, 25, 3, 22, 32, 8, 52]
/**
 * One of the two hosts belongs to another company and has to be dropped when the meeting is saved.
 */
const people = { hosts: `${host},${designer}`, reportors: reporter, joinUsers: attendee, writers: recorder }

async function found(list: 'meetListForMe' | 'meetListForMeSend', userId: number, title: string) {
  const { meetList } = (await ask(list, { userId, pageNumber: 0 })).result
  return (meetList as MeetingEntry[]).find((meeting) => meeting.title === title)
}
/**
 * Asks for everybody in turn and keeps the order of all, so the result can be compared as a list.
 */
const receivers = async (title: string) => {
  const all = [host, reporter, attendee, recorder, creator, stranger, designer]
  const held = await Promise.all(all.map((userId) => found('meetListForMe', userId, title)))
  return all.filter((_, index) => held[index])
}
/**
 * A refused request has no result, so the answer is undefined.
 */
async function seen(meetDetialId: MeetingEntry['id'], userId: number): Promise<MeetingRecord | undefined> {
  return (await ask('meetDetial', { meetDetialId, userId })).result?.meetList[0]
}

it('a draft is its creator’s alone; published, it reaches its four roles and stands for good', async () => {
  const title = '测试会议'
  await ask('meetsave', { ...people, creId: creator, title })
  const draft = (await found('meetListForMeSend', creator, title))!
  // codev 0 marks a draft, and code 2 says that the creator has nothing to sign.
  expect([draft.codev, draft.code, await receivers(title)]).toEqual([0, 2, []])
  expect(await seen(draft.id, host)).toBeUndefined()
  const change = { ...people, id: draft.id, title: '改', code: '0', deleted: 0 }
  expect((await ask('meetupdateMeet', { ...change, creId: host })).ret).toBe(-1)

  await ask('meetupdateMeetCode', { meetingId: draft.id, code: '1' })
  expect(await receivers(title)).toEqual([host, reporter, attendee, recorder])
  // Once published, a meeting can be neither changed (0) nor deleted (1), even by its creator.
  for (const deleted of [0, 1]) {
    expect((await ask('meetupdateMeet', { ...change, creId: creator, deleted })).ret).toBe(-1)
  }
  // Finding it under the old title proves that neither attempt had an effect.
  expect((await found('meetListForMeSend', creator, title))!.codev).toBe(1)
})

it('hosts and recorders issue the results once, then each member signs once', async () => {
  const title = '待签会议'
  await ask('meetsave', { ...people, creId: creator, title })
  const meetingId = (await found('meetListForMeSend', creator, title))!.id
  await ask('meetupdateMeetCode', { meetingId, code: '1' })
  const codes = await Promise.all([host, reporter, attendee, recorder, creator].map((id) => seen(meetingId, id)))
  // Only the host and the recorder are offered to issue results.
  expect(codes.map((meeting) => meeting!.code)).toEqual([1, 0, 0, 1, 0])

  const sign = async (signMeeters: number) => (await ask('saveSignMeeter', { signMeeters, meetingId, imgurl: 'a' })).ret
  const issue = async () => (await ask('ensureMeet', { meetingId, mettingResult: '通过' })).ret
  // A signature before the results fails, and so does issuing them a second time.
  expect([await sign(attendee), await issue(), await issue()]).toEqual([-1, 0, -1])
  // The second signature of the same member fails, and so does that of the creator, who has no
  // role.
  expect([await sign(attendee), await sign(attendee), await sign(creator)]).toEqual([0, -1, -1])
  expect(await seen(meetingId, attendee)).toMatchObject({ codeA: 1, signFlag: 1, groupName: '林小雨', groupImg: 'a' })
  expect(await seen(meetingId, host)).toMatchObject({ signFlag: 0, groupNoName: '周明远,高翔,蔡文静' })
  // signFlag is 1 here without a signature: it says that nothing is left for this reader to sign.
  expect(await seen(meetingId, creator)).toMatchObject({ signFlag: 1 })
})
