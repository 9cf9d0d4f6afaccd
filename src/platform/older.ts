/**
 * What browsers from Chrome 85 and Safari 15.5 on lack of ES2023, and of what the app asks of a browser. `main.ts`
 * loads this before all else, so that the packages find it too.
 */
type Members = Record<string, unknown>

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

const arrays: Members & ThisType<unknown[]> = {
  at,
  findLastIndex(test: (item: unknown, index: number, all: unknown[]) => unknown, self?: unknown) {
    let index = this.length - 1
    while (index >= 0 && !test.call(self, this[index], index, this)) index--
    return index
  },
  findLast(test: (item: unknown) => unknown, self?: unknown) {
    return this[this.findLastIndex(test, self)]
  },
  toReversed() {
    // oxlint-disable-next-line unicorn/no-array-reverse
    return [...this].reverse()
  },
  toSorted(order?: (a: unknown, b: unknown) => number) {
    return [...this].sort(order)
  },
  toSpliced(...change: [number, number, ...unknown[]]) {
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
  with(index: number, item: unknown) {
    const copy = [...this]
    copy[index < 0 ? copy.length + index : index] = item
    return copy
  },
}

const addresses: Members = {
  canParse(address: string, base?: string) {
    try {
      return Boolean(new URL(address, base))
    } catch {
      return false
    }
  },
}

const signals: Members = {
  timeout(milliseconds: number) {
    const end = new AbortController()
    setTimeout(() => end.abort(), milliseconds)
    return end.signal
  },
}

const abortedSignals: Members & ThisType<AbortSignal> = {
  throwIfAborted() {
    if (this.aborted) throw this.reason
  },
}

/** Signals keep the reason why they were aborted, which says whether anybody needs to hear of it. */
function keepReasons(): void {
  const { abort } = AbortController.prototype
  AbortController.prototype.abort = function (reason: unknown = new DOMException('aborted', 'AbortError')) {
    if (!this.signal.aborted) Object.defineProperty(this.signal, 'reason', { value: reason })
    abort.call(this)
  }
}

const randomness: Members & ThisType<Crypto> = {
  randomUUID() {
    const bytes = this.getRandomValues(new Uint8Array(16))
    bytes[6] = (bytes[6]! & 0x0f) | 0x40
    bytes[8] = (bytes[8]! & 0x3f) | 0x80
    const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
    return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
  },
}

/** Copies lists and records, which is all that forms hold. */
function structuredClone(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(structuredClone)
  if (Object.prototype.toString.call(value) !== '[object Object]') return value
  return Object.fromEntries(Object.entries(value as object).map(([name, part]) => [name, structuredClone(part)]))
}

function add(owner: object, members: Members): void {
  for (const [name, value] of Object.entries(members)) {
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true })
  }
}

add(Array.prototype, arrays)
add(String.prototype, { at })
add(Object.getPrototypeOf(Uint8Array.prototype), { at })
add(Object, { hasOwn: (owner: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, name) })
add(URL, addresses)
add(AbortSignal, signals)
add(AbortSignal.prototype, abortedSignals)
if (!('reason' in AbortSignal.prototype)) keepReasons()
add(Crypto.prototype, randomness)
add(globalThis, { structuredClone, reportError: (error: unknown) => console.error(error) })

/** Of an account or a password that it fills in, an iPhone before iOS 16.4 tells by "change" alone. */
function tellInput({ target }: Event): void {
  const field = target as Element
  if (field.matches('[autocomplete=username], [autocomplete$=password]')) field.dispatchEvent(new Event('input'))
}
addEventListener('change', tellInput, true)
