/*
 * Tests the targets through their requests: who may change or delete one, which periods are
 * accepted, and who finds a target in the list of a period. The cases share one form in which one
 * person publishes, another is responsible and a third only gets a copy.
 */
import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import './targets.ts'

const [chen, zhou, lin, ding, gao] = [1, 2, 3, 23, 25]
const form = {
  targetName: '整理样品间',
  targetContent: '按品类上架',
  targetType: 1,
  targetUserId: gao,
  targetState: 2,
  imgUrl: '',
  creId: zhou,
  creTime: '2031年第二季度',
  seeUserId: `${ding}`,
}
/**
 * Saving returns no id, so it is read from the publisher's list, where the newest target comes
 * first.
 */
const add = async (): Promise<number> => {
  await ask('targetsave', form)
  return (await ask('targetForMeSend', { userId: zhou })).result.taretList.tragetList[0].id
}
/**
 * A deleted target is answered without a result, which becomes undefined here.
 */
const detail = async (targetId: number) => (await ask('targetListDetial', { targetId })).result?.targetListDetail

it('keeps the publisher whoever changes a target, and its plans only as long as itself', async () => {
  const id = await add()
  await ask('saveTragetContent', { tragetId: id, userId: gao, title: '先拍照', flag: 0 })
  // In a change creId is the editor. The check below still expects the publisher's name in
  // userNameU.
  const change = { ...form, id, flag: 0, creId: gao, targetName: '整理展厅' }
  expect((await ask('updateTarget', change)).ret).toBe(0)
  expect(await detail(id)).toMatchObject({
    targeList: [{ name: '整理展厅', userNameU: '周明远', userIdName: '高翔' }],
    seeUser: [{ userName: '丁磊' }],
    tragetContentList: [{ title: '先拍照', name: '高翔' }],
  })
  // Read before the deletion, since the plan's id is needed afterwards to show that the plan has
  // gone too.
  const [plan] = (await detail(id)).tragetContentList

  // Who only gets a copy changes nothing.
  for (const flag of [0, 1]) expect((await ask('updateTarget', { ...change, flag, creId: ding })).ret).toBe(-1)
  expect((await ask('updateTarget', { ...change, flag: 1, creId: zhou })).ret).toBe(0)
  expect(await detail(id)).toBeUndefined()
  expect((await ask('updateTragetContent', { tragetContentId: plan.id, code: 0 })).ret).toBe(-1)
})

it('takes only a period that fits the kind', async () => {
  // Each row holds the type, the period and the expected ret: 2031-05 passes as a month, but not
  // as a quarter.
  for (const [targetType, creTime, ret] of [
    [0, '2031-05', 0],
    [0, '2031年第二季度', -1],
    [1, '2031-05', -1],
    [2, '2031', 0],
    [2, '', -1],
  ] as const)
    expect((await ask('targetsave', { ...form, targetType, creTime })).ret, creTime).toBe(ret)
})

it('shows the targets of a period to those who follow the work, and finds them by name or person', async () => {
  const id = await add()
  const seen = async (userId: number, codinUserId = '') => {
    const asked = { userId, flag: 1, name: form.creTime, codinUserId, pageCurrent: 0 }
    const rows = (await ask('targetForMeGet', asked)).result.taretList.tragetList
    return rows.some((target: { id: number }) => target.id === id)
  }
  // The third person is neither publisher, responsible nor copied, and sees the target only by
  // following the work. Having a copy doesn't put it in this list.
  for (const [userId, sees] of [
    [chen, true],
    [zhou, true],
    [lin, true],
    [gao, true],
    [ding, false],
  ] as const)
    expect(await seen(userId), `${userId}`).toBe(sees)
  expect((await ask('targetTimeList', { flag: 1 })).result.taretList[0]).toEqual({ creTime: form.creTime })
  // The search covers the target's name and the responsible person, so the name of someone copied
  // finds nothing.
  expect(await Promise.all(['样品', '高翔', '丁磊'].map((text) => seen(chen, text)))).toEqual([true, true, false])
})
