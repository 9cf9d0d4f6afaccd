/*
 * Keeps a company's accounts, their balances by day and the items of money in and out, and answers
 * the requests that read or change them. The endpoints that write begin with `bookkeeper`, which
 * checks the right and yields the company whose records may change; those that read take company
 * and day from the call. A balance copies its account's name and kind, so past days outlast the
 * account. A day's balances are filed once and corrected afterwards by `updateTodayBalance`. Lists
 * in a call belong together by position.
 */
import type { CapitalFlowItem, FlowFlag } from '../../src/pages/finance/capitaldaily/types.ts'
import { daysBefore } from '../../src/pages/service/dates.ts'
import { type Amount, multiply, round, sum } from '../../src/pages/service/decimals.ts'
import {
  endpoint,
  gone,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  type Person,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
  transaction,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'

/** The capital book: what the company's accounts hold at the end of each day, and what came in and went out. */

const writeBook = 'CDBH00018001'

// Both roles are given the entry, but the right to write goes to `admin` alone.
menuEntry('capital', {
  name: '资金日报',
  icon: 'wallet',
  requestAddr: '/pages/finance/capitaldaily/Capital_daily',
  roles: ['admin', 'leader'],
  rights: { [writeBook]: ['admin'] },
})

/** `flag` 1 for cash, 0 for a bank card. */
interface Account {
  comId: number
  name: string
  flag: number
}
/** Keeps the account's name and kind for when the account is deleted. */
interface Balance extends Account {
  /**
   * Compared as text, so it must have the same form everywhere, as in 2024-02-29.
   */
  day: string
  /**
   * May point to an account that no longer exists; the copied name and kind then serve instead.
   */
  accountId: number
  /**
   * Kept as text and added up by the decimal helpers, which spares the sums the rounding errors of
   * floating point.
   */
  money: string
}
/**
 * `flag` 0 is money that came in, 1 money that went out. Either `name` or `money` may be empty,
 * but `addTodayInProject` stores no item that lacks both.
 */
interface Item {
  comId: number
  day: string
  flag: FlowFlag
  name: string
  money: string
}
const accounts = records<Account>('capitalAccounts')
const balances = records<Balance>('capitalBalances')
const items = records<Item>('capitalItems')

/**
 * Callers take `comId` from the person returned, not from the call, so a bookkeeper writes only to
 * their own company's book.
 */
function bookkeeper(id: string): Stored<Person> {
  const person = personOf(id)
  if (!hasRight(person, writeBook)) refuse('您没有填写资金日报的权限')
  return person
}

/** Amounts in yuan as the summary shows them. */
const inTenThousands = (amounts: { money: Amount }[]) =>
  round(multiply(sum(amounts.map(({ money }) => money)), '0.0001'), 4)

// `beforToday` looks at the calendar day before and no further back: if nothing was filed then, it
// is 0 and not the last known balance.
endpoint('blankDailAllList', (call) => {
  const [comId, day] = [call.number('comid'), call.text('time')]
  return ok({
    dailMoneyAll: [
      {
        todayIn: inTenThousands(items.where({ comId, day, flag: 0 })),
        todayout: inTenThousands(items.where({ comId, day, flag: 1 })),
        todayMoney: inTenThousands(balances.where({ comId, day })),
      },
      { beforToday: inTenThousands(balances.where({ comId, day: daysBefore(day, 1) })) },
    ],
  })
})

endpoint('blankList', (call) => ok({ dailBankList: accounts.where({ comId: call.number('comid') }) }))

/** The name that an account may take: balances are told apart by kind and name. */
function freeName(comId: number, name: string, flag: number, own?: number): string {
  if (!name) refuse('请输入名称')
  const taken = accounts.find((other) => other.comId === comId && other.name === name && other.flag === flag)
  // `own` is the account being renamed, which may keep the name it has. Cash and a bank card may
  // share a name, since `flag` is compared as well.
  if (taken && taken.id !== own) refuse('该账户已存在')
  return name
}
endpoint('saveBlank', (call) => {
  const { comId } = bookkeeper(call.text('userId'))
  const flag = call.number('flag')
  accounts.add({ comId, name: freeName(comId, call.text('name').trim(), flag), flag })
  return ok()
})
endpoint('updateBlank', (call) => {
  const { comId } = bookkeeper(call.text('creId'))
  // The kind comes from the stored account, so a rename can't change it, and the new name is
  // checked against accounts of that same kind.
  const { id, flag } = ownRecord(accounts.get(call.text('dailBankid')), comId, '该账户已删除')
  // Balances already filed stay when the account goes.
  if (call.number('deleted') === 1) accounts.remove(id)
  else accounts.patch(id, { name: freeName(comId, call.text('name').trim(), flag, id) })
  return ok()
})

/**
 * An account that still exists shows its present name, so a rename reaches past days too; for a
 * deleted one the name kept in the balance is shown.
 */
const filedOn = (comId: number, day: string) =>
  balances.where({ comId, day }).map(({ id, accountId, name, flag, money }) => ({
    dailForMoneyId: id,
    bankName: accounts.get(accountId)?.name ?? name,
    bankMoney: money,
    flag,
  }))
endpoint('blankListForDay', (call) => {
  const [comId, day] = [call.number('comid'), call.text('time')]
  return ok({ bankList: filedOn(comId, day), bankBeforeList: filedOn(comId, daysBefore(day, 1)) })
})

endpoint('addTodayBalance', (call) => {
  const { comId } = bookkeeper(call.text('userId'))
  const [day, ids, moneys] = [call.text('time'), call.list('bankIds'), call.list('moneyIds')]
  // The summary adds up all balances of a day, so a second filing would count the accounts twice.
  if (balances.find({ comId, day })) refuse('该日余额日报已经添加，请不要重复提交')
  // Ids and amounts pair up by position: `1,3` with `5000,120000` gives account 3 the 120000.
  // Lists of unequal length would put amounts beside the wrong accounts.
  if (!ids.length || ids.length !== moneys.length) refuse('请填写各账户的余额')
  // The filing has to succeed as a whole: a day left half filed would be turned away by the check
  // above when sent again.
  transaction(() =>
    ids.forEach((id, index) => {
      const account = accounts.get(id)
      // A missing account yields undefined, which equals no company, so this one test covers
      // deleted accounts and those of other companies.
      if (account?.comId !== comId) refuse('有账户已删除，请重新填写')
      const { name, flag } = account
      balances.add({ comId, day, accountId: account.id, name, flag, money: moneys[index]! })
    }),
  )
  return ok()
})
// The ids are those of balances, not of accounts. Only the amount changes; the copied name and
// kind stay, and an amount that is missing becomes 0.
endpoint('updateTodayBalance', (call) => {
  const { comId } = bookkeeper(call.text('userId'))
  const moneys = call.list('moneyIds')
  transaction(() =>
    call.list('dailForMoneyId').forEach((id, index) => {
      if (balances.get(id)?.comId !== comId) refuse('修改失败')
      balances.patch(id, { money: moneys[index] ?? '0' })
    }),
  )
  return ok()
})

endpoint('InoutProjectList', (call) => {
  const match = { comId: call.number('comid'), day: call.text('time'), flag: call.number('flag') as FlowFlag }
  return ok({
    inOutProjectList: items.where(match).map(({ id, name, money }): CapitalFlowItem => ({ id, name, money })),
  })
})

endpoint('addTodayInProject', (call) => {
  const { comId } = bookkeeper(call.text('userId'))
  // Splitting keeps empty places, so names and amounts stay side by side: `货款,` gives 货款 and an
  // empty name for `0.1,30000.2`. An empty text still gives one empty entry.
  const [names, moneys] = [call.text('projectList').split(','), call.text('moneyList').split(',')]
  transaction(() =>
    names.forEach((name, index) => {
      const money = moneys[index] ?? ''
      const [day, flag] = [call.text('todayTime'), call.number('flag') as FlowFlag]
      // Skips rows left blank, including the single empty entry of an empty list.
      if (name || money) items.add({ comId, day, flag, name, money })
    }),
  )
  return ok()
})
// One request either changes all the items it lists or, with `deleted` 1, removes them.
endpoint('updateInOutMoney', (call) => {
  const { comId } = bookkeeper(call.text('userId'))
  const [names, moneys] = [call.text('names').split(','), call.text('moneyIds').split(',')]
  const deleted = call.number('deleted') === 1
  transaction(() =>
    call.list('outInProjectId').forEach((id, index) => {
      // False for an item that is gone as well as for one of another company.
      const own = items.get(id)?.comId === comId
      // What somebody else has deleted already is gone all the same.
      if (!own && !deleted) gone(`“${names[index]}”已被删除`)
      if (own && deleted) items.remove(id)
      if (own && !deleted) items.patch(id, { name: names[index] ?? '', money: moneys[index] ?? '' })
    }),
  )
  return ok()
})

seedOnce('capital', () => {
  const comId = 100001
  // The amounts are numbers because the third one serves as a running total below.
  const own: [name: string, flag: number, money: number][] = [
    ['总部备用金', 1, 12_600],
    ['苏州仓备用金', 1, 4800.5],
    ['江南商业银行 基本户', 0, 1_860_400],
    ['申浦农商银行 一般户', 0, 423_750.36],
    ['江南商业银行 保证金户', 0, 200_000],
  ]
  // In the order of `own`, so an index finds both an account and its id.
  const ids = own.map(([name, flag]) => accounts.add({ comId, name, flag }).id)
  const flows: [flag: FlowFlag, name: string, money: number][] = [
    [0, '云栖酒店 货款', 155_000],
    [1, '景德镇青禾陶瓷 货款', 73_000],
    [0, '会员门店 货款', 48_600],
    [1, '包装材料', 11_860],
    [1, '运费', 8640.5],
    [0, '废纸箱变卖', 386.5],
    [1, '办公用品', 1274.8],
    [0, '康禾养老院 预付款', 192_600],
    [1, '南通锦棉纺织 货款', 92_000],
    [1, '展会差旅', 6350],
    [0, '样品押金退回', 2000],
  ]
  // Today's balances are still to be filed.
  for (let back = 30; back >= 0; back--) {
    const day = dayFromNow(-back)
    // Picks every fourth flow, starting at a place that shifts with the day. For `back` 30 the
    // remainder of 90 is 2, so indexes 2, 6 and 10 are taken: 48600 - 1274.8 + 2000 = 49325.2
    // gained.
    const todays = flows.filter((_, index) => (index + back * 3) % 4 === 0)
    for (const [flag, name, money] of todays) items.add({ comId, day, flag, name, money: String(money) })
    if (!back) break
    const gained = todays.reduce((total, [flag, , money]) => total + (flag ? -money : money), 0)
    // Only the main bank account moves, and the change stays in `own`, so each day goes on from
    // the one before: 1860400 becomes 1909725.2 on the first.
    own[2]![2] += gained
    // Rounding to two places removes the floating-point remainders that the running total gathers.
    own.forEach(([name, flag, money], index) =>
      balances.add({ comId, day, accountId: ids[index]!, name, flag, money: String(Number(money.toFixed(2))) }),
    )
  }
})
