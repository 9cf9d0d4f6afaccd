/*
 * Follows applications through their whole life by way of ask: sent, agreed to, widened by more
 * approvers, rejected, taken back, put aside and deleted. send starts one from a template found by
 * its name, and decide and add act through the open entry that pending finds for a handler.
 * handlers then tells who has to act next, which is what most tests compare after each move.
 * Templates and people are stored data that the tests share, so they rely on the steps these
 * templates have.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type {
  ApprovalApplication,
  ApprovalListRow,
  TemplateListEntry,
} from '../../src/pages/application/approve/types.ts'
import { ask, letGo, people } from '../core/index.ts'
import './approvals.ts'

const [boss, leader, applicant, helper, accountant, temp] = [1, 2, 3, 22, 29, 38]
const refused = (msg: string) => ({ ret: -1, msg })

async function template(name: string): Promise<TemplateListEntry> {
  const { result } = await ask('approvalProcessShow', { userId: applicant, condition: name })
  return result.approvaClasslList[0].ApprovalList[0]
}

/**
 * Gives each application a theme of its own.
 */
let subjects = 0

/** Sends an application of the named template and answers its id. */
async function send(name: string, more = {}): Promise<number> {
  const { id: approvalId } = await template(name)
  const { result: start } = await ask('approvalConver', { approvalId, userId: applicant })
  const subject = { theme: `测试${++subjects}`, content: '理由' }
  // The later parts win: a test can replace the theme, the handler or anything that approvalConver
  // prepared.
  const answer = await ask('applyApproval', { approvalId, userId: applicant, ...start, ...subject, ...more })
  return answer.result.applytypeId
}

const show = async (applytypeId: number, userId = applicant): Promise<ApprovalApplication> =>
  (await ask('applyProcessDetailShow', { applytypeId, userId })).result
/**
 * An entry with approvalType 0 is still undecided. One person can have several entries in an
 * application, so the user alone wouldn't find the right one.
 */
const pending = async (applytypeId: number, userId: number) =>
  (await show(applytypeId)).approvalList.find((entry) => entry.userId === userId && entry.approvalType === 0)
const handlers = async (applytypeId: number) =>
  (await show(applytypeId)).approvalList.filter((entry) => entry.approvalType === 0).map((entry) => entry.userId)

async function decide(applytypeId: number, myUserId: number, more = {}) {
  const entry = await pending(applytypeId, myUserId)
  return ask('agreeorNotApproval', { applyTypeApprovalId: entry?.id, code: 1, myUserId, ...more })
}

/**
 * With stepNum 0 the new approver decides beside the handler, with 1 after them.
 */
async function add(applytypeId: number, handler: number, stepNum: 0 | 1, approvalUserId: number) {
  const entry = await pending(applytypeId, handler)
  return ask('approvalTemp', { applytypeId, applyTypeApprovalId: entry?.id, stepNum, approvalUserId })
}

const waits = async (userId: number, applytypeId: number) => {
  const { result } = await ask('approveByMe', { userId, pageNum: 0 })
  return result.approvalByMeList.some((row: ApprovalListRow) => row.applytypeId === applytypeId)
}

// The clock is given back here, not at the end of the test that fakes it, so a failure there can't
// leave the others in 2030.
afterEach(() => void vi.useRealTimers())

it('leads an application through its steps, one of them with a chosen approver, to the people with a copy', async () => {
  // Field values travel as v_0, v_1 and so on, joined by "&". The specification holds a "="
  // itself, so only the first one may part name and value.
  const value = 'v_0=纸&v_1=A4=210×297&v_2=20&v_3=2026-03-05&v_4=请选择&v_5=现金&v_6=日常办公,展会'
  const id = await send('采购申请', { value, seeUserL: `${accountant}` })
  expect((await show(id)).applytype.map((row) => `${row.tname}:${row.tvalue}`).slice(0, 3)).toEqual([
    '物品名称:纸',
    '规格说明:A4=210×297',
    '数量:20',
  ])
  // An approvalName with empty userIds tells the leader that the next step has nobody yet. That is
  // why the bare agreement is refused and the one naming the helper goes through.
  expect(await show(id, leader)).toMatchObject({ approvalName: '采购负责人审批', userIds: '' })
  expect(await decide(id, leader)).toEqual(refused('请选择审批人'))
  await decide(id, leader, { userId: helper })
  expect(await show(id, helper)).toMatchObject({ approvalName: '总经理审批', userIds: `${boss}` })

  const copies = async () => (await ask('seeUserProcess', { seeUserId: accountant, pageCurrent: 0 })).result
  // Counted while the helper still has to decide, so the rise by one shows that the copy reaches
  // the accountant later than that, not when the application is sent.
  const before = (await copies()).page.total
  await decide(id, helper)
  await decide(id, boss)
  expect(await handlers(id)).toEqual([])
  expect((await show(id)).approvalList[0]).toMatchObject({ approvalType: 4, userId: '' })
  expect((await copies()).page.total).toBe(before + 1)
})

it('counts one decision for each handler, by the handler alone', async () => {
  const id = await send('费用报销')
  // The entry is looked up once and used for all three calls. decide would search again and find
  // no open entry after the first agreement, so it couldn't show the refusal of a second one.
  const entry = await pending(id, leader)
  const agree = (myUserId: number) =>
    ask('agreeorNotApproval', { applyTypeApprovalId: entry!.id, code: 1, myUserId, userId: accountant })
  expect(await agree(boss)).toEqual(refused('您不是当前审批人'))
  expect(await agree(leader)).toMatchObject({ ret: 0 })
  expect(await agree(leader)).toEqual(refused('该流程已处理，请勿重复审批'))
  expect(await handlers(id)).toEqual([accountant])
})

it('waits for everybody who decides side by side, then for an approver added in between', async () => {
  const id = await send('费用报销')
  await add(id, leader, 0, helper)
  expect(await add(id, leader, 0, helper)).toEqual(refused('该人员已是当前审批人'))
  // The boss comes after both who decide side by side. The leader's agreement leaves the helper,
  // the helper's brings the boss, and only the boss's leads to the accountant, who has the
  // template's next step.
  await add(id, leader, 1, boss)
  await decide(id, leader)
  expect(await handlers(id)).toEqual([helper])
  await decide(id, helper)
  expect(await handlers(id)).toEqual([boss])
  await decide(id, boss)
  expect(await handlers(id)).toEqual([accountant])
})

it('asks only the last of those side by side for the next approver', async () => {
  const id = await send('采购申请')
  await add(id, leader, 0, helper)
  // The leader isn't asked for a next approver while the helper is still undecided. Once the
  // leader has agreed, the helper is the last one and gets the question.
  expect((await show(id, leader)).approvalName).toBe('')
  await decide(id, leader)
  expect((await show(id, helper)).approvalName).toBe('采购负责人审批')
})

it('goes on to the successor of a handler who leaves', async () => {
  const id = await send('通用申请', { submitId: temp })
  await add(id, temp, 0, helper)
  // Only the open entry of the person who leaves passes to the accountant; the helper beside them
  // keeps their own.
  letGo(people.get(temp)!, people.get(accountant))
  expect((await handlers(id)).toSorted()).toEqual([helper, accountant])
})

it('takes the last agreement back, until the next handler has decided', async () => {
  const id = await send('费用报销')
  await decide(id, leader)
  // The flag is the id needed to withdraw. The leader, who has just agreed, gets one, and the
  // applicant gets an empty text.
  const { remorkStep } = await show(id, leader)
  expect((await show(id, applicant)).remorkStep.flag).toBe('')
  const withdraw = () => ask('remarkBefore', { applytypeId: id, id: remorkStep.flag })
  // Adding an approver doesn't count as a decision, so the leader can still withdraw. The added
  // boss goes with the withdrawal: after the second agreement the accountant is followed by the
  // template's own step, 总经理审批.
  await add(id, accountant, 1, boss)
  await withdraw()
  expect(await handlers(id)).toEqual([leader])
  await decide(id, leader)
  expect(await handlers(id)).toEqual([accountant])
  expect((await show(id, accountant)).approvalName).toBe('总经理审批')
  await decide(id, accountant)
  expect(await withdraw()).toEqual(refused('流程已进入下一步，不能撤回'))
})

it('goes back to a step or to the applicant, who sends it again', async () => {
  const id = await send('费用报销', { imgUrl: 'a.png,b.png', reimbursement: '20' })
  await decide(id, leader)
  await add(id, accountant, 0, helper)
  const entry = await pending(id, accountant)
  const { result } = await ask('rejectStepList', { approvalStepId: entry!.approvalStepId, id: entry!.id })
  expect(result.approvalStepList).toMatchObject([{ name: '部门主管审批', userName: '周明远', process: 1 }])
  // A rejectId sends the application back to that earlier step, and the helper's open entry beside
  // the accountant goes too. An empty rejectId, as the leader sends next, returns it to the
  // applicant.
  await decide(id, accountant, { code: 0, rejectId: result.approvalStepList[0].id, approvalContent: '发票不清' })
  expect(await handlers(id)).toEqual([leader])
  await decide(id, leader, { code: 0, rejectId: '', approvalContent: '请重拍发票' })

  const [rejection] = (await show(id)).approvalList
  expect(rejection).toMatchObject({ approvalType: 3, userId: leader, approvalContent: '请重拍发票' })
  const { approvalId } = (await show(id)).applytype[0]!
  const { result: start } = await ask('approvalConver', { approvalId, userId: applicant })
  // preRevokeStepId names the rejection that is being answered. It can be answered once, by the
  // applicant only, so the same request fails for the helper before and for the applicant
  // afterwards.
  const again = { ...start, approvalId, applytypeId: id, preRevokeStepId: rejection!.id, reimbursement: '18' }
  expect(await ask('applyApproval', { ...again, userId: helper })).toEqual(refused('只有申请人可以修改'))
  expect(await ask('applyApproval', { ...again, userId: applicant })).toMatchObject({ ret: 0 })
  expect(await ask('applyApproval', { ...again, userId: applicant, content: '再次' })).toEqual(
    refused('该流程已重新提交'),
  )
  expect((await show(id)).applytype[0]).toMatchObject({ reimbursement: '18' })
  expect(await handlers(id)).toEqual([leader])
})

it('is deleted only before anybody has decided, or after its return', async () => {
  const revoke = (applytypeId: number) => ask('revoke', { applytypeId })
  const fresh = await send('费用报销')
  expect(await revoke(fresh)).toMatchObject({ ret: 0 })
  expect(await ask('applyProcessDetailShow', { applytypeId: fresh, userId: leader })).toEqual(refused('该流程已被删除'))
  const underWay = await send('费用报销')
  await decide(underWay, leader)
  expect(await revoke(underWay)).toEqual(refused('流程处于审批阶段，不能删除'))
  // The rejection to the applicant opens the way to deletion again, although the leader has agreed
  // before.
  await decide(underWay, accountant, { code: 0, rejectId: '' })
  expect(await revoke(underWay)).toMatchObject({ ret: 0 })
})

it('puts applications aside for a time, and urges at most every four hours', async () => {
  // Only Date is faked, so timers and promises go on as usual while the test sets the time.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-01-10T10:00') })
  const ids = [await send('费用报销'), await send('费用报销')]
  const reason = (await ask('approvePendingReason', { comId: 100001 })).result.approvalByMeList[0].id
  const suspend = (userId: number, more: object) =>
    ask('approvalPendingAdd', { userId, applytypeId: ids.join(), pendingReson: reason, ...more })
  expect(await suspend(applicant, { flag: 1 })).toEqual(refused('您没有挂起流程权限！'))
  expect(await suspend(leader, { flag: 9, endTime: '' })).toEqual(refused('请选择恢复时间'))
  // An end in the past doesn't matter with flag 1; it is flag 9 that needs an endTime. Both ids
  // travel in one request, joined by a comma.
  expect(await suspend(leader, { flag: 1, endTime: '2029-01-01' })).toMatchObject({ ret: 0 })
  expect([await waits(leader, ids[0]!), await waits(leader, ids[1]!)]).toEqual([false, false])
  vi.setSystemTime(new Date('2030-02-10T11:00'))
  expect(await waits(leader, ids[0]!)).toBe(true)

  await decide(ids[0]!, leader)
  const urge = (userId: number) => ask('approvalUring', { applytypeId: ids[0], userId })
  // After the leader's agreement the accountant is the one to be urged and can't do it themselves,
  // while the leader may.
  expect(await urge(accountant)).toEqual(refused('您不能催办该流程'))
  expect(await urge(leader)).toMatchObject({ ret: 0 })
  expect(await urge(leader)).toEqual(refused('4小时之内只允许催办一次'))
  // Four hours and one second after the first urging at 11:00, just past the limit.
  vi.setSystemTime(new Date('2030-02-10T15:00:01'))
  expect(await urge(leader)).toMatchObject({ ret: 0 })
})

it('searches and filters the lists', async () => {
  await send('费用报销', { theme: '苏州展会' })
  const found = async (more: object) =>
    (await ask('approveByMe', { userId: leader, pageNum: 0, ...more })).result.page.total
  expect(await found({ userNameV: '苏州展会' })).toBe(1)
  expect(await found({ userNameV: '苏州展会', time: '2001-01-01' })).toBe(0)
  // The theme alone finds one application, so a 0 here and with the date comes from the second
  // filter: conditions have to hold together.
  expect(await found({ userNameV: '苏州展会', name: helper })).toBe(0)
  expect(await found({ userNameV: '没有这个' })).toBe(0)
})
