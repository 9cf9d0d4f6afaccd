import { Capacitor } from '@capacitor/core'

/**
 * Passwords on the phone: in the system's protected store (Keychain, Keystore). A browser has none, so there they
 * last only as long as the page, and the user types them again after a reload.
 */
const native = Capacitor.isNativePlatform()
const memory = new Map<string, string>()

const secureStorage = () => import('@aparajita/capacitor-secure-storage').then((module) => module.SecureStorage)

export async function readCredential(key: string): Promise<string | undefined> {
  if (!native) return memory.get(key)
  const value = await (await secureStorage()).get(key)
  return typeof value === 'string' ? value : undefined
}

export async function writeCredential(key: string, secret: string): Promise<void> {
  if (native) await (await secureStorage()).set(key, secret)
  else memory.set(key, secret)
}

export async function removeCredential(key: string): Promise<void> {
  if (native) await (await secureStorage()).remove(key)
  else memory.delete(key)
}

export async function clearCredentials(): Promise<void> {
  if (native) await (await secureStorage()).clear()
  else memory.clear()
}
