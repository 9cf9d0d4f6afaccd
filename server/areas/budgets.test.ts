import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import { invoices, items, projects, settlements } from './budgets/register.ts'
import './budgets.ts'

const newest = (records: { where: () => { id: number }[] }) => records.where().at(-1)!.id

async function newProject(): Promise<number> {
  await ask('projectBudgetAdd', { projectName: '门店', comid: 100001, creId: 1 })
  return newest(projects)
}
async function newItem(project: number, above: number | '', amounts: object = {}): Promise<number> {
  await ask('projectBudgetMoneyAdd', {
    projectBudgetName: '项',
    projectbudgetId: project,
    projectPid: above,
    creId: 1,
    ...amounts,
  })
  return newest(items)
}
const level = async (project: number, item?: number) =>
  (await ask('projectCreateBudgetDetial', { id: project, projectPid: item ?? '', flag: item ? 1 : 0 })).result
    .projectDetial

it('counts an item with its own total, else with quantity by price, else with what lies below it', async () => {
  const project = await newProject()
  const priced = await newItem(project, '', { projectBudgetNum: '3', projectBudgetPrice: '100' })
  const open = await newItem(project, '')
  expect((await level(project, open)).mongeyValue).toBe('0')
  for (const above of [priced, open]) {
    await newItem(project, above, { projectBudgetNum: '3', projectBudgetPrice: '1.115' })
  }
  const fixed = await newItem(project, '', { projectBudgetAll: '10' })
  await newItem(project, fixed, { projectBudgetAll: '4' })
  await newItem(project, '', { projectBudgetAll: '约三万' })
  expect(await level(project)).toMatchObject({
    mongeyValue: '313.35',
    projectBudgetList: [
      { projectBudgetAll: '300' },
      { projectBudgetAll: '3.35' },
      { projectBudgetAll: '10' },
      { projectBudgetAll: '约三万' },
    ],
  })
  expect(await level(project, open)).toMatchObject({
    mongeyValue: '3.35',
    projectBugeDetial: [{ projectBudgetAll: '' }],
  })
  expect((await level(project, priced)).mongeyValue).toBe('300')
  expect((await level(project, fixed)).mongeyValue).toBe('10')
})

it('deletes by the id alone, with all that hangs under it and nothing else', async () => {
  const project = await newProject()
  const [kept, gone] = [await newItem(project, ''), await newItem(project, '')]
  const settle = async (projectbudgetId: number) => {
    await ask('projectBudgetReallAdd', { projectName: '首批', proectMoney: '0.5', projectbudgetId })
    await ask('projectKaiPiaoAdd', { flag: 1, money: '0.5', creTime: '', futureId: newest(settlements) })
    return newest(invoices)
  }
  const [keptInvoice, goneInvoice] = [await settle(kept), await settle(await newItem(project, gone))]
  expect((await level(project)).sum).toBe('1')
  await ask('projectBudgetFutureUpdate', { id: gone, deletd: 1, creId: '' })
  expect([invoices.get(goneInvoice), invoices.get(keptInvoice)?.money]).toEqual([undefined, '0.5'])
  expect((await level(project)).sum).toBe('0.5')
})
