import type { BudgetItemFields, InvoiceKind } from '../../src/pages/application/projectbudget/types.ts'
import { today } from '../../src/pages/service/dates.ts'
import { sum } from '../../src/pages/service/decimals.ts'
import { type Call, endpoint, gone, menuEntry, ok, ownRecord, pageOf, personOf, refuse } from '../core/index.ts'
import { stamp } from '../core/times.ts'
import * as register from './budgets/register.ts'
import './budgets/seeds.ts'

menuEntry('budgets', {
  name: '项目预算',
  icon: 'calculator',
  requestAddr: '/pages/application/projectbudget/project_budget_home',
})

const projectFields = ['projectName', 'projectManage', 'projectManageId', 'creTime', 'content', 'imgUrl'] as const
const itemFields = [
  'projectBudgetName',
  'projectBudgetAddr',
  'projectBudgetNum',
  'projectBudgetPrice',
  'projectBudgetAll',
  'projectBudgetRemark',
] as const
const settlementFields = ['projectName', 'proectMoney', 'payMoney', 'noPayMoney'] as const

/** All of the named texts; one that wasn't sent is empty. */
const texts = <Name extends string>(call: Call<Name>, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, call.text(name)])) as Record<Name, string>

endpoint('projectBudgetList', (call) => {
  const found = register.projects
    .where({ comId: call.number('comid') })
    .filter(({ projectName }) => projectName.includes(call.text('condition').trim()))
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageCurrent'))
  return ok({ budgetList: rows, page: { pages } })
})
endpoint('projectBudgetAdd', (call) => {
  if (!call.has('projectName')) refuse('请输入项目名称')
  const owner = { comId: call.number('comid'), creId: call.number('creId') }
  register.projects.add({ ...texts(call, projectFields), ...owner })
  return ok()
})
endpoint('projectBudgetUpdate', (call) => {
  if (call.number('flag') === 1) register.removeProject(call.number('id'))
  else register.projects.patch(register.projectOf(call.text('id')).id, call.sent(...projectFields))
  return ok()
})

type Item = ReturnType<typeof register.itemOf>
const itemRecord = (item: Item) => ({ ...item, projectPid: item.above || '' })

endpoint('projectCreateBudgetDetial', (call) => {
  const project = register.projectOf(call.text('id'))
  const item = call.number('flag') === 1 ? register.itemOf(call.text('projectPid')) : undefined
  const below = register.itemsBelow(project.id, item?.id)
  return ok({
    projectDetial: {
      // Its form opens with this record: an empty total stays empty here.
      projectBugeDetial: item ? [itemRecord(item)] : [project],
      projectBudgetList: below.map((one) => ({ ...itemRecord(one), projectBudgetAll: register.amountOf(one) })),
      mongeyValue: sum((item ? [item] : below).map(register.amountOf)),
      sum: register.settledFor(item ? [item] : below),
    },
  })
})
/** Whoever deletes an item isn't named. */
const ownProject = (id: string | number, call: Call<'creId'>) =>
  call.has('creId')
    ? ownRecord(register.projects.get(id), personOf(call.text('creId')), '该项目已删除')
    : register.projectOf(id)

/** `flag` 1 tells that no total was typed, whatever stands there. */
const withoutTotal = (call: Call<'flag'>) => call.number('flag') === 1 && { projectBudgetAll: '' }

endpoint('projectBudgetMoneyAdd', (call) => {
  if (!call.has('projectBudgetName')) refuse('请输入预算名称')
  register.items.add({
    ...texts<keyof BudgetItemFields>(call, itemFields),
    ...withoutTotal(call),
    projectId: ownProject(call.text('projectbudgetId'), call).id,
    above: call.has('projectPid') ? register.itemOf(call.text('projectPid')).id : 0,
    creId: call.number('creId'),
    creTime: stamp(),
  })
  return ok()
})
endpoint('projectBudgetFutureUpdate', (call) => {
  const item = register.items.get(call.text('id'))
  if (item) ownProject(item.projectId, call)
  if (call.number('deletd') === 1) register.removeItem(call.number('id'))
  else register.items.patch(register.itemOf(call.text('id')).id, { ...call.sent(...itemFields), ...withoutTotal(call) })
  return ok()
})

endpoint('projectRealllist', (call) => {
  const rows = register.settlements.where({ itemId: register.itemOf(call.text('id')).id })
  return ok({
    projectDetial: {
      projecRealList: rows,
      payMoneyAll: sum(rows.map(({ payMoney }) => payMoney)),
      noPayMoneyAll: sum(rows.map(({ noPayMoney }) => noPayMoney)),
    },
  })
})
endpoint('projectBudgetReallAdd', (call) => {
  const { id: itemId } = register.itemOf(call.text('projectbudgetId'))
  register.settlements.add({ ...texts(call, settlementFields), itemId, creTime: stamp() })
  return ok()
})
endpoint('projectBudgetReallUpdate', (call) => {
  if (call.number('deletd') === 1) register.removeSettlement(call.number('id'))
  else register.settlements.patch(register.settlementOf(call.text('id')).id, call.sent(...settlementFields))
  return ok()
})

endpoint('projectKaiPiaoList', (call) => {
  const { id: settlementId } = register.settlementOf(call.text('projectfutureId'))
  const found = register.invoices.where({ settlementId, flag: call.number('flag') as InvoiceKind })
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageCurrent'))
  return ok({ kaiPiaoList: { projectKaiPiaoList: rows, page: { pages } } })
})
endpoint('projectKaiPiaoAdd', (call) => {
  const { id: settlementId } = register.settlementOf(call.text('futureId'))
  const flag = call.number('flag') as InvoiceKind
  register.invoices.add({ money: call.text('money'), creTime: call.text('creTime') || today(), settlementId, flag })
  return ok()
})
endpoint('projectKaiPiaoUpadate', (call) => {
  const id = call.text('futureId')
  if (call.number('code') === 1) register.invoices.remove(id)
  else {
    const { creTime } = register.invoices.get(id) ?? gone('该开票记录已删除')
    register.invoices.patch(id, { money: call.text('money'), creTime: call.text('creTime') || creTime })
  }
  return ok()
})
