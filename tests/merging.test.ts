// @vitest-environment happy-dom
/**
 * Two people change the same record, or each add one, by forms on a small server in memory. Answers get lost, people tap
 * again, and the server writes values in its own manner. What stands there in the end is held against what both have
 * done. The tries are random, and the same at each run; `RUNS=30000 SEED=2` looks further.
 */
import { setImmediate } from 'node:timers'
import { expect, test, vi } from 'vitest'
import { toRaw } from 'vue'
import { type RecordStore, useRecordForm } from '@/pages/service/recordForm'
import { Refusal } from '@/pages/service/request'
import { inPage } from './inPage'

const { SEED = '1', RUNS = '1500' } = process.env
type Fields = Record<string, unknown>

// The record, and its form

const someone = (n: number) => ({ id: n, name: `P${n}` })
const line = (n: number) => ({ money: `${n}`, day: `2027-01-${10 + (n % 20)}`, taxed: '' })
const item = (n: number) => ({ content: `text ${n}` })
const supplier = (n: number) => ({ id: n, name: `S${n}`, payments: [line(n + 1), line(n + 2)] })
const start = (): Fields => ({
  name: 'start',
  money: '5',
  day: '2026-01-05',
  taxed: 'true',
  manager: someone(9),
  people: [someone(1), someone(2), someone(3)],
  dates: [someone(4), someone(5), someone(6)],
  lines: [line(1), line(2), line(3)],
  items: [item(1), item(2), item(3)],
  suppliers: [supplier(50), supplier(60)],
  urls: 'a.jpg,b.jpg',
})
const nothing = { name: '', money: '', day: '', taxed: '', manager: { id: '', name: '' }, urls: '' }
const lists = { people: [], dates: [], lines: [], items: [], suppliers: [] }
/** It proposes a day, begins one list with an empty line and another as undefined. */
const proposed = { day: '2026-12-24', dates: undefined, lines: [{ money: '', day: '', taxed: '' }] }
const fresh = (): Fields => structuredClone({ ...nothing, ...lists, ...proposed })

// What happens. A number in a path is the place that an entry had at the start, or the number of a new one.

const fates = ['answered', 'lost before', 'lost after', 'offline before', 'offline after'] as const
type Fate = (typeof fates)[number]
type Path = (string | number)[]
type Step = { who: 'A' | 'B'; path?: Path; to?: unknown; tap?: Fate }
const manners: Record<string, (value: unknown, name: string) => unknown> = {
  'amounts as 5.00': (value, name) => (name === 'money' && value ? Number(value).toFixed(2) : value),
  'no amount as 0.00': (value, name) => (name === 'money' && !value ? '0.00' : value),
  'days with hours': (value, name) => (name === 'day' && value ? `${String(value).slice(0, 10)} 00:00:00` : value),
  'open choice as false': (value, name) => (name === 'taxed' && !value ? 'false' : value),
  'nothing as null': (value) => (value === '' ? null : value),
  'nothing left out': (value) => (value === '' ? undefined : value),
  'keeps empty lines': (value) => value,
  'numbers the lines': (value) => value,
  'rows show less': (value) => value,
  'newest on the last page': (value) => value,
}
interface Scenario {
  adds: boolean
  /** Fields in which the record has nothing at the start. */
  empty: string[]
  server: string[]
  steps: Step[]
}

let chance = Number(SEED)
const random = (below: number) => {
  chance = (Math.imul(chance, 1664525) + 1013904223) >>> 0
  return Math.floor((chance / 2 ** 32) * below)
}
const pick = <T>(list: readonly T[]): T => list[random(list.length)]!

function anEdit(n: number, focus: number): { path: Path; to?: unknown } {
  /** One of the start, or one that was just added. */
  const old = pick([0, 1, 2, n - 1, n - 2])
  const inLines = (path: Path) =>
    pick([
      { path: [...path, old, 'money'], to: `${n}` },
      { path: [...path, old, 'day'], to: `2028-02-${n}` },
      { path: [...path, old, 'taxed'], to: 'true' },
      { path: [...path, old] },
      { path: [...path, n], to: line(n) },
    ])
  const kinds = [
    () => ({ path: [pick(['name', 'money'])], to: pick([`${n}`, '']) }),
    () => ({ path: ['day'], to: pick([`2028-02-${n}`, '']) }),
    () => ({ path: ['manager'], to: someone(n) }),
    () => pick([{ path: ['people', n], to: someone(n) }, { path: ['people', old] }]),
    () => pick([{ path: ['dates', n], to: someone(n) }, { path: ['dates', old] }]),
    () => inLines(['lines']),
    () => inLines(['lines']),
    () => inLines(['suppliers', random(2), 'payments']),
    () => pick([{ path: ['suppliers', n], to: supplier(n * 10) }, { path: ['suppliers', old] }]),
    () => pick([{ path: ['items', old, 'content'], to: `text ${n}` }, { path: ['items', old] }]),
    () => ({ path: ['items', n], to: pick([item(n), { content: '' }]) }),
    () => pick([{ path: ['urls', `${n}.jpg`], to: 'added' }, { path: ['urls', 'a.jpg'] }]),
  ]
  return kinds[focus % kinds.length]!()
}

/** People touch different things; or the same field where no answer gets lost: then who saves last wins. */
function clash(one: Step, other: Step, lossless: boolean): boolean {
  if (!one.path || !other.path || one.who === other.who) return false
  const length = Math.min(one.path.length, other.path.length)
  if (String(one.path.slice(0, length)) !== String(other.path.slice(0, length))) return false
  return !(lossless && one.path.length === other.path.length && one.to && other.to)
}

function scenario(): Scenario {
  const steps: Step[] = []
  const lossless = random(3) === 0
  // Two kinds of edits in each try, so that people meet.
  const focus = [random(1000), random(1000)]
  for (let n = 10, left = 2 + random(6); left > 0; left--, n++) {
    const who = pick(['A', 'A', 'B'] as const)
    const step: Step = random(4)
      ? { who, ...anEdit(n, pick(focus)) }
      : { who, tap: lossless ? 'answered' : pick(fates) }
    if (!steps.some((other) => clash(step, other, lossless))) steps.push(step)
  }
  const some = (all: object, share: number) => Object.keys(all).filter(() => random(100) < share)
  return { adds: random(3) === 0, empty: some(start(), 15), server: some(manners, 20), steps }
}

// What a record says, without the server's manners and the ids that it gives

const plain = (value: unknown, name: string) =>
  name === 'money' ? Number(value) : name === 'day' ? String(value ?? '').slice(0, 10) : value === 'false' ? '' : value
const text = (entry: unknown): string =>
  JSON.stringify(entry, (name, value) =>
    name === 'id' || Array.isArray(value) ? undefined : plain(value, name) || undefined,
  )
const says = (entry: unknown) => ![undefined, '{}'].includes(text(entry))

function facts(record: object, above = ''): string[] {
  const inOrder = Object.entries(record).toSorted(([one], [other]) => one.localeCompare(other))
  return inOrder.flatMap(([name, value]) => {
    const one = value && typeof value === 'object' ? value : { [name]: value }
    const list: Fields[] = name === 'urls' ? String(value ?? '').split(',') : Array.isArray(value) ? value : [one]
    return list.filter(says).flatMap((entry) => {
      const within = Object.entries(entry).filter(([, part]) => Array.isArray(part))
      return [`${above}${name}: ${text(entry)}`, ...facts(Object.fromEntries(within), `${above}${name} ${entry.name} `)]
    })
  })
}
const without = (list: string[], others: string[]) => {
  const left = [...others]
  return list.filter((fact) => !left.includes(fact) || !left.splice(left.indexOf(fact), 1))
}

/** Which entry is which: only the check knows. */
const places = new WeakMap<object, string | number>()
function mark(value: unknown): void {
  if (Array.isArray(value)) value.filter(says).forEach((entry, place) => places.set(toRaw(entry), place))
  if (value && typeof value === 'object') Object.values(value).forEach(mark)
}
function edit(fields: Fields, [name, place, ...rest]: Path, to: unknown): void {
  if (place === undefined) fields[name!] = structuredClone(to)
  else if (name === 'urls') {
    const others = String(fields.urls ?? '')
      .split(',')
      .filter((url) => url && url !== place)
    fields.urls = (to ? [...others, place] : others).join()
  } else {
    const list = ((fields[name!] as Fields[] | undefined) ??= [])
    const at = list.findIndex((entry) => places.get(toRaw(entry)) === place)
    if (rest.length) return at < 0 ? undefined : edit(list[at]!, rest, to)
    if (at >= 0) return void list.splice(at, 1)
    if (!to) return
    const added = structuredClone(to) as Fields
    mark(added)
    places.set(added, place)
    // An empty line is filled in first.
    const open = list.findIndex((entry) => !places.has(toRaw(entry)))
    list.splice(open < 0 ? list.length : open, open < 0 ? 0 : 1, added)
  }
}

/** Plays it, and tells each fault with what shows it. */
async function play({ adds, empty, server, steps }: Scenario) {
  const has = (manner: string) => server.includes(manner)
  let numbers = 100
  const kept = (fields: object): Fields =>
    JSON.parse(JSON.stringify(fields), (_, value) => {
      if (!Array.isArray(value)) return value
      const list = has('keeps empty lines') ? value : value.filter(says)
      return has('numbers the lines') && typeof list[0] === 'object'
        ? list.map((entry) => ({ id: ++numbers, ...entry }))
        : list
    })
  const written = (record: unknown) =>
    JSON.parse(
      JSON.stringify(record, (name, value) => server.reduce((now, manner) => manners[manner]!(now, name), value)),
    )
  const emptied = Object.fromEntries(Object.entries({ ...nothing, ...lists }).filter(([name]) => empty.includes(name)))
  const first = kept({ ...start(), ...emptied, id: 1 })
  const before = facts(first)
  let records = [{ ...start(), id: 3 }, { ...start(), id: 2 }, first]

  /** What becomes of the next record that is sent; the network stays as it was then. */
  let [next, fate]: Fate[] = ['answered', 'answered']
  const online = () => {
    if (fate!.startsWith('offline')) throw new Refusal('网络错误', 0)
  }
  async function write(work: () => void): Promise<void> {
    fate = next
    if (!fate!.endsWith('before')) work()
    if (fate !== 'answered') throw new Refusal('网络错误', 0)
  }
  const page = () => (has('newest on the last page') ? records.toReversed() : records).slice(0, 3)
  const store: RecordStore<Fields, Fields> = {
    read: async (id) => (online(), written(records.find((one) => one.id === id))),
    add: (fields) => write(() => (records = [{ ...kept(fields), id: records.length + 1 }, ...records])),
    change: (id, fields) =>
      write(() => (records = records.map((one) => (one.id === id ? { ...kept(fields), id } : one)))),
    listed: {
      rows: async () => (online(), { rows: page(), pages: 2 }),
      shows: (row) => ({
        ...written(row),
        ...(has('rows show less') ? { people: [], urls: '' } : {}),
      }),
    },
  }

  const wrong = new Map<string, string>()
  const truth = structuredClone(first)
  mark(truth)
  let saved = 0
  async function open(who: 'A' | 'B') {
    let [closed, lost] = [false, false]
    const own = () => records.filter(({ name }) => String(name).startsWith(who)).length
    const { result, page } = inPage(() =>
      useRecordForm(store, { id: adds ? '' : 1, fresh: fresh(), joined: ['urls'], after: () => (closed = true) }),
    )
    while (result.record.state !== 'ready') await new Promise(setImmediate)
    mark(toRaw(result.form))
    const done: Step[] = []
    async function tap(coming: Fate): Promise<void> {
      ;[next, fate] = [coming, 'answered']
      if (adds) result.form.name = who
      let waits = true
      const saving = result.save().finally(() => (waits = false))
      for (; waits; await new Promise(setImmediate)) {
        const question = page.state.questions.shift()
        if (!question) continue
        if (!lost) wrong.set('a question though no answer got lost', '')
        // They look for themselves, and want it once.
        if (own()) closed = true
        question.resolve(own() ? -1 : 0)
      }
      await saving
      lost ||= fate !== 'answered'
      if (!closed) return
      saved++
      for (const { path, to } of done as { path: Path; to: unknown }[]) edit(truth, path, to)
      if (adds && own() !== 1) wrong.set(own() ? 'a new record stands there twice' : 'told as stored, and is not', '')
    }
    return async (step?: Step) => {
      for (let taps = 0; !step && !closed && taps < 3; taps++) await tap('answered')
      if (!step && !closed) wrong.set('can not be saved', '')
      if (!step || closed) return
      if (step.tap) return tap(step.tap)
      done.push(step)
      edit(result.form, step.path!, step.to)
    }
  }
  const people = { A: await open('A'), B: await open('B') }
  for (const step of steps) await people[step.who](step)
  for (const who of ['A', 'B'] as const) if (steps.some((step) => step.who === who)) await people[who]()
  if (adds || !saved) return wrong

  const [want, have] = [facts(truth), facts(records.find(({ id }) => id === 1)!)]
  const [missing, extra] = [without(want, have), without(have, want)]
  const field = (fact: string) => fact.split(':')[0]!.replace(/ S\d+/g, '')
  const near = (list: string[], fact: string) => list.filter((other) => field(other) === field(fact))
  for (const fact of missing) wrong.set(`lost: ${field(fact)}`, `${near(missing, fact)} instead: ${near(extra, fact)}`)
  for (const fact of extra) {
    if (near(extra, fact).length <= near(missing, fact).length) continue
    wrong.set(`${before.includes(fact) ? 'back again' : 'doubled'}: ${field(fact)}`, near(extra, fact).join())
  }
  // Where both have added entries, either may come first.
  const adders = new Set(steps.flatMap(({ who, to }) => (typeof to === 'object' || to === 'added' ? who : [])))
  const moved = adders.size < 2 && !missing.length && !extra.length && have.find((fact, at) => fact !== want[at])
  if (moved) wrong.set(`in another order: ${field(moved)}`, near(have, moved).join())
  return wrong
}

test('nothing that people write is lost, doubled or stored unasked', async () => {
  let clock = 0
  // Two taps that follow one another faster are one wish.
  const now = vi.spyOn(performance, 'now').mockImplementation(() => (clock += 1000))
  for (let run = 0; run < Number(RUNS); run++) {
    const tried = scenario()
    expect(Object.fromEntries(await play(tried)), JSON.stringify(tried)).toEqual({})
  }
  now.mockRestore()
}, 3_600_000)
