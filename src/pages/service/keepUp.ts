/** After so many milliseconds a request has probably died on the way, and a newer one may overtake it. */
const patience = 15_000

/**
 * For reading that events start again and again: one run at a time, and one more for all that was asked meanwhile. So a
 * run comes to its end, however lively the events and slow the network.
 */
export function keepUp(work: () => Promise<unknown>): () => Promise<void> {
  let running: Promise<void> | undefined
  let again = false

  async function run(): Promise<void> {
    do {
      again = false
      await Promise.race([work(), new Promise((resolve) => setTimeout(resolve, patience))])
    } while (again)
  }

  return () => {
    again = true
    running ??= run().finally(() => (running = undefined))
    return running
  }
}
