import { showAgain } from '@/platform/window'
import { differs } from './changes'
import { Refusal } from './request'

/**
 * For what changes a state that can be read back, such as a like, a decision or a signature. When an answer gets lost,
 * the change may have arrived all the same: `arrived` finds out, at once and before the next try.
 *
 *     const decide = useSendOnce(
 *       (step: Step, { agrees, reason }: Opinion) => api.decide(step.id, agrees, reason),
 *       async ({ id }) => !(await api.waits(id)),
 *     )
 *     await decide(step, { agrees: false, reason: reason.value })
 *
 * The first argument says what is changed; a record in it is known by its id. The second holds what the user may choose
 * differently the next time. When an earlier, different choice turns out to have arrived, that one counts: the user is
 * told so, and the page in front reads its records again, unless `instead` does something else.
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
