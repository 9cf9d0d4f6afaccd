import { showAgain, usePage } from '@/platform/window'
import { type Action, useAction } from './action'
import { Refusal } from './request'

export interface RemovalOptions<Rest extends unknown[]> {
  /** What the user is asked, such as "是否删除该供应商". An empty text deletes without asking. */
  question: string | ((...rest: Rest) => string)
  title?: string
  /** The words of the two buttons, the one that deletes first. */
  answers?: readonly [yes: string, no: string]
  /** What the user reads once it is gone. */
  done?: string
  /** What follows: "back" to the page below, or reading the list again. */
  after: 'back' | ((...rest: Rest) => unknown)
}

/** Asks, deletes, then goes back or reads the list again. A refusal is shown, and everything stays as it was. */
export function useRemoval<Rest extends unknown[]>(
  remove: (...rest: Rest) => Promise<unknown>,
  {
    question,
    title = '警告',
    answers: [confirmText, cancelText] = ['确定', '取消'],
    done,
    after,
  }: RemovalOptions<Rest>,
): Action<Rest> {
  const page = usePage()
  return useAction(async (...rest: Rest) => {
    const message = typeof question === 'string' ? question : question(...rest)
    if (message && !(await page.confirm({ title, message, confirmText, cancelText }))) return
    const release = page.showLoading()
    try {
      await remove(...rest)
    } catch (error) {
      // What somebody else has deleted before leaves the list.
      if (error instanceof Refusal && error.answered) showAgain()
      throw error
    } finally {
      release()
    }
    if (done) page.toast('right', done)
    if (after === 'back') page.navigateBack()
    else await after(...rest)
  })
}
