import { Capacitor } from '@capacitor/core'

/** What the server needs to reach this phone; empty texts where no push service answers. */
export async function pushIdentity(): Promise<{ token: string; clientid: string }> {
  if (Capacitor.isNativePlatform()) return { token: '', clientid: '' }
  const key = 'push-client'
  const clientid = localStorage.getItem(key) ?? crypto.randomUUID()
  localStorage.setItem(key, clientid)
  return { token: '', clientid }
}
