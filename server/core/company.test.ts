/*
 * Checks that one company can neither change nor read another's records. The first group sends
 * updates in the name of a user of company 100002 and expects a refusal and an untouched record of
 * company 100001. The second asks reading endpoints the same question for both companies and
 * compares the answers. Both run after the areas are loaded and lean on records that already
 * exist.
 */
import { readdirSync } from 'node:fs'
import { beforeAll, expect, it } from 'vitest'
import { oneRecord } from './answers.ts'
import { ask, records, type Stored } from './index.ts'
import { parameters } from './parameters.ts'

beforeAll(async () => {
  // The areas are imported for their side effects alone. The path is relative to the folder in
  // which the tests start, so that must be the project's root.
  const areas = readdirSync('server/areas').filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
  for (const area of areas) await import(`../areas/${area.slice(0, -3)}.ts`)
})

/** Another company's administrator. */
const stranger = 51
const own = 100001

it.each<[kind: string, endpoint: string, sent: (record: Stored<Record<string, unknown>>) => object]>([
  ['contracts', 'updateContract', ({ id }) => ({ contractid: id, userId: stranger, code: 1 })],
  ['suppliers', 'supplierUpdate', ({ id }) => ({ supplierId: id, createUserId: stranger, name: '改' })],
  ['commodities', 'supplierCommodityUpdate', ({ id, pid }) => ({ id, pid, creUserId: stranger, name: '改' })],
  [
    'receivables',
    'receivableUpdate',
    ({ id, projectId }) => {
      return { receivableId: id, projectName: projectId, creId: stranger, updateFlag: 1 }
    },
  ],
  [
    'vehicleCosts',
    'carMoneySaleUpdate',
    ({ id, vehicleId }) => {
      return { carInfoMoneyId: id, carInfoId: vehicleId, userId: stranger, flag: 1 }
    },
  ],
  ['stockDocuments', 'deleteStockProject', ({ id }) => ({ stoceNoteId: id, userId: stranger })],
  [
    'fixedAssets',
    'AssetreceivableUpdate',
    ({ id }) => {
      return { receivableId: id, creId: stranger, assertsName: '改', updateFlag: 1 }
    },
  ],
  ['customers', 'customupdate', ({ id }) => ({ customerId: id, userId: stranger, name: '改' })],
  ['projects', 'projectUpdate', ({ id }) => ({ projectId: id, projectCreId: stranger, projectName: '改' })],
  ['projects', 'projectCreateUpdate', ({ id }) => ({ id, creId: stranger, flag: 1 })],
  ['planNodes', 'projectCreateMileStoneUpdate', ({ id }) => ({ id, creId: stranger, updateFlag: 1 })],
  ['budgetItems', 'projectBudgetFutureUpdate', ({ id }) => ({ id, creId: stranger, deletd: 1 })],
  [
    'taxPayments',
    'taxUpdate',
    ({ id, taxComid, taxKind }) => {
      return { taxId: id, taxComid, taxKind, creId: stranger, taxMoney: '1', flag: 1 }
    },
  ],
])('keeps %s from another company that asks %s', async (kind, endpoint, sent) => {
  // Records without a `comId` count as the own company's. Without any record, `sent` throws on
  // taking its fields apart, so the test fails instead of passing unchecked.
  const record = records<Record<string, unknown>>(kind)
    .where(({ comId = own }) => comId === own)
    .at(-1)
  expect(await ask(endpoint as 'updateContract', sent(record!) as Record<string, unknown>)).toMatchObject({ ret: -1 })
  // A refusal alone would not show that nothing was written before it.
  expect(records(kind).get(record!.id)).toEqual(record)
})

const askers = ['userId', 'comid', 'comId']
const shared = ['selectQuanUser', 'serverMenueDetial']
const reads = [...oneRecord]
  .filter((name) => !shared.includes(name))
  .map((name) => [name, parameters[name]!.replaceAll('?', '').split(' ').slice(1)] as const)
  // The others don't say who asks.
  .filter(([, names]) => names.some((name) => askers.includes(name)))

it.each(reads)('answers %s for the own company alone', async (endpoint, names) => {
  let found = 0
  for (let id = 1; id <= 60; id++) {
    const read = async (userId: number, comId: number) => {
      // For `id` 7 the stranger sends 51 as `userId`, 100002 as `comid` or `comId`, and 7 for the
      // other parameters.
      const values = names.map((name) => [name, name === 'userId' ? userId : askers.includes(name) ? comId : id])
      return JSON.stringify((await ask(endpoint as 'taskDetial', Object.fromEntries(values))).result ?? {})
    }
    const answer = await read(1, own)
    // Empty fields alone are no record.
    if (!/[1-9\u4e00-\u9fff]/.test(answer)) continue
    // Only answers with a digit from 1 to 9 or a Chinese character get here;
    // `{"state":0,"name":""}` does not.
    found++
    expect(await read(stranger, 100002)).not.toBe(answer)
  }
  // Without this, an endpoint that finds nothing under all 60 ids would pass with no comparison
  // made.
  expect(found).toBeGreaterThan(0)
})
