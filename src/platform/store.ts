import { Capacitor } from '@capacitor/core'

/**
 * Small values that outlive the app: read and written at once, as pages expect. On a phone they lie in the system's
 * own store, because a web view's storage is small and may be emptied; `openStore` brings them into memory first.
 */
const prefix = 'wenvora.'
const native = Capacitor.isNativePlatform()
const memory = new Map<string, string>()
const windowKeys = new Set<string>()

/**
 * Gives each window of a browser its own value under this key: for what one page leaves for the next, where another
 * window's would be taken for it. Returns the key.
 */
export function keepInWindow(key: string): string {
  windowKeys.add(key)
  return key
}

const placeOf = (key: string) => (windowKeys.has(key) ? sessionStorage : localStorage)

// The plugin itself never leaves a promise: it takes "then" for one of its operations.
const preferences = () => import('@capacitor/preferences')

/** Must have ended before the first page opens. */
export async function openStore(): Promise<void> {
  if (!native) return
  const { Preferences: store } = await preferences()
  const { keys } = await store.keys()
  for (const key of keys) memory.set(key, (await store.get({ key })).value ?? '')
}

/** The stored value, or undefined when there is none or it can't be read. */
export function readStore<T>(key: string): T | undefined {
  const text = native ? memory.get(key) : placeOf(key).getItem(prefix + key)
  if (!text) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export function writeStore(key: string, value: unknown): void {
  const text = JSON.stringify(value)
  if (native) {
    memory.set(key, text)
    void preferences().then(({ Preferences }) => Preferences.set({ key, value: text }))
  } else {
    placeOf(key).setItem(prefix + key, text)
  }
}

export function removeStored(key: string): void {
  if (native) {
    memory.delete(key)
    void preferences().then(({ Preferences }) => Preferences.remove({ key }))
  } else {
    // After a reload the page that keeps a key in its window may not have said so yet.
    for (const place of [localStorage, sessionStorage]) place.removeItem(prefix + key)
  }
}

/** Hears when another window of the browser changes a key, with the value that stood there before. */
export function onStoredElsewhere(key: string, heard: (before: unknown) => void): void {
  if (native) return
  addEventListener('storage', (event) => {
    if (event.key === prefix + key) heard(JSON.parse(event.oldValue ?? 'null'))
  })
}

export function storedKeys(): string[] {
  if (native) return [...memory.keys()]
  return [localStorage, sessionStorage]
    .flatMap((place) => Object.keys(place))
    .filter((key) => key.startsWith(prefix))
    .map((key) => key.slice(prefix.length))
}

export function clearStore(): void {
  for (const key of storedKeys()) removeStored(key)
}
