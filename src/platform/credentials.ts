import { Capacitor } from '@capacitor/core'

/**
 * Passwords on the phone: in the system's protected store (Keychain, Keystore). A browser has none, so there they
 * last only as long as the page, and the user types them again after a reload.
 */
const native = Capacitor.isNativePlatform()
const memory = new Map<string, string>()

// The plugin itself never leaves a promise: it takes "then" for one of its operations.
const secureStorage = () => import('@aparajita/capacitor-secure-storage')

export async function readCredential(key: string): Promise<string | undefined> {
  if (!native) return memory.get(key)
  const value = await (await secureStorage()).SecureStorage.get(key)
  return typeof value === 'string' ? value : undefined
}

export async function writeCredential(key: string, secret: string): Promise<void> {
  if (native) await (await secureStorage()).SecureStorage.set(key, secret)
  else memory.set(key, secret)
}

export async function removeCredential(key: string): Promise<void> {
  if (native) await (await secureStorage()).SecureStorage.remove(key)
  else memory.delete(key)
}

export async function clearCredentials(): Promise<void> {
  if (native) await (await secureStorage()).SecureStorage.clear()
  else memory.clear()
}
