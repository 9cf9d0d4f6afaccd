import { type Ref, shallowReactive, shallowRef } from 'vue'

/** For how long a page waits for an answer; after that it can be left. */
export const patience = 10_000

const running = shallowRef(0)
/** How many actions run on all pages, closed ones too. An action that asks counts itself. */
export const actionsUnderWay: Readonly<Ref<number>> = running

export interface Mask {
  title: string
  since: number
  /** The page can't be left meanwhile, unless that takes too long. */
  holds: boolean
  /** Ends the waiting; the page stays as it is. */
  giveUp?: () => void
  /** What the button for it says. */
  word: string
}

/**
 * What the user has started on a page, such as a save, until it has ended. The page waits for a masked one; who has left
 * nevertheless is told how it ended.
 */
export class Actions {
  /** What covers the page, the newest last. */
  readonly masks = shallowReactive<Mask[]>([])
  /** The last masked one has failed, such as a save. */
  refused = false
  private running = 0
  private masked = false
  private left = false

  get underWay(): boolean {
    return this.running > 0
  }

  /** The answer to what the user has sent decides what becomes of the page. */
  get holdPage(): boolean {
    return this.underWay && this.masks.some(({ since }) => Date.now() - since < patience)
  }

  /** Covers the page until the returned function is called. */
  cover(title: string, giveUp?: () => void, word = '取消'): () => void {
    this.masked ||= this.underWay
    const mask = { title, since: Date.now(), holds: this.underWay && !giveUp, giveUp, word }
    this.masks.push(mask)
    return () => {
      const at = this.masks.indexOf(mask)
      if (at >= 0) this.masks.splice(at, 1)
    }
  }

  /** Waits for the user to decide: meanwhile an action sends nothing, and counts as none. */
  async decide<Answer>(answer: Promise<Answer>): Promise<Answer> {
    if (!this.underWay) return answer
    running.value--
    try {
      return await answer
    } finally {
      running.value++
      for (const mask of this.masks) mask.since = Date.now()
    }
  }

  /** The user turns away from the page, or back to it. */
  turnAway(away: boolean): void {
    this.left = away && this.underWay
  }

  /** Runs one, which tells whether it has succeeded; brings whether it had a mask, and whether the user has left. */
  async run(work: () => Promise<boolean>): Promise<{ succeeded: boolean; masked: boolean; left: boolean }> {
    this.running++
    running.value++
    try {
      const succeeded = await work()
      this.refused = this.masked && !succeeded
      return { succeeded, masked: this.masked, left: this.left }
    } finally {
      running.value--
      if (!--this.running) this.masked = false
    }
  }
}
