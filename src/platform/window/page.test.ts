// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import { OpenPage, pageKey } from './openPage'
import { onHide, onReturn } from './hooks'
import { view } from './screen'
import { setForeground, showAgain } from './window'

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
