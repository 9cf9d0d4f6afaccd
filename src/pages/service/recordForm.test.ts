// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { inPage } from '../../../tests/inPage'
import { type RecordStore, useRecordForm } from './recordForm'
import { Refusal } from './request'

interface Invoice {
  money: string
  date: string
  urls: string
  lines: { id?: number; text: string }[]
  /** Which picker was open: no server keeps it. */
  picker?: number | undefined
}
type Stored = Invoice & { id: number }

// @ts-expect-error A store whose records lack a field would erase it.
export type Erasing = RecordStore<Invoice, Stored, Omit<Stored, 'lines'>>

let records: Stored[]
/** What becomes of the next requests that write. */
let fates: ('refused' | 'unsent' | 'lost' | 'unheard')[]
/** What becomes of the next looks at the list. */
let looks: ('works' | 'refused' | 'offline')[]

async function write(work: () => void): Promise<void> {
  const fate = fates.shift()
  if (fate === 'refused') throw new Refusal('金额超过合同', 200, { ret: -1 })
  if (fate === 'unsent') throw new Refusal('有文件上传失败')
  if (fate !== 'lost') work()
  if (fate) throw new Refusal('网络错误', 0)
}
const numbered = ({ lines, ...fields }: Invoice, id: number): Stored =>
  structuredClone({
    ...fields,
    money: fields.money.trim(),
    picker: undefined,
    id,
    lines: lines.map((line, index) => ({ ...line, id: line.id ?? id * 10 + index })),
  })

const store: RecordStore<Invoice, Stored> = {
  read: async (id) => structuredClone(records.find((one) => one.id === Number(id))),
  add: (fields) => write(() => records.push(numbered(fields, records.length + 1))),
  change: (id, fields) => write(() => (records = records.map((one) => (one.id === id ? numbered(fields, id) : one)))),
  listed: {
    rows: async ({ money }) => {
      const fate = looks.shift() ?? 'works'
      if (fate !== 'works') throw fate === 'offline' ? new Refusal('网络错误', 0) : new Refusal('没有权限')
      return records.filter((record) => record.money === money)
    },
    shows: ({ money, date }) => ({ money: Number(money), date }) as never,
  },
}

function open(
  options: { id?: number; listed?: RecordStore<Invoice, Stored>['listed']; together?: (keyof Invoice)[][] } = {},
) {
  const fresh: Invoice = { money: '', date: '2026-12-24', urls: '', lines: [], picker: 0 }
  const { result, page } = inPage(() =>
    useRecordForm(
      { ...store, listed: options.listed ?? store.listed },
      {
        id: options.id,
        fresh,
        joined: ['urls'],
        together: options.together ?? [],
        required: { money: '请输入金额' },
        after: () => closed++,
      },
    ),
  )
  /** Taps "save", answers the question that may come, and tells its words. */
  const save = async (answer = 0) => {
    const saving = result.save()
    await new Promise((resolve) => setTimeout(resolve, 5))
    const question = page.state.questions[0]
    question?.resolve(answer)
    page.state.questions = []
    await saving
    return question?.message
  }
  return { form: result.form, record: result.record, save }
}
let closed = 0

beforeEach(() => {
  records = [{ id: 1, money: '500', date: '2026-12-24', urls: 'a.jpg', lines: [{ id: 10, text: '首付' }] }]
  fates = []
  looks = []
  closed = 0
})

test('the same record added twice on purpose is refused the second time, and never told as stored', async () => {
  const { form, save } = open()
  await save()
  expect([records.length, closed]).toEqual([1, 0])
  form.money = '500'
  fates = ['refused', 'lost']
  await save()
  await save()
  expect([records.length, closed]).toEqual([1, 0])
  await save()
  expect([records.length, closed]).toEqual([2, 1])
})

test('what a colleague adds meanwhile does not pass for what got lost', async () => {
  const { form, save } = open()
  form.money = '800'
  fates = ['lost']
  await save()
  records.push({ id: 2, money: '300', date: '2026-12-24', urls: '', lines: [] })
  await save()
  expect(records.map(({ money }) => money)).toEqual(['500', '300', '800'])
})

test('what was stored though its answer got lost is stored once', async () => {
  const { form, save } = open()
  form.money = '800.00 '
  fates = ['unheard']
  // Found at once: the user hears of no failure.
  expect(await save()).toBeUndefined()
  expect([records.length, closed]).toEqual([2, 1])
})

test('what was corrected after a lost try is not taken for something older', async () => {
  const { form, save } = open()
  form.money = '800'
  fates = ['lost', 'lost']
  await save()
  // Its list is another one, in which the same stands already.
  form.money = '500'
  await save()
  expect([records.length, closed]).toEqual([1, 0])
  expect(await save()).toBeUndefined()
  expect([records.length, closed]).toEqual([2, 1])
})

test.each<[string, typeof looks, { changed?: boolean; listed?: typeof store.listed }, string]>([
  ['the earlier version is told of first', ['works', 'offline'], { changed: true }, '已保存，是否再提交一条'],
  ['a list that can not be read lets the user decide', ['refused'], {}, '可能已保存'],
  [
    'so does one whose rows tell nothing',
    [],
    { listed: { rows: async () => records, shows: ({ id }) => ({ id }) as object } },
    '可能已保存',
  ],
  ['so does a record that its writer can not read back', [], { listed: 'unseen' }, '可能已保存'],
])('after a lost answer %s', async (_, fatesOfLooks, { changed, listed }, question) => {
  looks = fatesOfLooks
  fates = ['unheard']
  const { form, save } = open({ listed })
  form.money = '800'
  await save()
  if (changed) form.money = '900'
  expect(await save(-1)).toContain(question)
  expect([records.length, closed]).toEqual([2, 0])
  expect(await save()).toContain(question)
  expect([records.length, closed]).toEqual([3, 1])
})

test('what the app itself refuses is no lost answer: nobody is asked about it', async () => {
  fates = ['unsent']
  const { form, save } = open({ listed: 'unseen' })
  form.money = '800'
  expect([await save(), await save()]).toEqual([undefined, undefined])
  expect([records.length, closed]).toEqual([2, 1])
})

test('two people change different fields and lines, and both stay, also after a lost answer', async () => {
  const { form, record, save } = open({ id: 1 })
  await expect.poll(() => record.state).toBe('ready')
  expect(form.money).toBe('500')
  form.date = '2026-12-25'
  form.lines.push({ text: '尾款' })
  form.urls += ',c.jpg'
  form.picker = 2
  Object.assign(records[0]!, {
    urls: 'a.jpg,b.jpg',
    money: '600',
    lines: [
      { id: 10, text: '首付' },
      { id: 11, text: '进度款' },
    ],
  })
  fates = ['unheard']
  await save()
  expect(closed).toBe(1)
  expect(records[0]).toMatchObject({ money: '600', date: '2026-12-25', urls: 'a.jpg,b.jpg,c.jpg' })
  expect(records[0]!.lines.map(({ text }) => text)).toEqual(['首付', '进度款', '尾款'])
})

test('of fields that only make sense together, all are those of the later one', async () => {
  const { form, record, save } = open({ id: 1, together: [['money', 'date']] })
  await expect.poll(() => record.state).toBe('ready')
  form.money = '700'
  Object.assign(records[0]!, { money: '600', date: '2026-12-31', urls: 'b.jpg' })
  await save()
  expect(records[0]).toMatchObject({ money: '700', date: '2026-12-24', urls: 'b.jpg' })
})

test('what a page that stays open changes back after a save is a change, too', async () => {
  const { form, record, save } = open({ id: 1 })
  await expect.poll(() => record.state).toBe('ready')
  for (const money of ['700', '500']) {
    form.money = money
    await save()
    expect(records[0]!.money).toBe(money)
    // Two taps that follow one another faster are one wish.
    await new Promise((resolve) => setTimeout(resolve, 400))
  }
})

test('a form saved as it was filled is not told as saved while the server refuses it', async () => {
  const { record, save } = open({ id: 1 })
  await expect.poll(() => record.state).toBe('ready')
  fates = ['lost', 'refused']
  await save()
  await save()
  expect([fates, closed]).toEqual([[], 0])
})
