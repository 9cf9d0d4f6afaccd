/*
 * Tests the stock endpoints through ask, as the app would call them: booking documents, taking
 * them back and listing them by warehouse. The helpers create warehouses and articles and find
 * their ids again by position in the lists. All tests share one company and its records, so each
 * makes warehouses of its own and compares only what lies in those.
 */
import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import './stock.ts'

const company = { comid: 100001 }
const taretList = async (name: 'stockProjectListN' | 'stockProjectInList', values: object) =>
  (await ask(name, { ...company, pageCurrent: 0, ...values })).result.taretList

async function warehouse(name: string): Promise<number> {
  await ask('saveStock', { ...company, name })
  // saveStock answers no id, so the new warehouse is taken from the end of the list, which isn't
  // reversed.
  return (await ask('stockList', company)).result.stockt.at(-1).id
}
async function article(projectName: string): Promise<number> {
  await ask('saveStockSupplier', { ...company, projectName })
  // Code 0 lists the articles newest first, so the one just saved stands at the front.
  return (await taretList('stockProjectListN', { code: 0 })).stockProjectList[0].id
}
/** What lies in a warehouse, as requests for goods that go out name it. */
const held = async (stockId: number): Promise<{ id: number; projectNum: string }[]> =>
  (await taretList('stockProjectListN', { code: 1, stockId })).stockProjectList.toReversed()
const quantities = async (stockId: number) => (await held(stockId)).map(({ projectNum }) => projectNum)

const people = { stockUserId: 20, recipientUserId: 23, userId: 1 }
/**
 * Flag 0 brings goods in and takes article ids; flag 1 takes them out and needs the ids of
 * holdings, which held supplies.
 */
const move = (flag: 0 | 1, stockId: number, ids: number[], numbers: string, prices?: string) =>
  ask('saveStockProject', {
    ...company,
    ...people,
    flag,
    stockId,
    stockTime: '2026-03-02',
    stockSupplierId: ids.join(),
    stockSupplierNum: numbers,
    stockSupplierPrice: prices,
  })

it('books all lines of a document or none', async () => {
  const here = await warehouse('甲仓')
  const goods = [await article('角钢'), await article('槽钢')]
  // In turn: a quantity too many, a price too many, a zero, a negative quantity, a missing price
  // and exponent notation.
  for (const [numbers, prices] of [
    ['10,1,5', '2,3'],
    ['10,5', '1,5,3'],
    ['10,0', '2,3'],
    ['10,-5', '2,3'],
    ['10,5', '2,'],
    ['10,5', '2,1e3'],
  ] as const)
    expect(await move(0, here, goods, numbers, prices), `${numbers} at ${prices}`).toMatchObject({ ret: -1 })
  expect(await quantities(here)).toEqual([])

  await move(0, here, goods, '10,0.3', '2.5,0.1')
  const out = (await held(here)).map(({ id }) => id)
  // The first line alone would pass, 4 of 10. The second asks 0.4 of 0.3 and undoes it, which the
  // unchanged 10 below confirms.
  expect(await move(1, here, out, '4,0.4')).toMatchObject({ ret: -1, msg: '槽钢库存不足，现有0.3' })
  // The same goods on two lines count together.
  expect(await move(1, here, [out[0]!, out[0]!], '6,6')).toMatchObject({ ret: -1, msg: '角钢库存不足，现有4' })
  expect(await quantities(here)).toEqual(['10', '0.3'])
  expect(await move(1, await warehouse('乙仓'), out, '1,0.1')).toMatchObject({ ret: -1, msg: '角钢不在该仓库' })
})

it('takes a document back by what it had stored, also when its goods have left the lists', async () => {
  const here = await warehouse('丙仓')
  const steel = await article('圆钢')
  await move(0, here, [steel], '8', '5')
  const [{ id } = { id: 0 }] = await held(here)
  // Deleting is refused by the holding's id as well as by the article's own while 8 pieces lie
  // there.
  for (const stockProjectId of [id, steel])
    expect(await ask('updateStockSupplier', { stockProjectId, code: 1 })).toMatchObject({ ret: -1 })
  await move(1, here, [id], '8')
  // Newest first, so the stock-out precedes the stock-in.
  const [out, into] = (await taretList('stockProjectInList', { code: 0, stockId: here })).stockProjectList
  const takeBack = (document: { id: number }) =>
    ask('deleteStockProject', { userId: 1, stoceNoteId: document.id, stockSupplierNum: '99' })

  // Taking back the stock-in would have to remove 8 from a warehouse that now holds 0.
  expect(await takeBack(into)).toMatchObject({ ret: -1, msg: '圆钢库存不足，现有0' })
  expect(await ask('updateStockSupplier', { stockProjectId: id, code: 1 })).toMatchObject({ ret: 0 })
  // The holding was removed by the deletion before, so this creates it anew and brings the article
  // back to the lists. The sent 99 has no effect: 8 return.
  expect(await takeBack(out)).toMatchObject({ ret: 0 })
  expect(await takeBack(out)).toMatchObject({ ret: -1, msg: '该单据已作废' })
  expect(await quantities(here)).toEqual(['8'])
  expect(await takeBack(into)).toMatchObject({ ret: 0 })
  // The holding remains with quantity 0, which the list for outgoing goods filters out.
  expect(await quantities(here)).toEqual([])
})

it('finds what went out of two warehouses under both, at the price of the last stock-in', async () => {
  const [here, there] = [await warehouse('丁仓'), await warehouse('戊仓')]
  const steel = await article('方钢')
  await move(0, here, [steel], '5', '3')
  await move(0, there, [steel], '5', '3.2')
  const ids = [...(await held(here)), ...(await held(there))].map(({ id }) => id)
  // Without a warehouse, each line takes its own from the holding it names.
  await move(1, '' as never, ids, '1,2')
  const [first, second] = await Promise.all(
    [here, there].map(
      async (stockId) => (await taretList('stockProjectInList', { code: 0, stockId })).stockProjectList,
    ),
  )
  expect([first[0].flag, first[0].id]).toEqual([1, second[0].id])
  const detail = (await ask('stockProjectInDetial', { stockNotesId: first[0].id })).result.taretList
  // The article has no price of its own, so both lines leave at 3.2, the later stock-in: 1 × 3.2 +
  // 2 × 3.2 = 9.6.
  expect(detail.privace).toBe('9.6')
})
