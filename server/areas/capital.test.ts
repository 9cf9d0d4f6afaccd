/*
 * Runs the endpoints of the capital book through `ask`, and tests the page's `compare` on its own
 * with made-up balances. The bare import of `./capital.ts` is needed because loading it registers
 * the endpoints.
 */
import { expect, it } from 'vitest'
import { compare } from '../../src/pages/finance/capitaldaily/parts/balances.ts'
import { ask } from '../core/index.ts'
import './capital.ts'

const [userId, comid] = [1, 100001]
const file = (time: string, bankIds: string, moneyIds: string) =>
  ask('addTodayBalance', { time, bankIds, moneyIds, userId, comid })
const summary = async (time: string) => (await ask('blankDailAllList', { time, comid })).result.dailMoneyAll

// The steps build on each other: the summary of 1 March needs the balances filed for 29 February,
// the day before it in a leap year.
it('opens a day with what was filed the day before, in 10,000 yuan, and takes one filing a day', async () => {
  expect(await file('2024-02-29', '1,3', '5000,120000')).toMatchObject({ ret: 0 })
  expect(await file('2024-02-29', '1', '1')).toMatchObject({ msg: '该日余额日报已经添加，请不要重复提交' })
  expect(await file('2024-03-01', '', '')).toMatchObject({ ret: -1 })
  const items = { todayTime: '2024-03-01', deleted: 0, userId, comid }
  await ask('addTodayInProject', { ...items, flag: 0, projectList: '货款,', moneyList: '0.1,30000.2' })
  await ask('addTodayInProject', { ...items, flag: 1, projectList: '', moneyList: '' })
  // 0.1 + 30000.2 = 30000.3 yuan is 3.00003 in ten thousands and rounds to 3; 5000 + 120000 gives
  // 12.5.
  expect(await summary('2024-03-01')).toEqual([
    { todayIn: '3', todayout: '0', todayMoney: '0' },
    { beforToday: '12.5' },
  ])
  const income = { time: '2024-03-01', comid, flag: 0 }
  // The second item has an amount but no name and is kept; the entry empty in both was not stored.
  expect((await ask('InoutProjectList', income)).result.inOutProjectList).toHaveLength(2)
})

it('lets only those with the right write', async () => {
  const sent = { name: '晨光户', userId: 2, comid, flag: 1 }
  expect(await ask('saveBlank', sent)).toMatchObject({ ret: -1, msg: '您没有填写资金日报的权限' })
})

it("puts each account's own balance of the day before beside it", () => {
  const balance = (name: string, money: string, cash = false) => ({ id: name, name, money, cash })
  const before = [balance('旧账户', '1'), balance('基本户', '2'), balance('基本户', '3', true)]
  const filed = [balance('基本户', '20', true), balance('新账户', '30'), balance('基本户', '40')]
  // Both accounts named 基本户 share an id here, so only `cash` tells them apart. Accounts missing
  // from the new filing follow at the end with 0.
  expect(compare(filed, before).map((row) => [row.name, row.before, row.money])).toEqual([
    ['基本户', '3', '20'],
    ['新账户', '0', '30'],
    ['基本户', '2', '40'],
    ['旧账户', '1', '0'],
  ])
})
