/*
 * Follows projects and the nodes of their plans through approval, rejection, closing and deletion.
 * Requests go through the endpoints, while the tests look straight into the records of steps,
 * nodes and reports for ids and states that the answers leave out. Each test creates a project of
 * its own, and within a test the order matters, as each decision opens or blocks the next.
 */
import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import { projects, removeProject } from '../registers/projects.ts'
import { steps } from './projects/decisions.ts'
import { nodes, reports } from './projects/plan.ts'
import './accounts.ts'
import './projects.ts'

const [chen, zhou, lin, gao] = [1, 2, 3, 25]
const comid = 100001
const form = { name: '门店陈列', money: '8', mainUser: `${lin},${gao}`, beginTime: '2031-01-01', endTime: '2031-03-01' }
const node = { beginTime: '', endTime: '2031-02-01', progess: '40', describe: '', remark: '', url: '', creId: lin }

async function newProject(): Promise<number> {
  await ask('projectCreateAdd', { ...form, creId: zhou, comid })
  // The answer has no id, so the record added last is taken.
  return projects.where().at(-1)!.id
}
/**
 * With a pid the node becomes a stage below that milestone, otherwise a milestone of the project.
 */
async function newNode(createId: number, name: string, pid: number | '' = ''): Promise<number> {
  await ask('projectCreateMileStoneAdd', { ...node, name, createId, pid, flag: pid ? 1 : 0 })
  return nodes.where().at(-1)!.id
}
const waiting = async (userId: number, code = 0): Promise<unknown[]> =>
  (await ask('appprojectShenList', { userId, comid, code, pageNum: 0 })).result.projectList
/**
 * Takes the latest step, as a node may be put before the same person twice: once for itself and
 * once for its closing.
 */
const stepOf = (item: number, userId: number) => steps.where({ item, userId }).at(-1)!
const agree = (item: number, userId: number) => ask('agreeProject', { id: stepOf(item, userId).id, userId })
const detail = async (id: number) => (await ask('selectProjectPlantMainDetial', { id })).result.plantMain.plantDetial[0]

it('asks each approver in turn, never the one who wishes it, and again once a rejected project was changed', async () => {
  const id = await newProject()
  const item = { id, state: 8, projectName: '门店陈列', code: 2 }
  // The asker is left out of the approvers, so only one step remains here.
  expect(steps.where({ item: id })).toMatchObject([{ userId: chen, state: 0 }])
  expect(await waiting(chen)).toContainEqual(expect.objectContaining(item))
  const { id: stepId } = stepOf(id, chen)
  expect((await ask('agreeProject', { id: stepId, userId: zhou })).ret).toBe(-1)
  expect((await ask('noAgreeProject', { stepId, userId: chen, describe: '' })).ret).toBe(-1)
  await ask('noAgreeProject', { id, stepId, userId: chen, describe: '预算没有依据' })
  // A step that was decided cannot be decided again.
  expect((await agree(id, chen)).ret).toBe(-1)

  await ask('projectCreateUpdate', { ...form, id, money: '6', creId: lin, flag: 0 })
  // Somebody else asks this time, so both approvers are needed: state 0 is the one whose turn it
  // is, state 3 the one who still waits.
  expect(steps.where({ item: id })).toMatchObject([
    { userId: zhou, state: 0 },
    { userId: chen, state: 3 },
  ])
  expect((await agree(id, chen)).ret).toBe(-1)
  for (const approver of [zhou, chen]) expect((await agree(id, approver)).ret).toBe(0)
  const answer = await ask('projectmodelAllDetial', { projectid: id, state: 8, userId: chen })
  // The earlier rejection stays on record with its reason, although both new steps are agreed.
  expect(answer.result.projectList).toMatchObject({
    projectContent: [{ name: '陈晓岚', code: 1, result: '预算没有依据' }],
    projectStepList: [{ state: 1 }, { state: 1 }],
  })
})

it('closes a node for those who are responsible, and keeps it at 100 % after a change', async () => {
  const project = await newProject()
  const id = await newNode(project, '样柜')
  const wish = { id, plantid: id, userId: lin, content: '三个样柜都已到店', imgUrl: '', url: '[]', code: 9 }
  // Refused because the node itself has not been approved yet.
  expect((await ask('planManagerSend', wish)).ret).toBe(-1)
  await agree(id, zhou)
  expect(await detail(id)).toMatchObject({ code: 1, processValue: 40 })
  expect((await ask('planManagerSend', { ...wish, userId: chen })).ret).toBe(-1)
  expect((await ask('planManagerSend', wish)).ret).toBe(0)
  // The first wish is still undecided, so the node is no longer open for another.
  expect((await ask('planManagerSend', wish)).ret).toBe(-1)
  expect(await waiting(zhou, 1)).toContainEqual(expect.objectContaining({ id, state: 0, jieDianName: '样柜' }))
  await agree(id, zhou)
  await ask('projectCreateMileStoneUpdate', { ...node, name: '样柜与灯箱', id, updateFlag: 0 })
  // The change sends a progress of 40 again, but a closed node counts as 100 whatever its own
  // field says.
  expect(await detail(id)).toMatchObject({ name: '样柜与灯箱', code: 3, processValue: 100 })
})

it('takes along what hangs under a deleted milestone or project', async () => {
  const project = await newProject()
  const milestone = await newNode(project, '进场')
  const stage = await newNode(project, '清场', milestone)
  const other = await newNode(project, '开业')
  await ask('addPlantReport', { plantId: stage, userId: lin, content: '已清空' })
  await ask('projectCreateMileStoneUpdate', { ...node, name: '进场', id: milestone, updateFlag: 1 })
  // The stage and its report were not named in the request; they go because their milestone goes.
  expect([nodes.get(milestone), nodes.get(stage), reports.find({ nodeId: stage })]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
  removeProject(project)
  // The milestone left over from the first deletion goes with the project, and so do the steps of
  // all its items.
  expect([nodes.get(other), steps.count({ projectId: project })]).toEqual([undefined, 0])
})
