import { Capacitor } from '@capacitor/core'

/**
 * Small values that outlive the app: read and written at once, as pages expect. On a phone they lie in the system's
 * own store, because a web view's storage is small and may be emptied; `openStore` brings them into memory first.
 */
const prefix = 'wenvora.'
const native = Capacitor.isNativePlatform()
const memory = new Map<string, string>()
const windowKeys = new Set<string>()

/** In place of a store that the browser refuses: there the app forgets what the page doesn't keep. */
const refused = {
  getItem: () => null,
  setItem() {
    throw new Error('the browser refuses to store anything')
  },
  removeItem() {},
} as unknown as Storage

function openBrowser(name: 'localStorage' | 'sessionStorage'): Storage {
  try {
    return globalThis[name] ?? refused
  } catch {
    return refused
  }
}

const shared = openBrowser('localStorage')
const ofWindow = openBrowser('sessionStorage')

/**
 * Gives each window of a browser its own value under this key: for what one page leaves for the next, where another
 * window's would be taken for it. Returns the key.
 */
export function keepInWindow(key: string): string {
  windowKeys.add(key)
  return key
}

/** What this window keeps in memory, until it takes over what another one has stored there. */
const held = new Set<string>()
const inMemory = (key: string) => native || held.has(key)

/** Reads afresh what another window may have stored; after that, its changes don't show here before the next call. */
export function takeOver(key: string): void {
  if (native) return
  held.add(key)
  memory.set(key, shared.getItem(prefix + key) ?? '')
}

const placeOf = (key: string) => (windowKeys.has(key) ? ofWindow : shared)

// The plugin itself never leaves a promise: it takes "then" for one of its operations.
const preferences = () => import('@capacitor/preferences')

/** The last change on its way to the phone's store. */
let written: Promise<unknown> = Promise.resolve()
export const storeWritten = (): Promise<unknown> => written

/** Must have ended before the first page opens. */
export async function openStore(): Promise<void> {
  if (!native) return
  const { Preferences: store } = await preferences()
  const { keys } = await store.keys()
  await Promise.all(keys.map(async (key) => memory.set(key, (await store.get({ key })).value ?? '')))
}

/** The stored value, or undefined when there is none or it can't be read. */
export function readStore<T>(key: string): T | undefined {
  const text = inMemory(key) ? memory.get(key) : readBrowser(placeOf(key), prefix + key)
  if (!text) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export function writeStore(key: string, value: unknown): void {
  const text = JSON.stringify(value)
  if (native) written = preferences().then(({ Preferences }) => Preferences.set({ key, value: text }))
  else writeBrowser(placeOf(key), prefix + key, text)
  if (inMemory(key)) memory.set(key, text)
}

/** Begins the text of a copy, which reads the same with it. */
const copyMark = ' '

/**
 * With more letters than these, a phone's store takes no further copies. An iPhone drops every write beyond 4 MB in all,
 * also that of who has signed in, and may need two bytes for a letter.
 */
const room = 1_500_000

/** Stores what can be fetched again. It makes room when the store is full, and isn't stored when there is none. */
export function writeCopy(key: string, value: unknown): void {
  if (native) {
    const others = [...memory].filter(([other]) => other !== key)
    const size = others.reduce((sum, [, text]) => sum + text.length, JSON.stringify(value).length)
    return size < room ? writeStore(key, value) : removeStored(key)
  }
  try {
    shared.setItem(prefix + key, copyMark + JSON.stringify(value))
  } catch {
    removeStored(key)
  }
}

/** What a browser's store has no room for, by its full name: it lasts as long as the page. */
const unstored = new Map<string, string>()

const readBrowser = (place: Storage, name: string) => place.getItem(name) ?? unstored.get(name)

function writeBrowser(place: Storage, name: string, text: string): void {
  unstored.delete(name)
  for (;;) {
    try {
      return place.setItem(name, text)
    } catch {
      const copies = Object.entries(place).filter(
        ([other, stored]) => other.startsWith(prefix) && String(stored).startsWith(copyMark),
      )
      // The largest goes first: a picture rather than all menus.
      const [largest] = copies.toSorted(([, one], [, other]) => other.length - one.length)
      if (!largest) break
      place.removeItem(largest[0])
    }
  }
  // The value before would come back as if it were the newest.
  place.removeItem(name)
  unstored.set(name, text)
}

function removeFromBrowser(place: Storage, name: string): void {
  unstored.delete(name)
  place.removeItem(name)
}

/** Texts that belong to a browser, whoever uses it: they outlast every session. */
export const browserStore = {
  read: (name: string) => readBrowser(shared, name),
  write: (name: string, text: string) => writeBrowser(shared, name, text),
  remove: (name: string) => removeFromBrowser(shared, name),
}

export function removeStored(key: string): void {
  memory.delete(key)
  if (native) {
    written = preferences().then(({ Preferences }) => Preferences.remove({ key }))
  } else {
    // After a reload the page that keeps a key in its window may not have said so yet.
    for (const place of [shared, ofWindow]) removeFromBrowser(place, prefix + key)
  }
}

/** Hears when another window of the browser changes a key, with the new value. */
export function onStoredElsewhere(key: string, heard: (value: unknown) => void): void {
  if (native) return
  addEventListener('storage', (event) => {
    if (event.key === prefix + key) heard(JSON.parse(event.newValue ?? 'null'))
  })
}

export function storedKeys(): string[] {
  if (native) return [...memory.keys()]
  return [shared, ofWindow, Object.fromEntries(unstored)]
    .flatMap((place) => Object.keys(place))
    .filter((key) => key.startsWith(prefix))
    .map((key) => key.slice(prefix.length))
}

export function clearStore(): void {
  for (const key of storedKeys()) removeStored(key)
}
