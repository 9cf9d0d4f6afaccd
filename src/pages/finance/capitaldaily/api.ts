import { currentUser } from '@/pages/service/currentUser'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, onlyZero, request } from '@/pages/service/request'
import { written } from '@/pages/service/texts'
import { joinedAmounts, joinedNames } from '../parts/joined'
import type { CapitalAccount, CapitalFlowItem, DayBalance, DayBalances, FlowFlag } from './types'

const changed = { accept: onlyZero, refused: '修改失败' }
const company = () => ({ comid: currentUser().com_Id })
const user = () => ({ userId: currentUser().user_id })

export const summary = async (time: string) =>
  (await ask('blankDailAllList', { time, ...company() }))?.dailMoneyAll || undefined

const isCash = ({ flag }: { flag: number | string }) => String(flag) === '1'

export const accounts = async (): Promise<CapitalAccount[]> =>
  ((await ask('blankList', company()))?.dailBankList ?? []).map((account) => ({
    id: account.id,
    name: written(account.name),
    cash: isCash(account),
  }))
export const addAccount = (name: string, cash: boolean) =>
  request('saveBlank', { name, ...user(), ...company(), flag: cash ? 1 : 0 })
export const changeAccount = ({ id, name }: Pick<CapitalAccount, 'id' | 'name'>, deleted: 0 | 1 = 0) =>
  request('updateBlank', { name, creId: currentUser().user_id, dailBankid: id, deleted })

/** What the accounts held on a day and on the day before; nothing for a day that nobody has filed. */
export async function balances(time: string): Promise<{ filed: DayBalance[]; before: DayBalance[] }> {
  const { bankList, bankBeforeList } = (await ask('blankListForDay', { time, ...company() })) ?? {}
  const [filed, before] = [bankList, bankBeforeList].map((list) =>
    (list || []).map((entry) => ({
      id: entry.dailForMoneyId,
      name: written(entry.bankName),
      cash: isCash(entry),
      money: written(entry.bankMoney),
    })),
  )
  return { filed: filed!, before: before! }
}

/** An account without an amount holds nothing. */
const listed = (rows: readonly DayBalance[]) => ({
  ids: rows.map(({ id }) => id).join(),
  moneyIds: joinedAmounts(rows.map(({ money }) => money || '0')),
})
/** What a filed balance tells of its account, whose id it doesn't bear. */
const asFiled = ({ name, cash, money }: DayBalance) => ({ rows: [{ id: '', name, cash, money: money || '0' }] })

/** The balances of a day, which is their id. */
export const balanceStore: RecordStore<DayBalances, DayBalance> = {
  read: async (day) => ({ time: String(day), rows: (await balances(String(day))).filed }),
  // Here the rows bear the ids of the accounts.
  add: ({ time, rows }) => {
    const { ids: bankIds, moneyIds } = listed(rows)
    const refused = '该日余额日报已经添加，请不要重复提交'
    const sent = { time, bankIds, moneyIds, ...user(), ...company() }
    return request('addTodayBalance', sent, { accept: onlyZero, refused })
  },
  change: (_, { time, rows }) => {
    const { ids: dailForMoneyId, moneyIds } = listed(rows)
    return request('updateTodayBalance', { time, moneyIds, dailForMoneyId, ...user() }, changed)
  },
  listed: {
    rows: async ({ time }) => (await balances(time)).filed,
    shows: asFiled,
    each: ({ time, rows }) => rows.map((row) => ({ time, ...asFiled(row) })),
  },
}

export const items = async (time: string, flag: FlowFlag): Promise<CapitalFlowItem[]> =>
  ((await ask('InoutProjectList', { time, ...company(), flag }))?.inOutProjectList ?? []).map((item) => ({
    id: item.id,
    name: written(item.name),
    money: written(item.money),
  }))

const names = (rows: readonly Pick<CapitalFlowItem, 'name'>[]) => joinedNames(rows.map(({ name }) => name))
const moneys = (rows: readonly Pick<CapitalFlowItem, 'money'>[]) => joinedAmounts(rows.map(({ money }) => money))

export const addItems = (todayTime: string, flag: FlowFlag, rows: readonly Omit<CapitalFlowItem, 'id'>[]) =>
  request(
    'addTodayInProject',
    { todayTime, projectList: names(rows), moneyList: moneys(rows), deleted: 0, flag, ...user(), ...company() },
    { accept: onlyZero, refused: '填写失败' },
  )
export const changeItems = (time: string, flag: FlowFlag, rows: readonly CapitalFlowItem[], deleted: 0 | 1 = 0) =>
  request(
    'updateInOutMoney',
    {
      outInProjectId: rows.map(({ id }) => id).join(),
      time,
      names: names(rows),
      moneyIds: moneys(rows),
      deleted,
      flag,
      ...user(),
    },
    changed,
  )
