/*
 * Runs the chat endpoints through ask and checks what each side then sees: chat list, unread
 * count, history and groups. Nothing resets the stored chats between the tests, so each works in a
 * chat or group of its own.
 */
import { expect, it, vi } from 'vitest'
import { ask, people } from '../core/index.ts'
import * as phones from '../core/push.ts'
import './approvals.ts'
import './messages.ts'

// Replaces push with a mock, so no phone is called and the arguments can be checked.
vi.mock('../core/push.ts')

const [chen, zhou, lin, an, stranger] = [1, 2, 3, 20, 51] as const
/**
 * One minute ahead lifts the chat above those with earlier times in the list, which is sorted by
 * time; topChat reads only the first.
 */
const send = (userId: number, targetId: unknown, text: string) =>
  ask('imChatSave', { userId, targetId, text, msgtype: 2, sendTime: Date.now() + 60_000 })
/**
 * A refused request has no result, so undefined stands for a refusal in the expectations.
 */
const history = async (userId: number, otherUserId: unknown, pageCurrent = 0) =>
  (await ask('imChatgetMsgChatList', { userId, otherUserId, pageCurrent })).result?.noticeList.msgList as {
    text: string
    direction: number
  }[]
const topChat = async (userId: number) =>
  (await ask('imselectSignNoticeList', { userId, pageCurrent: 0 })).result.noticeList.chatList[0]
const group = async (values: object) => (await ask('imsCreatGroupList', { creId: lin, ...values })).result?.ret

it("reaches the other's chat list, count and phone, and a read chat counts afresh", async () => {
  await send(lin, an, '早')
  await send(lin, an, '在吗')
  const entry = { id: String(lin), type: 1, username: '林小雨', content: '在吗', unReadCount: 2 }
  expect(await topChat(an)).toMatchObject(entry)
  const avatar = people.get(lin)!.avatar
  expect(phones.push).toHaveBeenLastCalledWith(an, {
    title: '林小雨',
    content: '在吗',
    payload: { id: String(lin), avatar: `/admin${avatar}` },
  })
  // The empty texts must leave the entry as it was; only the unread count changes, as the next
  // expectation checks.
  await ask('imsUpdateChatList', {
    userId: an,
    id: lin,
    unReadCount: 0,
    avatar: '',
    content: '',
    msgtype: '',
    time: '',
  })
  expect(await topChat(an)).toMatchObject({ ...entry, unReadCount: 0 })
  expect((await history(an, lin)).map(({ text, direction }) => [text, direction])).toEqual([
    ['早', 1],
    ['在吗', 1],
  ])
  expect((await history(lin, an))[0]!.direction).toBe(0)
})

it('pages a history from its end', async () => {
  for (let index = 1; index <= 45; index++) await send(chen, an, String(index))
  const pages = await Promise.all([0, 1, 2, 3].map((page) => history(an, chen, page)))
  // Page 0 covers 26 to 45 and page 1 covers 6 to 25. Page 2 keeps the five oldest, and page 3
  // would end at -15 and is empty. The counts need a chat that was empty before.
  expect(pages.map((page) => [page.length, page[0]?.text])).toEqual([
    [20, '26'],
    [20, '6'],
    [5, '1'],
    [0, undefined],
  ])
})

it('keeps groups to their members, under an id that the app knows as a group', async () => {
  const { groupId } = await group({ flag: 0, groupId: '', userId: `${an},${lin}`, groupName: '安然、林小雨' })
  // QL and a UUID of 36 characters make 38, more than the 35 asked for here.
  expect(groupId).toMatch(/^QL.{33,}$/)
  await send(an, groupId, '大家好')
  expect(await topChat(lin)).toMatchObject({ id: groupId, type: 2, username: '安然、林小雨', unReadCount: 1 })
  expect(await history(zhou, groupId)).toBeUndefined()
  expect((await send(zhou, groupId, '我也来')).ret).toBe(-1)

  await group({ flag: 0, groupId, userId: `${an},${lin},${zhou}`, groupName: '三人行' })
  await send(zhou, groupId, '我也来')
  expect(await topChat(an)).toMatchObject({ username: '三人行', content: '我也来' })
  expect(await group({ flag: 0, groupId: '', userId: '', groupName: '' })).toBeUndefined()
})

it("finds an application's one group again, with its first name and whoever of the company opens it", async () => {
  const { applytypeId } = (await ask('approveByMe', { userId: zhou, pageNum: 0 })).result.approvalByMeList[0]
  const open = (creId: number, groupName: string) =>
    group({ flag: 1, groupId: '', applytypeId, creId, userId: creId, groupName })
  const first = await open(zhou, '林小雨的请假')
  // The second opener joins the same group: the name sent now is ignored, and the list of faces
  // grows by one.
  const second = await open(an, '别的名字')
  expect([first.groupId, second.groupId]).toEqual([`QL${applytypeId}`, `QL${applytypeId}`])
  expect(second.userList).toHaveLength(first.userList.length + 1)
  await send(an, first.groupId, '假条呢')
  expect(await topChat(zhou)).toMatchObject({ username: '林小雨的请假', content: '假条呢' })
  expect(await open(stranger, '')).toBeUndefined()
})
