// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { lineLists, newReceivable, readReceivable } from '../../src/pages/finance/CollectionPay/parts/lines.ts'
import type { Receivable } from '../../src/pages/finance/CollectionPay/types.ts'
import { ask } from '../core/index.ts'
import { addProject } from '../registers/projects.ts'
import { suppliers } from '../registers/suppliers.ts'
import './receivables.ts'

/**
 * Both may add receivables, but only the admin may change them.
 */
const [admin, leader] = [1, 2]
const comid = 100001
/**
 * A project of the test's own: searching for its name keeps other records out of the rows, though
 * not out of the totals.
 */
const project = addProject(comid, { projectName: '晨光新仓' })
const form = (fields: Partial<Receivable>): Receivable => ({ ...newReceivable(), projectId: project.id, ...fields })
const sent = (record: Receivable, creId = admin) => ({ ...lineLists(record), comid, creId })
const list = async (condition = '晨光新仓') =>
  (await ask('receivableList', { comid, userId: admin, pageNum: 0, condition })).result

const payment = (money: string, time = '2026-03-01') => ({ money, time })
const invoice = (money: string, taxed: 'true' | 'false' | '') => ({ ...payment(money), taxed })
/**
 * Gathers the awkward cases: a receipt without a time, a name containing both separators, a
 * commodity without a name, a supplier without commodities, and suppliers out of the order of
 * their ids.
 */
const full = form({
  projectManager: '丁磊',
  totalMoney: '100.3',
  contractCreTime: '2026-02-01',
  receipts: [payment('10.1'), payment('20.2', '')],
  invoices: [invoice('5', 'true'), invoice('6', 'false')],
  suppliers: [
    {
      id: 1,
      name: '无锡钢立货架有限公司',
      commodities: [
        { name: '管,3|寸', price: '10.1' },
        { name: '', price: '20' },
      ],
      payments: [payment('3')],
      invoices: [],
    },
    { id: 3, name: '南通锦棉纺织有限公司', commodities: [], payments: [], invoices: [invoice('7', 'true')] },
    { id: 2, name: '宁波海曙塑托厂', commodities: [{ name: '托盘', price: '4' }], payments: [], invoices: [] },
  ],
})

it('joins lines by "," and the groups of suppliers by "|", one group for each', () => {
  // Separators inside a name turn into their full-width forms, or they would split it. The counts
  // "2|0|1" are needed because an empty group could mean no commodity or one left blank. An empty
  // time travels as "请选择".
  expect(lineLists(full)).toMatchObject({
    moneyList: '10.1,20.2',
    timeList: '2026-03-01,请选择',
    invoiceTaxList: '0,1',
    supplierList: '1,3,2',
    supplierCommodityNumList: '2|0|1',
    supplierCommodityList: '管，3｜寸,||托盘',
    supplierCommodityMoneyList: '10.1,20||4',
    payMoneyList: '3||',
    payinvoiceTaxList: '|0|',
  })
  // An empty form still sends one line, with no money and an unchosen time; the server drops it on
  // arrival.
  expect(lineLists(form({}))).toMatchObject({
    moneyList: '',
    timeList: '请选择',
    invoiceTaxList: '1',
    supplierList: '',
    supplierCommodityNumList: '',
  })
  // "1,5" would arrive as two amounts, so it is refused before anything is sent.
  expect(() => lineLists(form({ receipts: [payment('1,5')] }))).toThrow('请填写正确的金额：1,5')
})

it('brings every line back to its place, and adds up what is owed exactly', async () => {
  // The totals cover all of the company's records, so only their growth can be tested.
  const before = await list()
  await ask('receivableSave', sent(full))
  const after = await list()
  const [row] = after.receiveList
  // The customer owes 100.3 - 10.1 - 20.2 = 70; the suppliers are owed 10.1 + 20 + 4 - 3 = 31.1.
  expect(row).toMatchObject({ projectNameVal: '晨光新仓', totalSubMoney: '70', receivableMoney: '31.1' })
  expect(Number(after.totalNoMoney) - Number(before.totalNoMoney)).toBeCloseTo(70)

  const stored = readReceivable((await ask('receivableDetial', { receivableId: row.id })).result)
  const [first, ...others] = full.suppliers
  // Only this name comes back changed, with its full-width signs; everything else must equal what
  // was sent.
  const commodities = [{ name: '管，3｜寸', price: '10.1' }, first!.commodities[1]]
  expect(stored).toEqual({ ...full, projectName: '晨光新仓', suppliers: [{ ...first, commodities }, ...others] })

  // What is owed to a supplier who was deleted is still owed.
  suppliers.remove(3)
  const update = { ...sent(full), receivableId: row.id, updateFlag: 0 }
  // The first update takes the deleted supplier's name from the saved record, the second from what
  // the first one wrote.
  for (let save = 0; save < 2; save++) await ask('receivableUpdate', update)
  const kept = readReceivable((await ask('receivableDetial', { receivableId: row.id })).result)!
  expect(kept.suppliers[1]).toMatchObject({ name: '南通锦棉纺织有限公司', invoices: [{ money: '7' }] })

  const change = { ...update, updateFlag: 1 }
  // The refused call must leave the record in place, or the admin's same call after it would find
  // nothing to remove.
  expect(await ask('receivableUpdate', { ...change, creId: leader })).toMatchObject({ ret: -1 })
  expect(await ask('receivableUpdate', change)).toMatchObject({ ret: 0 })
  expect((await list()).receiveList).toEqual([])
})
