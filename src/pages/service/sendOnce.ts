import { showAgain } from '@/platform/window'
import { differs } from './changes'
import { Refusal } from './request'

/**
 * For what changes a state that can be read back, such as a like, a decision or a signature. A try that ends without the
 * server's own word may have arrived: `arrived` looks for it, at once and before the next try.
 *
 *     const decide = useSendOnce(
 *       (step: Step, { agrees, reason }: Opinion) => api.decide(step.id, agrees, reason),
 *       async ({ id }) => !(await api.waits(id)),
 *     )
 *     await decide(step, { agrees: false, reason: reason.value })
 *
 * First comes what is done once: a record is known by its id. Then comes all that its user might choose otherwise the
 * next time. Who does so though an earlier choice has arrived isn't told a success, but that, and sees what stands:
 * mostly the page in front reads its records again; `instead` does something else.
 */
export function useSendOnce<What = void, Choice = void>(
  send: (what: What, choice: Choice) => Promise<unknown>,
  arrived: (what: What, choice: Choice) => Promise<boolean>,
  instead: () => unknown = showAgain,
): (what: What, choice: Choice) => Promise<void> {
  /** The choices that got no answer, by what they were about. */
  const unheard = new Map<string, Choice[]>()

  return async (what, choice) => {
    const key = JSON.stringify([what], byId)
    const tries = () => unheard.get(key) ?? []
    const findArrived = async () => {
      const found: Choice[] = []
      for (const one of tries()) if (await arrived(what, one)) found.push(one)
      return found
    }

    let found = await findArrived()
    if (!found.length) {
      try {
        await send(what, choice)
      } catch (error) {
        if (!(error instanceof Refusal) || error.unsure)
          unheard.set(key, [...tries().filter((one) => differs(one, choice)), copyOf(choice)])
        // A later refusal may say no more than that the first try has arrived by now.
        found = await findArrived().catch(() => [])
        if (!found.length) throw error
      }
    }
    unheard.delete(key)
    if (!found.some((one) => differs(one, choice))) return
    await instead()
    throw new Refusal('上次的提交已生效')
  }
}

/** The rest of a record may have been read anew; a tap's event says nothing. */
const byId = (_: string, part: unknown): unknown =>
  part instanceof Event ? null : ((part as { id?: unknown } | null)?.id ?? part)

/** A form goes on changing. */
const copyOf = <Value>(value: Value): Value =>
  value === undefined ? value : (JSON.parse(JSON.stringify(value)) as Value)
