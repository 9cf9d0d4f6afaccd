import { Refusal } from './request'

/**
 * For what changes a state that can be read back, such as a like, a decision or a signature. A try that ends without the
 * server's own word may have arrived: `arrived` looks for it, at once and before the next try.
 */
export function useSendOnce() {
  let unheard = false

  return async (send: () => Promise<unknown>, arrived: () => Promise<boolean>): Promise<void> => {
    if (!unheard || !(await arrived())) {
      try {
        await send()
      } catch (error) {
        // A later refusal may say no more than that the first try has arrived by now.
        unheard ||= !(error instanceof Refusal) || error.unsure
        if (!unheard || !(await arrived().catch(() => false))) throw error
      }
    }
    unheard = false
  }
}
