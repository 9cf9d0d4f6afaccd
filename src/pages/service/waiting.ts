import { watch } from 'vue'
import type { PageHandle } from '@/platform/window'

/** Covers the page until something has come to its end; false when the user doesn't want to wait for it any longer. */
export function waitedFor(
  page: Pick<PageHandle<object>, 'showLoading'>,
  title: string,
  ended: () => boolean,
  word?: string,
): Promise<boolean> {
  return new Promise((resolve) => {
    const end = (reached: boolean) => {
      stop()
      release()
      resolve(reached)
    }
    const release = page.showLoading(title, () => end(false), word)
    const stop = watch(ended, () => end(true), { flush: 'sync' })
  })
}
