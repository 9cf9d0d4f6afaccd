/*
 * Tests the operations on approval templates by sending requests through ask, as a client would,
 * and reading the result back through other operations. The helpers build on one another: create
 * saves a template and looks up its id, send starts an application from that id, and decide finds
 * the open entry of a handler and answers it. Together they show how a change to a template meets
 * applications that are already under way. The tests share the stored data, so they tell their
 * records apart by numbered names.
 */
import { expect, it } from 'vitest'
import type { ApprovalApplication, TemplateStepRow } from '../../src/pages/application/approve/types.ts'
import { ask } from '../core/index.ts'
import './approvals.ts'
import './approvalTemplates.ts'

/**
 * Of these people boss may manage templates, and leader serves below as the one who may not.
 */
const [boss, leader, applicant, helper, accountant] = [1, 2, 3, 22, 29]
const comid = 100001
const done = { ret: 0 }
const refused = (msg: string) => ({ ret: -1, msg })

/**
 * Templates and applications draw on the same counter, so no two generated texts carry the same
 * number.
 */
let count = 0

/** Saves a template with these steps; each names its approver or nobody. */
async function create(steps: [name: string, approver?: number][], more = {}) {
  const approvalName = `测试流程${++count}`
  // Steps travel as two parallel lists joined by commas. The three steps of the first test become
  // "初审,经办,终审" and "2,,29"; the gap between the commas is the step without an approver.
  const answer = await ask('processApprovalStepAllSave', {
    approvalName,
    approvalModel: 8,
    approvalProcessIntroduce: '说明',
    approvalProcessLabel: 1,
    stepName: steps.map(([name]) => name).join(),
    approvalStepUserId: steps.map(([, approver]) => approver ?? '').join(),
    userId: boss,
    comid,
    ...more,
  })
  // The lookup uses the generated name. Where the save was refused, or `more` put another name in
  // its place, the id is undefined and only the answer matters.
  return { answer, id: await find(approvalName), name: approvalName }
}

async function find(name: string, userId = applicant): Promise<number | undefined> {
  const { result } = await ask('approvalProcessShow', { userId, condition: name })
  return result.approvaClasslList[0]?.ApprovalList[0].id
}

const stepsOf = async (approvaId: number | undefined): Promise<TemplateStepRow[]> =>
  (await ask('processStepListByAll', { approvaId, type: 1 })).result.approvalList
const names = async (id: number | undefined) => (await stepsOf(id)).map(({ process, name }) => `${process}${name}`)

async function send(approvalId: number | undefined, more = {}): Promise<number> {
  const { result } = await ask('approvalConver', { approvalId, userId: applicant })
  // What approvalConver prepared is passed on as it came; `more` stands last, so a test can
  // replace any of it.
  const sent = { approvalId, userId: applicant, ...result, content: `申请${++count}`, ...more }
  return (await ask('applyApproval', sent)).result.applytypeId
}

const show = async (applytypeId: number): Promise<ApprovalApplication> =>
  (await ask('applyProcessDetailShow', { applytypeId, userId: applicant })).result

async function decide(applytypeId: number, myUserId: number, more = {}) {
  // An entry with approvalType 0 still waits for its handler. Its id has to be looked up afresh
  // for each decision, because it exists only once the application has reached that person.
  const entry = (await show(applytypeId)).approvalList.find((one) => one.userId === myUserId && one.approvalType === 0)
  return ask('agreeorNotApproval', { applyTypeApprovalId: entry?.id, code: 1, myUserId, ...more })
}

it('takes applications at once, the second step with a chosen approver', async () => {
  const { id } = await create([['初审', leader], ['经办'], ['终审', accountant]], { approvalSeeUserIds: `${helper}` })
  const application = await send(id)
  // The next step, 经办, names nobody, so the leader's agreement has to say who takes it. The
  // helper's own agreement needs no such choice, as 终审 has its approver.
  await decide(application, leader, { userId: helper })
  await decide(application, helper)
  await decide(application, accountant)
  const { approvalList } = await show(application)
  expect(approvalList.map(({ approvalName }) => approvalName)).toEqual(['流程结束', '终审', '经办', '初审'])
})

it('refuses what would make no template', async () => {
  const { id, name } = await create([['审批', leader]])
  // Each case replaces one value of a valid request, so the message shows which rule caught it. An
  // empty stepName still splits into one empty name, and "财务,法务" makes two names against a single
  // approver. Person 51 fails the check of company and state.
  const tries = [
    [{ approvalName: name }, '该名称已被占用，请重新输入'],
    [{ approvalName: ' ' }, '请填写流程名称'],
    [{ approvalModel: 999 }, '请选择流程模板'],
    [{ stepName: '' }, '请输入步骤名称'],
    [{ stepName: '临时步骤' }, '步骤名称不能为“临时步骤”'],
    [{ stepName: '财务,法务' }, '审批步骤与审批人不一致'],
    [{ approvalStepUserId: 51 }, '审批人不存在或已离职'],
  ] as const
  for (const [more, msg] of tries) expect((await create([['审批', leader]], more)).answer).toEqual(refused(msg))

  const taken = async (approvalName: string) => (await ask('repeatApprovalName', { approvalName, comid })).result.result
  expect(await taken(name)).toBeTruthy()
  await ask('approvalDel', { approvalId: id, userId: boss })
  expect(await taken(name)).toBeNull()
})

it('changes only for those who have the right, and within their company', async () => {
  const { id, name } = await create([['审批', leader]])
  const [step] = await stepsOf(id)
  const change = { approvalId: id, processName: '改名', modelType: 8 }
  // One call for each kind of write to a template, its steps or a model. They run against the same
  // ids for both people, and the lookups at the end show that none of them got through.
  const writes = (userId: number) => [
    ask('approvalUpdate', { ...change, creid: userId }),
    ask('approvalDel', { approvalId: id, userId }),
    ask('processApprovalStepSave', { approvaId: id, stepName: '多余', userId }),
    ask('approvalStepUpdate', { approvalStepId: step!.id, name: '多余', userId }),
    ask('approvalStepDel', { approvalStepId: step!.id, userId }),
    ask('updateModel', { modelId: 101, modelName: '改名', data: '[]', userId }),
  ]
  for (const answer of await Promise.all(writes(leader))) expect(answer).toEqual(refused('您没有流程管理权限'))
  for (const answer of await Promise.all(writes(51))) expect(answer.ret).toBe(-1)
  expect(await find(name)).toBe(id)
  expect(await names(id)).toEqual(['1审批'])
})

it('inserts, changes and deletes steps, but for the last one and those in use', async () => {
  const { id } = await create([['甲', leader], ['乙']])
  // Place 1 puts the new step before all others, and an empty place puts it after the last: 甲, 乙
  // becomes 首, 甲, 乙 and then 首, 甲, 乙, 尾.
  const add = (stepName: string, flagType: number | '') =>
    ask('processApprovalStepSave', { approvaId: id, stepName, flagType, stepNum: 3, userId: boss })
  expect(await add('首', 1)).toMatchObject(done)
  expect(await add('尾', '')).toMatchObject(done)
  expect(await add('临时步骤', '')).toEqual(refused('步骤名称不能为“临时步骤”'))
  expect(await names(id)).toEqual(['1首', '2甲', '3乙', '4尾'])

  const remove = async (name: string) => {
    const step = (await stepsOf(id)).find((one) => one.name === name)
    return (await ask('approvalStepDel', { approvalStepId: step?.id, userId: boss })).ret
  }
  expect(await remove('首')).toBe(0)
  const application = await send(id)
  expect(await remove('甲')).toBe(1)
  await decide(application, leader, { userId: helper })
  // The array is filled from left to right, so each removal finishes before the next begins. The
  // application has moved from 甲 on to 乙, which frees 甲; 乙 stays because the application waits
  // there and no other step is left.
  expect([await remove('甲'), await remove('尾'), await remove('乙')]).toEqual([0, 0, 1])
  expect(await names(id)).toEqual(['1乙'])
})

it('keeps a step with the applicant’s leader while only its name changes', async () => {
  const id = await find('费用报销')
  const [step] = await stepsOf(id)
  const change = (more: object) => ask('approvalStepUpdate', { approvalStepId: step!.id, userId: boss, ...more })
  // An empty approver must leave flag 0 alone, which marks the step as decided by the applicant's
  // leader. Naming a person turns it into flag 1.
  await change({ name: '主管', approvalUserId: '' })
  expect((await stepsOf(id))[0]).toMatchObject({ name: '主管', flag: 0 })
  await change({ name: '主管', approvalUserId: accountant })
  expect((await stepsOf(id))[0]).toMatchObject({ flag: 1, userName: '刘思源' })
})

it('lets an application end as it began, also one that came back meanwhile', async () => {
  const model = { approvalModel: 102 }
  const { id } = await create(
    [
      ['初审', leader],
      ['终审', accountant],
    ],
    model,
  )
  const value = 'v_0=宁波&v_1=2026-03-01&v_2=2026-03-02&v_3=高铁'
  const application = await send(id, { value })

  // From here the template gets a new first step, another name and model, and is then deleted,
  // while the application goes back to its applicant. Sent again, it must still have its four old
  // fields and pass leader and accountant, never the helper of the new step.
  await ask('processApprovalStepSave', {
    approvaId: id,
    stepName: '新首步',
    approvalId: helper,
    flagType: 1,
    userId: boss,
  })
  await ask('approvalUpdate', { approvalId: id, processName: '改名', modelType: 101, creid: boss })
  await decide(application, leader, { code: 0, rejectId: '' })
  await ask('approvalDel', { approvalId: id, userId: boss })
  const { result: start } = await ask('approvalConver', { approvalId: id, userId: applicant })
  const [rejection] = (await show(application)).approvalList
  const again = { applytypeId: application, preRevokeStepId: rejection!.id, approvalId: id, userId: applicant }
  expect(await ask('applyApproval', { ...start, ...again, value: value.replace('宁波', '绍兴') })).toMatchObject(done)

  const { applytype } = await show(application)
  expect(applytype.map(({ tname, tvalue }) => `${tname}${tvalue}`)[0]).toBe('目的地绍兴')
  expect(applytype).toHaveLength(4)
  await decide(application, leader)
  await decide(application, accountant)
  expect((await show(application)).approvalList[0]).toMatchObject({ approvalType: 4 })
  // Without applytypeId this is a new application, which a deleted template no longer takes.
  expect((await ask('applyApproval', { ...start, approvalId: id, userId: applicant })).msg).toBe('该流程已停用')
})

it('keeps a template whose label has gone in sight', async () => {
  await ask('addClass', { className: '短期', comid })
  const labels = async () => (await ask('selectApprovalClassList', { comid })).result as { id: number; name: string }[]
  const label = (await labels()).find(({ name }) => name === '短期')!
  const { name } = await create([['审批', leader]], { approvalProcessLabel: label.id })
  await ask('delClass', { classId: label.id })
  expect((await labels()).some(({ id }) => id === label.id)).toBe(false)
  const { result } = await ask('approvalProcessShow', { userId: applicant, condition: name })
  // The template still points to the deleted label, so the list has to show it under 未分类 instead
  // of dropping it.
  expect(result.approvaClasslList).toMatchObject([{ name: '未分类', ApprovalList: [{ name }] }])
})

it('keeps ids and options of the fields of a model that is saved again', async () => {
  const field = { fileUrl: '', filecode: 0 }
  const first = [
    {
      ...field,
      fileNum: 1,
      fileName: '车型',
      filetype: 5,
      chooseList: [
        { index: 1, name: '轿车' },
        { index: 2, name: ' ' },
      ],
    },
    { ...field, fileNum: 2, fileName: '里程', filetype: 3, chooseList: [], filecode: 1 },
  ]
  const model = { code: 4, flag: '2', fileUrl: '', comid, userId: boss, modelName: '用车' }
  await ask('saveModel', { ...model, data: JSON.stringify(first) })
  const { approvalModelList } = (await ask('approvalModelList', { comid })).result
  const { id } = approvalModelList.at(-1)
  const { id: approvalId } = await create([['审批', leader]], { approvalModel: id })
  const fieldIds = async () =>
    (await ask('approvalDetail', { approvalId })).result.map(({ filedId }: { filedId: number }) => filedId)
  const before = await fieldIds()

  // JSON leaves out a key whose value is undefined, so the server sees no chooseList for field 1
  // and must keep the stored options. The third field has a number that isn't stored yet and is
  // added, which is why only the first two ids are compared.
  const again = [{ ...first[0], fileName: '车辆类型', chooseList: undefined }, first[1], { ...first[1], fileNum: 3 }]
  await ask('updateModel', { ...model, modelId: id, data: JSON.stringify(again) })
  expect((await fieldIds()).slice(0, 2)).toEqual(before)
  expect((await ask('selectApprovalFiledContentForId', { modelFileId: before[0] })).result).toEqual([
    { id: 1, name: '轿车' },
  ])
  const rows = (await ask('moelListByModeId', { approvlModelId: id })).result.approvalModelList
  expect(rows.map(({ num, name, code }: { num: number; name: string; code: string }) => [num, name, code])).toEqual([
    [3, '里程', '4'],
    [2, '里程', '4'],
    [1, '车辆类型', '4'],
  ])
})
