import { showAgain, usePage } from '@/platform/window'
import { type Action, masked, useAction } from './action'
import { Gone, Refusal } from './request'
import { useSendOnce } from './sendOnce'

interface RemovalOptions<Rest extends unknown[]> {
  /** What the user is asked, such as "是否删除该供应商". Without it and a title nobody is asked. */
  question: string | ((...rest: Rest) => string)
  title?: string
  /** The words of the two buttons, the one that deletes first. */
  answers?: readonly [yes: string, no: string]
  /**
   * Looks for what was to be deleted, where the server's answer got lost: it is gone when this brings nothing, or refuses
   * because there is no such record any more.
   */
  left: (...rest: Rest) => Promise<unknown>
  /** What the user reads once it is gone. */
  done?: string
  /** What follows: "back" to the page below, or reading the list again. */
  after: 'back' | ((...rest: Rest) => unknown)
}

/** Asks, deletes, then goes back or reads the list again. A refusal is shown, and everything stays as it was. */
export function useRemoval<Rest extends unknown[]>(
  remove: (...rest: Rest) => Promise<unknown>,
  { question, title, answers: [confirmText, cancelText] = ['确定', '取消'], left, done, after }: RemovalOptions<Rest>,
): Action<Rest> {
  const page = usePage()
  const removeOnce = useSendOnce(
    (rest: Rest) => remove(...rest),
    (rest) => isGone(left(...rest)),
  )
  return useAction(async (...rest: Rest) => {
    const message = typeof question === 'string' ? question : question(...rest)
    const asked = { title: title ?? '警告', message, confirmText, cancelText }
    if ((title || message) && !(await page.confirm(asked))) return
    await masked(page, removeOnce(rest)).catch((error: unknown) => {
      // What somebody else has deleted before leaves the list.
      if (error instanceof Refusal && error.answered) showAgain()
      throw error
    })
    if (done) page.toast('right', done)
    if (after === 'back') page.navigateBack()
    else await after(...rest)
  })
}

async function isGone(search: Promise<unknown>): Promise<boolean> {
  try {
    return !(await search)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return error instanceof Gone
  }
}
