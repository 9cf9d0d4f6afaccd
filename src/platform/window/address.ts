import { readReference, writeQuery } from './reference'

interface Place {
  path: string
  values: Record<string, string>
}

/**
 * Keeps the browser's history in step with the page stack: one entry a page, so that the browser's back key, a reload
 * and a typed route work. The stack is the truth; this follows it.
 *
 * A browser's back key passes over entries that came without a touch, and would leave the app. What such a page lacks is
 * made up for at the next touch; until then a back press on it lands one entry lower, which serves as well.
 */
export class Address {
  /** Which history entry the browser stands on, counted from the first one of this visit. */
  private position = readPosition() ?? 0
  /** Which entry belongs to the lowest page; a reload leaves entries of the earlier pages before it. */
  private base: number | undefined
  /** The last entry that the browser holds: after a back press the later ones still lie ahead. */
  private last = this.position
  private wanted: string[] = []
  private asked = false
  private following = false
  private leaving = false
  private arrived: (() => void) | undefined
  private readonly touched = () => void this.catchUp()

  constructor(
    private readonly onBack: () => void,
    private readonly onTyped: (place: Place) => void,
  ) {
    addEventListener('popstate', () => this.moved())
  }

  /** The route that the address names, when it names one. */
  typed(): Place | undefined {
    const reference = location.hash.replace(/^#\/?/, '')
    return reference ? readReference(`/${reference}`, '') : undefined
  }

  /** Whether the page that the address names was opened, before a reload, for one that isn't there any more. */
  wasAsked(): boolean {
    return Boolean((history.state as { asked?: boolean } | null)?.asked)
  }

  /** Makes the history hold these pages, the lowest first; `asked` when one of them waits for what another chooses. */
  follow(pages: Place[], asked: boolean): void {
    this.wanted = pages.map((page) => `#/${page.path}${writeQuery(page.values)}`)
    this.asked = asked
    if (this.base !== undefined) return void this.catchUp()
    // The entry below the first page is the app's too: a back press on that page reaches the app, not the browser.
    this.base = Math.max(1, this.position - this.wanted.length + 1)
    // A start shows its first page sooner when the history waits for it.
    requestAnimationFrame(() => setTimeout(() => void this.catchUp()))
  }

  /** Goes where the browser was before the app; without such a place the app stays. */
  leave(): void {
    this.leaving = true
    history.back()
    setTimeout(() => {
      this.leaving = false
      void this.catchUp()
    }, 500)
  }

  private async catchUp(): Promise<void> {
    if (this.following || this.leaving || this.base === undefined) return
    this.following = true
    // Safari refuses more than 100 changes within 30 seconds.
    await this.reachTop(this.base).catch(() => this.waitForTouch())
    this.following = false
  }

  private async reachTop(base: number): Promise<void> {
    for (;;) {
      const top = base + this.wanted.length - 1
      if (this.position > top) await this.go(top - this.position)
      else if (this.position === top) break
      else if (navigator.userActivation?.isActive ?? true) {
        // The entry to leave may be the one that a typed address made: it now belongs to a page below.
        history.replaceState({ position: this.position }, '', this.wanted[this.position - base])
        this.enter(this.wanted[this.position + 1 - base]!)
      } else if (this.position < this.last) await this.go(1)
      else {
        this.waitForTouch()
        break
      }
    }
    history.replaceState({ position: this.position, asked: this.asked }, '', this.wanted.at(-1))
  }

  private waitForTouch(): void {
    addEventListener('click', this.touched, { capture: true, once: true })
  }

  private enter(url: string): void {
    history.pushState({ position: this.position + 1 }, '', url)
    this.last = ++this.position
  }

  private go(distance: number): Promise<void> {
    return new Promise((resolve) => {
      const finish = () => {
        clearTimeout(timer)
        this.arrived = undefined
        this.position += distance
        resolve()
      }
      // A browser that refuses to go that far must not hold up the app.
      const timer = setTimeout(finish, 2000)
      this.arrived = finish
      history.go(distance)
    })
  }

  private moved(): void {
    if (this.arrived) return this.arrived()
    const position = readPosition()
    if (position === undefined) {
      const place = this.typed()
      this.last = ++this.position
      if (place) this.onTyped(place)
    } else {
      const back = position < this.position
      this.position = position
      if (position > 0) this.base = Math.min(this.base ?? 1, position)
      if (back) this.onBack()
      else void this.catchUp()
    }
  }
}

function readPosition(): number | undefined {
  return (history.state as { position?: number } | null)?.position
}
