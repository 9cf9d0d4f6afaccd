/*
 * Calls the tax endpoints through `ask` and checks their answers: first the totals of a period,
 * then who may write and what may be deleted. Both cases make companies of their own first, as a
 * payment has to name one by its id. In the second case each step rests on what the one before has
 * stored.
 */
import { expect, it } from 'vitest'
import type { TaxCompanyTotal } from '../../src/pages/application/taxes/types.ts'
import { ask } from '../core/index.ts'
import './taxes.ts'

const [admin, staff] = [1, 3]
const payment = { taxKind: 1, taxMoney: '0.1', creId: admin }

/**
 * Saving answers no id, so the new company is looked up by name in the list; names have to differ
 * within this file.
 */
async function company(name: string): Promise<number> {
  await ask('saveCompany', { name, num: '9' })
  return (await ask('companyList')).result.companyList.find((one: { name: string }) => one.name === name).id
}

it('adds what was paid from the first to the last day of a period, exactly', async () => {
  const [first, second] = [await company('晨光贸易'), await company('晨光物流')]
  // The two payments of 100 lie one day outside the period on either side; letting one in would
  // turn 0.30 into 100.30.
  const days = { '2024-09-30': '100', '2024-10-01': '0.1', '2024-12-31': '0.2', '2025-01-01': '100' }
  for (const [taxTime, taxMoney] of Object.entries(days))
    await ask('taxsave', { ...payment, taxTime, taxMoney, taxComid: first })
  const totals = async (comid: string) => {
    const { result } = await ask('taxfoList', { comid, startTime: '2024-10-01', endTime: '2024-12-31' })
    return [result.totalVal, ...result.taxList.map((one: TaxCompanyTotal) => one.simTotal)]
  }
  // The grand total comes first, then the companies in the order asked for; one without payments
  // still gets its row.
  expect(await totals(`${first},${second}`)).toEqual(['0.30', '0.30', '0.00'])
  expect(await totals('')).toEqual(['0.00'])
  const period = { taxComid: first, beginTime: '2024-10-01', endTime: '2024-12-31' }
  const { taxList } = (await ask('taxInfoForComid', period)).result
  expect(taxList).toMatchObject([{ taxTime: '2024-12-31', companyName: '晨光贸易' }, { taxTime: '2024-10-01' }])
})

it('lets only those with the right write payments, and keeps companies and kinds that payments name', async () => {
  const taxComid = await company('晨光文具')
  const sent = { ...payment, taxTime: '2024-05-01', taxComid }
  expect(await ask('taxsave', { ...sent, creId: staff })).toMatchObject({ ret: -1, msg: '您没有纳税管理权限' })
  const remove = () => ask('companyUpdate', { name: '晨光文具', taxCompanyId: taxComid, flag: 1 })
  await ask('taxsave', sent)
  expect(await remove()).toMatchObject({ ret: -1, msg: '已有纳税记录，不能删除' })
  const period = { taxComid, beginTime: '2024-05-01', endTime: '2024-05-01' }
  const [{ id: taxId }] = (await ask('taxInfoForComid', period)).result.taxList
  // Deleting skips the checks of the form, so the empty amount doesn't matter.
  expect(await ask('taxUpdate', { ...sent, taxMoney: '', taxId, flag: 1 })).toMatchObject({ ret: 0 })
  expect(await remove()).toMatchObject({ ret: 0 })
})
