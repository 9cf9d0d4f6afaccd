import { reactive } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from './action'
import type { Documents, Pictures } from './attachments'
import { agrees, differs, withOthersChanges } from './changes'
import { keepFresh } from './dates'
import type { Id } from './people'
import { type LoadedRecord, useRecord } from './record'
import { Refusal } from './request'
import { type Addition, useStoreOnce } from './storeOnce'
import { written } from './texts'

/**
 * What a record tells to fill its form: each field, as one that it lacked would stand there empty, and the next save would
 * erase it. Only what no record knows, such as which picker was open, is optional in the form.
 */
export type EveryField<Fields> = { [Field in keyof Fields]: unknown }

/** How a stored record is changed. */
export interface Change<Fields, Stored extends EveryField<Fields> = Fields> {
  /** The record as it is now; nothing where it can't be found: then it is saved as it was filled. */
  read: (id: Id) => Promise<Stored | undefined>
  change: (id: Id, fields: Fields) => Promise<unknown>
}

/** All that an area says of a record which its people make and change. */
export type RecordStore<Fields, Row = unknown, Stored extends EveryField<Fields> = Fields> = Addition<Fields, Row> &
  Change<Fields, Stored>

interface RecordFormOptions<Fields> {
  /** Of the record that is changed; without one the form makes a new one. */
  id?: Id | undefined
  /** The record as the page below shows it already; else it is read when the form opens. */
  known?: EveryField<Fields> | undefined
  /** What the form of a new record begins with. */
  fresh: Fields
  /** What the user attaches, by the field that names it: in a list or, of pictures, joined in a text. */
  attached?: { [Field in keyof Fields]?: Pictures | Documents }
  /** Texts that join several things with ",": each of them counts by itself. */
  joined?: (keyof Fields)[]
  /** Fields that only make sense together, such as a vehicle's state and its user: who changes one has set all. */
  together?: (keyof Fields)[][]
  /** What the user reads while a field is empty, in the order of the form; or a function that finds out. */
  required?: { [Field in keyof Fields]?: string } | ((form: Fields) => string | false | undefined)
  /** Tells in a dialog what is missing. */
  dialog?: boolean
  /** What the user reads once it is stored. */
  done?: string
  /** What follows; the page closes, where nothing is told. */
  after?: (sent: Fields) => unknown
}

/** A change that got no answer: the form as it was then, and the record before the first try. */
interface LostChange<Fields, Stored> {
  typed: Fields
  before: Stored | undefined
}

/**
 * The one way to write a record: reads it, fills the form, says what is missing, waits for what is attached, keeps what
 * others have changed meanwhile, stores it once though an answer gets lost, and closes the page. `form` is what the rows
 * show and change; `record` stands above them in a `LoadState`, and holds what the form has no field for.
 */
export function useRecordForm<Fields extends object, Stored extends EveryField<Fields>, Row>(
  store: Addition<Fields, Row> | Change<Fields, Stored> | RecordStore<Fields, Row, Stored>,
  options: RecordFormOptions<Fields>,
): {
  form: Fields
  record: LoadedRecord<Stored | undefined>
  save: () => Promise<void>
  /** The form as it stands, for a deletion that sends it too. Refuses while something is missing. */
  checked: () => Fields
} {
  const { id = '', fresh, required = {} } = options
  const attached = Object.entries(options.attached ?? {}) as [keyof Fields, Pictures | Documents][]
  const page = usePage()
  const form = reactive(copyOf(fresh)) as Fields
  const add = 'add' in store ? useStoreOnce(store) : undefined
  /** The form as it was filled. */
  let filled = fresh
  let lost: LostChange<Fields, Stored> | undefined

  if (id === '') keepFresh(form, () => attached.some(([, files]) => files.items.length > 0))

  /** A new record has nothing to load. */
  const record = useRecord(async () => {
    if (id === '' || !('read' in store)) return undefined
    const stored = (options.known as Stored | undefined) ?? (await store.read(id))
    if (stored) filled = fieldsOf(fresh, stored)
    Object.assign(form, copyOf(filled))
    for (const [field, files] of attached) files.fill(form[field] as never)
    return stored
  })

  async function change({ read, change }: Change<Fields, Stored>, fields: Fields): Promise<void> {
    const now = await read(id)
    if (lost && hasArrived(lost, now)) {
      // What the last try brought is no change any more.
      filled = lost.typed
      lost = undefined
      if (!differs(fields, filled)) return
    }
    try {
      await change(id, now ? merged(fields, now) : fields)
    } catch (error) {
      if (!(error instanceof Refusal && error.unsure)) throw error
      lost = { typed: fields, before: lost ? lost.before : now }
      if (!hasArrived(lost, await read(id).catch(() => undefined))) throw error
    }
    lost = undefined
    // Some pages stay: what is then changed back is a change, too.
    filled = fields
  }

  /** The record says now what was typed, and didn't before. */
  function hasArrived({ typed, before }: LostChange<Fields, Stored>, now: Stored | undefined): boolean {
    if (!now || !before) return false
    // What neither tells isn't stored, such as which picker was open.
    const told = (Object.keys(typed) as (keyof Fields)[]).filter((field) => (before[field] ?? now[field]) !== undefined)
    const says = (record: Stored) => {
      const [wanted, found] = [merged(typed, record), fieldsOf(fresh, record)]
      return told.every((field) => agrees(wanted[field], found[field] ?? null))
    }
    return says(now) && !says(before)
  }

  /** What a text joins counts one by one, too; of a single picture, the newest stays. */
  function merged(fields: Fields, now: Stored): Fields {
    const pictures = attached
      .filter(([field, files]) => typeof fresh[field] === 'string' && !('single' in files && files.single))
      .map(([field]) => field)
    const joined = [...pictures, ...(options.joined ?? [])]
    const apart = (record: Fields): Fields => {
      const lists = joined.map((field) => [field, String(record[field]).split(',').filter(Boolean)])
      return { ...record, ...Object.fromEntries(lists) }
    }
    const both = withOthersChanges(apart(fields), apart(filled), apart(fieldsOf(fresh, now)))
    for (const field of joined) both[field] = alike(fresh[field], both[field])
    for (const set of options.together ?? []) {
      if (set.some((field) => differs(fields[field], filled[field])))
        for (const field of set) both[field] = fields[field]
    }
    return both
  }

  const send = useAction(
    async () => {
      const fields = copyOf(form)
      for (const [field, files] of attached) {
        const named = 'entries' in files ? await files.entries() : await files.addresses()
        fields[field] = alike(fresh[field], named)
      }
      if (id === '') await add!(fields)
      else await change(store as Change<Fields, Stored>, fields)
      for (const [, files] of attached) if ('afterSave' in files) await files.afterSave()
      if (options.done) page.toast('right', options.done)
      if (options.after) await options.after(fields)
      else page.navigateBack()
    },
    { mask: true },
  )

  const firstMissing = (texts: { [Field in keyof Fields]?: string }) =>
    (Object.keys(texts) as (keyof Fields)[]).filter((field) => isEmpty(form[field])).map((field) => texts[field])[0]

  const missing = () => (typeof required === 'function' ? required(form) : firstMissing(required))

  async function save(): Promise<void> {
    const problem = missing()
    if (!problem) await send()
    else if (options.dialog) await page.alert({ message: problem })
    else page.toast('none', problem)
  }

  function checked(): Fields {
    const problem = missing()
    if (problem) throw new Refusal(problem)
    return copyOf(form)
  }

  return { form, record, save, checked }
}

/** Later changes of the form don't touch it. */
const copyOf = <Fields>(form: Fields) => JSON.parse(JSON.stringify(form)) as Fields

/** What a record has in the fields of a form. Older ones hold a prompt, or a word for nothing, where there is no value. */
function fieldsOf<Fields extends object>(fresh: Fields, stored: EveryField<Fields>): Fields {
  const fields = (Object.keys(fresh) as (keyof Fields)[]).map((field) => {
    const value = stored[field]
    return [field, !isEmpty(value) ? value : typeof fresh[field] === 'string' ? '' : fresh[field]]
  })
  return Object.fromEntries(fields) as Fields
}

/** A list, joined where the field holds a text. */
const alike = <Value>(field: Value, list: unknown) => (typeof field === 'string' ? String(list) : list) as Value

function isEmpty(value: unknown): boolean {
  if (value === undefined || value === null) return true
  if (Array.isArray(value)) return !value.length
  const chosen = Object(value) as { id?: unknown }
  return 'id' in chosen ? written(chosen.id) === '' : typeof value !== 'object' && written(value) === ''
}
