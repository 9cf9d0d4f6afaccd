// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { routes } from '@/app/routes'
import { tabBar } from '@/app/tabBar'
import { listen } from '@/platform/events'
import { listenToPush, type PushMessage } from '@/platform/push'
import { openFirst, startWindow } from '@/platform/window'
import { view } from '@/platform/window/screen'
import { setUserStorage } from './currentUser'
import mainApp from './mainApp'

vi.mock('@/platform/push', async (original) => ({ ...(await original<object>()), listenToPush: vi.fn() }))

it('the tap that starts the app opens its chat above the first page', async () => {
  setUserStorage({ id: 3, name: '林小雨' } as never)
  // A phone keeps the tap until the app listens.
  vi.mocked(listenToPush).mockImplementation(async (_, tap) => {
    await Promise.resolve()
    tap({ title: '周明远', content: '在吗', payload: { id: '2' } })
  })
  startWindow({ routes, tabBar, load: () => async () => ({ default: {} }) })
  void mainApp.handlePush()
  await openFirst()
  await vi.waitFor(() => expect(view.pages.map((page) => page.route.path)).toEqual(['pages/news/chatroom']))
  expect(view.tab.value?.route.path).toBe('pages/news/home')
  await vi.waitFor(() => expect(document.URL).toContain('pages/news/chatroom'))
})

it('says which chat a message belongs to, packed or not', async () => {
  let receive: (message: PushMessage) => void = () => {}
  vi.mocked(listenToPush).mockImplementation(async (received) => void (receive = received))
  await mainApp.handlePush()
  const chats: string[] = []
  listen('com.vexo.newChatMsg', (id) => chats.push(id))
  let counted = 0
  listen('com.vexo.unreadspot', () => counted++)

  receive({ title: '周明远', content: '在吗', payload: { id: '2' } })
  receive({ title: 'Wenvora', content: '{title:a,content:b,payload:{"id":"QL7"}}' })
  receive({ title: 'Wenvora', content: '{title:a,content:b,payload:{"id":5}}' })
  receive({ title: 'Wenvora', content: '今晚维护' })
  receive({ title: 'Wenvora', content: '{title:a,content:b,payload:broken}' })
  expect(chats).toEqual(['2', 'QL7', '5'])
  expect(counted).toBe(5)
})
