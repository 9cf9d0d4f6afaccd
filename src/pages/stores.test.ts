// @vitest-environment happy-dom
// @vitest-environment-options { "settings": { "fetch": { "disableSameOriginPolicy": true } } }
import { afterAll, beforeAll, expect, test } from 'vitest'
import { inPage } from '../../tests/inPage'
import { TestServer } from '../../tests/server'
import type { Id } from './service/people'
import type { Change } from './service/recordForm'
import type { Addition } from './service/storeOnce'

interface Line<Fields, Row> {
  /** Brings the store; what the record belongs to is made or found first. */
  store: () => Promise<Addition<Fields, Row> & Partial<Change<Fields, unknown>>>
  fields: Fields
}
/** Keeps the fields of each line checked against its store. */
const line = <Fields extends object, Row>(one: Line<Fields, Row>) => one as unknown as Line<object, unknown>

const budgets = () => import('./application/projectbudget/api')
const oneBudget = async () => (await (await budgets()).projects('', 0)).rows![0]!
const oneItem = async () => (await (await budgets()).project((await oneBudget()).id)).items[0]!

// Every kind of record that a form makes, with what a user may type. A new form joins by a line.
const kinds: Record<string, Line<object, unknown>> = {
  'a budget project': line({
    store: async () => (await budgets()).projectStore,
    fields: {
      projectName: '门店装修，二期',
      managers: [{ id: 3, name: '林小雨' }],
      creTime: '2026-03-01',
      content: '',
      imgUrl: 'a.jpg,b.jpg',
    },
  }),
  'an item of a budget': line({
    store: async () => (await budgets()).itemStore((await oneBudget()).id, ''),
    fields: {
      projectBudgetName: '水电',
      projectBudgetAddr: '项',
      projectBudgetNum: '3',
      projectBudgetPrice: '1200.50',
      projectBudgetAll: '',
      projectBudgetRemark: '含材料',
    },
  }),
  'a settlement': line({
    store: async () => (await budgets()).settlementStore((await oneItem()).id),
    fields: { projectName: '首付款', proectMoney: '3.50', payMoney: '3', noPayMoney: '0.5' },
  }),
  'an invoice': line({
    store: async () => {
      const { settlementStore, invoiceStore } = await budgets()
      const settlements = settlementStore((await oneItem()).id)
      await settlements.add({ projectName: '尾款', proectMoney: '1', payMoney: '', noPayMoney: '' })
      const rows = (await (await budgets()).settlements((await oneItem()).id)).rows
      return invoiceStore(rows.at(-1)!.id, 0)
    },
    fields: { money: '0.5', creTime: '2026-03-01' },
  }),
}

const server = new TestServer()
beforeAll(async () => {
  await server.start()
  Object.assign(globalThis, { __WENVORA_SETTINGS__: { officialIp: `${server.url}/admin` } })
  const { signIn } = await import('./login/api')
  const { setUserStorage } = await import('./service/currentUser')
  setUserStorage((await signIn('13800000001', 'wenvora123')) as never)
})
afterAll(() => server.remove())

test.each(Object.entries(kinds))('%s is found again when its answer got lost, and only then', async (_, line) => {
  const { agrees } = await import('./service/changes')
  const { Refusal } = await import('./service/request')
  const { useStoreOnce } = await import('./service/storeOnce')
  const { fields } = line
  const store = await line.store()
  const fates: ('lost' | 'unheard')[] = []
  const flaky = async (sent: object) => {
    const fate = fates.shift()
    if (fate !== 'lost') await store.add(sent)
    if (fate) throw new Refusal('网络错误')
  }
  const { result: add, page } = inPage(() => useStoreOnce({ ...store, add: flaky }))
  const listed = async () => {
    const rows = store.listed !== 'unseen' && (await store.listed.rows(fields))
    return ((rows && 'rows' in rows ? rows.rows : rows) || []) as { id: Id }[]
  }

  const before = await listed()
  fates.push('unheard')
  await add(fields)
  const after = await listed()
  expect(after).toHaveLength(before.length + 1)
  const added = after.find(({ id }) => !before.some((row) => row.id === id))!
  // What a form is filled with says what was sent.
  if (store.read) expect(agrees(fields, await store.read(added.id))).toBe(true)

  // The same once more never arrives, and the first doesn't pass for it.
  fates.push('lost')
  await expect(add(fields)).rejects.toThrow('网络错误')
  await add(fields)
  expect(await listed()).toHaveLength(before.length + 2)
  expect(page.state.questions).toHaveLength(0)
})
