// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { createApp, h, reactive } from 'vue'
import { clearStore, readStore, storedKeys, writeStore } from '@/platform/store'
import type { RouteName } from '@/platform/window'
import { OpenPage, pageKey } from '@/platform/window/openPage'
import { type ServerUserRecord, setUserStorage } from './currentUser'
import { type ParkedForm, parkedForm, useParkedForm } from './parkedForm'

interface Task {
  content: string
  people: string[]
  picture: string
}
const task = (content: string): Task => ({ content, people: [], picture: '' })
const store = parkedForm<Task>('taskback_data')
const picker = 'pages/application/task/task_needpeople' as RouteName

// The user is set after the clearing because that record lies in the same store, under 'userInfo'.
// Parked forms belong to a user, so each test starts as user 7.
beforeEach(() => {
  clearStore()
  setUserStorage({ id: 7 } as ServerUserRecord)
})

it('keeps the record in the form that other pages read, for its user and its flow', () => {
  const plain = parkedForm<Task>('virtualList', 'plain')
  for (const [parked, key] of [
    [store, 'taskback_data'],
    [plain, 'virtualList'],
  ] as [ParkedForm<Task>, string][]) {
    parked.write(task('甲'), 'task 1')
    parked.merge({ people: ['周'] })
    const record = { ...task('甲'), people: ['周'] }
    // By default the record is stored as the only item of a list; 'plain' stores it bare.
    expect(readStore(key)).toEqual(key === 'virtualList' ? record : [record])
    expect(parked.read()).toEqual(record)
    expect(parked.read('task 1')).toEqual(record)
    // A flow that differs from the one written gets nothing, while a read without a flow takes
    // what is there.
    expect(parked.read('task 2')).toBeUndefined()
  }
  setUserStorage({ id: 8 } as ServerUserRecord)
  expect(store.read()).toBeUndefined()
  store.merge({ people: ['吴'] })
  // Read straight from the store, since user 8 can't see the record: the merge must have left user
  // 7's people alone.
  expect(readStore<Task[]>('taskback_data')![0]!.people).toEqual(['周'])
})

it('keeps a form with several keys where its other pages look, and clears them together', () => {
  const project = parkedForm<Task>('CollectionList', { perUser: true, apart: { people: 'check_user_list' } })
  project.write({ ...task('甲'), people: ['周'] })
  expect(readStore('CollectionList7')).toEqual([{ content: '甲', picture: '' }])
  // Another page writes this key directly. The merge of `content` must not put the older people
  // back over it.
  writeStore('check_user_list', ['周', '吴'])
  project.merge({ content: '乙' })
  expect(project.read()).toEqual({ ...task('乙'), people: ['周', '吴'] })
  project.clear()
  expect(storedKeys()).toEqual(['userInfo'])
})

/** A form page, opened, with its parked form. */
function openForm() {
  const page = new OpenPage({ path: 'pages/application/task/build_task' }, {}, undefined)
  const form = reactive(task(''))
  let parked: ReturnType<typeof useParkedForm<Task>>
  const setup = () => {
    parked = useParkedForm(store, form)
    return () => h('div')
  }
  // The page is provided before mounting, because `useParkedForm` runs in `setup` and needs it
  // there. Mounting runs `setup` at once, so `parked` is set when the function returns.
  createApp({ setup }).provide(pageKey, page).mount(document.createElement('div'))
  page.mounted = true
  page.setShown(true)
  return { page, form, parked: parked! }
}

it('takes up what the picker changed, once, and nothing else', async () => {
  const { page, form, parked } = openForm()
  form.content = '盘点'
  const back = parked.open(picker)
  page.setShown(false)
  // This stands for the picker. Only `people` differs from what was parked, so only that is taken
  // up; the parked `picture` is still empty and must not replace 'a.jpg'.
  store.merge({ people: ['周'] })
  // An upload ends while the picker is open.
  form.picture = 'a.jpg'
  page.setShown(true)
  await back
  expect(form).toEqual({ content: '盘点', people: ['周'], picture: 'a.jpg' })

  // A second return without a picker must not bring the earlier choice back into the emptied
  // field.
  form.people = []
  page.setShown(false)
  page.setShown(true)
  expect(form.people).toEqual([])
})

it('starts a fresh form without what an abandoned one left', () => {
  const abandoned = openForm()
  void abandoned.parked.open(picker)
  expect(store.read()).toBeDefined()
  // Opening a new form is enough to drop the record, though the abandoned page was never closed.
  openForm()
  expect(store.read()).toBeUndefined()

  const closed = openForm()
  void closed.parked.open(picker)
  closed.page.close()
  // Looks at the key itself, to show that closing removes the record and doesn't just hide it from
  // `read`.
  expect(readStore('taskback_data')).toBeUndefined()
})
