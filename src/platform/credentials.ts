import { Capacitor } from '@capacitor/core'

/**
 * Passwords on the phone: in the system's protected store (Keychain, Keystore). A browser has none, so there they
 * last only as long as the page, and the user types them again after a reload. So they do where the store fails.
 */
const native = Capacitor.isNativePlatform()
const memory = new Map<string, string>()

type Store = (typeof import('@aparajita/capacitor-secure-storage'))['SecureStorage']

async function withStore<Result>(work: (store: Store) => Promise<Result>): Promise<Result | undefined> {
  try {
    return await work((await import('@aparajita/capacitor-secure-storage')).SecureStorage)
  } catch (error) {
    console.error('The protected store fails:', error)
    return undefined
  }
}

export async function readCredential(key: string): Promise<string | undefined> {
  if (!native) return memory.get(key)
  const value = await withStore((store) => store.get(key))
  return typeof value === 'string' ? value : undefined
}

export async function writeCredential(key: string, secret: string): Promise<void> {
  if (native) await withStore((store) => store.set(key, secret))
  else memory.set(key, secret)
}

export async function removeCredential(key: string): Promise<void> {
  if (native) await withStore((store) => store.remove(key))
  else memory.delete(key)
}

export async function clearCredentials(): Promise<void> {
  if (native) await withStore((store) => store.clear())
  else memory.clear()
}
