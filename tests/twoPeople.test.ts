// @vitest-environment happy-dom
// @vitest-environment-options { "settings": { "fetch": { "disableSameOriginPolicy": true } } }
import { expect, test } from 'vitest'
import type { TemplateModel } from '@/pages/application/approve/parts/templates/types'
import type { ModelEditorState } from '@/pages/application/crm/customer/types'
import type { Id } from '@/pages/service/people'
import type { Change } from '@/pages/service/recordForm'
import { inPage } from './inPage'
import { signedInOnServer } from './signedIn'

signedInOnServer()

interface Meeting<Fields> {
  store: Change<Fields>
  id: Id
  fresh: Fields
  /** What the record begins with. */
  start?: (form: Fields) => void
  /** What each of the two changes. */
  edits: readonly [(form: Fields) => void, (form: Fields) => void]
  /** What the record says in the end, however the server writes it. */
  says: (record: Fields) => unknown
  in: unknown
}
const meeting = <Fields extends object>(open: () => Promise<Meeting<Fields>>) =>
  open as unknown as () => Promise<Meeting<object>>

async function oneReceivable() {
  const { receivables, receivableStore } = await import('@/pages/finance/CollectionPay/api')
  const { newReceivable } = await import('@/pages/finance/CollectionPay/parts/lines')
  const rows = (await receivables(0, '')).rows!
  const records = await Promise.all(rows.map(async ({ id }) => ({ id, ...(await receivableStore.read(id))! })))
  const { id } = records.find(({ suppliers }) => suppliers.length > 0)!
  return { store: receivableStore, id, fresh: newReceivable() }
}
const numbers = (lines: readonly { money: string | number; time: string }[]) =>
  lines.map(({ money, time }) => [Number(money), time.slice(0, 10)])

const meetings = {
  'one payment of a receivable': meeting(async () => ({
    ...(await oneReceivable()),
    start: (form) => (form.receipts = [1, 2].map((day) => ({ money: day * 100, time: `2026-03-0${day}` }))),
    edits: [(form) => (form.receipts[1]!.money = '250.50'), (form) => (form.receipts[1]!.time = '2026-03-20')],
    says: ({ receipts }) => numbers(receipts),
    in: [
      [100, '2026-03-01'],
      [250.5, '2026-03-20'],
    ],
  })),
  "a supplier's price, and a payment to the same": meeting(async () => ({
    ...(await oneReceivable()),
    start({ suppliers: [supplier] }) {
      supplier!.commodities = [{ name: '托盘', price: '10' }]
      supplier!.payments = [{ money: 100, time: '2026-03-01' }]
    },
    edits: [
      ({ suppliers: [supplier] }) => (supplier!.commodities[0]!.price = '12'),
      ({ suppliers: [supplier] }) => supplier!.payments.push({ money: 300, time: '2026-03-02' }),
    ],
    says: ({ suppliers: [supplier] }) => [Number(supplier!.commodities[0]!.price), numbers(supplier!.payments)],
    in: [
      12,
      [
        [100, '2026-03-01'],
        [300, '2026-03-02'],
      ],
    ],
  })),
  'two items of a position': meeting(async () => {
    const { itemStore, postsNamed } = await import('@/pages/application/post/api')
    return {
      store: itemStore(0) as Change<{ items: { content: string }[] }>,
      id: (await postsNamed(''))[0]!.id,
      fresh: { items: [] },
      start: (form) => (form.items = ['报价', '回访', '对账'].map((content) => ({ content }))),
      edits: [(form) => (form.items[0]!.content = '每天报价'), (form) => (form.items[1]!.content = '每周回访')],
      says: ({ items }) => items.map(({ content }) => content),
      in: ['每天报价', '每周回访', '对账'],
    }
  }),
  'the attributes of a customer model': meeting(async () => {
    const { models, modelStore } = await import('@/pages/application/crm/customer/api')
    const attribute = (num: string, name: string, ...options: string[]) => {
      const chooseList = options.map((option) => ({ name: option }))
      return { num, name, type: options.length ? 5 : 1, mustwrite: false, chooseList }
    }
    /** As the editor of an attribute does. */
    const without = (option: string) => (form: ModelEditorState) => {
      const [goods] = form.kehuxinxiList
      goods!.chooseList = goods!.chooseList.filter(({ name }) => name !== option)
      goods!.checked = 2
    }
    return {
      store: modelStore as Change<ModelEditorState>,
      id: (await models())[0]!.id,
      fresh: { modelname: '', kehuxinxiList: [], storedIds: undefined, moreList: [] },
      start: (form) => (form.kehuxinxiList = [attribute('7', '品类', '布草', '餐具', '家具')]),
      edits: [
        without('布草'),
        (form) => {
          without('家具')(form)
          form.kehuxinxiList.push(attribute('8', '摊位'))
        },
      ],
      says: ({ kehuxinxiList }) =>
        kehuxinxiList.map(({ name, chooseList }) => [name, ...chooseList.map((option) => option.name)]),
      in: [['品类', '餐具'], ['摊位']],
    }
  }),
  'the options of an approval model': meeting(async () => {
    const { models, modelStore } = await import('@/pages/application/approve/parts/templates/api')
    const { modelForm } = await import('@/pages/application/approve/parts/templates/forms')
    const without =
      (...gone: string[]) =>
      ({ fields: [way] }: TemplateModel) =>
        (way!.chooseList = way!.chooseList!.filter(({ name }) => !gone.includes(name)))
    return {
      store: modelStore as Change<TemplateModel>,
      id: (await models()).at(-1)!.id,
      fresh: modelForm(),
      start({ fields: [way] }) {
        const chooseList = ['对公转账', '现金', '月结', '支票'].map((name) => ({ name }))
        Object.assign(way!, { filetype: 5, filetypename: '单选项', chooseList })
      },
      edits: [without('对公转账'), without('月结')],
      says: ({ fields: [way] }) => way!.chooseList!.map(({ name }) => name),
      in: ['现金', '支票'],
    }
  }),
  'the first special dates of an attendance plan': meeting(async () => {
    const { fetchPlans, planStore } = await import('@/pages/application/attence/api')
    const { datesText, newPlan, specialDate } = await import('@/pages/application/attence/parts/planEditor')
    return {
      store: planStore,
      id: (await fetchPlans())[0]!.id,
      fresh: newPlan,
      start: (form) => (form.dayTime = []),
      edits: [
        (form) => (form.dayTime = [specialDate('2026-10-10')]),
        (form) => (form.dayTime = [specialDate('2026-10-11')]),
      ],
      says: ({ dayTime }) => datesText(dayTime),
      in: '2026-10-10,2026-10-11',
    }
  }),
}

test.each(Object.entries(meetings))('two people change %s, the second on a bad line', async (_, find) => {
  const { useRecordForm } = await import('@/pages/service/recordForm')
  const { Refusal } = await import('@/pages/service/request')
  const { store, id, fresh, start = () => {}, edits, says, in: wanted } = await find()
  let fates: ('lost' | 'unheard')[] = []
  const change = async (...sent: Parameters<typeof store.change>) => {
    const fate = fates.shift()
    if (fate !== 'lost') await store.change(...sent)
    if (fate) throw new Refusal('网络错误', 0)
  }
  async function open() {
    let closed = false
    const after = () => (closed = true)
    const { result } = inPage(() => useRecordForm({ ...store, change }, { id, fresh, after }))
    await expect.poll(() => result.record.state).toBe('ready')
    const save = async () => {
      await result.save()
      // Two taps that follow one another faster are one wish.
      await new Promise((resolve) => setTimeout(resolve, 400))
      return closed
    }
    return { form: result.form, save }
  }

  const before = await open()
  start(before.form)
  await before.save()

  const [one, other] = [await open(), await open()]
  edits[0](one.form)
  edits[1](other.form)
  expect(await one.save()).toBe(true)
  fates = ['lost', 'unheard']
  // Not told as stored while it isn't, and known as stored once it is.
  expect(await other.save()).toBe(false)
  expect(await other.save()).toBe(true)
  expect(says((await store.read(id)) as object)).toEqual(wanted)
})
