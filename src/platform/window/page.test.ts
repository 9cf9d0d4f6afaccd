// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import { reLaunch } from './front'
import { onHide, onReturn } from './hooks'
import { OpenPage, pageKey } from './openPage'
import { handleOf } from './page'
import { stack, topPage, view } from './screen'
import type { RouteName } from './types'
import { openRoute, setForeground, showAgain, startWindow } from './window'

it('a page that is to read its records again does not count as left', () => {
  const page = new OpenPage({ path: 'pages/news/home' }, {}, undefined)
  const heard: string[] = []
  const setup = () => {
    onReturn(() => heard.push('returned'))
    onHide(() => heard.push('hidden'))
    return () => h('div')
  }
  createApp({ setup }).provide(pageKey, page).mount(document.createElement('div'))
  view.tab.value = page
  page.mounted = true
  page.setShown(true)
  expect(heard).toEqual([])
  showAgain()
  expect(heard).toEqual(['returned'])
  setForeground(false)
  showAgain()
  setForeground(true)
  expect(heard).toEqual(['returned', 'hidden', 'returned'])
})

it('a page that moves on while another one is in front leaves that where it is', async () => {
  const [home, form, result, message] = [
    'pages/application/task/task_home',
    'pages/application/task/build_task',
    'pages/application/task/task_details',
    'pages/news/chatroom',
  ] as const
  startWindow({
    routes: [home, form, result, message].map((path) => ({ path })),
    tabBar: [],
    load: () => () => Promise.resolve({ default: { render: () => null } }),
  })
  const open = async (path: RouteName) => {
    await openRoute(path)
    return handleOf(topPage()!)
  }
  const routes = () => stack().map((page) => page.route.path)

  await open(home)
  const saved = await open(form)
  await open(message)
  saved.redirectTo(result, { id: 1 })
  await expect.poll(routes).toEqual([home, result, message])

  // Where a flow ends is looked up once the navigation before it has happened.
  await open(form)
  const finished = await open(form)
  finished.navigateBack()
  finished.unwindTo(message)
  await expect.poll(routes).toEqual([home, result, message])
})

it('the user changes between the pages of the old and those of the new one', async () => {
  const [home, login] = ['pages/news/home', 'pages/login/login'] as const
  startWindow({
    routes: [{ path: home, tab: true }, { path: login }],
    tabBar: [],
    load: () => () => Promise.resolve({ default: { render: () => null } }),
  })
  await openRoute(home)
  await openRoute(login)
  const heard: string[] = []
  for (const page of [view.tab.value!, topPage()!]) page.on('unload', () => heard.push(`${page.route.path} closes`))
  await reLaunch(login, () => heard.push(`${[...view.tabs, ...stack()].length} pages open`))
  expect(heard).toEqual([`${home} closes`, `${login} closes`, '0 pages open'])
  expect(topPage()!.route.path).toBe(login)
})
