import { restart } from '@/platform/device'
import { endRequests } from '@/platform/http'
import { storeWritten } from '@/platform/store'
import { actionsUnderWay, followSending, pageInFront, reLaunch, type RouteName } from '@/platform/window'
import { waitedFor } from './waiting'

/**
 * Lets another user take over, or nobody, and opens the first page. What is still being sent, also by closed pages, is
 * stored in the name of its user before. Who gives it up instead starts the app anew, so that nothing is sent later.
 * Where a form was refused, a change that is `optional` doesn't happen: its user sees the form.
 *
 * Not to be waited for by the action that asks for the change: it would wait for itself.
 */
export async function changeUser(adopt: () => unknown, first: RouteName, optional = false): Promise<void> {
  const returnToRefused = followSending()
  if (await allSent()) {
    if (!optional || !(await returnToRefused())) await reLaunch(first, adopt)
    return
  }
  endRequests()
  await adopt()
  await storeWritten()
  restart()
}

async function allSent(): Promise<boolean> {
  const page = pageInFront()!
  const release = page.showLoading()
  // The action that asks for the change ends.
  await new Promise((resolve) => setTimeout(resolve))
  release()
  while (actionsUnderWay.value) {
    if (await waitedFor(page, '还有内容正在提交……', () => !actionsUnderWay.value, '放弃')) return true
    const question = { message: '还没有提交完的内容将不会保存。', confirmText: '放弃提交', cancelText: '继续等待' }
    if (await page.confirm(question)) return !actionsUnderWay.value
  }
  return true
}
