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

type Rows<Row> = readonly Row[] | null | undefined

/**
 * The same for what then stands in a list, such as a comment or a sent mail: it has arrived when the list holds one
 * more of it than before the first try. What was changed meanwhile is another one, and is sent.
 */
export function useListedOnce<What, Row>({
  send,
  read,
  shown,
  searched,
  same,
}: {
  send: (what: What) => Promise<unknown>
  /** Reads the list: at once too, unless one of the next two is there. */
  read: () => Promise<Rows<Row>>
  /** The list that the page shows already. */
  shown?: () => Rows<Row>
  /** `read` searches for what has been typed, so that it can only be asked before the first try. */
  searched?: true
  same: (row: Row, what: What) => boolean
}): (what: What) => Promise<void> {
  const sendOnce = useSendOnce()
  const earlier = shown || searched ? undefined : read().catch(() => 'unknown' as const)
  let tried: { text: string; before: number } | undefined

  return async (what) => {
    const count = (rows: Rows<Row>) => rows?.filter((row) => same(row, what)).length ?? 0
    const text = JSON.stringify(what)
    if (tried?.text !== text) {
      // The last try may stand in the list by now, and must not pass for this one.
      const rows = tried || searched ? await read() : await (shown ? shown() : earlier)
      tried = { text, before: rows === 'unknown' ? Infinity : count(rows) }
    }
    const { before } = tried
    await sendOnce(
      () => send(what),
      async () => count(await read()) > before,
    )
    tried = undefined
  }
}
