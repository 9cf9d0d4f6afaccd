import { onScopeDispose, shallowRef } from 'vue'
import { type PageHandle, usePage } from '@/platform/window'
import { Refusal } from './request'

export interface Action<Rest extends unknown[]> {
  (...rest: Rest): Promise<void>
  /** True while it runs; a second call does nothing then. */
  readonly busy: boolean
}

/**
 * Something the user starts: saving, sending, deleting. It runs once at a time, under a mask when one is named, and
 * shows the text of a refusal; everything on the page stays as it was then. While it is masked the page can't be left,
 * but for a network that keeps the user waiting too long. Await in it all that follows, such as the list's refresh: a
 * second tap of the same finger does nothing until that stands still.
 */
export function useAction<Rest extends unknown[]>(
  work: (...rest: Rest) => Promise<unknown>,
  options: { mask?: true | string } = {},
): Action<Rest> {
  const page = usePage()
  const busy = shallowRef(false)
  let succeeded = -Infinity

  const run = async (...rest: Rest) => {
    const started = performance.now()
    if (busy.value || !page.alive || started - succeeded < doubleTap) return
    // What sends something is masked.
    const objection = options.mask && page.objection()
    if (objection) return page.toast('none', objection)
    busy.value = true
    // What the last try was refused for doesn't stand over this one.
    page.toast('none', '')
    await page.act(async () => {
      const release = options.mask ? page.showLoading(options.mask === true ? undefined : options.mask) : undefined
      try {
        await work(...rest)
        succeeded = started
        return true
      } catch (error) {
        showRefusal(page, error)
        return false
      } finally {
        busy.value = false
        release?.()
      }
    })
  }
  return Object.defineProperty(run, 'busy', { get: () => busy.value }) as Action<Rest>
}

/** The time within which two taps are one wish, in milliseconds. */
const doubleTap = 350

/** Thrown where nobody needs to hear of the end: a newer request has taken the place of this one, or its user gave it up. */
export class Overtaken extends Error {}

/** Covers the page until the work is done: for the parts of an action before and after a question. */
export async function masked<T>(
  page: Pick<PageHandle<object>, 'showLoading'>,
  work: Promise<T>,
  title?: string,
): Promise<T> {
  const release = page.showLoading(title)
  try {
    return await work
  } finally {
    release()
  }
}

/** Shows a refusal to the user. Anything else is a fault of the app: it is told as one, and goes on its way. */
export function showRefusal(page: Pick<PageHandle<object>, 'toast'>, error: unknown): void {
  if (error instanceof Overtaken) return
  const refused = error instanceof Refusal
  page.toast('none', refused ? error.message : '应用出错了')
  if (!refused) throw error
}

/**
 * Lets only the newest of several requests count: `await newest(api.search(text))` throws `Overtaken` when a later
 * call was made meanwhile, or the page has closed.
 */
export function useNewest(): <T>(request: Promise<T>) => Promise<T> {
  let latest = 0
  onScopeDispose(() => latest++)
  return async (request) => {
    const own = ++latest
    const check = () => {
      if (own !== latest) throw new Overtaken()
    }
    const answer = await request.catch((error: unknown) => {
      check()
      throw error
    })
    check()
    return answer
  }
}
