/*
 * These tests drive the notice endpoints as the app would, checking who receives a notice, who
 * counts as its reader and how signatures are taken. Saving a notice isn't relied on for an id, so
 * each one gets a title of its own and is found again by it in the lists. The store is shared by
 * all tests, which is why unread counts are compared with an earlier value instead of a fixed
 * number.
 */
import { expect, it } from 'vitest'
import type { NoticeEntry } from '../../src/pages/application/notice/types.ts'
import { ask } from '../core/index.ts'
import './accounts.ts'
import './notices.ts'

const [chen, zhou, lin, gao, accountant, designer] = [1, 2, 3, 25, 21, 52]
/**
 * Lists of holders come back in this order, so expected arrays have to follow it.
 */
const everybody = [chen, zhou, lin, gao, accountant, designer]

let last = 0
/** Publishes a notice and brings its title, by which the lists are searched. */
async function publish(values: Record<string, unknown>): Promise<string> {
  const title = `测试通知${++last}`
  // The given values are spread last, so a test can replace a default, such as code 0 by 1 for a
  // notice to be signed.
  expect(await ask('noticesave', { userId: zhou, title, content: '内容', code: 0, ...values })).toMatchObject({
    ret: 0,
  })
  return title
}

type List = 'noticelist' | 'getSignNoticeList' | 'getPlaceNoticeList'
async function found(list: List, userId: number, title: string): Promise<NoticeEntry | undefined> {
  // The reading list answers with NoticeList, the two signing lists with noticeList. Only the
  // first page is searched, which is enough for a notice just published.
  const { NoticeList, noticeList } = (await ask(list, { userId, pageCurrent: 0 })).result
  return (NoticeList ?? noticeList).find((notice: NoticeEntry) => notice.title === title)
}
async function holders(list: List, title: string): Promise<number[]> {
  const held = await Promise.all(everybody.map((userId) => found(list, userId, title)))
  return everybody.filter((_, index) => held[index])
}
const waiting = async (userId: number): Promise<number> => {
  // The entry of type 1 is the one that the notices' unread counter supplies.
  const { list } = (await ask('dailNotSeeCount', { userId, type: 0 })).result
  return list.find((entry: { type: number }) => entry.type === 1).size
}

// The repeated department in '2,6,2' must make no difference. The designer is in none of the
// expected lists, being no colleague of the publisher.
it.each([
  ['everybody in the company but its publisher', { isWhole: 1 }, [chen, lin, gao, accountant]],
  ['the named departments', { isWhole: 0, Level: '2,6,2' }, [lin, gao]],
  ['nobody below a department that is named alone', { isWhole: 0, Level: '2' }, [lin]],
  ['nobody in another company', { isWhole: 0, Level: '4,11' }, [accountant]],
])('a notice reaches %s', async (_, values, receivers) => {
  expect(await holders('noticelist', await publish(values))).toEqual(receivers)
})

it('counts who has read a notice, and keeps outsiders from it', async () => {
  const before = await waiting(lin)
  const title = await publish({ Level: '2' })
  const { id: noticeId, code } = (await found('noticelist', lin, title))!
  // Code 0 means unread, and looking at the list alone must not change that; the count has grown
  // by this one notice.
  expect([code, await waiting(lin)]).toEqual([0, before + 1])
  // The publisher looks first: that makes no reader.
  expect((await ask('Notice', { noticeId, userId: zhou })).result.seeCountNotice).toBe(0)
  await ask('Notice', { noticeId, userId: lin })
  const { result } = await ask('Notice', { noticeId, userId: zhou })
  expect(result.seeCountNoticeList).toMatchObject([{ NAME: '林小雨' }])
  expect(result.notSeeCountNoticeList.map(({ NAME }: { NAME: string }) => NAME)).toEqual(['蔡文静', '杨帆'])
  expect([(await found('noticelist', lin, title))!.code, await waiting(lin)]).toEqual([1, before])

  // All three requests pass the same access check, so somebody outside the department is refused
  // by each.
  for (const request of ['Notice', 'saveDiscuss', 'signNoticeDetial'] as const) {
    expect((await ask(request, { noticeId, userId: gao, content: '你好' })).ret).toBe(-1)
  }
})

it('a notice to be signed goes to its members and keepers, and takes one signature of each member', async () => {
  // The designer is named as a signer but dropped for belonging to another company, while gao is
  // both signer and keeper.
  const title = await publish({ code: 1, signUserIds: `${lin},${gao},${designer}`, placeUserId: `${chen},${gao}` })
  expect(await holders('getSignNoticeList', title)).toEqual([lin, gao])
  expect(await holders('getPlaceNoticeList', title)).toEqual([chen, gao])
  const { id: noticeId } = (await found('getSignNoticeList', lin, title))!
  const flagFor = async (userId: number) => (await ask('signNoticeDetial', { noticeId, userId })).result.flag
  // Flag 0 means that this person still has to sign. A keeper who isn't a signer and the publisher
  // get 1.
  expect(await Promise.all([lin, gao, chen, zhou].map(flagFor))).toEqual([0, 0, 1, 1])

  const sign = async (userId: number, imgUrl: string) =>
    (await ask('updateSignNotice', { noticeId, userId, imgUrl })).ret
  // The calls run one after another, and their order matters: a keeper may not sign, an empty
  // picture is refused and uses nothing up, the first real signature counts, the second is turned
  // away.
  expect([await sign(chen, 'a.png'), await sign(lin, ''), await sign(lin, 'b.png'), await sign(lin, 'c.png')]).toEqual([
    -1, -1, 0, -1,
  ])
  expect(await flagFor(lin)).toBe(1)
  const { signNoticeList } = (await ask('signNoticeDetial', { noticeId, userId: zhou })).result
  expect(signNoticeList).toMatchObject([
    { name: '林小雨', state: 1, imgUrl: 'b.png' },
    { name: '高翔', state: 0, imgUrl: '' },
  ])
  // The counts cover both signers, whereas state is about the person asking: chen only keeps the
  // notice and has signed nothing.
  expect(await found('getPlaceNoticeList', chen, title)).toMatchObject({ signCount: 1, noSignCount: 1, state: 0 })
})
