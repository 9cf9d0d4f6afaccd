import { Refusal } from './request'

/**
 * For what the server stores again each time it is sent, such as a comment. A try that ends without the server's own
 * word may have arrived: `arrived` looks for it, at once and before the next try.
 */
export function useSendOnce() {
  let unheard = false

  return async (send: () => Promise<unknown>, arrived: () => Promise<boolean>): Promise<void> => {
    if (!unheard || !(await arrived())) {
      try {
        await send()
      } catch (error) {
        unheard = !(error instanceof Refusal && error.answered)
        if (!unheard || !(await arrived().catch(() => false))) throw error
      }
    }
    unheard = false
  }
}
