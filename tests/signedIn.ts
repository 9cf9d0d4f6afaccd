import { afterAll, beforeAll } from 'vitest'
import { TestServer } from './server'

/** For unit tests that ask a development server of their own as the administrator of its first company. */
export function signedInOnServer(): void {
  const server = new TestServer()
  beforeAll(async () => {
    await server.start()
    Object.assign(globalThis, {
      __WENVORA_SETTINGS__: { officialIp: `${server.url}/admin`, officialAccountUrl: `${server.url}/officialaccount/` },
    })
    const { signIn } = await import('@/pages/login/api')
    const { setUserStorage } = await import('@/pages/service/currentUser')
    setUserStorage((await signIn('13800000001', 'wenvora123')) as never)
  })
  afterAll(() => server.remove())
}
