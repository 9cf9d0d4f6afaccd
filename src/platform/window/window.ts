import { markRaw, nextTick } from 'vue'
import { Address } from './address'
import { fetchParts, idle, loadPage, loadPagesBy } from './loading'
import { OpenPage } from './openPage'
import { readReference, toTexts } from './reference'
import { cover, drop, move, stack, topPage, view } from './screen'
import type { PageLoader, Question, RouteName, RouteRecord, RouteValues, TabBarEntry } from './types'

interface WindowSetup {
  routes: readonly RouteRecord[]
  tabBar: readonly TabBarEntry[]
  load: PageLoader
  /** Whether the user may open this route by its address; every one when left out. */
  mayOpen?: (path: string) => boolean
  /** What a page hands on to the page that it opens, without naming it. */
  handOn?: (from: { path: string; values: Record<string, string> }, to: string) => RouteValues
}

let setup: Pick<WindowSetup, 'mayOpen' | 'handOn'> = {}
let records = new Map<string, RouteRecord>()
let address: Address
let foreground = true

// Navigations queue: two in a row both happen, in their order.
let queue: Promise<unknown> = Promise.resolve()

function enqueue<T>(work: () => T): Promise<T> {
  const result = queue.then(work)
  queue = result.then(settle, settle)
  return result
}

/** Gives every page its place after a navigation: shown, hidden, in the address. */
async function settle(): Promise<void> {
  await nextTick()
  const top = topPage()
  for (const page of [...view.tabs, ...view.pages]) if (page !== top) page.setShown(false)
  if (foreground) top?.setShown(true)
  cover()
  const under = view.tab.value ? [view.tab.value] : []
  const places = [...under, ...stack()].map((page) => ({ path: page.route.path, values: page.values }))
  const asked = stack().some(({ answer }) => answer)
  if (places.length) address.follow(places, asked)
}

/** Lets the address tell again what shows. */
export const updateAddress = (): void => void enqueue(() => {})

function create(record: RouteRecord, values: Record<string, string>, handover: unknown): OpenPage {
  const page = markRaw(new OpenPage(record, values, handover))
  void loadPage(page)
  return page
}

/** Puts a new page above the open ones, or right above one of them. */
function push({ record, values }: Target, handover?: unknown, above = view.pages.at(-1)): OpenPage {
  const page = create(record, values, handover)
  view.pages.splice(above ? view.pages.indexOf(above) + 1 : 0, 0, page)
  return page
}

function showTab(record: RouteRecord): void {
  let page = view.tabs.find((tab) => tab.route === record)
  if (!page) view.tabs.push((page = create(record, {}, undefined)))
  else if (page.state.fault) void loadPage(page)
  // What lies open over a tab, such as a menu, isn't there any more when the user comes back.
  const left = view.tab.value
  if (left !== page) left?.closeOpened()
  view.tab.value = page
  if (view.tabs.length === 1) void readyTabs()
}

/** Makes the other tabs while the phone is idle, so that the first tap on one only has to show it. */
async function readyTabs(): Promise<void> {
  for (const { path } of view.tabBar) {
    await idle()
    const record = records.get(path)!
    // Meanwhile the user may have opened it, or have signed out.
    if (!view.tab.value || view.tabs.some((tab) => tab.route === record)) continue
    view.tabs.push(create(record, {}, undefined))
    cover()
  }
  await fetchParts()
}

function close(pages: OpenPage[], motion: 'leave' | 'replaced'): void {
  // Only the top one is seen to leave.
  for (const page of pages.slice(0, -1)) {
    page.close()
    drop(page)
  }
  const top = pages.at(-1)
  if (top) {
    top.close()
    move(top, motion)
  }
}

export interface Target {
  record: RouteRecord
  values: Record<string, string>
}

/** Finds the route that a reference names; its own query and the given values arrive together. */
export function findTarget(reference: string, values: RouteValues = {}): Target | undefined {
  const place = readReference(reference, topPage()?.route.path ?? '')
  const record = records.get(place.path)
  if (!record) console.warn(`No route is called "${place.path}", as "${reference}" names it.`)
  return record && { record, values: { ...place.values, ...toTexts(values) } }
}

export const handedOn = ({ route, values }: OpenPage, to: string): RouteValues | undefined =>
  setup.handOn?.({ path: route.path, values }, to)

/** Opens the page on top of the current one. A tab, or a path that isn't in the route table, opens nothing. */
export function open(
  target: Target | undefined,
  handover?: unknown,
  prepare?: (page: OpenPage) => void,
): Promise<boolean> {
  return enqueue(() => {
    if (!target || target.record.tab) return false
    const page = push(target, handover)
    move(page, 'enter')
    prepare?.(page)
    return true
  })
}

/** Puts the page in the place of that in front, or of a given one; what has opened above it meanwhile stays. */
export function replace(target: Target | undefined, handover?: unknown, from?: OpenPage): Promise<boolean> {
  return enqueue(() => exchange(target, handover, from))
}

function exchange(target: Target | undefined, handover?: unknown, from?: OpenPage): boolean {
  if (!target || target.record.tab) return false
  const old = upTo(from).slice(-1)
  move(push(target, handover, old[0]), 'enter')
  close(old, 'replaced')
  return true
}

/** Closes every page, the tabs too, and opens this one, a tab or not; `between` runs while none is open. */
export function relaunch(target: Target | undefined, between?: () => unknown): Promise<boolean> {
  return enqueue(() => {
    if (!target) return false
    const old = stack()
    for (const page of [...view.tabs.splice(0), ...old]) page.close()
    between?.()
    view.tab.value = undefined
    if (target.record.tab) showTab(target.record)
    else push(target)
    close(old, target.record.tab ? 'leave' : 'replaced')
    return true
  })
}

/** Shows a tab; the pages above the tabs close. */
export function showTabOf(target: Target | undefined): Promise<boolean> {
  return enqueue(() => {
    if (!target?.record.tab) return false
    showTab(target.record)
    close(stack(), 'leave')
    return true
  })
}

/** The open pages up to this one; all of them when it isn't among them. */
function upTo(from?: OpenPage): OpenPage[] {
  const pages = stack()
  return pages.slice(0, (from && pages.indexOf(from) + 1) || pages.length)
}

/**
 * Closes the given number of pages, from this one down. What has opened above it meanwhile stays: somebody may read a
 * new message while the form below is still being saved.
 */
export function back(count = 1, from?: OpenPage): Promise<boolean> {
  return enqueue(() => {
    const pages = upTo(from)
    // Without tabs below (on the sign-in page) the lowest page stays.
    const closing = pages.slice(Math.max(view.tab.value ? 0 : 1, pages.length - count))
    close(closing, 'leave')
    return closing.length > 0
  })
}

/** Closes the pages from this one down to the nearest of a route; without one, puts the route in this one's place. */
export function unwind(target: Target | undefined, from?: OpenPage): Promise<boolean> {
  if (target?.record.tab) return showTabOf(target)
  return enqueue(() => {
    const pages = upTo(from)
    const at = pages.findLastIndex((page) => page.route === target?.record)
    if (at < 0) return exchange(target, undefined, from)
    close(pages.slice(at + 1), 'leave')
    return true
  })
}

/**
 * Remembers on which pages something is being sent. The returned function goes back to the one where it was refused
 * since, and tells whether there is one.
 */
export function followSending(): () => Promise<boolean> {
  const sending = stack().filter(({ actions }) => actions.underWay)
  return () =>
    enqueue(() => {
      const refused = sending.findLast(({ alive, actions }) => alive && actions.refused)
      if (refused) close(stack().slice(stack().indexOf(refused) + 1), 'leave')
      return refused !== undefined
    })
}

let leaveApp = () => address.leave()

/** The Escape key at a desk: closes what lies open over the page, as a back press does, but never the page. */
export function pressEscape(event: KeyboardEvent): void {
  const top = topPage()
  const open = top?.state.questions.length || top?.state.preview || [...(top?.popups ?? [])].some(({ value }) => value)
  if (event.key !== 'Escape' || event.keyCode === 229 || !open) return
  // Vant's dialogs would answer it, too.
  event.stopPropagation()
  void pressBack()
}

/** Lets the page in front read its records again, as if the user had just come back to it; what runs there goes on. */
export function showAgain(): void {
  const top = topPage()
  if (top?.shown) top.raise('show')
}

/** The phone's back key, the arrow in the title bar or a swipe from the edge: the page may consume it. */
export async function pressBack(): Promise<void> {
  await queue
  const top = topPage()
  const giveUp = top?.actions.masks.at(-1)?.giveUp
  if (top?.state.questions.length) top.state.questions.shift()?.resolve(-1)
  else if (top?.state.preview) top.state.preview = undefined
  else if (giveUp) giveUp()
  else if (top && !top.actions.holdPage && !top.consumesBack()) {
    top.actions.turnAway(true)
    if (!(await back())) leaveApp()
  }
  // A browser's key has moved the address already.
  updateAddress()
}

/** Whether the user sees the app; also true before it has been shown for the first time. */
export const inForeground = () => foreground

/** The app went to the background or came back: the page in front hides and shows with it. */
export function setForeground(value: boolean): void {
  foreground = value
  topPage()?.setShown(value)
}

/** Called once the page's controls stand. */
export function mounted(page: OpenPage): void {
  // What it was made of is gone again when it couldn't be drawn.
  if (!page.component.value) return
  page.mounted = true
  if (!page.alive) return
  if (foreground && page === topPage()) page.setShown(true)
  page.raise('ready')
  page.tapEarly()
}

/** Prepares the window layer; the first page opens with `openFirst`. */
export function startWindow(options: WindowSetup & { leaveApp?: () => void }): void {
  setup = options
  loadPagesBy(options.load)
  records = new Map(options.routes.map((record) => [record.path, record]))
  view.tabBar = options.tabBar
  leaveApp = options.leaveApp ?? leaveApp
  address = new Address(
    () => void pressBack(),
    (place) => openTyped(place.path, place.values),
  )
  document.addEventListener('visibilitychange', () => setForeground(document.visibilityState === 'visible'))
}

const formLost: Question = {
  title: '提示',
  message: '页面已刷新，未提交的内容没有保留，请返回重新填写。',
  options: ['确定'],
  form: 'dialog',
  resolve() {},
}

/** Opens the page that the address names, else the first tab; nothing when the start has opened a page already. */
export function openFirst(): Promise<void> {
  return enqueue(() => {
    if (topPage()) return
    const first = records.get(view.tabBar[0]!.path)!
    const place = address.typed()
    const record = (place && records.get(place.path)) ?? first
    showTab(record.tab ? record : first)
    if (record.tab) return
    const page = push({ record, values: place!.values })
    if (!address.wasAsked()) return
    // What is chosen here now reaches no form, and its user would believe that it did. A further reload tells it again.
    page.answer = () => {}
    page.state.questions.push(formLost)
  })
}

function openTyped(path: string, values: Record<string, string>): void {
  if (setup.mayOpen?.(path) === false) updateAddress()
  else void openRoute(path as RouteName, values)
}

/**
 * Opens a page on top of whatever shows, or `instead` of the page in front, or a tab; at the start of the app not before
 * the first page.
 */
export function openRoute(path: RouteName, values?: RouteValues, instead = false): Promise<boolean> {
  const target = findTarget(`/${path}`, values)
  if (target?.record.tab) return showTabOf(target)
  return instead ? replace(target) : open(target)
}
